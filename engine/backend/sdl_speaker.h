// The speaker with SDL2. A thread of its own opens the device, which may take long, and reads the files shortly
// before they are heard: so hours of music take no more memory than a click.
#pragma once

#include <SDL.h>

#include <chrono>
#include <condition_variable>
#include <map>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/backend/backend.h"

class SdlSpeaker : public Speaker {
 public:
  // To be made after the window: SDL must not start up in two threads at once. And the first picture comes earlier.
  SdlSpeaker();
  ~SdlSpeaker() override;

  // Waits a moment until that is known. A sound server that does not answer counts as one.
  bool HasDevice() override;
  int Start(const std::string& file, bool loop, double volume) override;
  void SetVolume(int voice, double volume) override;
  void Pause(int voice, bool paused) override;
  void Stop(int voice) override;
  void Hold(bool on) override;

 private:
  class File;
  struct Voice {
    std::shared_ptr<File> file;
    float volume;
    bool paused = false, stopped = false;
    float heard = -1;  // the volume that was reached; below 0 before the first note
  };
  void Work();
  bool ReadAhead(SDL_AudioDeviceID device);
  static void Mix(void* speaker, Uint8* out, int bytes);
  // Adds what the voice has to say. False when it has ended.
  bool Mix(Voice& voice, std::vector<float>& out);

  const std::chrono::steady_clock::time_point made_at_ = std::chrono::steady_clock::now();
  enum class Device { OPENING, OPEN, MISSING };
  Device device_ = Device::OPENING;
  bool is_held_ = false, is_closing_ = false;
  int last_ = 0;
  std::map<int, Voice> voices_;
  std::mutex mutex_;
  std::condition_variable changed_;
  std::thread worker_;
};
