// The full screen in front of which videos play. The caller starts and ends the video; the panel lifts it
// over everything else meanwhile, keeps clicks away from the scene and offers the skip button.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/interface/widget.h"

struct VideoOptions {
  bool block_input = false;  // every click on the scene lands on the panel
  Action skip = {};          // what the skip button does, once; it should end in hiding the panel
  double skip_delay = 0;     // seconds until the button comes up
  // Above 0 for a series that the player clicks through: the videos NAME_p1, NAME_p2 and so on. The click
  // after the last one skips.
  int slides = 0;
};

class FilmScreen : public Widget {
 public:
  static constexpr const char* NAME = "int_dialog_video";
  explicit FilmScreen(Level& level) : Widget(level, NAME) {}

  void Init(double z) override;
  void WideScreenUpdate() override;

  // Refused while another video is there.
  void Show(const std::string& video, const VideoOptions& options);
  void Hide() override;
  // What the button does; the back key may ask for it before the button is there.
  void SkipClick() override;
  // The video that is on screen, for whoever pauses it; empty for none.
  std::string GetDialogVideoActive() const { return current_ ? current_->video : ""; }
  // Runs when no video is on the screen, not even one that still fades away.
  void WhenGone(Action then);
  // Nothing happens when there is none.
  void PauseVideo(bool on);
  // A line over the video, by its key, beside the captions that its storyboard has.
  void ShowSubtitle(const std::string& text);
  void HideSubtitle();

 private:
  struct Current {
    std::string video, parent;
    VideoOptions options;
    int slide = 0;
    bool skipped = false, hiding = false;
  };
  std::string Shown() const;  // the video's object, or that of the slide on screen
  void Lift();
  void OfferSkip();
  void NextSlide(bool by_click);
  void PutBack();

  std::optional<Current> current_;
  std::vector<Action> waiting_;
};
