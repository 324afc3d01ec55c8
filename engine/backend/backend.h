// What the engine needs of the machine: a speaker and a window. There is one set with SDL2 and a silent one.
#pragma once

#include <string>

class Speaker {
 public:
  virtual ~Speaker() = default;
  virtual bool HasDevice() = 0;
  // Starts a sound file and gives the number of its voice, 0 for none. It ends by itself, unless it loops.
  virtual int Start(const std::string& file, bool loop, double volume) = 0;
  virtual void SetVolume(int voice, double volume) = 0;
  virtual void Pause(int voice, bool paused) = 0;
  virtual void Stop(int voice) = 0;
  // Holds every voice, whether it is paused or not, while nobody looks at the window.
  virtual void Hold(bool on) = 0;
};

// The shapes of the pointer that every desktop has, by the numbers that the game's cursors name.
enum class Pointer { NONE = 0, ARROW = 2, CROSS = 3, HAND = 4, MOVE = 10, UP = 14, WAIT = 15 };

class Window {
 public:
  virtual ~Window() = default;
  virtual bool SetFullScreen(bool on) = 0;  // false when the screen refuses
  virtual bool IsFullScreen() const = 0;
  // A picture file, or the desktop's own shape when the file is empty or missing. The point that clicks lies
  // a third into the picture, from the left and from the top.
  virtual void SetCursor(const std::string& file, Pointer shape) = 0;
  virtual bool OpenAddress(const std::string& address) = 0;
  virtual bool SetWallpaper(const std::string& file) = 0;
  virtual void SetTitle(const std::string& title) = 0;
};
