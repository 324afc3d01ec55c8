/*
 * Flushes files to the disk on a worker thread. Add enters a path under a rising number and wakes
 * the worker, which flushes it with the mutex released and then drops the entry or marks it
 * refused. A refused entry is passed over by the worker and by Wait until Add renews it or Forget
 * removes it.
 */
#include "engine/platform/flusher.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <filesystem>

namespace {

bool Flush(const std::string& path) {
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return false;
  const bool flushed = fsync(file) == 0 || errno == EINVAL;  // some network disks cannot be asked
  close(file);
  return flushed;
}

constexpr auto IsRefused = [](const auto& entry) { return entry.second.refused; };

}  // namespace

void Flusher::Add(const std::string& file) {
  const std::lock_guard lock(mutex_);
  pending_[file] = {++last_};
  if (!worker_.joinable()) worker_ = std::jthread([this](std::stop_token stop) { Work(std::move(stop)); });
  changed_.notify_all();
}

void Flusher::Forget(const std::string& file) {
  const std::lock_guard lock(mutex_);
  pending_.erase(file);
  changed_.notify_all();
}

bool Flusher::IsPending(const std::string& file) const {
  const std::lock_guard lock(mutex_);
  return pending_.contains(file);
}

bool Flusher::HasPending() const {
  const std::lock_guard lock(mutex_);
  return !pending_.empty();
}

bool Flusher::HasRefused() const {
  const std::lock_guard lock(mutex_);
  return std::ranges::any_of(pending_, IsRefused);
}

void Flusher::Wait() {
  constexpr std::chrono::seconds MOST(5);
  std::unique_lock lock(mutex_);
  changed_.wait_for(lock, MOST, [this] { return Next() == pending_.end(); });
}

// The caller must hold the mutex, also for as long as it uses the iterator.
std::map<std::string, Flusher::Writing>::iterator Flusher::Next() {
  return std::ranges::find_if_not(pending_, IsRefused);
}

void Flusher::Work(std::stop_token stop) {
  std::unique_lock lock(mutex_);
  // After a stop request the wait no longer sleeps but still tells whether work is left, so the
  // loop ends only when no entry is waiting for its flush.
  while (changed_.wait(lock, stop, [this] { return Next() != pending_.end(); })) {
    // A copy, since Forget may erase the entry while the mutex is released.
    const auto [path, writing] = *Next();
    lock.unlock();
    const bool flushed = Flush(path);
    // Where the folder cannot be flushed, the file is safe all the same.
    if (flushed) Flush(std::filesystem::path(path).parent_path());
    lock.lock();
    // It may have been written again in the meantime, or removed.
    const auto found = pending_.find(path);
    // If Add renewed number 7 as 8 during the flush, the result for 7 says nothing of the newer
    // content, and the entry stays for another round.
    if (found == pending_.end() || found->second.number != writing.number) continue;
    flushed ? void(pending_.erase(found)) : void(found->second.refused = true);
    changed_.notify_all();
  }
}
