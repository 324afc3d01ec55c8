// The lines of what the player looks for, which the panel of a hidden-object scene and the small one of a
// zone share. A line lights up and is struck out when its last object is found.
#pragma once

#include <optional>
#include <string>

#include "game/interface/widget.h"
#include "game/play/search.h"

class TaskLines : public Widget {
 public:
  void Init(double z) override;

  // In place of whatever it showed before.
  void Show(Search search);
  // The same search with other marks, hints or order; only so many of its tasks have a line.
  void Revise(Search search, std::size_t lines);
  // Once after each Show.
  void Hide() override;
  // What the lines show; null while there are none.
  Search* search() { return search_ ? &*search_ : nullptr; }

  // The found object is celebrated and the line of its task changes. Silently, it is only taken out of the
  // scene. When this was the last of all, "Event_DialogHo_Show" follows.
  void CompleteTask(const std::string& task, const std::string& object, bool silently);
  // All is found, but the last object is still being celebrated.
  bool IsEnding() const { return search_ && celebrated_ > 0 && search_->Left() == 0; }
  void SetTaskMark(const std::string& task, bool marked);

 protected:
  struct Look {
    Colour normal, completed;
    double pickup_seconds;
    bool leaves_silent_finds = false;
  };
  TaskLines(Level& level, std::string name, const Look& look);

  // The middle and the size of a line, when there are so many.
  struct Place {
    Vec at, size;
  };
  virtual Place PlaceOf(std::size_t line, std::size_t lines) const = 0;
  virtual void SlideIn(std::size_t lines) = 0;
  virtual void SlideOut() = 0;

 private:
  // What a line consists of.
  std::string Slot(std::size_t line) const;
  std::string Text(std::size_t line) const;
  std::string Stroke(std::size_t line) const;
  std::string Glow(std::size_t line) const;

  void DrawLines();
  void DrawLine(std::size_t line);
  void TakeOut(const std::string& object);
  void Flash(std::size_t line);
  void EndCelebration();

  const std::string panel_;  // "taskpanel"
  const Look look_;
  std::optional<Search> search_;
  std::size_t lines_ = 0;
  double letters_ = 0;  // the size of the words, the same for all lines
  int celebrated_ = 0;  // objects that still glitter
  int shows_ = 0;       // so that a find of an earlier list does not count for this one
};
