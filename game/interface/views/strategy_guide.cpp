#include "game/interface/views/strategy_guide.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/game.h"
#include "game/interface/controls/fades.h"
#include "game/interface/controls/texts.h"
#include "game/interface/interface.h"
#include "game/interface/views/picture_rows.h"
#include "game/level.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* BOOK = "int_strategy_guide_impl";
constexpr const char* PAGES = "obj_int_strategy_guide_pages";
constexpr const char* STORY_TITLE = "txt_int_strategy_guide_story";
constexpr const char* TITLE = "txt_int_strategy_guide_title";
constexpr const char* CHOSEN_STORY = "txt_int_strategy_guide_toc_title";
constexpr const char* COUNT = "txt_int_strategy_guide_count";
constexpr const char* LARGE = "wnd_int_strategy_guide_image";
const std::string BUTTON = "int_strategy_guide_button_", STORY = "int_strategy_guide_toc_story_",
                  CHAPTER = "int_strategy_guide_toc_chapter_", STEPS = "txt_int_strategy_guide_page_steps",
                  PICTURE = "int_strategy_guide_page_image_", LARGE_PICTURE = "int_strategy_guide_image";

constexpr int STORIES = 6, CHAPTERS = 10, PICTURES = 4;
constexpr double TURN_SECONDS = 0.2;
constexpr double TITLE_WIDTH = 400, ROW_WIDTH = 360;

constexpr double STEP_SIZE = 26, STEPS_HEIGHT = 515;

// The room for the pictures, from its top left corner on. Below each stands what it shows.
constexpr Rect PLATE{30, -318, 424, 618};
constexpr double GAP = 24, CAPTION = 30;
// A picture that is less wide is of a single thing. It lies on the paper, without a frame, in the last row.
constexpr double VIEW_WIDTH = 300, THING = 140, LARGEST = 1.6;
constexpr Rect LARGE_PLATE{-470, -350, 940, 704};
constexpr Vec FRAME{32, 32};  // so much larger than its hole

bool IsView(Vec size) { return size.x >= VIEW_WIDTH; }

void FitFrame(Scene& scene, const std::string& frame, Vec size) {
  scene.SetFromText(frame, "fit", std::to_string(size.x) + " " + std::to_string(size.y));
}

}  // namespace

StrategyGuide::StrategyGuide(Level& level)
    : ScreenView(level, NAME, BOOK,
                 {.opens = "aud_guide_journal_open",
                  .closes = "aud_guide_journal_close",
                  .fading = {0.6, Curve::LINEAR}}) {}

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
    const std::string picture = PICTURE + std::to_string(i + 1);
    BindHover(level, "obj_" + picture, "grd_" + picture + "_focus");
    scene.Bind("obj_" + picture, On::PRESS, [this, i] { Enlarge(i); });
  }
  scene.Bind(LARGE, On::PRESS, [this] { level.interface.WindowHide(LARGE); });
  BindHover(level, LARGE, "", "CURSOR_DOWN");
}

bool StrategyGuide::IsWritten() {
  if (!std::exchange(read_, true)) {
    const auto complain = [this](const std::string& fault) { level.engine.Complain(fault); };
    for (const LevelPlan& plan : level.game.levels())
      guide_.Add(level.engine.setup.data, plan.name, level.engine.phone.language, complain);
  }
  return !guide_.pages.empty();
}

void StrategyGuide::Show(int page) {
  if (IsShown() || !IsWritten()) return;
  page_ = std::clamp(page, 0, int(guide_.pages.size()));
  const auto here = std::ranges::find(guide_.stories, level.plan.name, &Guide::Story::level);
  story_ = here == guide_.stories.end() ? 0 : int(here - guide_.stories.begin());
  scene.Set(PAGES, {.alp = 0, .input = false});
  ShowPage();
  Open();
}

// --- Pages

void StrategyGuide::Turn(int pages) {
  const int all = int(guide_.pages.size()) + 1;
  TurnTo((page_ + pages + all) % all);
}

void StrategyGuide::TurnTo(int page) {
  page_ = page;
  scene.Set(PAGES, {.input = false});
  scene.Animate(PAGES, Track::ALPHA, {{TURN_SECONDS, 0, Curve::EASE_IN}}, [this] { ShowPage(); });
}

void StrategyGuide::ShowPage() {
  Fill();
  scene.Animate(PAGES, Track::ALPHA, {{TURN_SECONDS, 1, Curve::EASE_OUT}},
                [this] { scene.Set(PAGES, {.input = true}); });
}

void StrategyGuide::Fill() {
  level.audio.PlayAudio("sfx", "common/audio/aud_turn_page");
  const bool contents = page_ == 0;
  level.kx_global["strategy_guide_page"] = contents ? -1 : page_;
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
  scene.Set(CHOSEN_STORY, {.literal = guide_.stories[story_].title});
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
  scene.Set(STORY_TITLE, {.literal = guide_.stories[story_].title});
  scene.Set(TITLE, {.literal = page.chapter});
  FitText(scene, TITLE, {TITLE_WIDTH, 0});
  scene.Set(COUNT, {.literal = std::to_string(page_) + "/" + std::to_string(guide_.pages.size())});
  std::string steps;
  for (const std::string& step : page.steps) steps += (steps.empty() ? "- " : "\n- ") + step;
  scene.Set(STEPS, {.literal = steps, .size = STEP_SIZE});
  FitText(scene, STEPS, {0, STEPS_HEIGHT});
  FillPictures(page.pictures);
}

// --- Pictures

void StrategyGuide::FillPictures(const std::vector<Guide::Picture>& pictures) {
  std::vector<int> views, things;
  std::vector<Vec> sizes;
  bool has_captions = false;  // below views
  for (int i = 0; i < PICTURES; ++i) {
    const std::string picture = PICTURE + std::to_string(i + 1);
    const bool there = i < int(pictures.size());
    scene.Set("obj_" + picture, {.visible = there, .input = there});
    if (!there) continue;
    scene.Set("spr_" + picture, {.picture = pictures[i].file});
    const Vec size = scene.Size("spr_" + picture);
    if (!IsView(size)) {
      things.push_back(i);
      continue;
    }
    views.push_back(i);
    sizes.push_back(size);
    has_captions |= !pictures[i].caption.empty();
  }

  const double shelf = things.empty() ? 0 : GAP + THING + CAPTION;
  const PictureRows rows = ArrangeInRows(sizes, {PLATE.w, PLATE.h - shelf}, GAP, has_captions ? CAPTION : 0);
  // What is left of the page lies above, between and below.
  const double spare = (PLATE.h - rows.height - shelf) / (things.empty() ? 2 : 3);
  const auto place = [&](int i, const Rect& at) {
    const std::string picture = PICTURE + std::to_string(i + 1);
    PlacePicture(picture, pictures[i].caption, at);
    scene.Set("obj_" + picture, {.area = Rect{-at.w / 2, -at.h / 2, at.w, at.h}});
    const Vec frame = IsView(scene.Size("spr_" + picture)) ? FRAME : Vec{};
    FitFrame(scene, "grd_" + picture + "_focus", Vec{at.w, at.h} + frame);
  };
  for (std::size_t k = 0; k < views.size(); ++k) {
    const Rect& at = rows.places[k];
    place(views[k], {PLATE.x + at.x, PLATE.y + spare + at.y, at.w, at.h});
  }
  for (std::size_t k = 0; k < things.size(); ++k) {
    const double middle = PLATE.x + PLATE.w * (double(k) + 0.5) / double(things.size());
    place(things[k], {middle - THING / 2, PLATE.y + PLATE.h - spare - THING - CAPTION, THING, THING});
  }
}

void StrategyGuide::PlacePicture(const std::string& picture, const std::string& caption, const Rect& room) {
  const Vec size = scene.Size("spr_" + picture);
  const bool view = IsView(size);
  const double fitting = std::min(room.w / size.x, room.h / size.y),
               scale = view ? fitting : std::min(fitting, LARGEST);
  scene.Set("obj_" + picture, {.x = room.x + room.w / 2, .y = room.y + room.h / 2});
  scene.Set("spr_" + picture, {.scale = scale});
  scene.Set("grd_" + picture + "_frame", {.visible = view});
  const Vec frame = size * scale + FRAME;
  FitFrame(scene, "grd_" + picture + "_frame", frame);
  scene.Set("txt_" + picture, {.y = view ? frame.y / 2 : std::max(THING, size.y * scale) / 2,
                               .literal = caption,
                               .width = view ? 0 : THING});
  FitText(scene, "txt_" + picture, {room.w, 0});
}

void StrategyGuide::Enlarge(int picture) {
  const auto& [file, caption] = guide_.pages[page_ - 1].pictures[picture];
  scene.Set("spr_" + LARGE_PICTURE, {.picture = file});
  const double below = caption.empty() ? 0 : GAP + CAPTION;
  PlacePicture(LARGE_PICTURE, caption, {LARGE_PLATE.x, LARGE_PLATE.y, LARGE_PLATE.w, LARGE_PLATE.h - below});
  level.interface.WindowShow(
      {.window = LARGE, .pos_beg = scene.PositionIn("obj_" + PICTURE + std::to_string(picture + 1))});
}
