#include "engine/backend/sdl_speaker.h"

#include <sndfile.h>

#include <algorithm>
#include <utility>

namespace {

constexpr int RATE = 44100, CHANNELS = 2, SAMPLES_AT_ONCE = 1024;
constexpr int FRAME = CHANNELS * sizeof(float);
constexpr int AHEAD = RATE / 2 * FRAME;  // bytes that lie ready
constexpr Uint32 TOO_LATE = 500;         // milliseconds, for a click
constexpr int CLICK_SECONDS = 5;         // what is longer may begin late

using Converter = std::unique_ptr<SDL_AudioStream, decltype(&SDL_FreeAudioStream)>;

}  // namespace

// The worker reads it, and both threads share what has been read.
class SdlSpeaker::File {
 public:
  File(const std::string& name, bool loop) : name_(name), loop_(loop) {}
  ~File() { sf_close(file_); }

  // For the worker alone: the next samples as they lie in the file. Empty at the end.
  std::vector<float> Read();

  // For whoever holds the lock.
  bool IsHungry() const { return !has_ended_ && Ready() < AHEAD; }
  void Take(const std::vector<float>& samples);
  int Ready() const { return converter_ ? SDL_AudioStreamAvailable(converter_.get()) : 0; }
  bool HasEnded() const { return has_ended_ && Ready() == 0; }
  // A click that the player has long forgotten.
  bool IsTooLate() const { return is_click_ && SDL_GetTicks() - asked_at_ > TOO_LATE; }
  int Get(std::vector<float>& samples) {
    return converter_ ? SDL_AudioStreamGet(converter_.get(), samples.data(), samples.size() * sizeof(float))
                      : 0;
  }

 private:
  void Join(std::vector<float>& samples, int frames) const;

  const std::string name_;
  const bool loop_;
  const Uint32 asked_at_ = SDL_GetTicks();
  SNDFILE* file_ = nullptr;
  SF_INFO info_ = {};
  std::vector<float> last_;  // the last two samples of each channel
  Converter converter_{nullptr, SDL_FreeAudioStream};
  bool is_open_ = false, is_click_ = false, has_ended_ = false;
};

std::vector<float> SdlSpeaker::File::Read() {
  constexpr int FRAMES = 4096;
  if (!std::exchange(is_open_, true)) {
    file_ = sf_open(name_.c_str(), SFM_READ, &info_);
    is_click_ = !loop_ && info_.frames < CLICK_SECONDS * info_.samplerate;
    if (IsTooLate()) return {};
  }
  if (!file_) return {};
  std::vector<float> samples(FRAMES * info_.channels);
  sf_count_t frames = sf_readf_float(file_, samples.data(), FRAMES);
  if (frames == 0 && loop_) {
    sf_seek(file_, 0, SEEK_SET);
    frames = sf_readf_float(file_, samples.data(), FRAMES);
    Join(samples, frames);
  }
  samples.resize(frames * info_.channels);
  if (frames > 1) last_.assign(samples.end() - 2 * info_.channels, samples.end());
  return samples;
}

// A file that was made small ends a little beside its beginning, which would be heard as a crack. So the wave goes on
// where it was, and finds its way back within a moment.
void SdlSpeaker::File::Join(std::vector<float>& samples, int frames) const {
  constexpr int A_MOMENT = 400;
  const int channels = info_.channels;
  for (int channel = 0; channel < channels && !last_.empty(); ++channel) {
    const float expected = 2 * last_[channels + channel] - last_[channel];
    const float jump = expected - samples[channel];
    for (int i = 0; i < std::min(frames, A_MOMENT); ++i) {
      const float part = 1 - float(i) / A_MOMENT;
      samples[i * channels + channel] += jump * part * part;
    }
  }
}

void SdlSpeaker::File::Take(const std::vector<float>& samples) {
  if (samples.empty()) {
    has_ended_ = true;
    if (converter_) SDL_AudioStreamFlush(converter_.get());
    return;
  }
  if (!converter_) {
    converter_.reset(
        SDL_NewAudioStream(AUDIO_F32SYS, info_.channels, info_.samplerate, AUDIO_F32SYS, CHANNELS, RATE));
  }
  if (converter_) SDL_AudioStreamPut(converter_.get(), samples.data(), samples.size() * sizeof(float));
}

// --- The worker

SdlSpeaker::SdlSpeaker()
    : worker_([this] {
        Work();
        SDL_TLSCleanup();  // which SDL does by itself only in its own threads
      }) {}

SdlSpeaker::~SdlSpeaker() {
  {
    const std::lock_guard lock(mutex_);
    is_closing_ = true;
  }
  changed_.notify_all();
  worker_.join();
}

void SdlSpeaker::Work() {
  SDL_AudioSpec wanted = {};
  wanted.freq = RATE;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = CHANNELS;
  wanted.samples = SAMPLES_AT_ONCE;
  wanted.callback = &SdlSpeaker::Mix;
  wanted.userdata = this;
  SDL_AudioDeviceID device = 0;
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
    device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!device) SDL_QuitSubSystem(SDL_INIT_AUDIO);  // it would go on looking for new devices
  }
  {
    const std::lock_guard lock(mutex_);
    device_ = device ? Device::OPEN : Device::MISSING;
    if (!device) voices_.clear();
  }
  changed_.notify_all();
  if (!device) return;
  SDL_PauseAudioDevice(device, 0);
  while (!ReadAhead(device)) {
    SDL_CloseAudioDevice(device);
    device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    SDL_PauseAudioDevice(device, 0);
  }
  SDL_CloseAudioDevice(device);
}

// Until the end. False when the device has stopped, as all do when the sound server is restarted.
bool SdlSpeaker::ReadAhead(SDL_AudioDeviceID device) {
  constexpr std::chrono::milliseconds A_WHILE(100);
  std::unique_lock lock(mutex_);
  while (!is_closing_) {
    // The newest first, since it waits to be heard at all.
    const auto hungry = std::find_if(voices_.rbegin(), voices_.rend(),
                                     [](const auto& entry) { return entry.second.file->IsHungry(); });
    if (hungry == voices_.rend()) {
      changed_.wait_for(lock, A_WHILE);
      if (SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED) return is_closing_;
      continue;
    }
    const std::shared_ptr<File> file = hungry->second.file;  // it may be stopped meanwhile
    lock.unlock();
    const std::vector<float> samples = file->Read();
    lock.lock();
    file->Take(samples);
  }
  return true;
}

// --- The mixer, which the device calls from a thread of its own

void SdlSpeaker::Mix(void* speaker, Uint8* out, int bytes) {
  auto& self = *static_cast<SdlSpeaker*>(speaker);
  std::vector<float> mixed(bytes / sizeof(float));
  {
    const std::lock_guard lock(self.mutex_);
    for (auto entry = self.voices_.begin(); entry != self.voices_.end();) {
      entry = self.Mix(entry->second, mixed) ? std::next(entry) : self.voices_.erase(entry);
    }
  }
  for (float& sample : mixed) sample = std::clamp(sample, -1.0f, 1.0f);
  std::copy_n(reinterpret_cast<const Uint8*>(mixed.data()), bytes, out);
}

// Volumes glide from one call to the next, also to a pause and an end, since a jump is heard as a crack. What comes
// back takes a second for it, as the ambience after a film.
bool SdlSpeaker::Mix(Voice& voice, std::vector<float>& out) {
  const bool rests = voice.paused || is_held_;
  float wanted = rests || voice.stopped ? 0 : voice.volume;
  if (voice.file->HasEnded() || (voice.stopped && voice.heard <= 0)) return false;
  if (rests && voice.heard <= 0) return true;
  if (voice.file->Ready() == 0) return true;
  if (voice.heard < 0 && voice.file->IsTooLate()) return false;  // a device that stood still goes on
  if (voice.heard < 0) voice.heard = wanted;
  wanted = std::min(wanted, voice.heard + float(out.size()) / CHANNELS / RATE);
  std::vector<float> samples(out.size());
  const int count = std::max(0, voice.file->Get(samples)) / int(sizeof(float));
  const float step = (wanted - voice.heard) / out.size();
  for (int i = 0; i < count; ++i) out[i] += samples[i] * (voice.heard + step * i);
  voice.heard = wanted;
  return true;
}

// --- What the game asks for

bool SdlSpeaker::HasDevice() {
  constexpr std::chrono::seconds A_MOMENT(1);
  std::unique_lock lock(mutex_);
  changed_.wait_until(lock, made_at_ + A_MOMENT, [this] { return device_ != Device::OPENING; });
  return device_ != Device::MISSING;
}

int SdlSpeaker::Start(const std::string& file, bool loop, double volume) {
  const std::lock_guard lock(mutex_);
  if (device_ == Device::MISSING) return 0;
  voices_[++last_] = {std::make_shared<File>(file, loop), float(volume)};
  changed_.notify_all();
  return last_;
}

void SdlSpeaker::SetVolume(int number, double volume) {
  const std::lock_guard lock(mutex_);
  if (const auto found = voices_.find(number); found != voices_.end()) found->second.volume = float(volume);
}

void SdlSpeaker::Pause(int number, bool paused) {
  const std::lock_guard lock(mutex_);
  if (const auto found = voices_.find(number); found != voices_.end()) found->second.paused = paused;
}

void SdlSpeaker::Stop(int number) {
  const std::lock_guard lock(mutex_);
  if (const auto found = voices_.find(number); found != voices_.end()) found->second.stopped = true;
}

void SdlSpeaker::Hold(bool on) {
  const std::lock_guard lock(mutex_);
  is_held_ = on;
}
