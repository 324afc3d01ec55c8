// Sees to it that written files are on the disk for good. It does so beside the game, since a slow disk takes a tenth
// of a second and more.
#pragma once

#include <condition_variable>
#include <map>
#include <mutex>
#include <string>
#include <thread>

class Flusher {
 public:
  ~Flusher() { Wait(); }

  // A file, or the folder in which files were renamed.
  void Add(const std::string& path);
  bool IsPending(const std::string& path) const;
  void Wait();

  // Whether the disk has refused one since Forgive.
  bool HasFailed() const;
  void Forgive();

 private:
  void Work(std::stop_token stop);

  mutable std::mutex mutex_;
  std::condition_variable_any changed_;
  std::map<std::string, int> pending_;  // how often each was asked for
  bool has_failed_ = false;
  std::jthread worker_;  // last, so that it ends before the rest
};
