#include "game/telling/speakers.h"

#include <algorithm>

#include "engine/drawing/pictures.h"
#include "engine/lines.h"

namespace {

constexpr double LEFT = 250, RIGHT = 774, FEET = 600;  // where the portraits stand, behind the words
constexpr double ANSWERS = 700;
constexpr double SIZE = 1.15;
constexpr double STEP_TIME = 0.3, WALK_TIME = 0.6, NEARER = 1.05, GESTURE_TIME = 1.4;
constexpr Colour LIT{1, 1, 1}, DIM{0.4, 0.4, 0.4};

// What breathes and blinks in a portrait.
std::string Face(const std::string& portrait) { return portrait + "_face"; }

}  // namespace

Speakers::Speakers(Scene& scene, const Pictures& pictures, const std::string& room, const std::string& talk)
    : scene_(scene),
      pictures_(pictures),
      faces_(scene, pictures),
      base_(room + "_" + talk + "_"),
      layer_("dlg_" + room + "_" + talk),
      characters_("obj_" + base_ + "characters") {}

std::string Speakers::Make(const std::vector<std::string>& speakers, const std::string& folder) {
  if (!scene_.Exists(layer_)) scene_.Create(layer_, Kind::GROUP);
  if (scene_.Exists(characters_) && !scene_.Get(characters_).source.empty()) return layer_;
  scene_.Create(characters_, Kind::GROUP, layer_);
  const std::string chapter = folder.substr(0, folder.rfind('/', folder.size() - 2) + 1);
  std::vector<std::string> shown;
  for (const std::string& speaker : speakers) {
    const std::string portrait = "obj_" + base_ + speaker;
    const std::string picture = (pictures_.Exists(folder + speaker) ? folder : chapter) + speaker;
    if (scene_.Exists(portrait) || !pictures_.Exists(picture)) continue;
    portraits_[portrait].picture = picture;
    shown.push_back(portrait);
  }
  for (std::size_t i = 0; i < shown.size(); ++i) {
    const double part = shown.size() > 1 ? double(i) / double(shown.size() - 1) : 0;
    Portrait& portrait = portraits_[shown[i]];
    portrait.x = LEFT + (RIGHT - LEFT) * part;
    scene_.Create(shown[i], Kind::GROUP, characters_);
    scene_.Set(shown[i], {.x = portrait.x, .y = FEET, .scale = SIZE, .colour = DIM});
    scene_.Create(Face(shown[i]), Kind::PICTURE, shown[i]);
    scene_.Set(Face(shown[i]), {.anchor = Vec{0.5, 1}});
    faces_.Add(Face(shown[i]), portrait.picture);
  }
  if (!shown.empty()) last_seen_ = shown.front();
  return layer_;
}

void Speakers::StartPage(int number, const Page& page) {
  DialogCharacterStopAllVid();
  DialogCharacterChangeCharacters(page.speaker);
  if (portraits_.contains(current_)) last_seen_ = current_;
  ShowFace(page.face);
  // A small movement with the words, also for one who goes on speaking.
  if (scene_.Exists(current_) && !page.text.empty()) scene_.Play(current_);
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

void Speakers::ShowFace(const std::string& face) {
  const auto usual = portraits_.find(current_);
  if (usual == portraits_.end()) return;
  faces_.Show(Face(current_), usual->second.picture + (face.empty() ? "" : "-" + face));
}

void Speakers::DialogCharacterChangeCharacters(const std::string& speaker) {
  const std::string now = "obj_" + base_ + speaker;
  if (now == std::exchange(current_, now)) return;
  for (const std::string& character : scene_.Children(characters_)) {
    const bool speaks = character == now;
    scene_.Set(character, {.z = speaks ? 10 : 1, .colour = speaks ? LIT : DIM});
    const double size = portraits_.contains(character) ? SIZE : 1;
    scene_.Animate(character, Track::SCALE, {{STEP_TIME, speaks ? size * NEARER : size}});
  }
}

void Speakers::MakeWay(bool for_answers) {
  const auto speaker = portraits_.find(current_);
  if (for_answers) {
    faces_.Notice(ANSWERS);
  } else {
    faces_.Notice(speaker != portraits_.end() ? std::optional(speaker->second.x) : std::nullopt);
  }
  for (const auto& [name, portrait] : portraits_) {
    const bool asks = for_answers && name == last_seen_;
    scene_.Animate(name, Track::X, {{WALK_TIME, asks ? LEFT : portrait.x, Curve::EASE_IN_OUT}});
    scene_.Animate(name, Track::ALPHA, {{STEP_TIME, asks || !for_answers ? 1.0 : 0.0}});
  }
}

bool Speakers::IsGesture(const std::string& name) {
  const std::string gesture = SplitAt(name, ' ').first;
  return gesture == "nod" || gesture == "shake";
}

void Speakers::Gesture(const std::string& name, Action end) {
  const auto [gesture, face] = SplitAt(name, ' ');
  const bool nods = gesture == "nod";
  if (!face.empty()) ShowFace(face);
  // A portrait is all of one piece: it bows twice, or leans to and fro.
  const std::vector<double> way = nods ? std::vector<double>{FEET + 20, FEET, FEET + 14, FEET}
                                       : std::vector<double>{-0.04, 0.04, -0.035, 0.025, 0};
  std::vector<Key> keys;
  for (const double value : way) {
    keys.push_back({GESTURE_TIME * double(keys.size() + 1) / double(way.size()), value, Curve::EASE_IN_OUT});
  }
  scene_.Animate(portraits_.contains(current_) ? current_ : "", nods ? Track::Y : Track::ANGLE, keys,
                 std::move(end));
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
