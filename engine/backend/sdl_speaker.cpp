#include "engine/backend/sdl_speaker.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

namespace {

constexpr int VOICES = 32;  // heard at the same time
constexpr int RATE = 44100, SAMPLES_AT_ONCE = 1024;
constexpr Uint32 TOO_LATE = 500;  // milliseconds, for a click
// A longer sound is music or ambience, and is not kept after it was heard.
constexpr Uint32 LARGEST_KEPT = 2 << 20;
// A chapter has hundreds of effects, most of them heard once. Beyond this all are dropped, to be read anew.
constexpr std::size_t MOST_KEPT = 24 << 20;

}  // namespace

SdlSpeaker::SdlSpeaker() : worker_([this] { Work(); }) {}

SdlSpeaker::~SdlSpeaker() {
  {
    const std::lock_guard lock(mutex_);
    is_closing_ = true;
  }
  changed_.notify_all();
  worker_.join();
}

void SdlSpeaker::Work() {
  const bool is_open = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
                       Mix_OpenAudioDevice(RATE, AUDIO_S16SYS, 2, SAMPLES_AT_ONCE, nullptr, 0) == 0;
  if (is_open) {
    Mix_AllocateChannels(VOICES);
  } else {
    SDL_QuitSubSystem(SDL_INIT_AUDIO);  // it would go on looking for new devices
  }

  std::unique_lock lock(mutex_);
  device_ = is_open ? Device::OPEN : Device::MISSING;
  changed_.notify_all();
  while (is_open && !is_closing_) {
    if (unread_.empty()) {
      changed_.wait(lock);
      continue;
    }
    const std::string file = unread_.front();
    unread_.pop_front();
    if (files_.contains(file)) continue;
    lock.unlock();
    Mix_Chunk* sound = Mix_LoadWAV(file.c_str());
    lock.lock();
    RemoveEnded();
    files_[file] = sound;
    for (auto& [number, voice] : voices_) {
      if (voice.file == file) Begin(voice);
    }
  }
  if (!is_open) return;
  Mix_HaltChannel(-1);
  for (const auto& [file, sound] : files_) Mix_FreeChunk(sound);
  Mix_CloseAudio();
}

bool SdlSpeaker::HasDevice() {
  std::unique_lock lock(mutex_);
  changed_.wait(lock, [this] { return device_ != Device::OPENING; });
  return device_ == Device::OPEN;
}

int SdlSpeaker::Start(const std::string& file, bool loop, double volume) {
  const std::lock_guard lock(mutex_);
  if (device_ == Device::MISSING) return 0;
  RemoveEnded();
  Voice& voice = voices_[++last_];
  voice = {file, loop, volume, SDL_GetTicks()};
  if (files_.contains(file)) {
    Begin(voice);
  } else {
    unread_.push_back(file);
    changed_.notify_all();
  }
  return last_;
}

// A sound that comes too late, when all channels are taken or whose file is broken stays silent.
void SdlSpeaker::Begin(Voice& voice) {
  Mix_Chunk* sound = files_.at(voice.file);
  if (!sound || (!voice.loop && SDL_GetTicks() - voice.asked_at > TOO_LATE)) return;
  const auto is_taken = [this](int channel) {
    return std::ranges::any_of(voices_, [&](const auto& entry) { return entry.second.channel == channel; });
  };
  int channel = 0;
  while (is_taken(channel)) ++channel;
  if (channel >= VOICES) return;
  voice.channel = channel;
  Tune(voice);  // before it is heard, too, lest a fade begins with a crack
  Mix_PlayChannel(channel, sound, voice.loop ? -1 : 0);
  Tune(voice);
}

void SdlSpeaker::Tune(const Voice& voice) {
  if (voice.channel < 0) return;
  Mix_Volume(voice.channel, int(std::lround(voice.volume * MIX_MAX_VOLUME)));
  if (voice.paused || is_held_) {
    Mix_Pause(voice.channel);
  } else {
    Mix_Resume(voice.channel);
  }
}

void SdlSpeaker::RemoveEnded() {
  std::erase_if(voices_, [this](const auto& entry) {
    const Voice& voice = entry.second;
    return voice.channel < 0 ? files_.contains(voice.file) : !Mix_Playing(voice.channel);
  });
  std::size_t kept = 0;
  for (const auto& [file, sound] : files_) kept += sound && sound->alen <= LARGEST_KEPT ? sound->alen : 0;
  const Uint32 largest = kept > MOST_KEPT ? 0 : LARGEST_KEPT;
  std::erase_if(files_, [&](const auto& entry) {
    const auto& [file, sound] = entry;
    const auto plays_it = [&](const auto& voice) { return voice.second.file == file; };
    if (!sound || sound->alen <= largest || std::ranges::any_of(voices_, plays_it)) return false;
    Mix_FreeChunk(sound);
    return true;
  });
}

void SdlSpeaker::SetVolume(int number, double volume) {
  Change(number, [&](Voice& voice) { voice.volume = volume; });
}

void SdlSpeaker::Pause(int number, bool paused) {
  Change(number, [&](Voice& voice) { voice.paused = paused; });
}

void SdlSpeaker::Change(int number, const std::function<void(Voice& voice)>& change) {
  const std::lock_guard lock(mutex_);
  const auto found = voices_.find(number);
  if (found == voices_.end()) return;
  change(found->second);
  Tune(found->second);
}

void SdlSpeaker::Stop(int number) {
  const std::lock_guard lock(mutex_);
  const auto found = voices_.find(number);
  if (found == voices_.end()) return;
  if (found->second.channel >= 0) Mix_HaltChannel(found->second.channel);
  voices_.erase(found);
}

void SdlSpeaker::Hold(bool on) {
  const std::lock_guard lock(mutex_);
  is_held_ = on;
  for (const auto& [number, voice] : voices_) Tune(voice);
}
