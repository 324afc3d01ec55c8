#include "game/tools/list_pages.h"

#include <algorithm>

#include "game/tools/looks.h"

namespace {

constexpr std::size_t LINE_MAX_COUNT = 35, COLUMN_MAX_COUNT = 5;
constexpr double RECORD_WIDTH = 160, RECORD_HEIGHT = 20;
constexpr Colour STRIP{0.65, 0.65, 1}, FRAME{0.25, 0.25, 0.25};

// The sides of the frame, in the bar's own units: from -1 to 1.
constexpr struct {
  const char* side;
  Vec at, scale;
} SIDES[] = {{"_complex_d", {0, 0.85}, {1, 0.15}},
             {"_complex_u", {0, -0.85}, {1, 0.15}},
             {"_complex_r", {0.98, 0}, {0.02, 0.9}},
             {"_complex_l", {-0.98, 0}, {0.02, 0.9}}};

}  // namespace

ListPages::ListPages(Scene& scene, std::string type) : scene_(scene), type_(std::move(type)) {
  const std::string arrow = "obj_cheater_" + type_ + "_arrow_";
  scene_.Bind(arrow + "left", On::PRESS, [this] { MoveList(-1); });
  scene_.Bind(arrow + "right", On::PRESS, [this] { MoveList(1); });
}

void ListPages::Fill(std::vector<ListRecord> records) {
  records_ = std::move(records);
  first_ = 0;
  ShowPage();
}

void ListPages::MoveList(int columns) {
  first_ += columns;
  ShowPage();
}

void ListPages::ShowPage() {
  for (const std::string& column : std::exchange(columns_, {})) scene_.Delete(column);
  const std::size_t all = (records_.size() + LINE_MAX_COUNT - 1) / LINE_MAX_COUNT;
  const std::size_t end = std::min(all, first_ + COLUMN_MAX_COUNT);
  for (std::size_t column = first_; column < end; ++column) CreateColumn(column);
  scene_.Set("cheater_" + type_ + "_names", {.x = -RECORD_WIDTH * double(first_)});
  Looks::Show(scene_, "obj_cheater_" + type_ + "_arrow_left", first_ > 0);
  Looks::Show(scene_, "obj_cheater_" + type_ + "_arrow_right", end < all);
}

void ListPages::CreateColumn(std::size_t column) {
  const std::string& name =
      columns_.emplace_back("cheater_" + type_ + "_column_" + std::to_string(column + 1));
  scene_.Create(name, Kind::GROUP, "cheater_" + type_ + "_names");
  scene_.Set(name, {.x = RECORD_WIDTH * double(column)});
  const std::size_t first = column * LINE_MAX_COUNT;
  for (std::size_t i = first; i < std::min(first + LINE_MAX_COUNT, records_.size()); ++i)
    CreateRecord(i, name, RECORD_HEIGHT * double(i - first));
}

void ListPages::CreateRecord(std::size_t index, const std::string& column, double y) {
  const ListRecord& record = records_[index];
  const std::string name = "cheater_" + type_ + "_" + std::to_string(index + 1);
  const std::string bar = "spr_" + name, text = "txt_" + name;
  Looks::Bar(scene_, bar, column, {RECORD_WIDTH, RECORD_HEIGHT},
             {.y = y, .colour = record.bar, .input = true});
  scene_.Bind(bar, On::PRESS, record.press);
  if (record.marks > 0) {
    Looks::Bar(scene_, bar + "_dm", bar, {}, {.x = -0.98 + 0.05 * record.marks, .colour = STRIP});
    scene_.Set(bar + "_dm", {.scale_x = record.marks / 21.0, .scale_y = 1});
  }
  if (record.is_complex) {
    const std::string frame = "obj_" + name + "_complex";
    scene_.Create(frame, Kind::GROUP, bar);
    for (const auto& [side, at, scale] : SIDES)
      Looks::Bar(scene_, bar + side, frame, scale * 2, {.x = at.x, .y = at.y, .colour = FRAME});
  }
  Looks::Write(scene_, text, column, record.text,
               {.x = -RECORD_WIDTH / 2 + 3,
                .y = y,
                .colour = record.letters,
                .anchor = Vec{0, 0.5},
                .font = Looks::TYPEWRITER,
                .size = 12,
                .align = Align::LEFT});
  Looks::Fit(scene_, text, RECORD_WIDTH - 6);
}
