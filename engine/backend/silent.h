// A speaker and a window without a machine: they remember what was asked of them, for the driver and the
// tests.
#pragma once

#include <map>
#include <vector>

#include "engine/backend/backend.h"

class SilentSpeaker : public Speaker {
 public:
  bool has_device = true;
  struct Voice {
    std::string file;
    bool loop;
    double volume;
    bool paused = false;
  };
  std::map<int, Voice> voices;  // by number, until they are stopped
  bool held = false;

  bool HasDevice() override { return has_device; }
  int Start(const std::string& file, bool loop, double volume) override;
  void SetVolume(int voice, double volume) override { voices.at(voice).volume = volume; }
  void Pause(int voice, bool paused) override { voices.at(voice).paused = paused; }
  void Stop(int voice) override { voices.erase(voice); }
  void Hold(bool on) override { held = on; }

 private:
  int last_ = 0;
};

class SilentWindow : public Window {
 public:
  bool can_full_screen = true, full_screen = false;
  std::string cursor, title, wallpaper;
  Pointer shape = Pointer::ARROW;
  std::vector<std::string> opened;  // addresses

  bool SetFullScreen(bool on) override;
  bool IsFullScreen() const override { return full_screen; }
  void SetCursor(const std::string& file, Pointer pointer) override { cursor = file, shape = pointer; }
  bool OpenAddress(const std::string& address) override;
  bool SetWallpaper(const std::string& file) override;
  void SetTitle(const std::string& text) override { title = text; }
};
