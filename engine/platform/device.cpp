/*
 * Passes the game's wishes for the screen, the browser and the wallpaper on to the window, and
 * answers for time, chance and the player's documents itself. Time is read through the replaceable
 * clock and the random numbers come from one generator, so a run with its own clock and a seed can
 * be repeated.
 */
#include "engine/platform/device.h"

#include <glib.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <filesystem>

#include "engine/backend/backend.h"
#include "engine/messages.h"

namespace fs = std::filesystem;

namespace {

double SecondsNow() {
  return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

std::string DocumentsFolder() {
  const char* folder = g_get_user_special_dir(G_USER_DIRECTORY_DOCUMENTS);
  return folder ? folder : g_get_home_dir();
}

}  // namespace

Device::Device(Window& window, Messages& messages)
    : clock(SecondsNow), documents(DocumentsFolder()), window_(window), messages_(messages) {}

bool Device::SetFullScreen(bool on) {
  const bool changed = window_.SetFullScreen(on);
  messages_.Send("Event_Application_ToggleFullScreen",
                 {{"togglefullscreen", changed}, {"togglewidescreen", changed}});
  return changed;
}

bool Device::IsFullScreen() const { return window_.IsFullScreen(); }

// The clock's fraction of a second is dropped. A text that does not fit into the 200 bytes comes
// back empty, since strftime then reports a length of 0.
std::string Device::LocalTime(const char* format) const {
  const std::time_t now = clock();
  std::tm local;
  char text[200];
  return std::string(text, std::strftime(text, sizeof text, format, localtime_r(&now, &local)));
}

// The distribution needs its bounds in order, so a high below low counts as low: 5 and 3 give 5.
int Device::Random(int low, int high) {
  return std::uniform_int_distribution(low, std::max(low, high))(random_);
}

int Device::RandomOther(int last, int high) {
  int next = last;
  while (next == last) next = Random(1, high);
  return next;
}

double Device::Random() { return std::uniform_real_distribution()(random_); }

bool Device::OpenAddress(const std::string& address) {
  const bool is_page = address.starts_with("https://") || address.starts_with("http://");
  const bool is_clean = std::ranges::all_of(address, [](unsigned char c) { return c > ' ' && c != 0x7F; });
  return is_page && is_clean && window_.OpenAddress(address);
}

std::string Device::CopyToDocuments(const std::string& file) {
  const fs::path name = fs::path(file).filename();
  std::error_code error;
  fs::create_directories(documents, error);
  // For shot.png the names tried are "shot.png", "shot 2.png" and so on up to "shot 999.png".
  for (int number = 1; number < 1000; ++number) {
    const std::string end = number == 1 ? "" : " " + std::to_string(number);
    const fs::path copy = fs::path(documents) / (name.stem().string() + end + name.extension().string());
    if (fs::exists(copy, error)) continue;
    if (fs::copy_file(file, copy, error)) return copy;
    // The name may have been taken since the look above, so the next number gets its turn.
    if (error == std::errc::file_exists) continue;
    fs::remove(copy, error);  // half a file, on a full disk
    return {};
  }
  return {};
}

bool Device::SetWallpaper(const std::string& file) { return window_.SetWallpaper(file); }
