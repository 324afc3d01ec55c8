#include "game/telling/speakers.h"

#include <algorithm>

#include "engine/drawing/pictures.h"

namespace {

constexpr double LEFT = 215, RIGHT = 809, FEET = 585;  // where the portraits stand, behind the words
constexpr double STEP_TIME = 0.3, NEARER = 1.05;
constexpr Colour LIT{1, 1, 1}, DIM{0.4, 0.4, 0.4};

}  // namespace

Speakers::Speakers(Scene& scene, const std::string& room, const std::string& talk)
    : scene_(scene),
      base_(room + "_" + talk + "_"),
      layer_("dlg_" + room + "_" + talk),
      characters_("obj_" + base_ + "characters") {}

std::string Speakers::Make(const Talk& talk, const std::string& folder, const Pictures& pictures) {
  if (scene_.Exists(layer_)) return layer_;
  scene_.Create(layer_, Kind::GROUP);
  scene_.Create(characters_, Kind::GROUP, layer_);
  std::vector<std::string> shown;  // in the order in which they speak
  for (const Page& page : talk.pages) {
    const bool is_new = std::find(shown.begin(), shown.end(), page.speaker) == shown.end();
    if (is_new && pictures.Exists(folder + page.speaker)) shown.push_back(page.speaker);
  }
  for (std::size_t i = 0; i < shown.size(); ++i) {
    const std::string portrait = "obj_" + base_ + shown[i];
    const double part = shown.size() > 1 ? double(i) / double(shown.size() - 1) : 0;
    scene_.Create(portrait, Kind::ANIMATION, characters_);
    scene_.Set(portrait, {.x = LEFT + (RIGHT - LEFT) * part,
                          .y = FEET,
                          .colour = DIM,
                          .picture = folder + shown[i],
                          .anchor = Vec{0.5, 1}});
  }
  return layer_;
}

void Speakers::StartPage(int number, const std::string& speaker) {
  DialogCharacterStopAllVid();
  DialogCharacterChangeCharacters(speaker);
  const std::string video = "vid_" + base_ + std::to_string(number),
                    head = "anm_" + base_ + std::to_string(number);
  if (!scene_.Exists(video)) return;
  scene_.Set(video, {.visible = true});
  scene_.Play(video, "", [&scene = scene_, video, head] {
    scene.Set(video, {.visible = false});
    if (!scene.Exists(head)) return;
    scene.Set(head, {.visible = true});
    scene.PlayLooped(head);
  });
}

void Speakers::DialogCharacterChangeCharacters(const std::string& speaker) {
  const std::string now = "obj_" + base_ + speaker;
  // A nod, also for one who goes on speaking.
  if (scene_.Exists(now)) scene_.Play(now);
  if (now == std::exchange(current_, now)) return;
  for (const std::string& character : scene_.Children(characters_)) {
    const bool speaks = character == now;
    scene_.Set(character, {.z = speaks ? 10 : 1});
    scene_.Animate(character, Track::COLOUR, {{STEP_TIME, speaks ? LIT : DIM}});
    scene_.Animate(character, Track::SCALE, {{STEP_TIME, speaks ? NEARER : 1}});
  }
}

void Speakers::DialogCharacterStopAllVid() {
  // A video hangs in a part of its speaker.
  for (const std::string& character : scene_.Children(characters_)) {
    for (const std::string& part : scene_.Children(character)) {
      for (const std::string& video : scene_.Children(part)) {
        if (!video.starts_with("vid_")) continue;
        scene_.StopPlaying(video);
        scene_.Set(video, {.visible = false});
      }
    }
  }
}
