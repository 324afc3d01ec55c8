// A film of the story: everything else steps aside for it, and the player may skip it. It consists of
//
//   scene.xml        <vid name="vid_nearlake_drowns" at="512 384" visible="off" story="vid_drowns"/>
//   vid_drowns.txt   the storyboard, a shot a line (engine/scene/storyboard.h has all its words):
//                      5 film_lake from .5 .5 1 to .6 .6 1.2 sound level2/aud_lake : The water lay still.
//                      1.5 film_hand flash shake sound level2/aud_splash
//                      4 film_noah cut : "Help me!"
//   film_lake.svg    a still, 1366x768 like a room. Keep to x 0 to 1024, and above the caption at y 680.
//   sounds.txt       aud_splash = splash, scare                               (look/sounds.md)
//   vid_drowns.abc   its music, timed to the shots                            (look/music.md)
//
// A caption has two lines at most, about 140 letters, and wants a second for every three words. The place is silent
// meanwhile, so a film brings its own sounds: "aud_lake = lake for 10".
#pragma once

#include <string>
#include <vector>

#include "engine/scene/scene.h"

class Level;

struct Screening {
  // What is heard from its beginning; the storyboard may add sounds at its shots. All lie below "common/audio/".
  std::vector<std::string> sounds = {};
  std::string voice = {};     // silence as long as it is not recorded: the captions say the same
  std::string plays_on = {};  // a sound among the voices, which goes on to its own end also after a skip
};

class CutScenes {
 public:
  explicit CutScenes(Level& level) : level_(level) {}

  // The end runs once, whether the video played out or was skipped, and its sounds stop with it. A video that is asked
  // for while another one leaves the screen follows it.
  void Play(const std::string& video, const Screening& screening, Action end, Here here = Here::current());

 private:
  void Sound(const std::string& channel, const std::string& name);
  void SoundShots(const std::string& video);
  void End(const std::string& video, const Action& end);

  Level& level_;
  bool playing_ = false;
  std::size_t shots_begun_ = 0;
  std::vector<std::pair<std::string, std::string>> heard_;  // channels and paths
};
