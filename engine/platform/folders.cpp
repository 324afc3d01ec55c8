#include "engine/platform/folders.h"

#include <pwd.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

namespace {

// An absolute path, or nothing: another one would mean another folder at every start.
std::string FolderIn(const char* variable) {
  const char* folder = std::getenv(variable);
  return folder && *folder == '/' ? folder : "";
}

std::string Home() {
  const std::string home = FolderIn("HOME");
  if (!home.empty()) return home;
  const passwd* account = getpwuid(getuid());
  return account ? account->pw_dir : "";
}

}  // namespace

std::string DataFolder() { return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "data"; }

std::string ProfileFolder() {
  const std::string data = FolderIn("XDG_DATA_HOME");
  return (data.empty() ? Home() + "/.local/share" : data) + "/veltrane";
}
