// The window with SDL2, and the loop that plays the game in it.
#pragma once

#include <SDL.h>

#include <map>
#include <string>
#include <utility>

#include "engine/backend/backend.h"
#include "engine/drawing/painter.h"

class Engine;

class SdlWindow : public Window {
 public:
  // Throws a runtime_error where there is no screen.
  explicit SdlWindow(const std::string& title);
  ~SdlWindow() override;

  // The picture file that stands for the game in lists of windows.
  void SetIcon(const std::string& file);

  Screen screen() const;
  // Brings parts of the picture, which is as large as `size`, to the screen.
  void Show(const Painter& painter, Screen size, const std::vector<Rect>& parts);
  void Hide();
  // Pointers are as large as the field around them.
  void ScaleCursors();

  bool SetFullScreen(bool on) override;
  bool IsFullScreen() const override;
  void SetCursor(const std::string& file, Pointer shape) override;
  bool OpenAddress(const std::string& address) override;
  bool SetWallpaper(const std::string& file) override;
  void SetTitle(const std::string& title) override;

 private:
  using Look = std::pair<std::string, Pointer>;
  SDL_Cursor* Load(const Look& look) const;

  SDL_Window* window_;
  std::map<Look, SDL_Cursor*> cursors_;
  Look cursor_{"", Pointer::ARROW};
};

// Plays until the player leaves, or the game asks for the end. False when the game could not be saved then.
bool RunWindow(Engine& engine, SdlWindow& window);
