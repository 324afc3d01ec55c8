// Pictures by path. They are decoded beside the frame loop, kept, and shared by all objects that show them.
#pragma once

#include <condition_variable>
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
  explicit Picture(cairo_surface_t* surface);  // takes it over
  ~Picture();
  Picture(const Picture&) = delete;

  int width() const { return width_; }
  int height() const { return height_; }
  cairo_surface_t* surface() const { return surface_; }
  // More than half opaque there.
  bool IsSolid(int x, int y) const;

 private:
  cairo_surface_t* surface_;
  int width_, height_;
};

using PicturePtr = std::shared_ptr<const Picture>;

class Pictures {
 public:
  // `folder` holds "assets/...". Paths are given without an ending.
  explicit Pictures(std::string folder);
  ~Pictures();

  bool Exists(const std::string& path) const;
  // The path that shows a frame of an animation: frame 3 of "x" is "x-3", or "x" itself when that is not there.
  std::string Frame(const std::string& path, int frame) const;
  // Read from the file's head, without decoding it.
  Vec Size(const std::string& path);
  // Waits when the picture is not decoded yet. One that is missing comes as a plain panel with its readable name.
  PicturePtr Get(const std::string& path);

  // Decodes in the background, in the order given.
  void Prefetch(const std::vector<std::string>& paths);
  bool IsPrefetching() const;

  // Forgets what nobody draws any more.
  void Trim();
  void Unload(const std::string& path);

  // Hears each missing path once.
  std::function<void(const std::string& path)> on_missing;

 private:
  struct Entry;
  void Work();
  std::string folder_;
  mutable std::mutex mutex_;
  std::condition_variable changed_;
  std::unordered_map<std::string, std::shared_ptr<Entry>> entries_;
  std::vector<std::shared_ptr<Entry>> wanted_;
  std::vector<std::thread> workers_;
  bool stopping_ = false;
};
