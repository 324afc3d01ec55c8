// What the engine needs of the machine: a speaker and a window. There is one set with SDL2 and a silent one.
#pragma once

#include <string>

class Speaker {
 public:
  virtual ~Speaker() = default;
  virtual bool HasDevice() const = 0;
  // Starts a sound file and gives the number of its voice, 0 when it cannot be played.
  virtual int Start(const std::string& file, bool loop, double volume) = 0;
  virtual void SetVolume(int voice, double volume) = 0;
  virtual void Stop(int voice) = 0;
  virtual void PauseAll(bool paused) = 0;
};

class Window {
 public:
  virtual ~Window() = default;
  virtual bool SetFullScreen(bool on) = 0;  // false when the screen refuses
  virtual bool IsFullScreen() const = 0;
  // A picture file; empty hides the pointer.
  virtual void SetCursor(const std::string& file) = 0;
  virtual void StartTyping(bool on) = 0;
  virtual bool OpenAddress(const std::string& address) = 0;
  virtual void SetTitle(const std::string& title) = 0;
};
