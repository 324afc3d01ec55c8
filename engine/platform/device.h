// The machine that the game runs on, as the game asks for it.
#pragma once

#include <cstdint>
#include <functional>
#include <random>
#include <string>

class Messages;
class Window;

// Which game was bought and which build it is; settable at the start, for tests.
struct Edition {
  bool collector = false, survey = false, free_to_play = false;
  bool tool_build = false, editor = false;
};

class Device {
 public:
  Device(Window& window, Messages& messages);

  std::string platform = "pc";  // "pc", "mac", "ios" or "android"
  std::string model;
  bool tablet = false;
  Edition edition;
  bool multi_touch = true;

  bool IsPhone() const { return platform == "ios" || platform == "android"; }  // or a tablet

  // 0 draws everything, 1 leaves effects out.
  int performance_mode = 0;

  // Everybody hears "Event_Application_ToggleFullScreen" within the call, also when the screen refuses.
  bool SetFullScreen(bool on);
  // The screen left no choice at the launch.
  bool full_screen_forced = false;
  bool IsFullScreen() const;

  // Seconds since 1970. A run without a window sets a clock of its own, so that it can be repeated.
  std::function<double()> clock;
  // "%Y-%m-%d %H:%M:%S" and the like.
  std::string LocalTime(const char* format) const;
  // A whole number from low to high, both included.
  int Random(int low, int high);
  double Random();  // 0 to 1
  // From 1 to high, and another than the last time.
  int RandomOther(int last, int high);
  void Seed(std::uint32_t seed) { random_.seed(seed); }

  // Only http and https.
  bool OpenAddress(const std::string& address);
  // Where the player's own files lie.
  std::string documents;
  // Gives the name of the copy, empty when there is none. An existing file is left alone: the copy gets a
  // number.
  std::string CopyToDocuments(const std::string& file);
  // False where the desktop cannot be told.
  bool SetWallpaper(const std::string& file);

 private:
  Window& window_;
  Messages& messages_;
  std::mt19937 random_{std::random_device{}()};
};
