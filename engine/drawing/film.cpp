/*
 * Paints a storyboard at the time its object has played. Paint finds the shot and puts on the
 * easel, from back to front, the shot before while it fades, the shot itself, the overlay, the
 * caption and the flash. AddShot places the camera, AddLayer moves each layer within the shot's
 * picture, and AddWithEyes adds the blinks and glances. The easel must have begun the object
 * already, as its transform, crop and colour are used. Every movement follows from the time alone,
 * so any moment can be painted without those before it.
 */
#include "engine/drawing/film.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/drawing/typesetter.h"

namespace {

constexpr double FIELD_WIDTH = 1024;
constexpr double FADE = 0.6;                 // seconds, from one shot to the next
constexpr double FLASH = 0.45, SHAKE = 0.8;  // seconds
constexpr double JOLT = 0.02;                // how far a shot shakes, as a part of its size
constexpr double EDGE = 0.1;                 // seconds in which a layer of a shot comes and goes

// Where a shot that shakes is after so many seconds: it dies away, and never quite repeats itself.
Vec Jolt(double seconds) {
  // Falls evenly from 0.02 to 0.01 after 0.4 seconds and to nothing after 0.8, where the max keeps
  // it from growing again.
  const double strength = JOLT * std::max(0.0, 1 - seconds / SHAKE);
  return Vec{std::sin(seconds * 67), std::cos(seconds * 53)} * strength;
}

// What is left of a light that loses up to this part of it.
double Flicker(double part, double seconds) {
  // The product of the sines lies between -1 and 1, so the result stays between 1 - part and 1.
  return 1 - part * (0.5 + 0.5 * std::sin(seconds * 19) * std::sin(seconds * 31 + 1));
}

// White that comes out of nothing from its upper edge to its middle.
PicturePtr WhiteShade() {
  constexpr int HEIGHT = 64;
  cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, 1, HEIGHT);
  cairo_t* cr = cairo_create(surface);
  // Below the last stop a gradient goes on in its last colour, so the lower half is fully white.
  // AddCaption gives it its dark tint.
  cairo_pattern_t* shade = cairo_pattern_create_linear(0, 0, 0, HEIGHT / 2);
  cairo_pattern_add_color_stop_rgba(shade, 0, 1, 1, 1, 0);
  cairo_pattern_add_color_stop_rgba(shade, 1, 1, 1, 1, 1);
  cairo_set_source(cr, shade);
  cairo_paint(cr);
  cairo_pattern_destroy(shade);
  cairo_destroy(cr);
  return std::make_shared<Picture>(surface);
}

}  // namespace

Films::Films(const Scene& scene, Pictures& pictures, Typesetter& typesetter, Storyboards& storyboards,
             Particles& particles, Easel& easel)
    : scene_(scene),
      pictures_(pictures),
      typesetter_(typesetter),
      storyboards_(storyboards),
      particles_(particles),
      easel_(easel),
      shade_(WhiteShade()) {}

const std::vector<std::string>& Films::PicturesOf(const Object& film) {
  // The result is a reference, so the empty list must outlive the call.
  static const std::vector<std::string> NONE;
  double part_of_shot = 0;
  const Shot* shot = storyboards_.Get(film.story).At(film.played, part_of_shot);
  return shot ? PicturesOf(*shot) : NONE;
}

void Films::Paint(const Object& film, double seen_width) {
  const Storyboard& board = storyboards_.Get(film.story);
  if (board.shots.empty()) return;
  Vec size = pictures_.Size(board.shots.front().picture);
  // A film as wide as the field also fills a wider window; a smaller one keeps the size of its
  // first picture.
  if (size.x >= FIELD_WIDTH) size.x = std::max(size.x, seen_width);
  const Vec corner = film.offset - Vec{film.anchor.x * size.x, film.anchor.y * size.y};
  const Rect frame{corner.x, corner.y, size.x, size.y};
  // Shots are drawn larger than the frame when they zoom or have another shape, and this cuts them
  // at its edges.
  easel_.crop = Common(easel_.crop, PixelsIn(Around(easel_.at, frame)));

  double part_of_shot = 0;
  // The board has shots, as checked above, so there is one to point to. Its neighbours are reached
  // by pointer, which is why the first and the last are tested before each step.
  const Shot& shot = *board.At(film.played, part_of_shot);
  const double passed = part_of_shot * shot.seconds;
  if (&shot != &board.shots.back()) pictures_.Prefetch(PicturesOf(*(&shot + 1)));
  const bool fades = passed < FADE && !shot.cuts && &shot != &board.shots.front();
  if (fades) {
    // The shot before goes on moving while it fades.
    const Shot& last = *(&shot - 1);
    // A part above 1 carries the camera on past its end: 0.3 seconds after a shot of 5 it is 1.06.
    // The old shot stays at full strength and the new one, then at 0.5, covers it, so the
    // background does not shine through.
    AddShot(last, 1 + passed / last.seconds, frame, 1);
  }
  AddShot(shot, part_of_shot, frame, fades ? passed / FADE : 1);
  if (!board.over.empty()) {
    const PicturePtr over = pictures_.Get(board.over);
    easel_.Put(over, Move(corner) * Transform{size.x / over->width(), 0, 0, size.y / over->height(), 0, 0},
               {1, easel_.placed->colour});
  }
  AddCaption(board, shot, passed, frame, seen_width);
  if (shot.flashes && passed < FLASH) easel_.PutBlock(frame, {1 - passed / FLASH, easel_.placed->colour});
}

// Found out once, as each frame asks for them.
const std::vector<std::string>& Films::PicturesOf(const Shot& shot) {
  // The address of the shot is the key, so the list holds only as long as the storyboards keep
  // their shots in place.
  const auto [found, is_new] = pictures_of_.try_emplace(&shot);
  std::vector<std::string>& paths = found->second;
  if (!is_new) return paths;
  const auto add = [&](const std::string& path, bool alive) {
    paths.push_back(path);
    if (pictures_.Exists(path + Eyes::SHUT)) paths.push_back(path + Eyes::SHUT);
    if (alive) std::ranges::copy(GlancesOf(path), std::back_inserter(paths));
  };
  add(shot.picture, false);
  for (const ShotLayer& layer : shot.layers) {
    for (const std::string& path : layer.pictures) add(path, layer.alive);
    if (!layer.effect.empty()) paths.push_back(particles_.Get(layer.effect).picture);
  }
  return paths;
}

std::vector<std::string> Films::GlancesOf(const std::string& path) const {
  std::vector<std::string> glances;
  for (const std::string aside : {Eyes::RIGHT, Eyes::LEFT}) {
    if (pictures_.Exists(path + aside)) glances.push_back(path + aside);
  }
  return glances;
}

// With other eyes now and then, which lie over the open ones: shut, and then aside every other time.
void Films::AddWithEyes(const std::string& path, bool looks_aside, double passed, const Transform& to_object,
                        double alp) {
  constexpr double FIRST = 1.4, AGAIN = 3.6;
  const auto put = [&](const std::string& shown) {
    easel_.Put(pictures_.Get(shown), to_object, {alp, easel_.placed->colour});
  };
  put(path);
  if (passed < FIRST) return;
  // With both glances there, the eyes look right after the first blink, ahead after the second and
  // left after the third: `blinks` is 0, 1 and 2, only even ones look aside, and half of it picks
  // the glance.
  const auto blinks = static_cast<std::size_t>((passed - FIRST) / AGAIN);
  if (std::fmod(passed - FIRST, AGAIN) < Eyes::SHUT_SECONDS) {
    if (pictures_.Exists(path + Eyes::SHUT)) put(path + Eyes::SHUT);
  } else if (looks_aside && blinks % 2 == 0) {
    const std::vector<std::string> glances = GlancesOf(path);
    if (!glances.empty()) put(glances[blinks / 2 % glances.size()]);
  }
}

void Films::AddShot(const Shot& shot, double part_of_shot, const Rect& frame, double alp) {
  const PicturePtr picture = pictures_.Get(shot.picture);
  const double w = picture->width(), h = picture->height();
  // Below 1 the picture would no longer fill the frame.
  const double zoom = std::max(1.0, shot.zoom_from + (shot.zoom_to - shot.zoom_from) * part_of_shot);
  // Makes the picture larger by 1 / 0.96, so that at a zoom of 1 there are 2 percent to spare on
  // each side, just as far as Jolt can reach.
  const double room_to_shake = shot.shakes ? 1 / (1 - 2 * JOLT) : 1;
  const double scale = std::max(frame.w / w, frame.h / h) * zoom * room_to_shake;
  // The picture must not end inside the frame.
  const double margin_x = frame.w / scale / 2, margin_y = frame.h / scale / 2;
  const Vec jolt = shot.shakes ? Jolt(part_of_shot * shot.seconds) : Vec{};
  const Vec point = shot.from + (shot.to - shot.from) * part_of_shot + jolt;
  // The margins are half the frame in pixels of the picture. The inner max keeps the upper bound
  // from falling below the lower one, which clamp does not allow, when the picture fits exactly
  // and rounding errs.
  const Vec middle{std::clamp(point.x * w, margin_x, std::max(margin_x, w - margin_x)),
                   std::clamp(point.y * h, margin_y, std::max(margin_y, h - margin_y))};
  // Set before anything is put, so that Put does not order a new exact copy for each step of the
  // zoom.
  easel_.moves = easel_.changes = true;
  // Read from the right: the chosen point goes to the origin, is scaled there and then lands in
  // the middle of the frame.
  const Transform to_object =
      Move({frame.x + frame.w / 2, frame.y + frame.h / 2}) * Scale(scale) * Move(middle * -1);
  AddWithEyes(shot.picture, false, part_of_shot * shot.seconds, to_object, alp);
  for (const ShotLayer& layer : shot.layers) {
    AddLayer(layer, part_of_shot * shot.seconds - layer.after, shot.seconds - layer.after, to_object, {w, h},
             alp);
  }
}

// `passed` and `seconds` count from when the layer comes.
void Films::AddLayer(const ShotLayer& layer, double passed, double seconds, const Transform& to_object,
                     Vec size, double alp) {
  constexpr double DEGREES = std::numbers::pi / 180;
  if (layer.lasts > 0) seconds = layer.lasts;
  if (passed < 0 || (layer.lasts > 0 && passed > seconds)) return;
  // A layer that is there from the start does not fade in, and one without `lasts` stays until the
  // shot ends, even while the shot runs on under the next.
  if (layer.after > 0) alp *= std::min(1.0, passed / EDGE);
  if (layer.lasts > 0) alp *= std::min(1.0, (seconds - passed) / EDGE);
  alp *= Flicker(layer.flicker, passed);

  const double part = passed / seconds;
  // One step lasts `pace` seconds and shows one picture. The swing needs two steps to go both
  // ways, while the bob takes its absolute value and so hops once in each: with a pace of 0.5,
  // 1.25 seconds are 2.5 steps, the third picture at the top of its hop.
  const double steps = passed / layer.pace, swing = std::sin(steps * std::numbers::pi);
  const Vec place = layer.from + (layer.to - layer.from) * part;
  const double scale = layer.size_from + (layer.size_to - layer.size_from) * part;
  const double angle = layer.turn * part + layer.rock * swing;
  const Transform to =
      to_object * Transform::Of({place.x * size.x, place.y * size.y - layer.bob * std::abs(swing)},
                                {scale, scale}, angle * DEGREES);
  if (layer.pictures.empty()) {
    const Effect& effect = particles_.Get(layer.effect);
    easel_.PutSparks(effect, SparksAt(effect, passed), to, alp);
  } else {
    const std::string& shown = layer.pictures[static_cast<std::size_t>(steps) % layer.pictures.size()];
    const Vec half = pictures_.Size(shown) * 0.5;
    const double own = passed - layer.from.x;  // no two in step
    const double height = layer.alive ? Breath::HeightAfter(own / Breath::SECONDS) : 1;
    // Puts the foot of the picture on the origin before it is stretched, then moves the whole to
    // the middle. So the feet stay where they are, and only what is above them rises with the
    // breath.
    const Transform to_layer =
        to * Move({-half.x, half.y}) * Transform{1, 0, 0, height, 0, 0} * Move({0, -2 * half.y});
    AddWithEyes(shown, layer.alive, own, to_layer, alp);
  }
}

void Films::AddCaption(const Storyboard& board, const Shot& shot, double passed, const Rect& frame,
                       double seen_width) {
  constexpr double BAND = 88, DARKNESS = 132, MARGIN = 60;
  if (shot.caption.empty()) return;
  // The words of a short shot must be read too.
  const double fade = std::min(FADE, shot.seconds / 6);
  // A shot of 1.5 seconds fades its words in 0.25; from 3.6 seconds on the full FADE is used.
  const double comes = std::min(1.0, passed / fade), goes = std::min(1.0, (shot.seconds - passed) / fade);
  // The band stays between two captions.
  const bool follows = &shot != &board.shots.front() && !(&shot - 1)->caption.empty();
  const bool goes_on = &shot != &board.shots.back() && !(&shot + 1)->caption.empty();
  // Only the side that has a captioned neighbour is held at full strength. The words themselves
  // still come and go with each shot.
  const double band = std::min(follows ? 1 : comes, goes_on ? 1 : goes);

  // AddShot has left both flags set. The caption stands still, so it can have sharp letters on
  // whole pixels, and the flash that follows keeps this setting.
  easel_.moves = easel_.changes = false;
  easel_.Put(shade_,
             Move({frame.x, frame.y + frame.h - DARKNESS}) *
                 Transform{frame.w, 0, 0, DARKNESS / shade_->height(), 0, 0},
             {0.8 * band, {0.05, 0.07, 0.11}});
  Object words;
  // A narrow window shows only the middle of the frame.
  words.writing = {.key = shot.caption, .width = std::min(frame.w, seen_width) - 2 * MARGIN};
  const std::string text = scene_.Say(words);
  const Vec size = typesetter_.Measure(text, words.writing);
  // Centres the words on a strip of BAND units at the foot of the frame: a height of 24 starts 56
  // above the lower edge and ends 32 above it, around the middle at 44.
  easel_.PutText(text, words.writing,
                 {frame.x + (frame.w - size.x) / 2, frame.y + frame.h - (BAND + size.y) / 2},
                 {std::min(comes, goes), {0.89, 0.84, 0.71}});
}
