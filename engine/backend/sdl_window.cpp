#include "engine/backend/sdl_window.h"

#include <cairo.h>
#include <glib.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <optional>
#include <stdexcept>

#include "engine/engine.h"

namespace {

constexpr int WIDTH = 1366, HEIGHT = 768;  // of the field, as far as it can be seen

// The largest whole multiple of the field that leaves the desktop some room, so that pictures are sharp.
SDL_Rect FittingSize() {
  SDL_Rect desktop{0, 0, WIDTH, HEIGHT};
  SDL_GetDisplayUsableBounds(0, &desktop);
  const int scale = std::max(1, std::min(desktop.w / WIDTH, desktop.h / HEIGHT));
  return {0, 0, std::min(desktop.w, WIDTH * scale), std::min(desktop.h, HEIGHT * scale)};
}

// Without a shell, and without waiting for the program's end.
bool RunProgram(std::initializer_list<std::string> words) {
  std::vector<char*> argv;
  for (const std::string& word : words) argv.push_back(const_cast<char*>(word.c_str()));
  argv.push_back(nullptr);
  return g_spawn_async(nullptr, argv.data(), nullptr, G_SPAWN_SEARCH_PATH, nullptr, nullptr, nullptr,
                       nullptr);
}

SDL_SystemCursor DesktopShape(Pointer shape) {
  switch (shape) {
    case Pointer::CROSS: return SDL_SYSTEM_CURSOR_CROSSHAIR;
    case Pointer::HAND: return SDL_SYSTEM_CURSOR_HAND;
    case Pointer::MOVE: return SDL_SYSTEM_CURSOR_SIZEALL;
    case Pointer::UP: return SDL_SYSTEM_CURSOR_SIZENS;
    case Pointer::WAIT: return SDL_SYSTEM_CURSOR_WAIT;
    default: return SDL_SYSTEM_CURSOR_ARROW;
  }
}

// They belong to the picture still.
SDL_Surface* PixelsOf(const Picture& picture) {
  cairo_surface_t* surface = picture.surface();
  return SDL_CreateRGBSurfaceWithFormatFrom(cairo_image_surface_get_data(surface), picture.width(),
                                            picture.height(), 32, cairo_image_surface_get_stride(surface),
                                            SDL_PIXELFORMAT_ARGB8888);
}

}  // namespace

SdlWindow::SdlWindow(const std::string& title) {
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
  if (SDL_Init(SDL_INIT_VIDEO) != 0) throw std::runtime_error(SDL_GetError());
  // SDL would rather play unseen than not at all.
  const std::string driver = SDL_GetCurrentVideoDriver();
  if (driver == "offscreen" && !SDL_getenv("SDL_VIDEODRIVER")) throw std::runtime_error("there is no screen");
  // The picture is painted by the processor, and X takes it from there at once. Going through OpenGL takes
  // 0.2 s at the start, and without a graphics card 10 ms for each frame.
  if (driver == "x11") SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  const SDL_Rect size = FittingSize();
  window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.w, size.h,
                             SDL_WINDOW_RESIZABLE);
  if (!window_) throw std::runtime_error(SDL_GetError());
  SDL_SetWindowMinimumSize(window_, 320, 240);
}

SdlWindow::~SdlWindow() {
  for (const auto& [look, cursor] : cursors_) SDL_FreeCursor(cursor);
  SDL_DestroyWindow(window_);
  SDL_Quit();
}

void SdlWindow::SetIcon(const std::string& file) {
  const Picture icon(cairo_image_surface_create_from_png(file.c_str()));
  SDL_Surface* pixels = PixelsOf(icon);
  SDL_SetWindowIcon(window_, pixels);
  SDL_FreeSurface(pixels);
}

Screen SdlWindow::screen() const {
  Screen screen;
  SDL_GetWindowSize(window_, &screen.width, &screen.height);
  return screen;
}

void SdlWindow::Show(const Painter& painter, Screen size, const std::vector<Rect>& parts) {
  SDL_Surface* picture =
      SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(painter.Pixels()), size.width, size.height,
                                         32, painter.Stride(), SDL_PIXELFORMAT_RGB888);
  std::vector<SDL_Rect> areas;
  for (const Rect& part : parts) {
    SDL_Rect& area = areas.emplace_back(SDL_Rect{int(part.x), int(part.y), int(part.w), int(part.h)});
    SDL_BlitSurface(picture, &area, SDL_GetWindowSurface(window_), &area);
  }
  SDL_UpdateWindowSurfaceRects(window_, areas.data(), int(areas.size()));
  SDL_FreeSurface(picture);
}

bool SdlWindow::SetFullScreen(bool on) {
  return SDL_SetWindowFullscreen(window_, on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) == 0;
}

bool SdlWindow::IsFullScreen() const { return SDL_GetWindowFlags(window_) & SDL_WINDOW_FULLSCREEN; }

void SdlWindow::SetCursor(const std::string& file, Pointer shape) {
  cursor_ = {file, shape};
  if (!cursors_.contains(cursor_)) cursors_[cursor_] = Load(cursor_);
  SDL_SetCursor(cursors_[cursor_]);
  SDL_ShowCursor(cursor_ == Look("", Pointer::NONE) ? SDL_DISABLE : SDL_ENABLE);
}

void SdlWindow::Hide() { SDL_HideWindow(window_); }

void SdlWindow::ScaleCursors() {
  const auto old = std::exchange(cursors_, {});
  SetCursor(cursor_.first, cursor_.second);
  for (const auto& [look, cursor] : old) SDL_FreeCursor(cursor);
}

SDL_Cursor* SdlWindow::Load(const Look& look) const {
  const auto& [file, shape] = look;
  const Picture original(cairo_image_surface_create_from_png(file.c_str()));
  if (original.width() == 0) return SDL_CreateSystemCursor(DesktopShape(shape));

  const double scale = screen().Scale();
  const int width = std::ceil(original.width() * scale), height = std::ceil(original.height() * scale);
  const Picture scaled(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
  cairo_t* cairo = cairo_create(scaled.surface());
  cairo_scale(cairo, scale, scale);
  cairo_set_source_surface(cairo, original.surface(), 0, 0);
  cairo_paint(cairo);
  cairo_destroy(cairo);

  SDL_Surface* pixels = PixelsOf(scaled);
  SDL_Cursor* cursor = SDL_CreateColorCursor(pixels, width / 3, height / 3);
  SDL_FreeSurface(pixels);
  return cursor;
}

bool SdlWindow::OpenAddress(const std::string& address) { return RunProgram({"xdg-open", address}); }

bool SdlWindow::SetWallpaper(const std::string& file) {
  const char* desktop = std::getenv("XDG_CURRENT_DESKTOP");
  char* address = g_filename_to_uri(file.c_str(), nullptr, nullptr);
  const std::string picture = address ? address : "";
  g_free(address);
  if (!desktop || !std::strstr(desktop, "GNOME") || picture.empty()) return false;
  const std::string place = "org.gnome.desktop.background";
  return RunProgram({"gsettings", "set", place, "picture-uri", picture}) &&
         RunProgram({"gsettings", "set", place, "picture-uri-dark", picture});
}

void SdlWindow::SetTitle(const std::string& title) { SDL_SetWindowTitle(window_, title.c_str()); }

// --- The loop

namespace {

class Loop {
 public:
  Loop(Engine& engine, SdlWindow& window)
      : engine_(engine), window_(window), subscriptions_(engine.messages) {
    subscriptions_.On("Command_Screen_KeepAwake", [this](const Value& command) {
      is_watched_ = Read(command, "on", false);
      LetScreenSleep();
    });
  }

  bool Run() {
    while (!engine_.HasQuit()) {
      WaitForEvents();
      const bool has_played = Play();
      if (has_played || engine_.IsPaused()) Show();
    }
    return engine_.Close();
  }

 private:
  static double Now() { return double(SDL_GetPerformanceCounter()) / double(SDL_GetPerformanceFrequency()); }

  // Until something happens or the next step is due. A game that stands still needs no steps.
  void WaitForEvents() {
    constexpr double LONG = 60;
    const double wait = engine_.IsPaused() ? LONG : played_ + Engine::TICK - Now();
    SDL_Event event;
    bool is_there = SDL_WaitEventTimeout(&event, std::max(0, int(wait * 1000)));
    if (is_there) touched_ = Now();
    for (; is_there; is_there = SDL_PollEvent(&event)) engine_.Attempt([&] { Handle(event); });
    const bool is_typing = !engine_.input.Focused().empty();
    if (is_typing != bool(SDL_IsTextInputActive())) is_typing ? SDL_StartTextInput() : SDL_StopTextInput();
  }

  // The steps that are due. After a hitch the game catches up a little and forgets the rest.
  bool Play() {
    constexpr int MOST = 6;
    constexpr double EARLY = 0.1;  // of a step, since the waiting knows only whole milliseconds
    const double now = Now();
    const int due = std::min(int((now - played_) / Engine::TICK + EARLY), MOST);
    for (int step = 0; step < due; ++step) engine_.Step(Engine::TICK);
    played_ = due == MOST ? now : played_ + due * Engine::TICK;
    return due > 0;
  }

  void Show() {
    Screen size = window_.screen();
    size.wide = engine_.screen().wide;
    if (size != engine_.screen()) {
      engine_.SetScreen(size);
      window_.ScaleCursors();
      is_exposed_ = true;
    }
    // What moves by itself, while the player only looks, does so in fewer steps.
    const bool has_pending_ends = engine_.scene.HasPendingEnds() || engine_.transporter.HasPendingEnds();
    const double rests = has_pending_ends ? 0 : Now() - touched_;
    const bool is_calm = rests > 5;
    if (++skipped_ < (is_calm ? 4 : rests > 1 ? 2 : 1) && !is_exposed_) return;
    skipped_ = 0;
    engine_.painter.SetCalm(is_calm);
    const bool is_new = engine_.painter.Paint();
    ++engine_.frames;
    const Rect all{0, 0, double(size.width), double(size.height)};
    if (is_exposed_ || is_new) {
      window_.Show(engine_.painter, size, is_exposed_ ? std::vector{all} : engine_.painter.Changed());
      if (!std::exchange(has_shown_, true)) engine_.Trace("The first picture is on the screen.");
    }
    is_exposed_ = false;
  }

  void Handle(const SDL_Event& event) {
    if (event.type == SDL_QUIT) engine_.Quit();
    if (event.type == SDL_WINDOWEVENT) HandleWindow(event.window.event);
    if (!engine_.IsPaused()) HandleInput(event);
  }

  void HandleWindow(int event) {
    switch (event) {
      case SDL_WINDOWEVENT_FOCUS_LOST:
      case SDL_WINDOWEVENT_FOCUS_GAINED:
        engine_.Pause(event == SDL_WINDOWEVENT_FOCUS_LOST);
        return LetScreenSleep();
      case SDL_WINDOWEVENT_EXPOSED: is_exposed_ = true; return;
      case SDL_WINDOWEVENT_LEAVE:
        // Whoever carries something may come back.
        if (SDL_GetMouseState(nullptr, nullptr) == 0) engine_.input.Move({-1000, -1000});
    }
  }

  // As the desktop wants it, unless there is something to watch.
  void LetScreenSleep() const {
    is_watched_ && !engine_.IsPaused() ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
  }

  void HandleInput(const SDL_Event& event) {
    Input& input = engine_.input;
    switch (event.type) {
      case SDL_MOUSEMOTION: return input.Move(FieldPoint(event.motion.x, event.motion.y));
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP:
        if (event.button.button != SDL_BUTTON_LEFT) return;
        input.Move(FieldPoint(event.button.x, event.button.y));
        return event.type == SDL_MOUSEBUTTONDOWN ? input.Press() : input.Release();
      case SDL_FINGERDOWN:
      case SDL_FINGERUP: return pinched_.reset();  // the point between them jumps
      case SDL_MULTIGESTURE: return Pinch(event.mgesture);
      case SDL_MOUSEWHEEL:
        // A computer that plays a phone has no two fingers.
        if (engine_.device.IsPhone()) SendPinch(input.Cursor(), std::pow(1.15, event.wheel.y));
        return;
      case SDL_TEXTINPUT: return input.Type(event.text.text);
      case SDL_KEYDOWN: return input.Key(NameOf(event.key.keysym), event.key.repeat);
    }
  }

  void Pinch(const SDL_MultiGestureEvent& fingers) {
    constexpr double PULL = 4;  // fingers that part by a quarter of the window enlarge e times
    const Screen size = window_.screen();
    const Vec point = FieldPoint(int(fingers.x * size.width), int(fingers.y * size.height));
    SendPinch(point, std::exp(fingers.dDist * PULL), point - pinched_.value_or(point));
    pinched_ = point;
  }
  void SendPinch(Vec point, double factor, Vec moved = {}) {
    engine_.messages.Send(
        "Event_Pinch",
        {{"x", point.x}, {"y", point.y}, {"factor", factor}, {"dx", moved.x}, {"dy", moved.y}});
  }

  Vec FieldPoint(int x, int y) const {
    return engine_.screen().FieldToPixels().Inverse()({x + 0.5, y + 0.5});
  }

  // "return", "backspace", "f1", "a", "left alt", and together with that "alt+f1" ...
  static std::string NameOf(const SDL_Keysym& key) {
    if (key.sym == SDLK_KP_ENTER) return "return";
    std::string name = SDL_GetKeyName(key.sym);
    for (char& letter : name) letter = char(std::tolower(static_cast<unsigned char>(letter)));
    return (key.mod & KMOD_LALT) && key.sym != SDLK_LALT ? "alt+" + name : name;
  }

  Engine& engine_;
  SdlWindow& window_;
  Subscriptions subscriptions_;
  double played_ =
      Now() - Engine::TICK;  // up to when the game has been played: the first step is due at once
  bool is_exposed_ = true;   // the window has lost its picture
  bool has_shown_ = false;
  double touched_ = 0;          // when the player last did something
  std::optional<Vec> pinched_;  // the point between two fingers that are down
  int skipped_ = 0;             // steps since the last frame, at rest
  bool is_watched_ = false;
};

}  // namespace

bool RunWindow(Engine& engine, SdlWindow& window) { return Loop(engine, window).Run(); }
