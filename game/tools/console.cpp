#include "game/tools/console.h"

#include "engine/engine.h"
#include "game/level.h"
#include "game/operations.h"
#include "game/tools/hooks.h"
#include "game/tools/looks.h"
#include "game/tools/panel.h"
#include "game/tools/tools.h"

namespace {

constexpr const char* KEYS = "cheater_console_keyboard_keys";
const std::string PICTURE = "spr_cheater_console_keyboard_keys_",
                  LABEL = "txt_cheater_console_keyboard_keys_";
constexpr std::size_t LONGEST = 80;
constexpr double KEY = 60, DISTANCE = 66;

// What the keys of the first three rows type. Those of the third begin at its second key, after the shift key.
constexpr std::string_view LETTERS[] = {"qwertyuiop", "asdfghjkl", "zxcvbnm"};
constexpr std::string_view SYMBOLS[] = {"1234567890", "#/{}()*:\"", "[]+=-_;"};

constexpr struct {
  int keys;
  double x = 0;
} ROWS[] = {{11}, {9, 16}, {9, 16}, {4, 190}};

constexpr std::pair<const char*, const char*> OTHER_LABELS[] = {
    {"1_11", "<-"}, {"3_1", "shift"}, {"3_9", "execute"}, {"4_1", "123"},
    {"4_2", ","},   {"4_3", "space"}, {"4_4", "."}};

std::string KeyAt(int row, int column) { return std::to_string(row) + "_" + std::to_string(column); }

}  // namespace

DevConsole::DevConsole(Tools& tools, DevPanel& panel)
    : tools_(tools), level_(tools.level), scene_(tools.level.scene) {
  panel.fill["execute"] = [this] { tools_.LogTrace("ShowConsole"); };
  scene_.Bind("spr_cheater_console_clear", On::PRESS, [this] {
    SetText("");
    tools_.LogTrace("ConsoleClearDown");
  });
  scene_.Bind("spr_cheater_console_keyboard", On::PRESS, [this] { ShowKeyboard(); });
  scene_.Bind(FIELD, On::PRESS, [this] { level_.engine.input.Focus(FIELD, "", LONGEST); });
  InitKeyboard();
}

std::string DevConsole::Text() const { return scene_.Say(scene_.Get(FIELD)); }

void DevConsole::SetText(const std::string& text) { scene_.Set(FIELD, {.literal = text}); }

void DevConsole::Execute() {
  const std::string text = Text();
  const Action command = level_.operations.Bind(text, FIELD);
  if (!command) return tools_.LogTrace("ERROR console can't execute '" + text + "'");
  level_.engine.Attempt(command);
}

// --- The keyboard

void DevConsole::InitKeyboard() {
  for (int row = 1; row <= 4; ++row) {
    for (int column = 1; column <= ROWS[row - 1].keys; ++column) {
      const std::string key = KeyAt(row, column);
      const Vec at{ROWS[row - 1].x + DISTANCE * (column - 1), DISTANCE * (row - 1)};
      Looks::Bar(scene_, PICTURE + key, KEYS, {KEY, KEY}, {.x = at.x, .y = at.y, .input = true});
      Looks::Write(scene_, LABEL + key, KEYS, "",
                   {.x = at.x, .y = at.y, .colour = Colour{0, 0, 0}, .size = 15});
      scene_.Bind(PICTURE + key, On::PRESS, [this, key] { Press(key); });
    }
  }
  for (const auto& [key, label] : OTHER_LABELS) scene_.Set(LABEL + std::string(key), {.literal = label});
}

void DevConsole::ShowKeyboard() {
  const bool shown = !Looks::IsShown(scene_, KEYS);
  Looks::Show(scene_, KEYS, shown);
  has_symbols_ = shift_ = false;
  if (shown) Update();
}

void DevConsole::Update() {
  for (int row = 1; row <= 3; ++row) {
    const std::string_view signs = has_symbols_ ? SYMBOLS[row - 1] : LETTERS[row - 1];
    for (int i = 0; i < int(signs.size()); ++i) {
      char sign = signs[i];
      if (shift_ && sign == '/') sign = '\\';
      if (shift_ && sign == '"') sign = '\'';
      if (shift_) sign = char(std::toupper(sign));
      scene_.Set(LABEL + KeyAt(row, i + (row == 3 ? 2 : 1)), {.literal = std::string(1, sign)});
    }
  }
}

void DevConsole::Press(const std::string& key) {
  if (key == "1_11") return Backspace();
  if (key == "3_1") return ShiftDown();
  if (key == "3_9") return ConsoleDown();
  if (key == "4_1") return Switch();
  Type(key == "4_3" ? " " : scene_.Say(scene_.Get(LABEL + key)));
}

void DevConsole::Type(const std::string& text) {
  if (CountCharacters(Text()) < LONGEST) SetText(Text() + text);
  if (shift_) ShiftDown();  // it holds for one letter
}

void DevConsole::ShiftDown() {
  shift_ = !shift_;
  Update();
}

// The key names the signs that it leads back to.
void DevConsole::Switch() {
  scene_.Set(LABEL + "4_1", {.literal = has_symbols_ ? "123" : "abc"});
  has_symbols_ = !has_symbols_;
  shift_ = false;
  Update();
}

void DevConsole::Backspace() { SetText(WithoutLastCharacter(Text())); }

// Puts the keyboard away. Only Enter runs the text.
void DevConsole::ConsoleDown() {
  tools_.LogTrace("ConsoleDown");
  LogTrace(level_, "Code executed: " + Text());
  ShowKeyboard();
}
