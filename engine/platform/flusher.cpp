#include "engine/platform/flusher.h"

#include <fcntl.h>
#include <unistd.h>

namespace {

bool Flush(const std::string& path) {
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return false;
  const bool flushed = fsync(file) == 0;
  close(file);
  return flushed;
}

}  // namespace

void Flusher::Add(const std::string& path) {
  const std::lock_guard lock(mutex_);
  ++pending_[path];
  if (!worker_.joinable()) worker_ = std::jthread([this](std::stop_token stop) { Work(std::move(stop)); });
  changed_.notify_all();
}

bool Flusher::IsPending(const std::string& path) const {
  const std::lock_guard lock(mutex_);
  return pending_.contains(path);
}

void Flusher::Wait() {
  std::unique_lock lock(mutex_);
  changed_.wait(lock, [this] { return pending_.empty(); });
}

bool Flusher::HasFailed() const {
  const std::lock_guard lock(mutex_);
  return has_failed_;
}

void Flusher::Forgive() {
  const std::lock_guard lock(mutex_);
  has_failed_ = false;
}

void Flusher::Work(std::stop_token stop) {
  std::unique_lock lock(mutex_);
  while (changed_.wait(lock, stop, [this] { return !pending_.empty(); })) {
    const auto [path, asked] = *pending_.begin();
    lock.unlock();
    const bool flushed = Flush(path);
    lock.lock();
    has_failed_ |= !flushed;
    // It may have been written again in the meantime.
    if (pending_[path] == asked) pending_.erase(path);
    changed_.notify_all();
  }
}
