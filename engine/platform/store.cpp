#include "engine/platform/store.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <fstream>
#include <set>

namespace fs = std::filesystem;

namespace {

constexpr const char* SETTINGS = "settings";
constexpr std::string_view PLAYER = "player-";
constexpr const char* BEFORE = ".before";

// Far beyond what any game needs: such a file is none of ours, and reading it would only take the memory.
constexpr std::uintmax_t MAX_SIZE = 16 << 20;
constexpr int MAX_DEPTH = 100;

std::string FileOf(std::uint64_t number) { return std::string(PLAYER) + std::to_string(number); }

bool IsSettings(const Value& content) { return content.is_object(); }

bool IsProfile(const Value& content) {
  return !Read(content, "name", "").empty() && content.contains("state") && content["state"].is_object();
}

// Discarded when the file is not whole.
Value Parse(const std::string& file) {
  const Value broken = Value::value_t::discarded;
  std::error_code error;
  if (!fs::is_regular_file(file, error) || fs::file_size(file, error) > MAX_SIZE) return broken;
  std::ifstream in(file);
  bool too_deep = false;
  const auto check = [&](int depth, Value::parse_event_t, const Value&) {
    too_deep |= depth > MAX_DEPTH;
    return !too_deep;
  };
  const Value content = Value::parse(in, check, false);
  return too_deep ? broken : content;
}

bool Flush(const std::string& path) {
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return false;
  const bool flushed = fsync(file) == 0;
  close(file);
  return flushed;
}

}  // namespace

Store::Store(std::string folder) : folder_(std::move(folder)) {
  settings = ReadFile(SETTINGS, IsSettings).value_or(Value::object());
  damaged_ = false;  // lost settings are no lost game
  ReadProfiles();
}

// The files themselves are the list of players: there is no other that could disagree with them.
void Store::ReadProfiles() {
  std::set<std::uint64_t> numbers;
  std::error_code error;
  for (fs::directory_iterator entry(folder_, error), end; !error && entry != end; entry.increment(error)) {
    const std::string file = entry->path().filename();
    std::uint64_t number = 0;
    if (!file.starts_with(PLAYER)) continue;
    std::from_chars(file.data() + PLAYER.size(), file.data() + file.size(), number);
    numbers.insert(number);
  }
  for (const std::uint64_t number : numbers) {
    std::optional<Value> content = ReadFile(FileOf(number), IsProfile);
    if (!content) continue;
    const std::string name = (*content)["name"];
    const std::uint64_t chosen = Read(*content, "chosen", std::uint64_t(0));
    if (current_.empty() || chosen > choices_) current_ = name;
    choices_ = std::max(choices_, chosen);
    profiles_.push_back({number, name, chosen, std::move((*content)["state"]), false});
  }
}

std::vector<std::string> Store::Names() const {
  std::vector<std::string> names;
  for (const Profile& profile : profiles_) names.push_back(profile.name);
  return names;
}

ProfileStatus Store::Status() const {
  if (damaged_) return ProfileStatus::DAMAGED;
  return profiles_.empty() ? ProfileStatus::NONE : ProfileStatus::NAMED;
}

Store::Profile* Store::Find(const std::string& name) {
  const auto found = std::ranges::find(profiles_, name, &Profile::name);
  return found == profiles_.end() ? nullptr : &*found;
}

bool Store::Add(const std::string& name) {
  if (name.empty() || Find(name) || profiles_.size() >= MAX_PROFILES) return false;
  std::uint64_t number = profiles_.empty() ? 1 : profiles_.back().number + 1;
  // Another game that runs beside this one may have added a player, too.
  std::error_code error;
  while (fs::exists(PathOf(FileOf(number)), error)) ++number;
  profiles_.push_back({number, name});
  return true;
}

void Store::Remove(const std::string& name) {
  const Profile* profile = Find(name);
  if (!profile) return;
  // The newest file goes last: a player that is only half removed comes back whole.
  std::error_code error;
  fs::remove(PathOf(FileOf(profile->number) + BEFORE), error);
  fs::remove(PathOf(FileOf(profile->number)), error);
  profiles_.erase(profiles_.begin() + (profile - profiles_.data()));
  if (name != current_) return;
  tied_ = false;
  current_ = profiles_.empty() ? "" : profiles_.front().name;
}

void Store::Choose(const std::string& name) {
  Profile* profile = Find(name);
  if (!profile) return;
  Keep();
  tied_ = false;
  current_ = name;
  profile->chosen = ++choices_;
  profile->changed = true;
}

bool Store::Load() {
  const Profile* profile = Find(current_);
  if (!profile || profile->state.empty()) return false;
  state = profile->state;
  tied_ = true;
  return true;
}

void Store::Keep() {
  Profile* profile = Find(current_);
  if (!tied_ || !profile || profile->state == state) return;
  profile->state = state;
  profile->changed = true;
}

bool Store::SaveAll() {
  const Profile* current = Find(current_);
  if (current && current->state.empty()) tied_ = true;
  Keep();
  bool saved = true;
  for (Profile& profile : profiles_) {
    if (!profile.changed) continue;
    profile.changed =
        !WriteFile(FileOf(profile.number),
                   {{"name", profile.name}, {"chosen", profile.chosen}, {"state", profile.state}});
    saved &= !profile.changed;
  }
  return saved;
}

bool Store::SaveSettings() { return WriteFile(SETTINGS, settings); }

// The newest whole version of a file: after a write that was interrupted, that may be the one before.
std::optional<Value> Store::ReadFile(const std::string& file, bool (*is_whole)(const Value&)) {
  std::error_code error;
  for (const std::string& version : {file, file + BEFORE}) {
    if (!fs::exists(PathOf(version), error)) continue;
    Value content = Parse(PathOf(version));
    if (is_whole(content)) return content;
    SetAside(version);
  }
  return {};
}

void Store::SetAside(const std::string& file) {
  damaged_ = true;
  std::error_code error;
  int copy = 1;
  const auto aside = [&] { return PathOf(file + ".damaged-" + std::to_string(copy)); };
  while (fs::exists(aside(), error)) ++copy;
  fs::rename(PathOf(file), aside(), error);
}

bool Store::WriteFile(const std::string& file, const Value& content) {
  const std::string path = PathOf(file), fresh = PathOf(file + ".new");
  std::error_code error;
  fs::create_directories(folder_, error);
  std::ofstream out(fresh);
  // A name may hold bytes that are no text: they are replaced, for the sake of the rest.
  out << content.dump(1, ' ', false, Value::error_handler_t::replace) << "\n";
  out.close();
  if (!out || !Flush(fresh)) {
    fs::remove(fresh, error);
    return false;
  }
  fs::rename(path, PathOf(file + BEFORE), error);  // there is none the first time
  fs::rename(fresh, path, error);
  if (error) return false;
  Flush(folder_);
  return true;
}
