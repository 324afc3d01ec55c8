#include "engine/drawing/pixels.h"

#include <cairo.h>
#include <sys/mman.h>

#include <algorithm>
#include <cstdint>
#include <map>
#include <mutex>
#include <vector>

namespace {

constexpr std::size_t SMALL = 128 * 1024;  // bytes that the C library hands out well enough
constexpr std::size_t PAGE = 2 << 20, GRAIN = 4096;
#ifdef __SANITIZE_ADDRESS__
constexpr std::size_t ROOM = 0;  // it watches only what the C library hands out
#else
constexpr std::size_t ROOM = std::size_t(2) << 30;  // of addresses; memory is only taken where something lies
#endif
constexpr int MOST_SPARE = 2;  // pages that are kept for what comes next

class Heap {
 public:
  Heap() {
    if (ROOM == 0) return;
    void* room = mmap(nullptr, ROOM + PAGE, PROT_READ | PROT_WRITE,
                      MAP_PRIVATE | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0);
    if (room == MAP_FAILED) return;
    start_ = reinterpret_cast<std::uint8_t*>((std::uintptr_t(room) + PAGE - 1) / PAGE * PAGE);
    madvise(start_, ROOM, MADV_HUGEPAGE);
    free_[0] = ROOM;
    pages_.resize(ROOM / PAGE);
  }

  // Null when there is no place.
  std::uint8_t* Take(std::size_t size) {
    size = (size + GRAIN - 1) / GRAIN * GRAIN;
    const std::lock_guard lock(mutex_);
    const auto place = std::ranges::find_if(free_, [&](const auto& gap) { return gap.second >= size; });
    if (place == free_.end()) return nullptr;
    const auto [from, length] = *place;
    free_.erase(place);
    if (length > size) free_[from + size] = length - size;
    taken_[from] = size;
    for (std::size_t page = from / PAGE; page * PAGE < from + size; ++page) {
      if (pages_[page] == Page::SPARE) --spare_;
      pages_[page] = Page::USED;
    }
    return start_ + from;
  }

  void GiveBack(std::uint8_t* memory) {
    const std::lock_guard lock(mutex_);
    const auto taken = taken_.find(std::size_t(memory - start_));
    auto gap = free_.insert(*taken).first;
    taken_.erase(taken);
    if (const auto next = std::next(gap); next != free_.end() && gap->first + gap->second == next->first) {
      gap->second += next->second;
      free_.erase(next);
    }
    if (gap != free_.begin()) {
      const auto before = std::prev(gap);
      if (before->first + before->second == gap->first) {
        before->second += gap->second;
        free_.erase(gap);
        gap = before;
      }
    }
    EmptyPages(gap->first, gap->first + gap->second);
  }

 private:
  enum class Page : std::uint8_t { EMPTY, USED, SPARE };

  // Those that lie wholly in the gap.
  void EmptyPages(std::size_t from, std::size_t to) {
    for (std::size_t page = (from + PAGE - 1) / PAGE; page < pages_.size() && (page + 1) * PAGE <= to;
         ++page) {
      if (pages_[page] != Page::USED) continue;
      pages_[page] = spare_ < MOST_SPARE ? Page::SPARE : Page::EMPTY;
      if (pages_[page] == Page::SPARE) {
        ++spare_;
      } else {
        madvise(start_ + page * PAGE, PAGE, MADV_DONTNEED);
      }
    }
  }

  std::mutex mutex_;
  std::uint8_t* start_ = nullptr;
  std::map<std::size_t, std::size_t> free_, taken_;  // from where, and how many bytes
  std::vector<Page> pages_;
  int spare_ = 0;
};

// It outlives every picture.
Heap& TheHeap() {
  static Heap& heap = *new Heap;
  return heap;
}

}  // namespace

cairo_surface_t* NewPixels(bool has_alpha, int width, int height) {
  const cairo_format_t format = has_alpha ? CAIRO_FORMAT_ARGB32 : CAIRO_FORMAT_RGB24;
  const std::size_t size = std::size_t(4) * std::max(0, width) * std::max(0, height);
  std::uint8_t* memory = size > SMALL ? TheHeap().Take(size) : nullptr;
  if (!memory) return cairo_image_surface_create(format, width, height);
  cairo_surface_t* surface = cairo_image_surface_create_for_data(memory, format, width, height, 4 * width);
  static const cairo_user_data_key_t MEMORY = {};
  cairo_surface_set_user_data(surface, &MEMORY, memory,
                              [](void* data) { TheHeap().GiveBack(static_cast<std::uint8_t*>(data)); });
  return surface;
}
