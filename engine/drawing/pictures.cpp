/*
 * Keeps the pictures of a folder by path and hands them out as shared pointers. A path is first
 * looked up as an entry that knows its size from the file, and the pixels follow when they are
 * needed: on the caller's thread in Get, or on worker threads that empty a queue filled by
 * Prefetch and Request. One mutex guards entries, queue and counters, and is let go while a file
 * is decoded. What cannot be decoded is replaced by a panel with its name. Pixels that nobody
 * holds or has lately asked for are dropped, but their entries stay.
 */
#include "engine/drawing/pictures.h"

#include <cairo.h>
#include <malloc.h>

#include <algorithm>
#include <cstdint>
#include <set>
#include <sstream>
#include <utility>

#include "engine/drawing/bands.h"
#include "engine/drawing/png.h"
#include "engine/drawing/wide.h"

namespace {

constexpr std::size_t WORKERS = 3;              // leaves the other cores to the frame loop and the system
constexpr std::size_t PIXELS_KEPT = 2'000'000;  // 8 MB, about a room with its close-ups
// A picture of 256 by 256 pixels, at 4 bytes each, is just this large.
constexpr int LARGE_BLOCK = 256 * 1024;         // bytes

// Does not check the range; the caller has to. The stride is in bytes, so the row is found before
// the cast to pixels.
std::uint32_t PixelAt(cairo_surface_t* surface, int x, int y) {
  const unsigned char* row =
      cairo_image_surface_get_data(surface) + y * cairo_image_surface_get_stride(surface);
  return reinterpret_cast<const std::uint32_t*>(row)[x];
}

// The bits that all pixels of the line have in common, and those that at least one has.
FOR_WIDE_PROCESSORS
std::pair<std::uint32_t, std::uint32_t> Bits(const std::uint32_t* pixels, int count) {
  // Both start so that the first pixel decides. For 0xFF102030 and 0xFF102031 the common bits are
  // 0xFF102030 and those of any 0xFF102031.
  std::uint32_t common = ~0u, any = 0;
  for (int x = 0; x < count; ++x) {
    common &= pixels[x];
    any |= pixels[x];
  }
  return {common, any};
}

// The bits of all differences between neighbours on a line, and between the line and the next one.
FOR_WIDE_PROCESSORS
int StepBits(const std::uint8_t* line, const std::uint8_t* next, int bytes) {
  std::uint8_t bits = 0;
  const auto step = [](std::uint8_t a, std::uint8_t b) {
    return std::uint8_t(std::max(a, b) - std::min(a, b));
  };
  // Four bytes on lies the same channel of the next pixel, so the loop ends one pixel early.
  for (int i = 0; i < bytes - 4; ++i) bits |= step(line[i], line[i + 4]) | step(line[i], next[i]);
  return bits;
}

bool HasNoEdges(cairo_surface_t* surface) {
  // Steps are joined by their bits, not by the largest. With 15 that is exact: 8 and 7 join to 15
  // and pass, while 16 or more sets a higher bit. With a limit of 10, steps of 8 and 4 would join
  // to 12 and fail, though neither is too large.
  constexpr int LARGEST_STEP = 15;  // of 255, and one less than a power of two
  const int width = cairo_image_surface_get_width(surface), height = cairo_image_surface_get_height(surface);
  const std::ptrdiff_t stride = cairo_image_surface_get_stride(surface);
  const std::uint8_t* line = cairo_image_surface_get_data(surface);
  for (int y = 0; y < height - 1; ++y, line += stride) {
    if (StepBits(line, line + stride, 4 * width) > LARGEST_STEP) return false;
  }
  return true;
}

// Stops at the first line for which the test is false.
template <class Test>
bool AllLines(cairo_surface_t* surface, Test test) {
  const int width = cairo_image_surface_get_width(surface), height = cairo_image_surface_get_height(surface);
  for (int y = 0; y < height; ++y) {
    const unsigned char* row =
        cairo_image_surface_get_data(surface) + y * std::ptrdiff_t(cairo_image_surface_get_stride(surface));
    const auto [common, any] = Bits(reinterpret_cast<const std::uint32_t*>(row), width);
    if (!test(common, any)) return false;
  }
  return true;
}

// "spr_x_old_key" -> "old key": without the kind of the object and the place that it belongs to.
std::string ReadableName(const std::string& path) {
  static const std::set<std::string> KINDS = {"obj", "spr", "anm", "vid", "grd", "pfx"};
  // Without a slash, rfind gives npos, and npos + 1 is 0: the whole path is the name.
  std::istringstream in(path.substr(path.rfind('/') + 1));
  std::vector<std::string> words;
  for (std::string word; std::getline(in, word, '_');) words.push_back(word);
  std::size_t first = 0;
  // Two words lose only the kind, so that "spr_key" still leaves "key".
  if (words.size() > 1 && KINDS.contains(words[0])) first = words.size() > 2 ? 2 : 1;
  std::string name;
  for (; first < words.size(); ++first) name += (name.empty() ? "" : " ") + words[first];
  return name;
}

// The width depends on the words, so they are measured on an empty surface before the panel itself
// can be made.
PicturePtr PanelFor(const std::string& path) {
  constexpr double MARGIN = 14, HEIGHT = 48;
  const std::string name = ReadableName(path);
  const auto prepare = [](cairo_t* cr) {
    cairo_select_font_face(cr, "Essays1743", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(cr, 22);
  };
  cairo_surface_t* nothing = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, 0, 0);
  cairo_t* ruler = cairo_create(nothing);
  prepare(ruler);
  cairo_text_extents_t text;
  cairo_text_extents(ruler, name.c_str(), &text);
  cairo_destroy(ruler);
  cairo_surface_destroy(nothing);

  // Words 100 wide give a panel of 128; those 10 wide give 48, a square.
  const int width = int(std::max(HEIGHT, text.x_advance + 2 * MARGIN));
  cairo_surface_t* panel = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, int(HEIGHT));
  cairo_t* cr = cairo_create(panel);
  cairo_set_source_rgb(cr, 0.20, 0.24, 0.36);
  cairo_paint(cr);
  cairo_set_source_rgb(cr, 0.79, 0.60, 0.29);
  cairo_set_line_width(cr, 2);
  cairo_rectangle(cr, 1, 1, width - 2, HEIGHT - 2);
  cairo_stroke(cr);
  cairo_set_source_rgb(cr, 0.89, 0.84, 0.71);
  cairo_move_to(cr, (width - text.x_advance) / 2, 31);
  prepare(cr);
  cairo_show_text(cr, name.c_str());
  cairo_destroy(cr);
  return std::make_shared<Picture>(panel);
}

}  // namespace

// --- A picture

Picture::Picture(cairo_surface_t* surface)
    : surface_(surface),
      width_(cairo_image_surface_get_width(surface)),
      height_(cairo_image_surface_get_height(surface)),
      is_opaque_(AllLines(surface, [](std::uint32_t common, std::uint32_t) { return common >= 0xFF000000; })),
      is_even_(AllLines(surface,
                        [surface](std::uint32_t common, std::uint32_t any) {
                          // Equal bits show only that one line is of one colour. Comparing with
                          // the first pixel also ties the lines to each other.
                          return common == any && any == PixelAt(surface, 0, 0);
                        })),
      is_soft_(HasNoEdges(surface)) {}

// The picture owns its surface, so whoever makes one must not destroy the surface too.
Picture::~Picture() { cairo_surface_destroy(surface_); }

// Alpha is the top byte: 128 is solid, 127 is not, and neither is anything outside the picture.
bool Picture::IsSolid(int x, int y) const {
  if (x < 0 || y < 0 || x >= width_ || y >= height_) return false;
  return PixelAt(surface_, x, y) >> 24 > 127;
}

// --- All pictures

struct Pictures::Entry {
  std::string file;
  Vec size;  // zero when there is no such file
  PicturePtr picture;
  // Set while a thread decodes without the mutex; the others must neither start a second time nor
  // take the picture.
  bool decoding = false;
  bool broken = false;  // missing, or not to be decoded
  // Outlives the panel when that is dropped, so a fault is told once for as long as the entry
  // lives.
  bool reported = false;
  bool recent = false;  // decoded or asked for since the last Trim
};

Pictures::Pictures(std::string folder) : folder_(std::move(folder)) {
  // Or else the C library learns to keep blocks of a picture's size for itself, once for each thread.
  mallopt(M_MMAP_THRESHOLD, LARGE_BLOCK);
  mallopt(M_ARENA_MAX, 2);
}

Pictures::~Pictures() {
  {
    // Under the mutex, or a worker that has just looked at the flag could fall asleep and miss the
    // call. A picture being decoded is finished before its thread joins.
    const std::lock_guard lock(mutex_);
    stopping_ = true;
  }
  changed_.notify_all();
  for (std::thread& worker : workers_) worker.join();
}

// The mutex must be held. Missing files get an entry as well, so the disk is asked once for each
// path until it is unloaded.
Pictures::EntryPtr Pictures::Find(const std::string& path) const {
  EntryPtr& entry = entries_[path];
  if (!entry) {
    entry = std::make_shared<Entry>();
    entry->file = folder_ + "/" + path + ".png";
    entry->size = ReadPngSize(entry->file);
  }
  return entry;
}

bool Pictures::Exists(const std::string& path) const {
  const std::lock_guard lock(mutex_);
  return Find(path)->size.x > 0;
}

std::string Pictures::Frame(const std::string& path, int frame) const {
  if (frame <= 0 || path.empty()) return path;
  // Frame 3 of "a/b" is "a/b-3" if there is such a file, else "a/b" itself.
  std::string drawn = path + "-" + std::to_string(frame);
  return Exists(drawn) ? drawn : path;
}

Vec Pictures::Size(const std::string& path) {
  if (path.empty()) return {};
  {
    const std::lock_guard lock(mutex_);
    const EntryPtr entry = Find(path);
    if (entry->size.x > 0 && !entry->broken) return entry->size;
  }
  // Outside the block above, as Get locks the same mutex. The size is then that of the panel which
  // will be painted.
  const PicturePtr panel = Get(path);
  return {double(panel->width()), double(panel->height())};
}

PicturePtr Pictures::Get(const std::string& path) {
  if (path.empty()) {
    return std::make_shared<Picture>(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, 0, 0));
  }
  std::unique_lock lock(mutex_);
  const EntryPtr entry = Find(path);
  // Another thread may be at it already. If it failed there is still no picture, and the steps
  // below end with a panel.
  changed_.wait(lock, [&] { return !entry->decoding; });
  if (!entry->picture) Decode(entry, lock);
  if (!entry->picture) entry->picture = PanelFor(path);
  entry->recent = true;
  // Copied before the mutex is let go, since Forget may empty the entry right after.
  const PicturePtr picture = entry->picture;
  const bool report = entry->broken && !std::exchange(entry->reported, true);
  lock.unlock();
  // Called without the mutex, so the handler may itself ask for pictures.
  if (report && on_missing) on_missing(path);
  return picture;
}

// Lets go of the mutex meanwhile. There is no picture afterwards when the file is missing or damaged.
void Pictures::Decode(const EntryPtr& entry, std::unique_lock<std::mutex>& lock) {
  entry->decoding = true;
  lock.unlock();
  PicturePtr picture = entry->size.x > 0 ? ReadPng(entry->file) : nullptr;
  lock.lock();
  entry->picture = std::move(picture);
  entry->broken = !entry->picture;
  entry->decoding = false;
  // Spares it from the Forget below, which would find no other holder yet.
  entry->recent = true;
  // Counts what was decoded since the last Forget, not what is kept. Two pictures of 1366 by 768
  // make 2,098,176 and pass the limit.
  if (entry->picture) new_pixels_ += std::size_t(entry->picture->width()) * entry->picture->height();
  // Not in the middle of a room, whose first pictures would be gone before it is shown.
  if (new_pixels_ > PIXELS_KEPT && wanted_.empty()) Forget();
  // Those who wait in Get and idle workers share this condition, so waking just one might wake the
  // wrong one.
  changed_.notify_all();
}

void Pictures::Prefetch(const std::vector<std::string>& paths) {
  const std::lock_guard lock(mutex_);
  for (const std::string& path : paths) {
    if (path.empty()) continue;
    const EntryPtr entry = Find(path);
    entry->recent = true;
    // An entry may get into the queue twice; Work skips it the second time.
    if (entry->size.x > 0 && !entry->picture) wanted_.push_back(entry);
  }
  while (workers_.size() < std::min(WORKERS, wanted_.size())) workers_.emplace_back([this] { Work(); });
  changed_.notify_all();
}

// True when there is no decoding to wait for: the pixels are there, or a panel will have to do.
bool Pictures::Request(const std::string& path) {
  {
    const std::lock_guard lock(mutex_);
    const EntryPtr entry = Find(path);
    entry->recent = true;
    if (entry->picture || entry->broken || entry->size.x <= 0) return true;
    if (entry->decoding) return false;
    // Taken out first, so that it moves to the front instead of standing there twice. The latest
    // request comes first.
    std::erase(wanted_, entry);
    wanted_.push_front(entry);
  }
  // Adds nothing, but starts a worker if there is none and wakes those that sleep. It locks the
  // mutex, hence the block above.
  Prefetch({});
  return false;
}

bool Pictures::IsPrefetching() const {
  const std::lock_guard lock(mutex_);
  // What a worker has taken is no longer in the queue, so both must be looked at.
  return working_ > 0 || !wanted_.empty();
}

void Pictures::Work() {
  LetFrameLoopGoFirst();
  std::unique_lock lock(mutex_);
  while (true) {
    changed_.wait(lock, [this] { return stopping_ || !wanted_.empty(); });
    if (stopping_) return;
    const EntryPtr entry = wanted_.front();
    wanted_.pop_front();
    // Since it was queued, Get may have decoded it or begun to.
    if (entry->picture || entry->decoding || entry->broken) continue;
    ++working_;
    Decode(entry, lock);
    --working_;
  }
}

void Pictures::Trim() {
  const std::lock_guard lock(mutex_);
  Forget();
}

// The mutex must be held: copies are handed out under it, so a count of one cannot grow meanwhile.
// The mark is cleared even on what stays, so a picture not asked for again goes at the next call,
// unless someone holds it.
void Pictures::Forget() {
  new_pixels_ = 0;
  for (auto& [path, entry] : entries_) {
    if (!std::exchange(entry->recent, false) && entry->picture.use_count() == 1) entry->picture.reset();
  }
}

void Pictures::Unload(const std::string& path) {
  const std::lock_guard lock(mutex_);
  // Size and faults go too, and the next call for this path looks at the file afresh. Whoever
  // holds the picture keeps it.
  entries_.erase(path);
}
