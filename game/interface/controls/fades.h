// The soft changes of brightness that buttons and panels share.
#pragma once

#include <optional>
#include <string>

#include "engine/scene/scene.h"

class Level;

constexpr double HOVER_SECONDS = 0.3;
// So long answers stand there before they count: nobody is to give one unseen.
constexpr double GLANCE_SECONDS = 1;

struct Fading {
  double seconds;  // of a whole fade
  // Without one a light comes up fast at first and goes slowly at first; a panel comes and goes fast at first.
  std::optional<Curve> curve;
  Fading(double seconds = HOVER_SECONDS, std::optional<Curve> curve = {})  // NOLINT: mostly a plain number
      : seconds(seconds), curve(curve) {}
};

// From the opacity reached to another one. A way up takes as much of the time as is missing to full opacity, so that a
// fade turned round half way never jumps.
void FadeTo(Scene& scene, Name object, double alp, Fading fading = {}, Action end = {},
            Here here = Here::current());

// A panel comes up, and takes clicks from the start.
void FadeIn(Scene& scene, Name panel, Fading fading = {}, Action end = {}, Here here = Here::current());
// A button comes up, and takes clicks only once it is there.
void FadeInButton(Scene& scene, const std::string& button, double seconds = HOVER_SECONDS);
// A panel takes no more clicks, fades, and is put aside. Showing it again before that drops the end action.
void FadeOut(Scene& scene, Name panel, Fading fading = {}, Action end = {}, Here here = Here::current());

// While the pointer is on the button: the hand or another cursor, and its highlight. A highlight that is not
// there is left out.
void BindHover(Level& level, const std::string& button, const std::string& highlight,
               const std::string& cursor = "CURSOR_HAND", Fading fading = {}, Here here = Here::current());
// The same for an answer to the story, but the player may want no help from the pointer.
void BindAnswer(Level& level, const std::string& answer, const std::string& highlight);
