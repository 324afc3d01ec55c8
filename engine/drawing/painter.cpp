#include "engine/drawing/painter.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <initializer_list>
#include <numeric>
#include <unordered_map>

#include "engine/drawing/easel.h"
#include "engine/drawing/film.h"
#include "engine/drawing/typesetter.h"
#include "engine/scene/input.h"

namespace {

constexpr double FIELD_WIDTH = 1024, FIELD_HEIGHT = 768, WIDEST = 1366;
constexpr double FAINT = 0.3;             // what is fainter than this may come a frame or two late
constexpr double MOST_AWAITED = 150'000;  // pixels that a frame may wait for; that takes a few milliseconds
constexpr double SLOW_TURNS = 15;         // a second, in which slow things move
constexpr double CALM_TURNS = 7;          // the same, while the player only looks on
constexpr double LARGE = 0.01, MUCH = 0.08, VAST = 0.2;  // of what is shown
constexpr double BLINK = 0.5;                            // seconds, of the caret

// Also when it was turned, and turned back.
bool IsSameSize(const Transform& a, const Transform& b) {
  constexpr double NOTHING = 1e-9;
  return std::abs(a.xx - b.xx) < NOTHING && std::abs(a.xy - b.xy) < NOTHING &&
         std::abs(a.yx - b.yx) < NOTHING && std::abs(a.yy - b.yy) < NOTHING;
}

long AreaOf(const std::vector<Box>& boxes) {
  return std::accumulate(boxes.begin(), boxes.end(), 0L,
                         [](long area, const Box& box) { return area + box.Area(); });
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

struct Painter::Details {
  Scene& scene;
  const Input& input;
  Pictures& pictures;
  Typesetter& typesetter;
  Storyboards& storyboards;
  Particles particles;
  Easel easel{pictures, typesetter};
  Films films{scene, pictures, typesetter, storyboards, particles, easel};
  Canvas canvas{};
  Screen screen{};
  Transform to_pixels{};  // from the field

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
  double pixels_awaited = 0;

  void PutTogether();
  void Add(const Placed& next);
  bool AddUnchanged(const Look& last);
  bool HasHardlyChanged(const Look& last);
  double PartCovered(const Look& last) const;
  bool HasGone(const Look& last, double pixels) const;
  bool WaitsForTurn(const Look& last);
  void LeaveMist(const Look& last, std::size_t first_patch);
  bool IsOnItsWay(const Object& object,
                  std::initializer_list<Track> tracks = {Track::XY, Track::ANGLE, Track::SCALE}) const;
  bool ComesLater(const std::string& picture);
  void LeaveAsItWas();
  void AddPicture();
  void AddGrid();
  void AddText();
  void AddSparks();
  void AddFilm();
};

void Painter::Details::PutTogether() {
  has_news = false;
  version = scene.Version();
  easel.patches.clear();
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
  easel.copies.Age();
}

void Painter::Details::Add(const Placed& next) {
  const Object& object = *next.object;
  const bool is_text = object.kind == Kind::TEXT || object.kind == Kind::FIELD;
  const bool has_more = is_text || object.kind == Kind::VIDEO || object.kind == Kind::PARTICLES;
  if (object.picture.empty() && !has_more) return;

  easel.Begin(next, to_pixels * next.at);
  if (next.crop) easel.crop = Common(easel.crop, PixelsIn(Around(to_pixels, *next.crop)));
  const auto last = before.find(object.id);
  const bool has_moved = last != before.end() && last->second.at != easel.at;
  easel.moves = has_moved;
  easel.changes = has_moved && !IsSameSize(last->second.at, easel.at);
  // What drifts in slow steps stays between the pixels while it waits for the next one.
  if (!easel.moves && last != before.end() && last->second.moves && IsOnItsWay(object)) {
    easel.moves = true;
    easel.changes = last->second.changes;
  }
  // No copy of just that size could keep up with a colour on its way.
  const bool has_new_colour = last != before.end() && last->second.colour != next.colour &&
                              !IsOnlyWeaker(object.additive, next.colour);
  easel.changes |= has_new_colour;
  if (last != before.end() && AddUnchanged(last->second)) return;

  const std::size_t first_patch = easel.patches.size();
  if (is_text) {
    AddText();
  } else if (object.kind == Kind::VIDEO && !object.story.empty()) {
    AddFilm();
  } else if (object.kind == Kind::PARTICLES) {
    AddSparks();
    if (is_calm && last != before.end() && last->second.crop == easel.crop)
      LeaveMist(last->second, first_patch);
  } else if (object.kind == Kind::GRID && !object.mesh.points.empty()) {
    AddGrid();
  } else {
    AddPicture();
  }
  const bool changes_by_itself = has_more && object.kind != Kind::TEXT;
  now[object.id] = {.at = easel.at,
                    .alp = next.alp,
                    .colour = next.colour,
                    .crop = easel.crop,
                    .changed = object.changed,
                    .picture = object.picture,
                    .frame = object.frame,
                    .sweep = object.sweep,
                    .anchor = object.anchor,
                    .offset = object.offset,
                    .additive = object.additive,
                    .first_patch = first_patch,
                    .patches = easel.patches.size() - first_patch,
                    .moves = easel.moves,
                    .changes = easel.changes,
                    .stays = !easel.is_unfinished && !changes_by_itself};
  // Once it has come to rest it is painted once more, on whole pixels.
  has_news |= easel.is_unfinished || has_moved || has_new_colour;
}

// Most objects rest in most frames.
bool Painter::Details::AddUnchanged(const Look& last) {
  const Object& object = *easel.placed->object;
  if (last.crop != easel.crop) return false;
  const bool is_same = last.changed == object.changed && last.at == easel.at &&
                       last.alp == easel.placed->alp && last.moves == easel.moves &&
                       last.changes == easel.changes;
  const bool stays = last.stays && last.colour == easel.placed->colour && (is_same || HasHardlyChanged(last));
  if (!stays && !WaitsForTurn(last)) return false;
  const auto first = canvas.patches().begin() + std::ptrdiff_t(last.first_patch);
  now.emplace(object.id, last).first->second.first_patch = easel.patches.size();
  easel.patches.insert(easel.patches.end(), first, first + std::ptrdiff_t(last.patches));
  return true;
}

// What drifts or glows slowly is painted when it has gone so far that one could see it. What has arrived is always
// painted once more.
bool Painter::Details::HasHardlyChanged(const Look& last) {
  // Between the turns a little more, so that all slow things are painted at once.
  const double calm_pixels = PartCovered(last) > VAST ? 2 : 1;  // a bank of fog, or the sky
  const double pixels = is_calm ? calm_pixels : is_turn_of_slow ? 0.3 : 0.9;
  const double levels = is_calm ? 5 : is_turn_of_slow ? 2 : 6;  // of 255
  const double swept = is_calm ? 3.0 / 360 : 0;                 // of the way round
  const Object& object = *easel.placed->object;
  if ((object.kind != Kind::PICTURE && object.kind != Kind::ANIMATION) || last.picture != object.picture ||
      last.frame != object.frame || std::abs(last.sweep - object.sweep) > swept ||
      last.anchor != object.anchor || last.offset != object.offset || last.additive != object.additive)
    return false;
  if (last.patches == 0 || HasGone(last, pixels)) return false;
  if (!IsOnItsWay(object) && !IsOnItsWay(object, {Track::ALPHA, Track::SWEEP})) return false;
  for (std::size_t i = last.first_patch; i < last.first_patch + last.patches; ++i) {
    const Patch& patch = canvas.patches()[i];
    const double fade = std::abs(easel.placed->alp - last.alp);
    if (fade * 255 > levels && fade * easel.copies.StrengthOf(patch.picture, patch.additive) > levels)
      return false;
  }
  return true;
}

double Painter::Details::PartCovered(const Look& last) const {
  long area = 0;
  for (std::size_t i = last.first_patch; i < last.first_patch + last.patches; ++i)
    area += canvas.patches()[i].box.Area();
  return double(area) / double(canvas.shown().Area());
}

// Whether any corner of it is further away than that from where it was painted.
bool Painter::Details::HasGone(const Look& last, double pixels) const {
  if (last.at == easel.at) return false;
  const Transform way = easel.at * last.at.Inverse();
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
  constexpr double FAR = 9, TOGETHER = 16;  // pixels: too far for one step
  const Kind kind = easel.placed->object->kind;
  if (!is_calm || is_turn_of_slow || kind == Kind::VIDEO || last.patches == 0) return false;
  // A copy that nobody asks for is dropped while it is made.
  const bool awaits_copy = !last.stays && (kind == Kind::PICTURE || kind == Kind::ANIMATION);
  if (awaits_copy) return false;
  const bool is_one_of_many = has_much_to_move && kind != Kind::PARTICLES;
  if (!is_one_of_many && PartCovered(last) < LARGE) return false;
  // The parts of a body would come apart.
  if (HasGone(last, is_one_of_many ? TOGETHER : FAR)) return false;
  has_news = true;
  return true;
}

// Mist without edges is seen to drift only after some pixels, and much of a room lies in it.
void Painter::Details::LeaveMist(const Look& last, std::size_t first_patch) {
  constexpr double PIXELS = 4, LEVELS = 8;  // the second of 255
  const std::size_t count = std::min(last.patches, easel.patches.size() - first_patch);
  for (std::size_t i = 0; i < count; ++i) {
    Patch& patch = easel.patches[first_patch + i];
    const Patch& before = canvas.patches()[last.first_patch + i];
    const Vec size{double(patch.picture->width()), double(patch.picture->height())};
    if (patch.source->is_soft() && patch.picture == before.picture && patch.part == before.part &&
        Length(patch.at({}) - before.at({})) < PIXELS && Length(patch.at(size) - before.at(size)) < PIXELS &&
        std::abs(patch.alp - before.alp) * 255 < LEVELS)
      patch = before;
  }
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
  if (easel.placed->alp >= FAINT && pixels_awaited + size.x * size.y <= MOST_AWAITED) {
    pixels_awaited += size.x * size.y;
    return false;
  }
  easel.is_unfinished = true;
  return true;
}

// Until its new look is ready.
void Painter::Details::LeaveAsItWas() {
  easel.is_unfinished = true;
  for (const Patch& patch : canvas.patches()) {
    if (patch.object == easel.placed->object->id) easel.patches.push_back(patch);
  }
}

void Painter::Details::AddPicture() {
  const Object& object = *easel.placed->object;
  const std::string path = pictures.Frame(object.picture, object.frame);
  if (ComesLater(path)) return LeaveAsItWas();
  const PicturePtr whole = pictures.Get(path);
  const PicturePtr picture = easel.copies.Get(whole, object.sweep);
  const Vec middle{object.anchor.x * picture->width(), object.anchor.y * picture->height()};
  easel.Put(picture, Move(object.offset - middle), {1, easel.placed->colour, object.additive});
}

void Painter::Details::AddGrid() {
  const Object& object = *easel.placed->object;
  if (object.mesh.points.size() != object.mesh.cut_x.size() * object.mesh.cut_y.size()) return;
  const PicturePtr grid = easel.copies.Get(pictures.Get(object.picture), object.mesh, screen.Scale());
  if (!grid) return LeaveAsItWas();
  easel.Put(grid, Move(object.offset + Corner(object.mesh)) * Scale(1 / screen.Scale()),
            {1, easel.placed->colour, object.additive});
}

void Painter::Details::AddText() {
  const Object& object = *easel.placed->object;
  const std::string text = scene.Say(object);
  const bool has_caret = object.kind == Kind::FIELD && input.Focused() == object.name;
  if (text.empty() && !has_caret) return;
  Vec size = typesetter.Measure(text, object.writing);
  if (text.empty()) size.y = typesetter.Measure("A", object.writing).y;
  const Vec corner = object.offset - Vec{object.anchor.x * size.x, object.anchor.y * size.y};
  const Style style{1, easel.placed->colour, object.additive};
  if (!text.empty()) easel.PutText(text, object.writing, corner, style);
  if (has_caret && std::fmod(time, 2 * BLINK) < BLINK) {
    easel.PutBlock({corner.x + size.x + 2, corner.y, std::max(1.5, size.y / 16), size.y}, style);
  }
}

void Painter::Details::AddFilm() {
  const Object& film = *easel.placed->object;
  // All are asked for at once.
  const auto comes_later = [this](const std::string& path) { return ComesLater(path); };
  if (std::ranges::count_if(films.PicturesOf(film), comes_later) > 0) return LeaveAsItWas();
  films.Paint(film, screen.ApplicationWidth());
}

void Painter::Details::AddSparks() {
  const Swarm* swarm = particles.Of(*easel.placed->object);
  if (!swarm) return;
  easel.moves = easel.changes = true;
  easel.PutSparks(*swarm->effect, swarm->sparks, {}, 1);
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
  details_->easel.SetWindow(details_->canvas.shown(), screen.Scale());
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
  return d.canvas.Show(std::move(d.easel.patches));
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
