/*
 * Keeps a list of what plays and lets the speaker follow it. Play adds an entry, Step counts down
 * its time and moves its fade, and RemoveEnded takes out what has run out or faded away. An entry
 * without a voice goes through the same steps in silence. Loudness is the level of the fade times
 * the volume and the factor of the channel, and is sent to the speaker whenever one of them
 * changes.
 */
#include "engine/platform/sound.h"

#include <algorithm>
#include <cstdint>
#include <fstream>

#include "engine/backend/backend.h"

namespace {

std::string Bytes(std::ifstream& in, std::streamoff from, std::size_t count) {
  std::string bytes(count, 0);
  // A read that met the end of the file leaves the stream failed, and the seek would then do
  // nothing.
  in.clear();
  in.seekg(from);
  in.read(bytes.data(), count);
  bytes.resize(in.gcount());
  return bytes;
}

// Little-endian, as the file writes its numbers; 0 beyond the end.
std::uint64_t Number(const std::string& bytes, std::size_t at, int size) {
  // Goes from the highest byte down: 44 AC 00 00 in hexadecimal gives 0xAC44, which is 44100. The
  // cast keeps bytes above 0x7F from turning negative.
  std::uint64_t number = 0;
  for (int i = size; i-- > 0;)
    number = number << 8 | (at + i < bytes.size() ? std::uint8_t(bytes[at + i]) : 0);
  return number;
}

// The first page tells the samples per second, the last one how many there are.
double OggSeconds(std::ifstream& in, std::streamoff file_size) {
  constexpr std::streamoff LARGEST_PAGE = 65307;
  const std::string head = Bytes(in, 0, 64);
  // No page is longer than this, so the start of the last one lies within the tail.
  const std::string tail = Bytes(in, std::max<std::streamoff>(file_size - LARGEST_PAGE, 0), LARGEST_PAGE);
  const std::size_t codec = head.find("\x01vorbis"), page = tail.rfind("OggS");
  if (codec == head.npos || page == tail.npos) return 0;
  // The rate follows 7 bytes of signature, 4 of version and 1 of channel count. The sample count
  // stands 6 bytes into the page: 441000 samples at a rate of 44100 last 10 seconds.
  const std::uint64_t rate = Number(head, codec + 12, 4);
  return rate > 0 ? double(Number(tail, page + 6, 8)) / rate : 0;
}

}  // namespace

const Sound::File& Sound::Find(const std::string& path) {
  // Missing files are remembered too, so each path is looked up on the disk once. References into
  // the map stay valid when others are added.
  const auto [entry, is_new] = files_.try_emplace(path);
  File& file = entry->second;
  if (!is_new) return file;
  const std::string name = folder_ + "/" + path + ".ogg";
  std::ifstream in(name, std::ios::binary | std::ios::ate);
  if (in) file = {name, OggSeconds(in, in.tellg())};
  return file;
}

void Sound::Play(const std::string& path, Channel channel, bool loop, double fade) {
  const File& file = Find(path);
  const bool exists = !file.name.empty();
  if (on_play) on_play(path, channel, exists);
  // A missing loop still gets an entry, with voice 0, so that IsPlaying holds until it is stopped.
  if (!exists && !loop) return;
  const bool fades = fade > 0;
  // A fade of 2 seconds starts at level 0 with a slope of 0.5 per second; without a fade the level
  // is 1 from the start.
  Playing playing{path, channel, 0, loop, file.seconds, fades ? 0.0 : 1.0, fades ? 1 / fade : 0.0};
  if (exists) playing.voice = speaker_.Start(file.name, loop, Loudness(playing));
  playing_.push_back(playing);
}

void Sound::Stop(const std::string& path, double fade) {
  StopSome([&](const Playing& playing) { return playing.path == path; }, fade);
}

void Sound::StopChannel(Channel channel, double fade) {
  StopSome([&](const Playing& playing) { return playing.channel == channel; }, fade);
}

// An effect ends by itself, so that the click that leads to another level is heard.
void Sound::StopAll() {
  StopSome(
      [](const Playing& playing) {
        // A paused effect is stopped as well, since its time stands still and it would not end by
        // itself.
        return playing.loop || playing.paused || playing.channel != Channel::SFX;
      },
      0);
}

void Sound::StopSome(const std::function<bool(const Playing&)>& chosen, double fade) {
  for (Playing& playing : playing_) {
    if (!chosen(playing)) continue;
    if (fade <= 0) playing.level = 0;
    // A negative slope marks the sound as stopped. From level 0.8 a fade of 2 seconds gives -0.4;
    // at level 0 a plain -1 avoids the division, and RemoveEnded drops the entry at once.
    playing.slope = playing.level > 0 ? -playing.level / fade : -1;
  }
  RemoveEnded();
}

// A file that ends by itself is left to the speaker, which may be a moment behind.
void Sound::RemoveEnded() {
  // The slope must be tested too, or a sound that has just begun to fade in at level 0 would be
  // removed.
  const auto is_silenced = [](const Playing& playing) { return playing.slope < 0 && playing.level <= 0; };
  for (const Playing& playing : playing_) {
    if (playing.voice && is_silenced(playing)) speaker_.Stop(playing.voice);
  }
  // Many small subtractions may leave a tiny rest where 0 is meant, which would keep the sound for
  // one more step.
  constexpr double ROUNDING = 1e-6;
  std::erase_if(playing_, [&](const Playing& playing) {
    return is_silenced(playing) || (!playing.loop && playing.left < ROUNDING);
  });
}

void Sound::PauseAll(bool paused) {
  for (Playing& playing : playing_) {
    playing.paused = paused;
    if (playing.voice) speaker_.Pause(playing.voice, paused);
  }
}

// Only the speaker is held: the entries keep their paused flags, and their time runs on with each
// Step.
void Sound::Hold(bool on) { speaker_.Hold(on); }

bool Sound::IsPlaying(const std::string& path) const {
  return std::ranges::any_of(
      playing_, [&](const Playing& playing) { return playing.path == path && playing.slope >= 0; });
}

void Sound::SetVolume(Channel channel, double volume) {
  volumes_[int(channel)] = std::clamp(volume, 0.0, 1.0);
  Update(channel);
}

void Sound::SetFactor(Channel channel, double factor) {
  factors_[int(channel)] = factor;
  Update(channel);
}

double Sound::HeardVolume(Channel channel) const {
  // A factor may be above 1, but the product is capped: volume 0.5 with factor 3 gives 1.
  return std::min(1.0, Volume(channel) * factors_[int(channel)]);
}

void Sound::Update(Channel channel) {
  for (const Playing& playing : playing_) {
    if (playing.voice && playing.channel == channel) speaker_.SetVolume(playing.voice, Loudness(playing));
  }
}

bool Sound::HasDevice() const { return speaker_.HasDevice(); }

void Sound::Step(double seconds) {
  for (Playing& playing : playing_) {
    if (playing.paused) continue;
    playing.left -= seconds;
    if (playing.slope == 0) continue;
    playing.level = std::clamp(playing.level + playing.slope * seconds, 0.0, 1.0);
    // The clamp yields exactly 1 at the top, so the comparison is reliable and ends the fade in.
    if (playing.level == 1) playing.slope = 0;
    if (playing.voice) speaker_.SetVolume(playing.voice, Loudness(playing));
  }
  RemoveEnded();
}
