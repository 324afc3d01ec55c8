// The terms of use and the privacy policy: a long text that is drawn up and down, or by its bar.
#pragma once

#include "game/dialogs/dialog.h"

class TextViewer : public Dialog {
 public:
  static constexpr const char* NAME = "privacy";
  explicit TextViewer(Level& level);

  void Show(const std::string& type);  // "policy" or "terms"

  void Open(const std::string&) override;
  void Close() override;
  void ButtonMouseDown(const std::string&, const std::string&) override { Close(); }

 private:
  // The text goes so far with the pointer.
  void DragBy(const std::string& object, double pace);
  void Scroll(double pace);

  std::string type_ = "policy";
  double hidden_ = 0;    // how much of the text is out of sight
  double cursor_y_ = 0;  // at the last step of a drag
};
