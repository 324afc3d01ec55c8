#include "engine/platform/store.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <charconv>
#include <filesystem>
#include <fstream>
#include <utility>

namespace fs = std::filesystem;

namespace {

constexpr const char* SETTINGS = "settings";
constexpr std::string_view PLAYER = "player-";
constexpr const char* BEFORE = ".before";
constexpr const char* SEAL = "seal";

// Far beyond what any game needs: such a file is none of ours, and reading it would only take the memory.
constexpr std::uintmax_t MAX_SIZE = 16 << 20;
constexpr int MAX_DEPTH = 100;

std::string FileOf(std::uint64_t number) { return std::string(PLAYER) + std::to_string(number); }

bool IsSettings(const Value& content) { return content.is_object(); }

// A name may hold bytes that are no text: they are replaced, for the sake of the rest.
std::string TextOf(const Value& content, int indent = -1) {
  return content.dump(indent, ' ', false, Value::error_handler_t::replace);
}

// FNV-1a. It tells accidents and edits, and is no secret.
std::string SealOf(const Value& unsealed) {
  std::uint64_t hash = 0xcbf29ce484222325;
  for (const unsigned char byte : TextOf(unsealed)) hash = (hash ^ byte) * 0x100000001b3;
  return std::to_string(hash);
}

bool IsSealed(const Value& content) {
  Value unsealed = content;
  unsealed.erase(SEAL);
  return content[SEAL] == SealOf(unsealed);
}

bool IsProfile(const Value& content) {
  return !Read(content, "name", "").empty() && content.contains("state") && content["state"].is_object() &&
         (!content.contains(SEAL) || IsSealed(content));
}

// Discarded when the file is not whole.
Value Parse(const std::string& file) {
  const Value broken = Value::value_t::discarded;
  std::error_code error;
  const std::uintmax_t size = fs::is_regular_file(file, error) ? fs::file_size(file, error) : MAX_SIZE + 1;
  if (size > MAX_SIZE) return broken;
  std::string text(size, ' ');
  std::ifstream(file, std::ios::binary).read(text.data(), std::streamsize(size));
  bool too_deep = false;
  const auto check = [&](int depth, Value::parse_event_t, const Value&) {
    too_deep |= depth > MAX_DEPTH;
    return !too_deep;
  };
  const Value content = Value::parse(text, check, false);
  return too_deep ? broken : content;
}

}  // namespace

Store::Store(std::string folder) : folder_(std::move(folder)) {
  Claim();
  written_settings_ = settings = ReadFile(SETTINGS, IsSettings).value_or(EmptyRecord());
  damaged_ = false;   // lost settings are no lost game
  behind_ = second_;  // so that the player hears of it before playing
  ReadProfiles();
}

Store::~Store() {
  if (claim_ >= 0) close(claim_);
}

// Whether the folder at the path has become ours just now. The lock ends with the program, however that ends. A second
// game stays the second, since what it has read is out of date by the time that the first one has gone.
bool Store::Claim() {
  std::error_code error;
  fs::create_directories(folder_, error);
  if (second_ || !IsReplaced()) return false;
  if (claim_ >= 0) close(claim_);
  claim_ = open(folder_.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  second_ = claim_ >= 0 && flock(claim_, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
  return MayWrite();
}

bool Store::IsReplaced() const {
  struct stat ours, there;
  return claim_ < 0 || (fstat(claim_, &ours) == 0 && stat(folder_.c_str(), &there) == 0 &&
                        (ours.st_dev != there.st_dev || ours.st_ino != there.st_ino));
}

// A home that two computers share keeps neither from writing, and may bring the other's files at any moment.
bool Store::IsPlayedElsewhere() const {
  return MayWrite() && std::ranges::any_of(profiles_, [this](const Profile& profile) {
           const Value there = profile.changed ? Parse(PathOf(FileOf(profile.number))) : Value();
           return IsProfile(there) && Read(there, SEAL, "") != profile.seal;
         });
}

// To be called before any change. Whoever is in another folder already, or has played on in this one from another
// computer, keeps his number there; the players in memory count as chosen later.
void Store::FollowFolder() {
  const bool is_other = Claim();
  if (!is_other && !IsPlayedElsewhere()) return;
  const std::set<std::uint64_t> taken = Numbers();
  std::uint64_t last = std::max(LastNumber(), taken.empty() ? 0 : *taken.rbegin()), choices = 0;
  for (const std::uint64_t number : taken)
    choices = std::max(choices, Read(Parse(PathOf(FileOf(number))), "chosen", std::uint64_t(0)));
  choices_ = std::max(choices_, choices);
  for (Profile& profile : profiles_) {
    const std::string file = PathOf(FileOf(profile.number));
    // Some network disks give the same folder a new face now and then.
    if (!profile.seal.empty() && Read(Parse(file), SEAL, "") == profile.seal) continue;
    flusher_.Forget(file);
    if (taken.contains(profile.number)) profile.number = ++last;
    if (profile.chosen > 0) choices_ = std::max(choices_, profile.chosen += choices);
    profile.changed = true;
  }
  if (!is_other) return;
  flusher_.Forget(PathOf(SETTINGS));
  const Value settings_there = Parse(PathOf(SETTINGS));
  has_other_settings_ = IsSettings(settings_there) && settings_there != written_settings_;
  written_settings_ = nullptr;
}

std::set<std::uint64_t> Store::Numbers() const {
  std::set<std::uint64_t> numbers;
  std::error_code error;
  for (fs::directory_iterator entry(folder_, error), end; !error && entry != end; entry.increment(error)) {
    const std::string file = entry->path().filename();
    std::uint64_t number = 0;
    if (!file.starts_with(PLAYER)) continue;
    std::from_chars(file.data() + PLAYER.size(), file.data() + file.size(), number);
    numbers.insert(number);
  }
  return numbers;
}

// The files themselves are the list of players: there is no other that could disagree with them.
void Store::ReadProfiles() {
  for (const std::uint64_t number : Numbers()) {
    const auto before = [&] { return Parse(PathOf(FileOf(number) + BEFORE)); };
    std::optional<Value> content = ReadFile(FileOf(number), [&](const Value& version) {
      return IsProfile(version) && (version.contains(SEAL) || !before().contains(SEAL));
    });
    if (!content) continue;
    const std::string name = FreeName((*content)["name"]);
    const std::uint64_t chosen = Read(*content, "chosen", std::uint64_t(0));
    if (current_.empty() || chosen > choices_) current_ = name;
    choices_ = std::max(choices_, chosen);
    const bool is_renamed = name != (*content)["name"];
    profiles_.push_back(
        {number, name, chosen, std::move((*content)["state"]), is_renamed, Read(*content, SEAL, "")});
    if (!content->contains(SEAL)) {
      const Value version = before();
      const bool is_other = IsProfile(version) && version["state"] != profiles_.back().state;
      profiles_.back().before = is_other ? version["state"] : EmptyRecord();
    }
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

// Two players of one name may come together in a folder from two others.
std::string Store::FreeName(const std::string& name) {
  std::string free = name;
  for (int number = 2; Find(free); ++number) free = name + " " + std::to_string(number);
  return free;
}

std::uint64_t Store::LastNumber() const {
  std::uint64_t last = 0;
  for (const Profile& profile : profiles_) last = std::max(last, profile.number);
  return last;
}

bool Store::Add(const std::string& name) {
  if (name.empty() || Find(name) || profiles_.size() >= MAX_PROFILES) return false;
  std::uint64_t number = LastNumber() + 1;
  // A damaged file may lie there that could not be set aside.
  std::error_code error;
  while (fs::exists(PathOf(FileOf(number)), error)) ++number;
  profiles_.push_back({number, name});
  return true;
}

void Store::Remove(const std::string& name) {
  const Profile* profile = Find(name);
  if (!profile) return;
  FollowFolder();
  // The newest file goes last: a player that is only half removed comes back whole.
  if (std::error_code error; MayWrite()) {
    flusher_.Forget(PathOf(FileOf(profile->number)));
    fs::remove(PathOf(FileOf(profile->number) + BEFORE), error);
    fs::remove(PathOf(FileOf(profile->number)), error);
  }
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

bool Store::Reject() {
  Profile* profile = Find(current_);
  if (!tied_ || !profile || !profile->before) return false;
  FollowFolder();
  SetAside(FileOf(profile->number));
  profile->state = *std::exchange(profile->before, std::nullopt);
  if (!profile->state.empty()) profile->before = EmptyRecord();  // that one has no seal either
  profile->changed = true;
  tied_ = false;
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
  return WriteChanged();
}

bool Store::Finish() {
  flusher_.Wait();
  return !IsBehind();
}

bool Store::WriteChanged() {
  FollowFolder();
  const bool was_refused = flusher_.HasRefused();
  if (was_refused) {
    for (Profile& profile : profiles_) profile.changed = true;
    written_settings_ = nullptr;
  }
  bool saved = true;
  for (Profile& profile : profiles_) {
    if (!profile.changed) continue;
    Value content = {{"name", profile.name}, {"chosen", profile.chosen}};
    content["state"] = profile.state;
    content[SEAL] = SealOf(content);
    profile.changed = !WriteFile(FileOf(profile.number), content);
    if (!profile.changed) profile.seal = content[SEAL];
    saved &= !profile.changed;
  }
  if (settings != written_settings_ && (has_other_settings_ || WriteFile(SETTINGS, settings)))
    written_settings_ = settings;
  behind_ = second_ || !saved || settings != written_settings_;
  return !behind_ && !was_refused;
}

// The newest whole version of a file: after a write that was interrupted, that may be the one before.
std::optional<Value> Store::ReadFile(const std::string& file,
                                     const std::function<bool(const Value&)>& is_whole) {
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
  if (!MayWrite()) return;
  std::error_code error;
  int copy = 1;
  const auto aside = [&] { return PathOf(file + ".damaged-" + std::to_string(copy)); };
  while (fs::exists(aside(), error)) ++copy;
  fs::rename(PathOf(file), aside(), error);
}

bool Store::WriteFile(const std::string& file, const Value& content) {
  if (!MayWrite()) return false;
  const std::string path = PathOf(file), fresh = PathOf(file + ".new");
  std::error_code error;
  std::ofstream out(fresh);
  out << TextOf(content, 1) << "\n";
  out.close();
  if (!out) {
    fs::remove(fresh, error);
    return false;
  }
  // The one before must outlast a power cut, so only what is on the disk for good takes its place.
  if (!flusher_.IsPending(path))
    fs::rename(path, PathOf(file + BEFORE), error);  // there is none the first time
  fs::rename(fresh, path, error);
  if (error) return false;
  flusher_.Add(path);
  return true;
}
