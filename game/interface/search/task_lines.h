// The lines of what the player looks for, which the panel of a hidden-object scene and the small one of a
// zone share. They show a search; the Seek row of the place runs it.
#pragma once

#include <optional>
#include <string>

#include "game/interface/widget.h"
#include "game/play/search.h"

class TaskLines : public Widget {
 public:
  static constexpr std::size_t LINES = 12;  // there are no more
  void Init(double z) override;

  // In place of whatever it showed before.
  void Show(Search search);
  // The same search with other marks, hints or order; only so many of its tasks have a line. One of which something
  // was found just now waits for its Count.
  void Revise(Search search, std::size_t lines);
  // Once after each Show.
  void Hide() override;
  // What the lines show; null while there are none.
  const Search* search() const { return search_ ? &*search_ : nullptr; }

  // Something of the task was found: its line lights up.
  void Flash(const std::string& task);
  // It has faded away: the line tells what is left, struck out if that is nothing.
  void Count(const std::string& task);

  // Pictures of the scene's own, "obj_attic_taskpanel", take the place of the words; and back.
  void HideTextPanel(const std::string& scene_name);
  void ShowTextPanel(const std::string& scene_name);

 protected:
  struct Look {
    Colour normal, completed;
    const char* frame;  // where such pictures hang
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
  std::string PictureList(const std::string& scene_name) const;

  // The number of lines when it has none.
  std::size_t LineOf(const std::string& task) const;
  void DrawLines();
  void DrawLine(std::size_t line);

  const std::string panel_;  // "taskpanel"
  const Look look_;
  std::optional<Search> search_;
  std::size_t lines_ = 0;
  double letters_ = 0;  // the size of the words, the same for all lines
};
