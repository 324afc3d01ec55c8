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
  // What was refused must be written again before: the disk passes over it the next time, and calls that a success.
  void Add(const std::string& file);
  // It was removed, or another one lies there.
  void Forget(const std::string& file);
  // Until the disk has it for good, so also after it was refused.
  bool IsPending(const std::string& file) const;
  bool HasPending() const;
  bool HasRefused() const;
  // Not for ever, since a disk may never answer.
  void Wait();

 private:
  struct Writing {
    int number;
    bool refused = false;
  };
  std::map<std::string, Writing>::iterator Next();
  void Work(std::stop_token stop);

  mutable std::mutex mutex_;
  std::condition_variable_any changed_;
  std::map<std::string, Writing> pending_;
  int last_ = 0;
  std::jthread worker_;  // last, so that it ends before the rest, with all that is still to do
};
