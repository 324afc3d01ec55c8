// The speaker with SDL2. Opening the sound device and reading the files may take long, so a thread of its own
// does both, and a voice is heard as soon as they are there.
#pragma once

#include <SDL_mixer.h>

#include <condition_variable>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <thread>

#include "engine/backend/backend.h"

class SdlSpeaker : public Speaker {
 public:
  // To be made after the window, which then shows its first picture earlier.
  SdlSpeaker();
  ~SdlSpeaker() override;

  bool HasDevice() override;  // waits until that is known
  int Start(const std::string& file, bool loop, double volume) override;
  void SetVolume(int voice, double volume) override;
  void Pause(int voice, bool paused) override;
  void Stop(int voice) override;
  void Hold(bool on) override;

 private:
  struct Voice {
    std::string file;
    bool loop;
    double volume;
    Uint32 asked_at;  // milliseconds
    bool paused = false;
    int channel = -1;  // of the mixer, as soon as it is heard
  };
  void Work();
  void Begin(Voice& voice);
  void Tune(const Voice& voice);
  void RemoveEnded();
  void Change(int number, const std::function<void(Voice& voice)>& change);

  enum class Device { OPENING, OPEN, MISSING };
  Device device_ = Device::OPENING;
  bool is_held_ = false, is_closing_ = false;
  int last_ = 0;
  std::map<int, Voice> voices_;
  std::map<std::string, Mix_Chunk*> files_;  // null for one that cannot be read
  std::deque<std::string> unread_;
  std::mutex mutex_;
  std::condition_variable changed_;
  std::thread worker_;
};
