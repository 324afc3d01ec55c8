// Notes on the running game: the level stands still, each click places a mark with a note, and leaving the mode saves a
// picture of all that.
#pragma once

#include <string>

#include "engine/geometry.h"

class Level;
class Scene;
class Tools;

class Review {
 public:
  explicit Review(Tools& tools);
  ~Review();

  // On, or the picture and off.
  void ReviewMode();
  bool IsOn() const { return on_; }
  bool IsTyping() const { return typing_; }
  // The Enter key. False while no note is being typed.
  bool EndTyping();
  // Of the mark that is being dragged.
  void Grow(double scale);

 private:
  void ReviewMark();
  void ReviewTextEditingDone();
  void ReviewBackUpdate();
  void LetDrag(int number);
  void ReviewLinkUpdatePos(int number);
  void ReleaseReview();

  // A copy of the template with that ending, "_mark", under the field.
  std::string Copy(const std::string& part, int number, Vec at);
  Vec Cursor() const;  // in the field of the marks

  Tools& tools_;
  Level& level_;
  Scene& scene_;
  bool on_ = false, typing_ = false;
  int marks_ = 0;    // the last one's number
  int dragged_ = 0;  // none
};
