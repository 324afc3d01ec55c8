// A video is a storyboard: stills that move slowly, with a caption each, written as text. A line is a shot:
//
//   SECONDS PICTURE [from X Y ZOOM] [to X Y ZOOM] [cut] [flash] [shake] [sound NAME]... [: KEY or text of the caption]
//
// X and Y are the point of the picture that lies in the middle of the frame, from 0 to 1. At zoom 1 the
// picture just fills the frame. The frame is as large as the first shot's picture. PICTURE lies beside the
// storyboard, or is a whole path that begins with "assets/".
//
// A shot fades in over the one before. With `cut` it is there at once, with `flash` it comes out of a white flash,
// and `shake` jolts it as it begins. Whoever shows the video plays the sounds as the shot begins.
//
//   4   lake from .5 .5 1 to .6 .7 1.3 : The water lay still.
//   1.5 hand flash shake sound level2/aud_splash
//
// What moves in a shot has a line of its own below it, the farthest first:
//
//   + PICTURE... at X Y [SIZE] [to X Y [SIZE]] [turn DEGREES] [rock DEGREES] [bob PIXELS] [pace SECONDS]
//                [flicker PART] [after SECONDS] [for SECONDS] [alive]
//   + effect RECIPE at X Y ...                                                        (engine/scene/particles.h)
//
// Here X and Y are the point of the shot's picture on which the middle of the layer lies; it zooms with that picture.
// At size 1 it has its own. It goes to the other place in the time that it is there, which is the whole shot or as
// `after` and `for` say; `turn` turns it by so much meanwhile, `rock` swings it to and fro like a boat or a lamp, and
// `flicker` takes up to that part of its light. An effect that never ends is in full swing as the shot begins.
//
// `bob` lifts it at each step, and `pace` is how long a step takes, as long as half a swing. Several pictures take turns,
// one a step: a runner is two pictures from look/gait.svg, and what knocks, flutters or rings has its pace too.
//
//   5 harbour from .5 .5 1 to .6 .5 1.1 : The ferry is coming in.
//   + ferry at .1 .55 .8 to .3 .56 1 rock 2
//   + effect rain at .5 0
//   + boy_a boy_b at .2 .7 to .5 .7 bob 9 pace .2
//
// Whoever is in a picture that has another one with shut eyes beside it, NAME-blink, blinks now and then. Who is `alive`
// also breathes, upwards from the lower edge of the picture, and after a blink looks aside for a while if there is a
// NAME-left or NAME-right.
//
// A line "over PICTURE" lays a picture over the frame of the whole film, which stays where it is while the shots zoom.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/geometry.h"
#include "engine/lines.h"

// Whoever is alive breathes and blinks, in films as in talks.
struct Breath {
  static constexpr double SECONDS = 4.2;
  // How tall it makes them, from 1 up and back, after so many breaths.
  static double HeightAfter(double breaths);
};

// What the name of a picture ends in that shows the same face with other eyes.
struct Eyes {
  static constexpr const char *SHUT = "-blink", *LEFT = "-left", *RIGHT = "-right";
  static constexpr double SHUT_SECONDS = 0.13;
};

// A picture or an effect that moves within a shot.
struct ShotLayer {
  std::vector<std::string> pictures;  // or
  std::string effect;
  Vec from{0.5, 0.5}, to{0.5, 0.5};
  double size_from = 1, size_to = 1;
  double turn = 0, rock = 0, bob = 0, flicker = 0;
  double pace = 1.7;            // seconds: that of a boat
  double after = 0, lasts = 0;  // seconds; 0 for the rest of the shot
  bool alive = false;
};

struct Shot {
  double seconds = 4;
  std::string picture;
  Vec from{0.5, 0.5}, to{0.5, 0.5};
  double zoom_from = 1, zoom_to = 1.08;
  bool cuts = false, flashes = false, shakes = false;
  std::vector<std::string> sounds;
  std::string caption;
  std::vector<ShotLayer> layers;
};

struct Storyboard {
  std::vector<Shot> shots;
  std::string over;
  double Seconds() const;
  // The shot at a time and how far it is, from 0 to 1. After the end it is the last one; null without shots.
  const Shot* At(double seconds, double& part) const;
};

// Kept once read. A missing storyboard has no shots.
class Storyboards {
 public:
  explicit Storyboards(std::string folder) : folder_(std::move(folder)) {}
  const Storyboard& Get(const std::string& path);
  FaultHandler on_fault;

 private:
  std::string folder_;
  std::map<std::string, Storyboard> boards_;
};
