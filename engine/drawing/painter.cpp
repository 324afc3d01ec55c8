#include "engine/drawing/painter.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <initializer_list>
#include <numbers>
#include <numeric>
#include <unordered_map>

#include "engine/drawing/canvas.h"
#include "engine/drawing/copies.h"
#include "engine/drawing/pictures.h"
#include "engine/drawing/typesetter.h"
#include "engine/scene/input.h"
#include "engine/scene/particles.h"
#include "engine/scene/storyboard.h"

namespace {

constexpr double FIELD_WIDTH = 1024, FIELD_HEIGHT = 768, WIDEST = 1366;
constexpr double FAINT = 0.3;             // what is fainter than this may come a frame or two late
constexpr double MOST_AWAITED = 150'000;  // pixels that a frame may wait for; that takes a few milliseconds
constexpr double SPECK = 0.04;            // of a picture's size: too small for a sharp copy to matter
constexpr double SLOW_TURNS = 15;         // a second, in which slow things move
constexpr double CALM_TURNS = 7;          // the same, while the player only looks on
constexpr double LARGE = 0.01, MUCH = 0.08;  // of what is shown
constexpr double BLINK = 0.5;                // seconds, of the caret
constexpr double FADE = 0.6;                 // seconds, from one shot of a video to the next
constexpr double FLASH = 0.45, SHAKE = 0.8;  // seconds
constexpr double JOLT = 0.02;                // how far a shot shakes, as a part of its size
constexpr double EDGE = 0.1;                 // seconds in which a layer of a shot comes and goes

Transform Move(Vec by) { return {1, 0, 0, 1, by.x, by.y}; }
Transform Scale(double k) { return {k, 0, 0, k, 0, 0}; }

// Where a shot that shakes is after so many seconds: it dies away, and never quite repeats itself.
Vec Jolt(double seconds) {
  const double strength = JOLT * std::max(0.0, 1 - seconds / SHAKE);
  return Vec{std::sin(seconds * 67), std::cos(seconds * 53)} * strength;
}

// What is left of a light that loses up to this part of it.
double Flicker(double part, double seconds) {
  return 1 - part * (0.5 + 0.5 * std::sin(seconds * 19) * std::sin(seconds * 31 + 1));
}

// Light that is grey is only weaker, and needs no copy for it.
bool IsOnlyWeaker(bool additive, Colour colour) {
  return additive && colour.r == colour.g && colour.g == colour.b && colour.r <= 1;
}

bool IsUpright(const Transform& at) {
  constexpr double NOTHING = 1e-6;
  return std::abs(at.xy) < NOTHING && std::abs(at.yx) < NOTHING;
}

// Cairo cannot draw a picture that is shrunk to a line.
bool IsFlat(const Transform& at) { return std::abs(at.xx * at.yy - at.xy * at.yx) < 1e-6; }

bool IsSameSize(const Transform& a, const Transform& b) {
  return a.xx == b.xx && a.xy == b.xy && a.yx == b.yx && a.yy == b.yy;
}

PicturePtr WhitePixel() {
  cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, 1, 1);
  cairo_t* cr = cairo_create(surface);
  cairo_set_source_rgb(cr, 1, 1, 1);
  cairo_paint(cr);
  cairo_destroy(cr);
  return std::make_shared<Picture>(surface);
}

// White that comes out of nothing from its upper edge to its middle.
PicturePtr WhiteShade() {
  constexpr int HEIGHT = 64;
  cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, 1, HEIGHT);
  cairo_t* cr = cairo_create(surface);
  cairo_pattern_t* shade = cairo_pattern_create_linear(0, 0, 0, HEIGHT / 2);
  cairo_pattern_add_color_stop_rgba(shade, 0, 1, 1, 1, 0);
  cairo_pattern_add_color_stop_rgba(shade, 1, 1, 1, 1, 1);
  cairo_set_source(cr, shade);
  cairo_paint(cr);
  cairo_pattern_destroy(shade);
  cairo_destroy(cr);
  return std::make_shared<Picture>(surface);
}

Box PixelsIn(const Rect& rect) {
  return {int(std::lround(rect.x)), int(std::lround(rect.y)), int(std::lround(rect.x + rect.w)),
          int(std::lround(rect.y + rect.h))};
}

long AreaOf(const std::vector<Box>& boxes) {
  return std::accumulate(boxes.begin(), boxes.end(), 0L,
                         [](long area, const Box& box) { return area + box.Area(); });
}

Box PixelsAround(const Rect& rect) {
  return {int(std::floor(rect.x)), int(std::floor(rect.y)), int(std::ceil(rect.x + rect.w)),
          int(std::ceil(rect.y + rect.h))};
}

}  // namespace

// --- The screen

double Screen::ApplicationWidth() const {
  return std::clamp(width / Scale(), FIELD_WIDTH, wide ? WIDEST : FIELD_WIDTH);
}

double Screen::Scale() const { return std::max(0.01, std::min(width / FIELD_WIDTH, height / FIELD_HEIGHT)); }

Rect Screen::Shown() const {
  const double w = std::round(ApplicationWidth() * Scale()), h = std::round(FIELD_HEIGHT * Scale());
  return {std::floor((width - w) / 2), std::floor((height - h) / 2), w, h};
}

Transform Screen::FieldToPixels() const {
  const Rect shown = Shown();
  return Move({std::round(shown.x + (shown.w - FIELD_WIDTH * Scale()) / 2), shown.y}) * ::Scale(Scale());
}

// --- What is drawn where

struct Style {
  double alp = 1;
  Colour colour;
  bool additive = false;
};

struct Painter::Details {
  Scene& scene;
  const Input& input;
  Pictures& pictures;
  Typesetter& typesetter;
  Storyboards& storyboards;
  Particles particles;
  Copies copies{};
  Canvas canvas{};
  Screen screen{};
  Transform to_pixels{};  // from the field
  const PicturePtr white = WhitePixel(), shade = WhiteShade();

  bool has_news = true;       // something changed beside the scene
  std::uint64_t version = 0;  // of the scene that was painted last
  double time = 0;
  bool is_calm = false, has_much_to_move = false;
  int turn = 0;
  bool is_turn_of_slow = false;
  // How each object was shown at the last paint, and is shown now.
  struct Look {
    Transform at;
    double alp;
    Colour colour;
    Box crop;
    std::uint64_t changed;
    std::string picture;
    int frame;
    double sweep;
    Vec anchor, offset;
    bool additive;
    std::size_t first_patch, patches;  // in the list
    bool moves, changes;
    bool stays;  // until something about the object changes
  };
  std::unordered_map<std::uint64_t, Look> before{}, now{};
  std::unordered_map<const Shot*, std::vector<std::string>> pictures_of{};  // videos stay as they were read

  // What is being put together, and for which object.
  std::vector<Patch> patches{};
  const Placed* placed = nullptr;
  Transform at{};  // from the object's space to the window
  Box crop{};
  double pixels_awaited = 0;
  int part = 0;
  bool moves = false;    // then it need not keep to whole pixels
  bool changes = false;  // its size or angle: a copy of just that size is not worth the time

  void PutTogether();
  void Add(const Placed& next);
  bool AddUnchanged(const Look& last);
  bool HasHardlyChanged(const Look& last);
  bool HasGone(const Look& last, double pixels) const;
  bool WaitsForTurn(const Look& last);
  bool IsOnItsWay(const Object& object,
                  std::initializer_list<Track> tracks = {Track::XY, Track::ANGLE, Track::SCALE}) const;
  bool ComesLater(const std::string& picture);
  void LeaveAsItWas();
  void AddPicture();
  void AddGrid();
  void AddText();
  void AddSparks();
  void AddVideo();
  const std::vector<std::string>& PicturesOf(const Shot& shot);
  std::vector<std::string> GlancesOf(const std::string& path);
  void PutWithEyes(const std::string& path, bool looks_aside, double passed, const Transform& to_object,
                   double alp);
  void AddShot(const Shot& shot, double part_of_shot, const Rect& frame, double alp);
  void AddLayer(const ShotLayer& layer, double passed, double seconds, const Transform& to_object, Vec size,
                double alp);
  void AddCaption(const Storyboard& board, const Shot& shot, double passed, const Rect& frame);

  // `to_object` takes the picture's pixels to the object's space.
  void Put(const PicturePtr& picture, const Transform& to_object, const Style& style);
  void PutSparks(const Effect& effect, const std::vector<Spark>& sparks, const Transform& to_object,
                 double alp);
  void PutText(const std::string& text, const Writing& writing, Vec corner, const Style& style);
  void PutBlock(const Rect& rect, const Style& style);
};

void Painter::Details::PutTogether() {
  has_news = false;
  version = scene.Version();
  patches.clear();
  now.clear();
  pixels_awaited = 0;
  if (is_turn_of_slow)
    has_much_to_move = double(AreaOf(canvas.changed())) > MUCH * double(canvas.shown().Area());
  const int last_turn = std::exchange(turn, int(time * (is_calm ? CALM_TURNS : SLOW_TURNS)));
  is_turn_of_slow = turn != last_turn;
  for (const Placed& next : scene.Layout()) {
    if (next.drawn && next.alp > 0) Add(next);
  }
  before.swap(now);
  copies.Age();
}

void Painter::Details::Add(const Placed& next) {
  const Object& object = *next.object;
  const bool is_text = object.kind == Kind::TEXT || object.kind == Kind::FIELD;
  const bool has_more = is_text || object.kind == Kind::VIDEO || object.kind == Kind::PARTICLES;
  if (object.picture.empty() && !has_more) return;

  placed = &next;
  part = 0;
  at = to_pixels * next.at;
  crop = canvas.shown();
  if (next.crop) crop = Common(crop, PixelsIn(Around(to_pixels, *next.crop)));
  const auto last = before.find(object.id);
  const bool has_moved = last != before.end() && last->second.at != at;
  moves = has_moved;
  changes = moves && !IsSameSize(last->second.at, at);
  // What drifts in slow steps stays between the pixels while it waits for the next one.
  if (!moves && last != before.end() && last->second.moves && IsOnItsWay(object)) {
    moves = true;
    changes = last->second.changes;
  }
  // No copy of just that size could keep up with a colour on its way.
  const bool has_new_colour = last != before.end() && last->second.colour != next.colour &&
                              !IsOnlyWeaker(object.additive, next.colour);
  changes |= has_new_colour;
  if (last != before.end() && AddUnchanged(last->second)) return;

  const std::size_t first_patch = patches.size();
  const bool had_news = std::exchange(has_news, false);
  if (is_text) {
    AddText();
  } else if (object.kind == Kind::VIDEO && !object.story.empty()) {
    AddVideo();
  } else if (object.kind == Kind::PARTICLES) {
    AddSparks();
  } else if (object.kind == Kind::GRID && !object.mesh.points.empty()) {
    AddGrid();
  } else {
    AddPicture();
  }
  const bool changes_by_itself = has_more && object.kind != Kind::TEXT;
  now[object.id] = {.at = at,
                    .alp = next.alp,
                    .colour = next.colour,
                    .crop = crop,
                    .changed = object.changed,
                    .picture = object.picture,
                    .frame = object.frame,
                    .sweep = object.sweep,
                    .anchor = object.anchor,
                    .offset = object.offset,
                    .additive = object.additive,
                    .first_patch = first_patch,
                    .patches = patches.size() - first_patch,
                    .moves = moves,
                    .changes = changes,
                    .stays = !has_news && !changes_by_itself};
  // Once it has come to rest it is painted once more, on whole pixels.
  has_news |= had_news || has_moved || has_new_colour;
}

// Most objects rest in most frames.
bool Painter::Details::AddUnchanged(const Look& last) {
  const Object& object = *placed->object;
  if (last.crop != crop) return false;
  const bool is_same = last.changed == object.changed && last.at == at && last.alp == placed->alp &&
                       last.moves == moves && last.changes == changes;
  const bool stays = last.stays && last.colour == placed->colour && (is_same || HasHardlyChanged(last));
  if (!stays && !WaitsForTurn(last)) return false;
  const auto first = canvas.patches().begin() + std::ptrdiff_t(last.first_patch);
  now.emplace(object.id, last).first->second.first_patch = patches.size();
  patches.insert(patches.end(), first, first + std::ptrdiff_t(last.patches));
  return true;
}

// What drifts or glows slowly is painted when it has gone so far that one could see it. What has arrived is always
// painted once more.
bool Painter::Details::HasHardlyChanged(const Look& last) {
  // Between the turns a little more, so that all slow things are painted at once.
  const double pixels = is_calm ? 1 : is_turn_of_slow ? 0.3 : 0.9;
  const double levels = is_calm ? 5 : is_turn_of_slow ? 2 : 6;  // of 255
  const Object& object = *placed->object;
  if ((object.kind != Kind::PICTURE && object.kind != Kind::ANIMATION) || last.picture != object.picture ||
      last.frame != object.frame || last.sweep != object.sweep || last.anchor != object.anchor ||
      last.offset != object.offset || last.additive != object.additive)
    return false;
  if (!IsOnItsWay(object) && !IsOnItsWay(object, {Track::ALPHA})) return false;
  for (std::size_t i = last.first_patch; i < last.first_patch + last.patches; ++i) {
    const Patch& patch = canvas.patches()[i];
    const double fade = std::abs(placed->alp - last.alp);
    if (fade * 255 > levels && fade * copies.StrengthOf(patch.picture, patch.additive) > levels) return false;
  }
  return last.patches > 0 && !HasGone(last, pixels);
}

// Whether any corner of it is further away than that from where it was painted.
bool Painter::Details::HasGone(const Look& last, double pixels) const {
  if (last.at == at) return false;
  const Transform way = at * last.at.Inverse();
  for (std::size_t i = last.first_patch; i < last.first_patch + last.patches; ++i) {
    const Box& box = canvas.patches()[i].box;
    for (const Vec corner : {Vec{double(box.x0), double(box.y0)}, Vec{double(box.x1), double(box.y0)},
                             Vec{double(box.x0), double(box.y1)}, Vec{double(box.x1), double(box.y1)}}) {
      if (Length(way(corner) - corner) > pixels) return true;
    }
  }
  return false;
}

// What is large, or one of many, takes long to paint, and is seen to move even so.
bool Painter::Details::WaitsForTurn(const Look& last) {
  constexpr double FAR = 9;  // pixels: too far for one step
  const Kind kind = placed->object->kind;
  if (!is_calm || is_turn_of_slow || kind == Kind::VIDEO || last.patches == 0) return false;
  const bool is_one_of_many = has_much_to_move && kind != Kind::PARTICLES;
  if (!is_one_of_many) {
    long area = 0;
    for (std::size_t i = last.first_patch; i < last.first_patch + last.patches; ++i)
      area += canvas.patches()[i].box.Area();
    if (double(area) < LARGE * double(canvas.shown().Area())) return false;
  }
  if (HasGone(last, FAR)) return false;
  has_news = true;
  return true;
}

bool Painter::Details::IsOnItsWay(const Object& object, std::initializer_list<Track> tracks) const {
  for (const Track track : tracks) {
    if (scene.IsAnimated(object.name, track)) return true;
  }
  return object.parent && IsOnItsWay(*object.parent, tracks);
}

// No frame waits until a large picture is decoded, or any that only begins to be seen.
bool Painter::Details::ComesLater(const std::string& picture) {
  if (pictures.Request(picture)) return false;
  const Vec size = pictures.Size(picture);
  if (placed->alp >= FAINT && pixels_awaited + size.x * size.y <= MOST_AWAITED) {
    pixels_awaited += size.x * size.y;
    return false;
  }
  has_news = true;
  return true;
}

// Until its new look is ready.
void Painter::Details::LeaveAsItWas() {
  has_news = true;
  for (const Patch& patch : canvas.patches()) {
    if (patch.object == placed->object->id) patches.push_back(patch);
  }
}

void Painter::Details::AddPicture() {
  const Object& object = *placed->object;
  const std::string path = pictures.Frame(object.picture, object.frame);
  if (ComesLater(path)) return LeaveAsItWas();
  const PicturePtr whole = pictures.Get(path);
  const PicturePtr picture = copies.Get(whole, object.sweep);
  const Vec middle{object.anchor.x * picture->width(), object.anchor.y * picture->height()};
  Put(picture, Move(object.offset - middle), {1, placed->colour, object.additive});
}

void Painter::Details::AddGrid() {
  const Object& object = *placed->object;
  if (object.mesh.points.size() != object.mesh.cut_x.size() * object.mesh.cut_y.size()) return;
  const PicturePtr grid = copies.Get(pictures.Get(object.picture), object.mesh, screen.Scale());
  if (!grid) return LeaveAsItWas();
  Put(grid, Move(object.offset + Corner(object.mesh)) * Scale(1 / screen.Scale()),
      {1, placed->colour, object.additive});
}

void Painter::Details::AddText() {
  const Object& object = *placed->object;
  const std::string text = scene.Say(object);
  const bool has_caret = object.kind == Kind::FIELD && input.Focused() == object.name;
  if (text.empty() && !has_caret) return;
  Vec size = typesetter.Measure(text, object.writing);
  if (text.empty()) size.y = typesetter.Measure("A", object.writing).y;
  const Vec corner = object.offset - Vec{object.anchor.x * size.x, object.anchor.y * size.y};
  const Style style{1, placed->colour, object.additive};
  if (!text.empty()) PutText(text, object.writing, corner, style);
  if (has_caret && std::fmod(time, 2 * BLINK) < BLINK) {
    PutBlock({corner.x + size.x + 2, corner.y, std::max(1.5, size.y / 16), size.y}, style);
  }
}

void Painter::Details::AddSparks() {
  const Swarm* swarm = particles.Of(*placed->object);
  if (!swarm) return;
  moves = changes = true;
  PutSparks(*swarm->effect, swarm->sparks, {}, 1);
}

// --- Videos

void Painter::Details::AddVideo() {
  const Object& object = *placed->object;
  const Storyboard& board = storyboards.Get(object.story);
  if (board.shots.empty()) return;
  Vec size = pictures.Size(board.shots.front().picture);
  if (size.x >= FIELD_WIDTH) size.x = std::max(size.x, screen.ApplicationWidth());
  const Vec corner = object.offset - Vec{object.anchor.x * size.x, object.anchor.y * size.y};
  const Rect frame{corner.x, corner.y, size.x, size.y};
  crop = Common(crop, PixelsIn(Around(at, frame)));

  double part_of_shot = 0;
  const Shot& shot = *board.At(object.played, part_of_shot);
  const double passed = part_of_shot * shot.seconds;
  // All are asked for at once.
  const auto comes_later = [this](const std::string& path) { return ComesLater(path); };
  if (std::ranges::count_if(PicturesOf(shot), comes_later) > 0) return LeaveAsItWas();
  if (&shot != &board.shots.back()) pictures.Prefetch(PicturesOf(*(&shot + 1)));
  const bool fades = passed < FADE && !shot.cuts && &shot != &board.shots.front();
  if (fades) {
    // The shot before goes on moving while it fades.
    const Shot& last = *(&shot - 1);
    AddShot(last, 1 + passed / last.seconds, frame, 1);
  }
  AddShot(shot, part_of_shot, frame, fades ? passed / FADE : 1);
  if (!board.over.empty()) {
    const PicturePtr over = pictures.Get(board.over);
    Put(over, Move(corner) * Transform{size.x / over->width(), 0, 0, size.y / over->height(), 0, 0},
        {1, placed->colour});
  }
  AddCaption(board, shot, passed, frame);
  if (shot.flashes && passed < FLASH) PutBlock(frame, {1 - passed / FLASH, placed->colour});
}

// Of a picture in a video.
constexpr const char *SHUT_EYES = "-blink", *EYES_ASIDE[] = {"-right", "-left"};

// Found out once, as each frame asks for them.
const std::vector<std::string>& Painter::Details::PicturesOf(const Shot& shot) {
  const auto [found, is_new] = pictures_of.try_emplace(&shot);
  std::vector<std::string>& paths = found->second;
  if (!is_new) return paths;
  const auto add = [&](const std::string& path, bool alive) {
    paths.push_back(path);
    if (pictures.Exists(path + SHUT_EYES)) paths.push_back(path + SHUT_EYES);
    if (alive) std::ranges::copy(GlancesOf(path), std::back_inserter(paths));
  };
  add(shot.picture, false);
  for (const ShotLayer& layer : shot.layers) {
    for (const std::string& path : layer.pictures) add(path, layer.alive);
    if (!layer.effect.empty()) paths.push_back(particles.Get(layer.effect).picture);
  }
  return paths;
}

std::vector<std::string> Painter::Details::GlancesOf(const std::string& path) {
  std::vector<std::string> glances;
  for (const std::string aside : EYES_ASIDE) {
    if (pictures.Exists(path + aside)) glances.push_back(path + aside);
  }
  return glances;
}

// With other eyes now and then, which lie over the open ones: shut, and then aside every other time.
void Painter::Details::PutWithEyes(const std::string& path, bool looks_aside, double passed,
                                   const Transform& to_object, double alp) {
  constexpr double FIRST = 1.4, AGAIN = 3.6, SHUT = 0.13;
  const auto put = [&](const std::string& shown) {
    Put(pictures.Get(shown), to_object, {alp, placed->colour});
  };
  put(path);
  if (passed < FIRST) return;
  const auto blinks = static_cast<std::size_t>((passed - FIRST) / AGAIN);
  if (std::fmod(passed - FIRST, AGAIN) < SHUT) {
    if (pictures.Exists(path + SHUT_EYES)) put(path + SHUT_EYES);
  } else if (looks_aside && blinks % 2 == 0) {
    const std::vector<std::string> glances = GlancesOf(path);
    if (!glances.empty()) put(glances[blinks / 2 % glances.size()]);
  }
}

void Painter::Details::AddShot(const Shot& shot, double part_of_shot, const Rect& frame, double alp) {
  const PicturePtr picture = pictures.Get(shot.picture);
  const double w = picture->width(), h = picture->height();
  const double zoom = std::max(1.0, shot.zoom_from + (shot.zoom_to - shot.zoom_from) * part_of_shot);
  const double room_to_shake = shot.shakes ? 1 / (1 - 2 * JOLT) : 1;
  const double scale = std::max(frame.w / w, frame.h / h) * zoom * room_to_shake;
  // The picture must not end inside the frame.
  const double margin_x = frame.w / scale / 2, margin_y = frame.h / scale / 2;
  const Vec jolt = shot.shakes ? Jolt(part_of_shot * shot.seconds) : Vec{};
  const Vec point = shot.from + (shot.to - shot.from) * part_of_shot + jolt;
  const Vec middle{std::clamp(point.x * w, margin_x, std::max(margin_x, w - margin_x)),
                   std::clamp(point.y * h, margin_y, std::max(margin_y, h - margin_y))};
  moves = changes = true;
  const Transform to_object =
      Move({frame.x + frame.w / 2, frame.y + frame.h / 2}) * Scale(scale) * Move(middle * -1);
  PutWithEyes(shot.picture, false, part_of_shot * shot.seconds, to_object, alp);
  for (const ShotLayer& layer : shot.layers) {
    AddLayer(layer, part_of_shot * shot.seconds - layer.after, shot.seconds - layer.after, to_object, {w, h},
             alp);
  }
}

// `passed` and `seconds` count from when the layer comes.
void Painter::Details::AddLayer(const ShotLayer& layer, double passed, double seconds,
                                const Transform& to_object, Vec size, double alp) {
  constexpr double DEGREES = std::numbers::pi / 180;
  if (layer.lasts > 0) seconds = layer.lasts;
  if (passed < 0 || (layer.lasts > 0 && passed > seconds)) return;
  if (layer.after > 0) alp *= std::min(1.0, passed / EDGE);
  if (layer.lasts > 0) alp *= std::min(1.0, (seconds - passed) / EDGE);
  alp *= Flicker(layer.flicker, passed);

  const double part = passed / seconds;
  const double steps = passed / layer.pace, swing = std::sin(steps * std::numbers::pi);
  const Vec place = layer.from + (layer.to - layer.from) * part;
  const double scale = layer.size_from + (layer.size_to - layer.size_from) * part;
  const double angle = layer.turn * part + layer.rock * swing;
  const Transform to =
      to_object * Transform::Of({place.x * size.x, place.y * size.y - layer.bob * std::abs(swing)},
                                {scale, scale}, angle * DEGREES);
  if (layer.pictures.empty()) {
    const Effect& effect = particles.Get(layer.effect);
    PutSparks(effect, SparksAt(effect, passed), to, alp);
  } else {
    const std::string& shown = layer.pictures[static_cast<std::size_t>(steps) % layer.pictures.size()];
    const Vec half = pictures.Size(shown) * 0.5;
    const double own = passed - layer.from.x;  // no two in step
    const double breath =
        layer.alive ? Breath::DEPTH * (1 - std::cos(own / Breath::SECONDS * 2 * std::numbers::pi)) / 2 : 0;
    const Transform to_layer =
        to * Move({-half.x, half.y}) * Transform{1, 0, 0, 1 + breath, 0, 0} * Move({0, -2 * half.y});
    PutWithEyes(shown, layer.alive, own, to_layer, alp);
  }
}

void Painter::Details::AddCaption(const Storyboard& board, const Shot& shot, double passed,
                                  const Rect& frame) {
  constexpr double BAND = 88, DARKNESS = 132, MARGIN = 60;
  if (shot.caption.empty()) return;
  // The words of a short shot must be read too.
  const double fade = std::min(FADE, shot.seconds / 6);
  const double comes = std::min(1.0, passed / fade), goes = std::min(1.0, (shot.seconds - passed) / fade);
  // The band stays between two captions.
  const bool follows = &shot != &board.shots.front() && !(&shot - 1)->caption.empty();
  const bool goes_on = &shot != &board.shots.back() && !(&shot + 1)->caption.empty();
  const double band = std::min(follows ? 1 : comes, goes_on ? 1 : goes);

  moves = changes = false;
  Put(shade,
      Move({frame.x, frame.y + frame.h - DARKNESS}) *
          Transform{frame.w, 0, 0, DARKNESS / shade->height(), 0, 0},
      {0.8 * band, {0.05, 0.07, 0.11}});
  Object words;
  // A narrow window shows only the middle of the frame.
  words.writing = {.key = shot.caption, .width = std::min(frame.w, screen.ApplicationWidth()) - 2 * MARGIN};
  const std::string text = scene.Say(words);
  const Vec size = typesetter.Measure(text, words.writing);
  PutText(text, words.writing, {frame.x + (frame.w - size.x) / 2, frame.y + frame.h - (BAND + size.y) / 2},
          {std::min(comes, goes), {0.89, 0.84, 0.71}});
}

// --- One picture at its place

void Painter::Details::Put(const PicturePtr& picture, const Transform& to_object, const Style& style) {
  const Transform to = at * to_object;
  const Rect covered = Around(to, {0, 0, double(picture->width()), double(picture->height())});
  Patch patch{.object = placed->object->id, .part = part++, .source = picture, .at = to};
  patch.alp = std::min(1.0, style.alp * placed->alp);
  patch.additive = style.additive;
  Colour colour = style.colour;
  if (IsOnlyWeaker(patch.additive, colour)) patch.alp *= std::exchange(colour, {}).r;
  Box box = PixelsAround(covered);
  if (Common(box, crop).IsEmpty() || patch.alp <= 0 || IsFlat(to)) return;

  const bool is_huge = covered.w * covered.h > 2 * double(canvas.shown().Area());
  // As all things are when a close-up begins to grow. The smaller a copy, the longer it takes to make.
  const bool is_speck = covered.w < SPECK * picture->width() && covered.h < SPECK * picture->height();
  if (IsUpright(to) && picture->is_even()) {
    if (!moves) box = PixelsIn(covered);
    patch.picture = copies.Get(picture, 1, 1, colour);
    patch.at = Move({covered.x, covered.y}) * Transform{covered.w, 0, 0, covered.h, 0, 0};
  } else if (!IsUpright(to) || changes || is_speck || (is_huge && (moves || to.xx < 0 || to.yy < 0))) {
    patch.picture = copies.Get(picture, picture->width(), picture->height(), colour);
  } else if (is_huge) {
    // A copy of what is seen of it.
    box = PixelsIn(covered);
    const Box seen = Common(box, canvas.shown());
    patch.picture = copies.Get(picture, box, seen, colour);
    if (patch.picture) {
      patch.at = Move({double(seen.x0), double(seen.y0)});
    } else {
      patch.picture = copies.Get(picture, picture->width(), picture->height(), colour);
      has_news = true;
    }
  } else {
    // A copy of just this size: it is drawn much faster, and sharper, than by a transform.
    const bool is_between_pixels = moves && !picture->is_soft();
    if (!moves) box = PixelsIn(covered);
    const int w = std::max(1, moves ? int(std::lround(covered.w)) : box.x1 - box.x0);
    const int h = std::max(1, moves ? int(std::lround(covered.h)) : box.y1 - box.y0);
    patch.picture = copies.Get(picture, to.xx < 0 ? -w : w, to.yy < 0 ? -h : h, colour);
    if (patch.picture) {
      patch.at = is_between_pixels ? Move({covered.x, covered.y})
                                   : Move({std::round(covered.x), std::round(covered.y)});
    } else {
      patch.picture = copies.Get(picture, picture->width(), picture->height(), colour);
      has_news = true;
    }
  }
  patch.box = Common(box, crop);
  patch.cut = patch.box != box;
  patches.push_back(std::move(patch));
}

void Painter::Details::PutSparks(const Effect& effect, const std::vector<Spark>& sparks,
                                 const Transform& to_object, double alp) {
  if (sparks.empty() || effect.picture.empty()) return;
  const PicturePtr picture = pictures.Get(effect.picture);
  const Transform to_middle = Move(Vec{picture->width() / -2.0, picture->height() / -2.0});
  for (const Spark& spark : sparks) {
    Put(picture, to_object * Transform::Of(spark.at, {spark.Size(), spark.Size()}, spark.angle) * to_middle,
        {alp * spark.Strength(), effect.colour * placed->colour, effect.additive});
  }
}

void Painter::Details::PutText(const std::string& text, const Writing& writing, Vec corner,
                               const Style& style) {
  const bool is_even = !changes && IsUpright(at) && at.xx > 0 && std::abs(at.xx - at.yy) < 1e-6;
  const double scale = is_even ? at.xx : screen.Scale();
  const PicturePtr letters = typesetter.Draw(text, writing, style.colour, scale);
  Put(letters, Move(corner) * Scale(1 / scale), {style.alp, {}, style.additive});
}

void Painter::Details::PutBlock(const Rect& rect, const Style& style) {
  Put(white, Move({rect.x, rect.y}) * Transform{rect.w, 0, 0, rect.h, 0, 0}, style);
}

// --- The painter

Painter::Painter(std::string folder, Scene& scene, const Input& input, Pictures& pictures,
                 Typesetter& typesetter, Storyboards& storyboards)
    : details_(new Details{scene, input, pictures, typesetter, storyboards, Particles(std::move(folder))}) {
  SetScreen({});
}

Painter::~Painter() = default;

void Painter::SetFaultHandler(FaultHandler on_fault) { details_->particles.on_fault = std::move(on_fault); }

void Painter::SetScreen(Screen screen) {
  details_->screen = screen;
  details_->to_pixels = screen.FieldToPixels();
  details_->canvas.Resize(screen.width, screen.height, PixelsIn(screen.Shown()));
  details_->before.clear();
  details_->has_news = true;
}

void Painter::SetGamma(double gamma) {
  details_->canvas.SetGamma(gamma);
  details_->has_news = true;
}

void Painter::SetCalm(bool on) { details_->is_calm = on; }

void Painter::Step(double seconds) {
  Details& d = *details_;
  const int blinks = int(d.time / BLINK);
  d.time += seconds;
  if (d.particles.Step(d.scene, seconds)) d.has_news = true;
  if (int(d.time / BLINK) != blinks && !d.input.Focused().empty()) d.has_news = true;
}

bool Painter::Paint() {
  Details& d = *details_;
  if (!d.has_news && d.version == d.scene.Version()) return false;
  d.PutTogether();
  return d.canvas.Show(std::move(d.patches));
}

const std::uint8_t* Painter::Pixels() const {
  return cairo_image_surface_get_data(details_->canvas.surface());
}

int Painter::Stride() const { return cairo_image_surface_get_stride(details_->canvas.surface()); }

std::vector<Rect> Painter::Changed() const {
  std::vector<Rect> parts;
  for (const Box& box : details_->canvas.changed()) {
    parts.push_back({double(box.x0), double(box.y0), double(box.x1 - box.x0), double(box.y1 - box.y0)});
  }
  return parts;
}

bool Painter::WritePng(const std::string& file) {
  SetCalm(false);  // else it would wait for the next turn
  while (Paint() || details_->has_news) continue;
  return cairo_surface_write_to_png(details_->canvas.surface(), file.c_str()) == CAIRO_STATUS_SUCCESS;
}
