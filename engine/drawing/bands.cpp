#include "engine/drawing/bands.h"

#include <sys/resource.h>

#include <algorithm>
#include <condition_variable>
#include <mutex>
#include <thread>
#include <vector>

namespace {

class Helpers {
 public:
  explicit Helpers(int count) {
    for (int i = 0; i < count; ++i)
      threads_.emplace_back([this](std::stop_token stop) { Help(std::move(stop)); });
  }

  void Share(int count, const std::function<void(int)>& work) {
    std::unique_lock lock(mutex_);
    work_ = &work;
    next_ = 0;
    count_ = count;
    if (count > 1) wanted_.notify_all();
    TakeParts(lock);
    done_.wait(lock, [this] { return busy_ == 0; });
  }

 private:
  void Help(std::stop_token stop) {
    std::unique_lock lock(mutex_);
    while (wanted_.wait(lock, stop, [this] { return next_ < count_; })) TakeParts(lock);
  }

  // Whoever is ready takes the next one, so that nobody waits for a thread that the system has not woken yet.
  void TakeParts(std::unique_lock<std::mutex>& lock) {
    while (next_ < count_) {
      const int part = next_++;
      ++busy_;
      lock.unlock();
      (*work_)(part);
      lock.lock();
      if (--busy_ == 0 && next_ == count_) done_.notify_one();
    }
  }

  std::mutex mutex_;
  std::condition_variable_any wanted_, done_;
  const std::function<void(int)>* work_ = nullptr;
  int next_ = 0, count_ = 0, busy_ = 0;
  std::vector<std::jthread> threads_;  // last, so that they end before the rest
};

}  // namespace

void InBands(int height, int bands, const std::function<void(int top, int bottom)>& work) {
  if (bands <= 1) return work(0, height);
  static Helpers helpers(std::clamp(int(std::thread::hardware_concurrency()) - 1, 1, 5));
  helpers.Share(bands, [&](int n) { work(height * n / bands, height * (n + 1) / bands); });
}

void LetFrameLoopGoFirst() {
  constexpr int NICER = 5;
  setpriority(PRIO_PROCESS, 0, NICER);  // on Linux that is this thread alone
}
