#include "engine/engine.h"

#include <algorithm>
#include <iostream>

namespace {

constexpr const char* TOP_LAYER = "int_top";  // flying objects are carried there
constexpr double RETRY_SECONDS = 1;

constexpr std::pair<Channel, const char*> VOLUMES[] = {{Channel::SFX, "volume_effects"},
                                                       {Channel::ENV, "volume_ambience"},
                                                       {Channel::SOUNDTRACK, "volume_music"},
                                                       {Channel::VOICE, "volume_voices"}};

}  // namespace

Engine::Engine(const Setup& setup, Speaker& speaker, Window& window)
    : setup(setup),
      config(setup.data + "/assets/config.txt"),
      device(window, messages),
      strings(setup.data),
      pictures(setup.data),
      storyboards(setup.data),
      scene(pictures, typesetter, strings),
      input(scene, pictures),
      transporter(scene, input, TOP_LAYER),
      sound(speaker, setup.data),
      store(setup.profiles),
      phone(config, device, messages, store.settings),
      painter(setup.data, scene, input, pictures, typesetter, storyboards),
      window(window),
      screen_(setup.screen) {
  strings.on_fault = storyboards.on_fault = [this](const std::string& fault) { Complain(fault); };
  painter.SetFaultHandler(strings.on_fault);
  pictures.on_missing = [this](const std::string& path) { Complain("no picture: " + path); };
  scene.on_missing = [this](const std::string& name, const char* what, const Here& here) {
    ComplainOnce(std::string("no object to ") + what + ": " + name + ", " + here.file_name() + ":" +
                 std::to_string(here.line()));
  };
  sound.on_play = [this](const std::string& path, Channel channel, bool exists) {
    const bool is_expected = exists || channel == Channel::VOICE;  // nobody has recorded the voices
    if (!is_expected) ComplainOnce("no sound: " + path);
  };
  scene.story_seconds = [this](const std::string& story) { return storyboards.Get(story).Seconds(); };
  TakeUpSettings();
}

Engine::~Engine() = default;

void Engine::Step(double real_seconds) {
  if (paused_) return;
  const double seconds = real_seconds * time_factor;
  Attempt([&] { input.Update(real_seconds); });
  Attempt([&] { scene.Step(seconds); });
  Attempt([&] { transporter.Step(seconds); });
  Attempt([&] { sound.Step(seconds); });
  Attempt([&] { phone.Step(); });
  Attempt([&] { RetrySave(real_seconds); });
  painter.Step(seconds);
  if (!start_) return;
  const Action leave = std::exchange(leave_, {}), start = std::exchange(start_, {});
  if (leave) leave();
  input.Clear();
  transporter.Clear();
  scene.Clear();
  sound.StopAll();
  time_factor = 1;
  start();
}

bool Engine::Attempt(const Action& action) {
  try {
    action();
    return true;
  } catch (const std::exception& fault) {
    // It may come again with every frame.
    if (std::exchange(last_fault_, fault.what()) != fault.what())
      Complain("Handle_Script_Error sError = " + last_fault_);
    const bool bad_value = dynamic_cast<const Value::exception*>(&fault);
    messages.Send(SCRIPT_ERROR, {{"what", last_fault_}, {"bad_value", bad_value}});
    return false;
  }
}

void Engine::RetrySave(double seconds) {
  if (has_traced_save_ && store.IsSafe()) {
    has_traced_save_ = false;
    messages.Send(SAVED_AGAIN);
  }
  if (!store.IsBehind() || (since_save_ += seconds) < RETRY_SECONDS) return;
  since_save_ = 0;
  if (store.Retry()) return;
  TraceFailedSave();
  messages.Send(SAVE_FAILED);
}

void Engine::TraceFailedSave() {
  if (std::exchange(has_traced_save_, true)) return;
  Complain("The game cannot be saved in " + setup.profiles +
           (store.IsSecond() ? ": another one runs." : "."));
}

void Engine::SwitchLevel(Action leave, Action start) {
  leave_ = std::move(leave);
  start_ = std::move(start);
}

void Engine::SetScreen(Screen screen) {
  screen_ = screen;
  painter.SetScreen(screen);
  messages.Send("Command_Interface_UpdateTextures");
}

bool Engine::SetWide(bool on) {
  Screen screen = screen_;
  screen.wide = on;
  SetScreen(screen);
  const bool changed = IsWide() == on;
  messages.Send("Event_Application_ToggleFullScreen",
                {{"togglefullscreen", changed}, {"togglewidescreen", changed}});
  return changed;
}

void Engine::SetGamma(double gamma) {
  gamma_ = std::clamp(gamma, 0.5, 1.5);
  painter.SetGamma(gamma_);
}

void Engine::TakeUpSettings() {
  const Value& settings = store.settings;
  for (const auto& [channel, name] : VOLUMES) sound.SetVolume(channel, Read(settings, name, 1.0));
  SetGamma(Read(settings, "gamma", 1.0));
  screen_.wide = Read(settings, "wide_screen", true);
  painter.SetScreen(screen_);
  system_cursor_ = Read(settings, "system_cursor", false);
  device.performance_mode = Read(settings, "performance_mode", 0);
  if (Read(settings, "full_screen", false)) device.SetFullScreen(true);
}

bool Engine::SaveSettings() {
  Value& settings = store.settings;
  for (const auto& [channel, name] : VOLUMES) settings[name] = sound.Volume(channel);
  settings["gamma"] = gamma_;
  settings["wide_screen"] = screen_.wide;
  settings["system_cursor"] = system_cursor_;
  settings["performance_mode"] = device.performance_mode;
  settings["full_screen"] = device.IsFullScreen();
  return store.SaveSettings();
}

void Engine::LoadCursor(int number, const std::string& picture, Pointer shape) {
  if (number < 0) return;
  if (cursors_.size() <= std::size_t(number)) cursors_.resize(number + 1);
  cursors_[number] = {picture.empty() ? "" : setup.data + "/" + picture + ".png", shape};
}

void Engine::SetCursor(int number) {
  if (cursor_ == number) return;
  cursor_ = number;
  ShowCursor();
}

void Engine::UseSystemCursor(bool on) {
  system_cursor_ = on;
  ShowCursor();
}

void Engine::ShowCursor() {
  Cursor cursor;  // nobody shall lose the pointer because its picture was not loaded
  if (cursor_ == 0) cursor.shape = Pointer::NONE;
  if (cursor_ > 0 && std::size_t(cursor_) < cursors_.size()) cursor = cursors_[cursor_];
  window.SetCursor(system_cursor_ ? "" : cursor.picture, cursor.shape);
}

void Engine::Pause(bool paused) {
  if (paused_ == paused) return;
  if (paused) input.LoseFocus();
  paused_ = paused;
  sound.Hold(paused);
  messages.Send(paused ? "Command_Pause_Show" : "Command_Pause_Hide");
}

bool Engine::Close() {
  Attempt([this] { messages.Send("Event_Application_Closing"); });
  store.SaveAll();
  SaveSettings();
  if (store.Finish()) return true;
  TraceFailedSave();
  return false;
}

void Engine::ComplainOnce(const std::string& line) {
  if (traced_.insert(line).second) Complain(line);
}

void Engine::Complain(const std::string& line) {
  if (on_complaint) on_complaint(line);
  Trace(line);
}

void Engine::Trace(const std::string& line) {
  if (on_trace) return on_trace(line);
  std::clog << line << "\n";
}
