#include "game/interface/views/strategy_guide.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/game.h"
#include "game/interface/controls/fades.h"
#include "game/interface/controls/texts.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* BOOK = "int_strategy_guide_impl";
constexpr const char* PAGES = "obj_int_strategy_guide_pages";
constexpr const char* TITLE = "txt_int_strategy_guide_title";
constexpr const char* TEXT = "txt_int_strategy_guide_page";
constexpr const char* COUNT = "txt_int_strategy_guide_count";
constexpr const char* LARGE = "wnd_int_strategy_guide_image";
constexpr const char* LARGE_PICTURE = "spr_int_strategy_guide_image";
const std::string BUTTON = "int_strategy_guide_button_", STORY = "int_strategy_guide_toc_story_",
                  CHAPTER = "int_strategy_guide_toc_chapter_", PICTURE = "int_strategy_guide_page_image_";

constexpr int STORIES = 6, CHAPTERS = 10;
constexpr double TURN_SECONDS = 0.2;
constexpr double TEXT_HEIGHT = 470, TITLE_HEIGHT = 44, ROW_WIDTH = 340;
constexpr Vec SMALL{184, 134}, ENLARGED{640, 480};

// Where the pictures of a page lie, by their number.
const std::vector<std::vector<Vec>> PLACES = {{},
                                              {{211, -30}},
                                              {{211, -120}, {211, 70}},
                                              {{211, -180}, {211, -20}, {211, 140}},
                                              {{112, -110}, {310, -110}, {112, 70}, {310, 70}}};
constexpr int PICTURES = 4;

// A view fills the frame around it, which cuts off the rest. A single thing is shown whole.
void FillFrame(Scene& scene, const std::string& picture, Vec frame) {
  constexpr double LARGEST = 2;  // beyond that it would be blurred
  const Vec size = scene.Size(picture);
  const double across = frame.x / std::max(size.x, 1.0), down = frame.y / std::max(size.y, 1.0);
  const bool view = size.x >= ENLARGED.x;
  scene.Set(picture, {.scale = view ? std::max(across, down) : std::min({across, down, LARGEST})});
}

}  // namespace

StrategyGuide::StrategyGuide(Level& level) : ScreenView(level, NAME, BOOK, "aud_guide_journal_close") {}

void StrategyGuide::Init(double z) {
  Widget::Init(z);
  const auto bind = [this](const std::string& button, Action press) {
    scene.Bind("btn_" + BUTTON + button, On::PRESS, std::move(press));
    BindHover(level, "btn_" + BUTTON + button, "spr_" + BUTTON + button + "_focus");
  };
  bind("close", [this] { Hide(); });
  bind("toc", [this] { TurnTo(0); });
  bind("next", [this] { Turn(1); });
  bind("prev", [this] { Turn(-1); });
  const auto bind_row = [this](const std::string& row, Action press) {
    BindHover(level, "obj_" + row, "spr_" + row + "_focus");
    scene.Bind("obj_" + row, On::PRESS, std::move(press));
  };
  for (int i = 0; i < STORIES; ++i) bind_row(STORY + std::to_string(i + 1), [this, i] { ChooseStory(i); });
  for (int i = 0; i < CHAPTERS; ++i) {
    bind_row(CHAPTER + std::to_string(i + 1), [this, i] { TurnTo(guide_.stories[story_].chapters[i].page); });
  }
  for (int i = 0; i < PICTURES; ++i) {
    const std::string picture = "obj_" + PICTURE + std::to_string(i + 1);
    BindHover(level, picture, "");
    scene.Bind(picture, On::PRESS, [this, i] { Enlarge(i); });
  }
  scene.Bind(LARGE, On::PRESS, [this] { level.interface.WindowHide(LARGE); });
  BindHover(level, LARGE, "", "CURSOR_DOWN");
}

bool StrategyGuide::IsWritten() {
  if (!std::exchange(read_, true)) {
    const auto trace = [this](const std::string& fault) { level.engine.Trace(fault); };
    for (const LevelPlan& plan : level.game.levels())
      guide_.Add(level.engine.setup.data, plan.name, level.engine.phone.language, trace);
  }
  return !guide_.pages.empty();
}

void StrategyGuide::Show(int page) {
  if (IsShown() || !IsWritten()) return;
  page_ = std::clamp(page, 0, int(guide_.pages.size()));
  const auto here = std::ranges::find(guide_.stories, level.plan.name, &Guide::Story::level);
  story_ = here == guide_.stories.end() ? 0 : int(here - guide_.stories.begin());
  Fill();
  level.audio.PlayAudio("sfx", "common/audio/aud_guide_journal_open");
  Open();
}

// --- Pages

void StrategyGuide::Turn(int pages) {
  const int all = int(guide_.pages.size()) + 1;
  TurnTo((page_ + pages + all) % all);
}

void StrategyGuide::TurnTo(int page) {
  page_ = page;
  FadeOut(scene, PAGES, TURN_SECONDS, [this] {
    Fill();
    level.audio.PlayAudio("sfx", "common/audio/aud_turn_page");
    FadeIn(scene, PAGES, TURN_SECONDS);
  });
}

void StrategyGuide::Fill() {
  level.kx_global["strategy_guide_page"] = page_;
  const bool contents = page_ == 0;
  if (!contents) story_ = guide_.StoryOf(page_);
  scene.Set("obj_int_strategy_guide_toc", {.visible = contents, .input = contents});
  scene.Set("obj_int_strategy_guide_page", {.visible = !contents, .input = !contents});
  contents ? FillContents() : FillPage(guide_.pages[page_ - 1]);
}

void StrategyGuide::FillContents() {
  scene.Set(TITLE, {.text = "str_strategy_guide_contents"});
  scene.Set(COUNT, {.literal = ""});
  for (int i = 0; i < STORIES; ++i) {
    const std::string row = STORY + std::to_string(i + 1);
    FillRow(row, i < int(guide_.stories.size()) ? guide_.stories[i].title : "");
    scene.Set("spr_" + row + "_chosen", {.visible = i == story_});
  }
  const std::vector<Guide::Chapter>& chapters = guide_.stories[story_].chapters;
  for (int i = 0; i < CHAPTERS; ++i)
    FillRow(CHAPTER + std::to_string(i + 1), i < int(chapters.size()) ? chapters[i].title : "");
}

void StrategyGuide::FillRow(const std::string& row, const std::string& title) {
  scene.Set("obj_" + row, {.visible = !title.empty(), .input = !title.empty()});
  scene.Set("txt_" + row, {.literal = title});
  if (!title.empty()) FitText(scene, "txt_" + row, {ROW_WIDTH, 0});
}

void StrategyGuide::ChooseStory(int story) {
  story_ = story;
  level.audio.PlayAudio("sfx", "common/audio/aud_turn_page");
  FillContents();
}

void StrategyGuide::FillPage(const Guide::Page& page) {
  scene.Set(TITLE, {.literal = page.chapter});
  FitText(scene, TITLE, {0, TITLE_HEIGHT});
  scene.Set(COUNT, {.literal = std::to_string(page_) + "/" + std::to_string(guide_.pages.size())});
  std::string text;
  for (const std::string& line : page.lines) text += (text.empty() ? "- " : "\n- ") + line;
  scene.Set(TEXT, {.literal = text});
  FitText(scene, TEXT, {0, TEXT_HEIGHT});

  const int count = std::min(int(page.pictures.size()), PICTURES);
  for (int i = 0; i < PICTURES; ++i) {
    const std::string picture = PICTURE + std::to_string(i + 1);
    const bool there = i < count;
    scene.Set("obj_" + picture, {.visible = there, .input = there});
    if (!there) continue;
    scene.Set("obj_" + picture, {.x = PLACES[count][i].x, .y = PLACES[count][i].y});
    scene.Set("spr_" + picture, {.picture = page.pictures[i]});
    FillFrame(scene, "spr_" + picture, SMALL);
  }
}

void StrategyGuide::Enlarge(int picture) {
  const std::string small = "obj_" + PICTURE + std::to_string(picture + 1);
  scene.Set(LARGE_PICTURE, {.picture = guide_.pages[page_ - 1].pictures[picture]});
  FillFrame(scene, LARGE_PICTURE, ENLARGED);
  level.interface.WindowShow({.window = LARGE, .pos_beg = scene.PositionIn(small)});
}
