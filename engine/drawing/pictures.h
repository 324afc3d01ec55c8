// Pictures by path. They are decoded beside the frame loop, kept, and shared by all objects that show them.
#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <unordered_map>
#include <vector>

#include "engine/geometry.h"

typedef struct _cairo_surface cairo_surface_t;

// Pixels ready to be drawn: premultiplied, 32 bits each.
class Picture {
 public:
  explicit Picture(cairo_surface_t* surface);  // an ARGB32 image; takes it over
  ~Picture();
  Picture(const Picture&) = delete;

  int width() const { return width_; }
  int height() const { return height_; }
  cairo_surface_t* surface() const { return surface_; }
  // Nothing shines through anywhere: it can be copied without blending.
  bool is_opaque() const { return is_opaque_; }
  // All of one colour: it needs no scaling.
  bool is_even() const { return is_even_; }
  // Mist or a glow: where it has no edges, nobody sees a part of a pixel.
  bool is_soft() const { return is_soft_; }
  // More than half opaque there.
  bool IsSolid(int x, int y) const;

 private:
  cairo_surface_t* surface_;
  int width_, height_;
  bool is_opaque_, is_even_, is_soft_;
};

using PicturePtr = std::shared_ptr<const Picture>;

// May be called from any thread.
class Pictures {
 public:
  // `folder` holds "assets/...". Paths are given without an ending; the empty path is an empty picture.
  explicit Pictures(std::string folder);
  ~Pictures();

  bool Exists(const std::string& path) const;
  // The path that shows a frame of an animation: frame 3 of "x" is "x-3", or "x" itself when that is not
  // there.
  std::string Frame(const std::string& path, int frame) const;
  // Read from the file's head, without decoding it.
  Vec Size(const std::string& path);
  // Waits when the picture is not decoded yet. One that is missing comes as a plain panel with its readable
  // name.
  PicturePtr Get(const std::string& path);

  // Decodes in the background, in the order given.
  void Prefetch(const std::vector<std::string>& paths);
  bool IsPrefetching() const;
  // Whether Get would not have to wait. If it would, the picture is decoded in the background, before all others.
  bool Request(const std::string& path);

  // Forgets what nobody holds and nobody has asked for since the last time. Happens by itself when much was
  // decoded.
  void Trim();
  void Unload(const std::string& path);

  // Hears each missing or damaged picture once, when it is asked for.
  std::function<void(const std::string& path)> on_missing;

 private:
  struct Entry;
  using EntryPtr = std::shared_ptr<Entry>;
  EntryPtr Find(const std::string& path) const;  // the mutex is held
  void Decode(const EntryPtr& entry, std::unique_lock<std::mutex>& lock);
  void Work();
  void Forget();  // the mutex is held

  const std::string folder_;
  mutable std::mutex mutex_;
  std::condition_variable changed_;
  mutable std::unordered_map<std::string, EntryPtr> entries_;
  std::deque<EntryPtr> wanted_;
  std::vector<std::thread> workers_;
  int working_ = 0;
  std::size_t new_pixels_ = 0;  // decoded since the last Trim
  bool stopping_ = false;
};
