#include "game/tools/review.h"

#include <cmath>
#include <numbers>

#include "engine/engine.h"
#include "game/level.h"
#include "game/tools/panel.h"
#include "game/tools/tools.h"

namespace {

constexpr const char *TEMPLATES = "hub_cheater_default", *BANNER = "txt_cheater_review_field";
const std::string FIELD = "obj_cheater_review_field";
constexpr double BELOW_PANEL = DevPanel::ABOVE_WINDOWS - 1;                // its buttons still work
constexpr double MARK = 32, NOTE_WIDTH = 150, NOTE_HEIGHT = 32, LINK = 9;  // half of each
constexpr double NOTE_DISTANCE = 186, MIDDLE = 512;
constexpr std::size_t LONGEST = 400;
constexpr Colour RED{1, 0, 0}, WHITE{1, 1, 1};

std::string NameOf(const std::string& kind, const std::string& part, int number) {
  return kind + "_cheater_review_field" + part + "_" + std::to_string(number);
}
std::string MarkOf(int number) { return NameOf("spr", "_mark", number); }
std::string BackOf(int number) { return NameOf("spr", "_back", number); }
std::string LinkOf(int number) { return NameOf("grd", "_link", number); }
std::string FieldOf(int number) { return NameOf("ted", "_text", number); }
std::string TextOf(int number) { return NameOf("txt", "_text", number); }
std::string TimerOf(int number) { return NameOf("tmr", "_text", number); }

Vec PositionOf(const Object& object) { return {object.x, object.y}; }

}  // namespace

Review::Review(Tools& tools) : tools_(tools), level_(tools.level), scene_(tools.level.scene) {}

Review::~Review() {
  if (on_) ReleaseReview();
  scene_.Delete(TEMPLATES);
  scene_.Delete(BANNER);
}

void Review::ReviewMode() {
  if (on_) {
    if (typing_) ReviewTextEditingDone();
    if (!tools_.SaveScreenshot("reviews").empty()) return ReleaseReview();
    return tools_.LogTrace("ERROR the review cannot be saved");
  }
  on_ = true;
  scene_.Set(Scene::LEVEL, {.active = false});
  scene_.Create(FIELD, Kind::GROUP, Scene::INTERFACE);
  scene_.SetProperties(FIELD, scene_.Properties("obj_cheater_default_review_field"));
  scene_.Set(FIELD, {.z = BELOW_PANEL});
  scene_.Bind(FIELD, On::PRESS, [this] { ReviewMark(); });
  scene_.Attach(BANNER, FIELD);
  scene_.Loop(BANNER, Track::ALPHA, {{0, 0.5}, {1.5, 1}, {3, 0.5}});
}

void Review::ReleaseReview() {
  on_ = typing_ = false;
  dragged_ = 0;
  scene_.Detach(BANNER);
  scene_.Delete(FIELD);
  scene_.Set(Scene::LEVEL, {.active = true});
}

// --- A mark and its note

Vec Review::Cursor() const { return scene_.FromField(FIELD, level_.engine.input.Cursor()); }

std::string Review::Copy(const std::string& part, int number, Vec at) {
  for (const std::string kind : {"spr", "ted", "grd"}) {
    const std::string original = kind + "_cheater_default_review_field" + part;
    if (!scene_.Exists(original)) continue;
    const std::string copy = NameOf(kind, part, number);
    scene_.Create(copy, scene_.Get(original).kind, FIELD);
    scene_.SetProperties(copy, scene_.Properties(original));
    scene_.Set(copy, {.x = at.x, .y = at.y});
    if (kind == "grd") scene_.SetFromText(copy, "cuts", "0 16 / 0 16");
    return copy;
  }
  return "";
}

void Review::ReviewMark() {
  // The console may have the keyboard.
  if (typing_) return level_.engine.input.Focus(FieldOf(marks_), "", LONGEST);
  const int number = ++marks_;
  const Vec at = Cursor(), note{at.x + (at.x > MIDDLE ? -NOTE_DISTANCE : NOTE_DISTANCE), at.y};
  scene_.Loop(Copy("_mark", number, at), Track::COLOUR, {{0, RED}, {0.3, WHITE}, {0.6, RED}});
  Copy("_back", number, note);
  level_.engine.input.Focus(Copy("_text", number, note), "", LONGEST);
  Copy("_link", number, {});
  ReviewLinkUpdatePos(number);
  LetDrag(number);
  typing_ = true;
  scene_.Create(TimerOf(number), Kind::TIMER, FIELD);
  scene_.RepeatTimer(TimerOf(number), 0.01, [this] { ReviewBackUpdate(); });
}

// The paper is as high as the lines. An empty note keeps the one that it has.
void Review::ReviewBackUpdate() {
  const double height = scene_.Size(FieldOf(marks_)).y;
  if (height > 0) scene_.Set(BackOf(marks_), {.scale_y = height / (2 * NOTE_HEIGHT)});
}

bool Review::EndTyping() {
  const bool typed = typing_;
  if (typed) ReviewTextEditingDone();
  return typed;
}

void Review::ReviewTextEditingDone() {
  typing_ = false;
  const std::string field = FieldOf(marks_), text = scene_.Say(scene_.Get(field));
  const Value properties = scene_.Properties(field);
  scene_.Delete(TimerOf(marks_));
  scene_.Delete(field);
  if (text.empty()) {
    for (const std::string& part : {MarkOf(marks_), BackOf(marks_), LinkOf(marks_)}) scene_.Delete(part);
    return;
  }
  scene_.Animate(MarkOf(marks_), Track::COLOUR, {{0.3, RED}});
  scene_.Set(MarkOf(marks_), {.input = true});
  scene_.Set(BackOf(marks_), {.input = true});
  scene_.Create(TextOf(marks_), Kind::TEXT, FIELD);
  scene_.SetProperties(TextOf(marks_), properties);
  scene_.Set(TextOf(marks_), {.input = false});
}

// --- Dragging

void Review::LetDrag(int number) {
  const auto let = [this](const std::string& object, Action start, Action move, Action drop) {
    scene_.Set(object, {.candrag = true});
    scene_.Bind(object, On::PRESS, [] {});
    scene_.Bind(object, On::DRAG_START, [this, start] {
      level_.SetCursor("CURSOR_NULL");
      start();
    });
    scene_.Bind(object, On::DRAG, std::move(move));
    scene_.Bind(object, On::DROP, [this, drop] {
      level_.SetCursor("CURSOR_DEFAULT");
      drop();
    });
  };
  const auto put = [this, number](const std::string& object) {
    const Vec at = Cursor();
    scene_.Set(object, {.x = at.x, .y = at.y});
  };
  let(
      MarkOf(number), [this, number] { dragged_ = number; },
      [=, this] {
        put(MarkOf(number));
        ReviewLinkUpdatePos(number);
      },
      [this] { dragged_ = 0; });
  let(
      BackOf(number), [] {},
      [=, this] {
        put(BackOf(number));
        put(TextOf(number));
        ReviewLinkUpdatePos(number);
      },
      [] {});
}

void Review::Grow(double scale) {
  if (dragged_ == 0) return;
  const std::string mark = MarkOf(dragged_);
  scene_.Set(mark, {.scale = scene_.Get(mark).scale_x + scale});
}

// A band from the edge of the mark to the edge of the note that face each other.
void Review::ReviewLinkUpdatePos(int number) {
  using std::numbers::pi;
  const Object &mark = scene_.Get(MarkOf(number)), &back = scene_.Get(BackOf(number));
  Vec from = PositionOf(mark), to = PositionOf(back);
  const double angle = std::atan2(to.y - from.y, to.x - from.x);
  if (std::abs(angle) < pi / 4 || std::abs(angle) >= 3 * pi / 4) {
    const double side = std::abs(angle) < pi / 4 ? 1 : -1;
    from.x += side * MARK * mark.scale_x;
    to.x -= side * NOTE_WIDTH;
  } else {
    const double side = angle > 0 ? 1 : -1;
    from.y += side * MARK * mark.scale_y;
    to.y -= side * NOTE_HEIGHT * back.scale_y;
  }
  const double way = std::atan2(to.y - from.y, to.x - from.x);
  const Vec across = Vec{std::cos(way - pi / 2), std::sin(way - pi / 2)} * LINK;
  scene_.SetMesh(LinkOf(number), {from + across, to + across, from - across, to - across});
}
