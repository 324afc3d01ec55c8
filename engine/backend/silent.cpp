/*
 * Requests just change fields that can be read back; only full screen can be refused.
 */
#include "engine/backend/silent.h"

int SilentSpeaker::Start(const std::string& file, bool loop, double volume) {
  // Numbers start at 1 and are not reused after Stop.
  voices[++last_] = {file, loop, volume};
  return last_;
}

bool SilentWindow::SetFullScreen(bool on) {
  if (can_full_screen) full_screen = on;
  return can_full_screen;
}

bool SilentWindow::OpenAddress(const std::string& address) {
  opened.push_back(address);
  return true;
}

bool SilentWindow::SetWallpaper(const std::string& file) {
  wallpaper = file;
  return true;
}
