#include "engine/platform/folders.h"

#include <cstdlib>
#include <filesystem>

std::string DataFolder() { return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "data"; }

std::string ProfileFolder() {
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return std::string(data) + "/veltrane";
  const char* home = std::getenv("HOME");
  return std::string(home ? home : ".") + "/.local/share/veltrane";
}
