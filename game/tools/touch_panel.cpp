#include "game/tools/touch_panel.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/scene/scenefile.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/operations.h"
#include "game/phone/analytics.h"
#include "game/phone/port.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/collecting.h"
#include "game/play/input_lock.h"
#include "game/player/achievements.h"
#include "game/player/progress.h"
#include "game/tools/bot/bot.h"
#include "game/tools/looks.h"
#include "game/tools/tools.h"

namespace {

const std::string WND = "wnd_dialog_cheater", OBJ = "obj_dialog_cheater_", TXT = "txt_dialog_cheater_",
                  SPR = "spr_dialog_cheater_";
const std::string BUTTONS = WND + "_button", LIST = OBJ + "list", KEY = "wnd_cheater_ios_keyboard_";
const std::string FILTER = TXT + "keyboard", FOUND = TXT + "keyboard_info", LOG = WND + "_log_win";
const std::string FPS = "obj_cheater_fps_object", FPS_TIMER = "tmr_dialog_cheater_fps", LABEL = TXT + "fps";

constexpr double ABOVE_WINDOWS = 4900;
constexpr double ROW_HEIGHT = 32, LIST_Y = -233, SCROLL_Y = 20, SCROLL_WAY = 474;
constexpr int ROWS_SHOWN = 16;
constexpr double FPS_SHOWN_Y = 275, FPS_ALONE_Y = 30;
constexpr double LOG_TOP = 135, LOG_BOTTOM = 716, LOG_THUMB_TOP = -276;
constexpr std::size_t LONGEST_LOG = 5000, LONGEST_FILTER = 15;
constexpr Colour WHITE{1, 1, 1}, YELLOW{1, 1, 0}, RED{1, 0, 0}, ROSE{1, 0.7, 0.7}, LILAC{0.7, 0.7, 1},
    GREEN{0.7, 1, 0.7};

// What the letters of a row say of its name; the first that fits.
constexpr std::pair<const char*, Colour> LETTERS[] = {
    {"win_", ROSE}, {"opn_", ROSE}, {"vid_", LILAC}, {"clk_", LILAC}, {"use_", GREEN}};
constexpr std::pair<const char*, Colour> ROOM_LETTERS[] = {{"mg_", ROSE}, {"ho_", LILAC}};

// By the codes of their keys, from F1 on.
constexpr std::pair<const char*, int> JUMPS[] = {
    {"level1", 112}, {"level2", 113}, {"level3", 114}, {"level4", 115}, {"levelscr", 116}};

Colour Grey(double light) { return {light, light, light}; }

template <std::size_t N>
Colour ColourOf(const std::string& name, const std::pair<const char*, Colour> (&letters)[N]) {
  const auto found =
      std::ranges::find_if(letters, [&](const auto& one) { return name.find(one.first) != name.npos; });
  return found == std::end(letters) ? WHITE : found->second;
}

}  // namespace

TouchPanel::TouchPanel(Tools& tools)
    : tools_(tools), level_(tools.level), engine_(level_.engine), scene_(level_.scene) {
  DefineOperations();
  level_.scene_file.Load("assets/shared/cheater/touch_panel.xml", Scene::INTERFACE);
  scene_.Set(WND, {.z = ABOVE_WINDOWS});
  for (const std::string& window : {OBJ + "list_full", OBJ + "keyboard"}) ShowWindow(window, false);
  scene_.Set(BUTTONS, {.alp = 0, .input = false});
  Looks::Show(scene_, LOG, false);
}

TouchPanel::~TouchPanel() {
  if (captures_) engine_.on_trace = trace_before_;
  scene_.Delete(WND);
}

void TouchPanel::DefineOperations() {
  const auto define = [this](const char* name, void (TouchPanel::*run)()) {
    level_.operations.Define(name, [this, run](const auto&) { (this->*run)(); });
  };
  const auto define_list = [this](const char* name, const char* type, Entries (TouchPanel::*list)()) {
    level_.operations.Define(name, [this, type, list](const auto&) { OpenList(type, (this->*list)()); });
  };
  level_.operations.Define("CheIOS_Cheater", [this](const auto& call) { CheIOS_Cheater(call[0]); });
  level_.operations.Define("CheIOS_ButtonTap", [this](const auto& call) { CheIOS_ButtonTap(call[0]); });
  define("CheIOS_BackspaceTap", &TouchPanel::CheIOS_BackspaceTap);
  define("CheIOS_drag", &TouchPanel::CheIOS_drag);
  define("CheIOS_fpsChange", &TouchPanel::CheIOS_fpsChange);
  define("hightlight", &TouchPanel::ToggleHighlight);
  define("CheIOS_Log", &TouchPanel::CheIOS_LogShow);
  define("CheIOS_LogScrollDrag", &TouchPanel::CheIOS_LogScrollDrag);
  define_list("CheIOS_Energy", "energy", &TouchPanel::Energy);
  define_list("CheIOS_placement_update", "placement", &TouchPanel::Placements);
  define_list("example_function", "example", &TouchPanel::Examples);
  level_.operations.Define("CheIOS_BotActive", [this](const auto&) { tools_.bot->BotStart(); });
  level_.operations.Define("CheIOS_Placement", [this](const auto&) { tools_.bot->BotStop(); });
}

// --- Commands

void TouchPanel::CheIOS_Cheater(const std::string& command) {
  if (command == "finish") {
    for (const char* story : {"std", "ext"}) level_.progress.Common(story)["gamewin"] = true;
  }
  level_.input_lock.LockFor(0.1);
  const std::string button = command == "visible" ? SPR + "visible" : WND + "_" + command;
  if (scene_.Exists(button)) scene_.Animate(button, Track::ALPHA, {{0, 1}, {0.2, 0.5}, {0.4, 1}});

  if (command == "hint") level_.interface.ButtonHintReload(0);
  if (command == "next" && !level_.IsMenu()) tools_.stepping.Step();
  if (command == "visible") ToggleVisible();
  if (command == "rooms" && !level_.IsMenu()) OpenList("room", Rooms());
  if (command == "progress" && !level_.IsMenu()) OpenList("progress", Progress());
  for (const auto& [level, key] : JUMPS) {
    if (command == level) Jump(key);
  }
}

void TouchPanel::Jump(int key) {
  Store& store = engine_.store;
  if (store.Names().empty()) {
    store.Add("Cheater");
    store.Choose("Cheater");
    store.state["currentprogress"] = "std";
    store.SaveAll();
  }
  engine_.messages.Send("Event_Level_CheatKeyPressed", {{"key", key}});
}

void TouchPanel::ToggleVisible() {
  CheIOS_fps();
  CheIOS_LogHide();
  ShowButtons(scene_.Get(BUTTONS).alp < 1);
}

void TouchPanel::ShowButtons(bool shown) {
  scene_.Set(BUTTONS, {.alp = shown ? 1.0 : 0.0, .input = shown});
  if (show_fps_) PutFps(shown);
  if (!shown) {
    if (!show_fps_) scene_.RunTimer(FPS_TIMER, false);
    if (!show_fps_) scene_.Set(LABEL, {.literal = "Show"});
    return CheIOS_clk();
  }
  scene_.Set(LABEL, {.literal = "Hide"});
  const std::string room = level_.room.GetCurrent();
  const bool in_menu = room == "rm_menu" || room == "rm_sequel" || room == "rm_extra" || room == "rm_intro";
  for (const char* button : {"hint", "next", "rooms", "progress"})
    scene_.Set(WND + "_" + button, {.colour = Grey(in_menu ? 0.5 : 1), .input = !in_menu});
}

// --- The list window

void TouchPanel::ShowWindow(const std::string& window, bool shown) {
  scene_.Set(window, {.alp = shown ? 1.0 : 0.0, .visible = shown, .active = shown, .input = shown});
}

void TouchPanel::OpenList(const std::string& type, const Entries& entries) {
  scene_.Create(LIST, Kind::GROUP, OBJ + "full");
  scene_.Set(LIST, {.y = LIST_Y});
  scene_.Set(SPR + "scroll", {.y = 0});
  int rows = 0;
  for (int i = 0; i < int(entries.size()); ++i) {
    if (!entries[i].name.empty()) AddRow(type, i + 1, rows++, entries[i]);
  }
  const double hidden = (rows - ROWS_SHOWN) * ROW_HEIGHT;
  value_ = std::max(0.0, hidden / SCROLL_WAY);
  scene_.Set(OBJ + "scroll_full", {.alp = value_ > 0 ? 1.0 : 0.0, .input = value_ > 0});
  ShowWindow(OBJ + "list_full", true);
  ShowWindow(OBJ + "keyboard", type == "progress");
}

void TouchPanel::AddRow(const std::string& type, int number, int row, const Entry& entry) {
  const std::string name = type + "_" + std::to_string(number), back = SPR + name;
  const bool is_room = type == "room", is_win = !is_room && entry.name.find("win_") != std::string::npos;
  scene_.Create(OBJ + name, Kind::GROUP, LIST);
  scene_.Set(OBJ + name, {.y = ROW_HEIGHT * row});
  scene_.Create(back, Kind::PICTURE, OBJ + name);
  scene_.Set(back, {.colour = is_win ? ROSE : Grey(row % 2 ? 0.5 : 1),
                    .picture = "assets/shared/cheater/back_list"});
  scene_.Bind(back, On::PRESS, [this, call = entry.call] {
    if (call) call();
    CheIOS_clk();
  });
  Looks::Write(scene_, TXT + name, OBJ + name, entry.name,
               {.x = -110,
                .z = 1,
                .colour = is_room ? ColourOf(entry.name, ROOM_LETTERS) : ColourOf(entry.name, LETTERS),
                .anchor = Vec{0, 0.5},
                .size = 17,
                .align = Align::LEFT});
  Looks::Fit(scene_, TXT + name, 225);
}

void TouchPanel::CheIOS_clk() {
  filter_.clear();
  scene_.Set(FILTER, {.literal = ""});
  scene_.Set(FOUND, {.colour = YELLOW, .literal = ""});
  ShowWindow(OBJ + "list_full", false);
  ShowWindow(OBJ + "keyboard", false);
  scene_.Set(SPR + "scroll", {.y = 0});
  value_ = 0;
}

void TouchPanel::CheIOS_drag() {
  const double y = std::clamp(engine_.input.Cursor().y - SCROLL_Y, 0.0, SCROLL_WAY);
  scene_.Set(SPR + "scroll", {.y = y});
  scene_.Set(LIST, {.y = LIST_Y - y * value_});
}

TouchPanel::Entries TouchPanel::Rooms() {
  Entries rooms;
  for (const ModulePlan& module : level_.plan.modules)
    rooms.push_back({module.name, [this, name = module.name] { level_.navigation.GotoRoom(name); }});
  return rooms;
}

TouchPanel::Entries TouchPanel::Progress() {
  Entries events;
  for (std::size_t i = 0; const std::string* event = tools_.stepping.EventAt(i); ++i) {
    const bool done = level_.progress.IsEventDone(*event);
    events.push_back({done ? "" : *event, [this, i] { tools_.stepping.GoTo(i); }});
  }
  return events;
}

// --- The filter

void TouchPanel::Flash() {
  engine_.sound.Play("assets/levels/common/audio/aud_click_menu", Channel::SFX);
  if (last_key_.empty()) return;
  scene_.Animate(KEY + last_key_, Track::COLOUR, {{0, WHITE}, {0.15, Grey(0.6)}, {0.3, WHITE}});
}

void TouchPanel::CheIOS_ButtonTap(const std::string& key) {
  last_key_ = key;
  Flash();
  if (key.empty() || filter_.size() == LONGEST_FILTER) return;
  filter_ += key.back();
  Filter();
}

void TouchPanel::CheIOS_BackspaceTap() {
  Flash();
  if (!filter_.empty()) filter_.pop_back();
  Filter();
}

// What does not fit goes dark, unless nothing does.
void TouchPanel::Filter() {
  scene_.Set(FILTER, {.literal = filter_});
  std::vector<std::pair<std::string, bool>> rows;
  for (std::size_t i = 0; const std::string* event = tools_.stepping.EventAt(i); ++i) {
    const std::string row = OBJ + "progress_" + std::to_string(i + 1);
    if (scene_.Exists(row)) rows.emplace_back(row, event->find(filter_) != event->npos);
  }
  const auto found = std::ranges::count(rows, true, &std::pair<std::string, bool>::second);
  for (const auto& [row, fits] : rows) scene_.Set(row, {.colour = Grey(fits || found == 0 ? 1 : 0.3)});
  const std::string result = found == 0 ? "Not Found" : "Found: " + std::to_string(found);
  scene_.Set(FOUND, {.colour = found == 0 && !filter_.empty() ? RED : YELLOW,
                     .literal = filter_.empty() ? "" : result});
}

// --- The status

void TouchPanel::CheIOS_fps() {
  const std::string zone = level_.navigation.GetCurrentSubRoom();
  const auto write = [this](const std::string& text, const std::string& what) {
    scene_.Set(TXT + text, {.visible = !what.empty(), .literal = what});
  };
  write("room", level_.room.GetCurrent());
  write("sub", zone.empty() ? level_.interface.GetCurrentInv() : zone);
  if (!level_.IsMenu()) {
    const std::string* next = tools_.stepping.EventAt(tools_.stepping.ProgressFind());
    write("info_prog", next && !tools_.stepping.IsAllDone() ? *next : "");
    write("info_level", level_.progress.Chapter());
  }
  CheIOS_checkFps();
  scene_.RepeatTimer(FPS_TIMER, 0.1, [this] { CheIOS_checkFps(); });
}

// Two digits have room.
void TouchPanel::CheIOS_checkFps() {
  const std::string rate = std::to_string(int(frame_rate_.Count(engine_)));
  scene_.Set(TXT + "fps_check", {.literal = rate.substr(0, 2)});
}

void TouchPanel::CheIOS_fpsChange() {
  show_fps_ = !show_fps_;
  if (show_fps_ || scene_.Get(BUTTONS).alp > 0) return;
  scene_.RunTimer(FPS_TIMER, false);
  scene_.Set(LABEL, {.literal = "Show"});
  PutFps(true);
}

void TouchPanel::PutFps(bool in_buttons) {
  scene_.Attach(FPS, in_buttons ? BUTTONS : WND);
  for (const std::string& part : {SPR + "back_check_fps", TXT + "fps_check"})
    scene_.Set(part, {.y = in_buttons ? FPS_SHOWN_Y : FPS_ALONE_Y});
}

void TouchPanel::ToggleHighlight() {
  tools_.LogTrace("hightlight");
  engine_.messages.Send("Event_Level_CheatKeyPressed", {{"key", 9}});
  highlight_ = !highlight_;
  scene_.Set(TXT + "button_highlight", {.literal = highlight_ ? "h on" : "h off"});
}

// --- The log

void TouchPanel::InitLogSwitch() {
  if (std::exchange(captures_, true)) return;
  trace_before_ = engine_.on_trace;
  engine_.on_trace = [this](const std::string& line) {
    log_text_ += " \n";
    for (const char letter : line) letter == '\t' ? log_text_ += "    " : log_text_ += letter;
    // The oldest lines make room.
    for (auto second = log_text_.find(" \n", 1); log_text_.size() > LONGEST_LOG && second != log_text_.npos;
         second = log_text_.find(" \n", 1)) {
      log_text_.erase(0, second);
    }
  };
}

void TouchPanel::CheIOS_LogShow() {
  InitLogSwitch();
  Looks::IsShown(scene_, LOG) ? CheIOS_LogHide() : ShowLogText(log_text_);
}

void TouchPanel::ShowLogText(const std::string& text) {
  Looks::Show(scene_, LOG, true);
  scene_.Set(TXT + "log_text", {.literal = text});
}

void TouchPanel::CheIOS_LogHide() {
  Looks::Show(scene_, LOG, false);
  scene_.Set(SPR + "scroll_log_drag", {.y = LOG_THUMB_TOP});
  scene_.Set(TXT + "log_text", {.y = 0, .literal = ""});
}

void TouchPanel::CheIOS_LogScrollDrag() {
  const double y = std::clamp(engine_.input.Cursor().y, LOG_TOP, LOG_BOTTOM) - LOG_TOP;
  scene_.Set(SPR + "scroll_log_drag", {.y = LOG_THUMB_TOP + y});
  scene_.Set(TXT + "log_text", {.y = -scene_.Size(TXT + "log_text").y * y / (LOG_BOTTOM - LOG_TOP)});
}

// --- Lists of tools

TouchPanel::Entries TouchPanel::Energy() {
  Phone& phone = engine_.phone;
  Entries entries = {{"set to 0", [&phone] { phone.SetEnergy(0); }},
                     {"set to MAX cap", [&phone] { phone.SetEnergy(Phone::MAX_ENERGY); }}};
  for (const char* change : {"-50", "-1", "+1", "+50", "+5", "+10"})
    entries.push_back({change, [&phone, spent = -std::stoi(change)] { phone.SpendEnergy(spent); }});
  entries.push_back({"show BALANCE", [this, &phone] {
                       ShowLogText("\n\tenergy = " + std::to_string(phone.Energy()) +
                                   "\n\tmax_energy = " + std::to_string(Phone::MAX_ENERGY));
                     }});
  return entries;
}

// Of the puzzle, into the first room of all.
void TouchPanel::PutBackPiece() {
  const std::string room = "rm_mountaintrail", piece = "spr_mountaintrail_collect2_item1";
  if (!scene_.Exists(room)) return;
  scene_.Create(piece, Kind::PICTURE, room);
  scene_.Set(piece, {.x = 362, .y = 377, .z = 3, .picture = "assets/interface/map/piece"});
}

// There is no marketing service that they could ask.
TouchPanel::Entries TouchPanel::Placements() {
  Entries entries;
  for (const char* name :
       {"test_placement", "complete_hour1", "complete_hour2", "complete_hour3", "complete_hour4",
        "unlock_new_location", "start_game", "after_outro_std", "after_outro_ext"})
    entries.push_back({name, {}});
  return entries;
}

TouchPanel::Entries TouchPanel::Examples() {
  const auto give_all = [this](const char* name) {
    return Entry{name, [this, name] {
                   tools_.LogTrace(name);
                   std::vector<std::string> awards;
                   for (const auto& [award, record] : level_.kx_global["achievements"].items()) {
                     if (record.is_object() && record.contains("done")) awards.push_back(award);
                   }
                   for (const std::string& award : awards) level_.achievements.GiveAchiev(award);
                   level_.analytics.IsAllProgressDone();
                 }};
  };
  const auto take = [this](const char* name, const char* event) {
    return Entry{name, [this, event] { TakeCollectible(level_, event); }};
  };
  return {{"marketing11promoTest", {}},
          {"AndroidBack", [this] { level_.port.back_key.AndroidBackPressed(); }},
          {"getAllCollect",
           [this] {
             level_.kx_global["collectibles2"]["get_collect2_obj_1"]["done"] = false;
             PutBackPiece();
           }},
          take("getAllCollectWithoutFirst", "get_collect2_obj_1"),
          give_all("getAllAch"),
          give_all("getAllAchWithoutFirst"),
          {"getAllPuzzlesForScreenSaver",
           [this] { level_.progress.Record("std")["get_collect_item_1_1"]["done"] = 0; }},
          take("getAllPuzzlesWithoutFirst", "get_collect_item_1_1"),
          {"get_in_log_all_progress_port",
           [this] {
             for (const ProgressRow& row : level_.plan.progress) {
               const std::string kind = GetObjectPrefix(row.event);
               if (kind == "opn" || kind == "use" || kind == "win") engine_.Trace("\"" + row.event + "\",");
             }
           }},
          {"check_parent_parametrs", {}}};
}
