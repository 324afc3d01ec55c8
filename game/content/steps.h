// What happens on the screen, written as a list: the animation of a use, a wrong click, a cut-scene, and the
// state that a room is put into after a reload.
//
//   {Show("anm_chest_open"), PlaySound("level1/aud_use_key"), Play("anm_chest_open", "func_open"),
//    Say("bbt_chest_opened")}
//
// Play and Wait take their time, everything else happens at once. A list is plain data, so that a test can
// walk all of them and find the names that the scene data lacks.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/scene.h"

class Level;
struct Step;
using Steps = std::vector<Step>;

enum class Verb {
  SHOW,
  HIDE,
  ENABLE,
  DISABLE,
  ACTIVATE,
  DELETE,
  PICTURE,
  FRAME,
  FADE,
  PLAY,
  LOOP,
  WAIT,
  SOUND,
  SAY,
  IF_DONE,
  TAKE,
  DO
};

struct Step {
  Verb verb;
  std::string object = {};  // or the event, for IF_DONE and TAKE
  std::string value = {};   // picture, sequence, sound or text key
  double number = 0;        // opacity or frame
  double seconds = 0;
  std::shared_ptr<const Steps> steps = {}, otherwise = {};
  std::function<void(Level& level)> action = {};
  Here here = Here::current();  // where the list was written, for whoever reports a mistake in it
};

// Opaque or transparent at once.
Step Show(const std::string& object, Here here = Here::current());
Step Hide(const std::string& object, Here here = Here::current());
// Takes clicks or takes none.
Step Enable(const std::string& object, Here here = Here::current());
Step Disable(const std::string& object, Here here = Here::current());
// Starts what stood still, for instance a sparkle.
Step Activate(const std::string& object, Here here = Here::current());
Step Delete(const std::string& object, Here here = Here::current());
Step ChangePicture(const std::string& object, const std::string& picture, Here here = Here::current());
Step SetFrame(const std::string& object, int frame, Here here = Here::current());
Step Fade(const std::string& object, double alp, double seconds, Here here = Here::current());
// A frame animation or a video, to its end; or for as long as nothing stops it.
Step Play(const std::string& object, const std::string& sequence = "", Here here = Here::current());
Step Loop(const std::string& object, const std::string& sequence = "", Here here = Here::current());
Step Wait(double seconds);
// An effect below "common/audio/".
Step PlaySound(const std::string& sound, Here here = Here::current());
// A thought on the black bar.
Step Say(const std::string& text_key, Here here = Here::current());
Step IfDone(const std::string& event, Steps steps, Steps otherwise = {});
// Takes an item that the step has uncovered, as a click on it would.
Step Take(const std::string& event);
// What no other word says. Without a name in a list it cannot be checked, so keep it short.
Step Do(std::function<void(Level& level)> action);

// Carries lists out.
class Stage {
 public:
  explicit Stage(Level& level) : level_(level) {}

  // One after the other, then the end action. With the input locked for as long as it takes.
  void Run(const Steps& steps, Action end = {});
  void RunLocked(const Steps& steps, Action end = {});
  // At once, as if it had all happened long ago: no sound, no text, no waiting.
  void Apply(const Steps& steps);

 private:
  struct Course;
  void Continue(std::shared_ptr<Course> course);
  void Change(const Step& step);  // the steps that have an effect which lasts

  Level& level_;
};
