#include "tests/players/walkthrough.h"

#include <algorithm>
#include <ostream>

#include "engine/platform/folders.h"
#include "game/help/hints.h"
#include "game/names.h"
#include "game/places/room.h"
#include "tests/driver.h"
#include "tests/players/player.h"

namespace {

class Writer : public Player {
 public:
  Writer(Driver& driver, const std::string& level, std::ostream& out)
      : Player(driver, level, Style::BY_THE_BOOK), out_(out) {
    const std::string answer = Player::Run(WALK_START + level);
    if (answer.starts_with("error")) throw Stuck(answer);
    out_ << "# Printed by 'build-draft/drive --walk " << level
         << "' from the rows and the moves.txt: change those.\n"
         << "# It follows '" << WALK_START << level << "', with 'settle' after each line.\n";
  }

  void PlayWithGifts() {
    for (const ProgressRow& row : level().plan.progress) {
      if (!Attend()) return;
      if (!row.room.empty() || IsDone(row.event)) continue;
      try {
        Force(row.event);
      } catch (const Stuck& stuck) {
        std::string why = stuck.what();
        std::ranges::replace(why, '\n', ' ');
        Begin(row.event + " IS GIVEN " + why);
        Do("give " + row.event);
      }
    }
  }

 private:
  std::string Run(const std::string& command) override {
    if (!event_.empty()) out_ << "# " << std::exchange(event_, {}) << "\n";
    out_ << command << std::endl;
    return Player::Run(command);
  }
  void Begin(const std::string& event) override {
    if (std::exchange(last_event_, event) != event) event_ = event;
  }

  void Force(const std::string& event) {
    constexpr int MOST_TRIES = 30;
    // The way to its room may lead through one that is missing.
    const HintRecord* step = level().hints.Find(event);
    const std::string room = event.starts_with("opn_") ? "rm_" + GetObjectName(event)
                             : step                    ? step->room
                                                       : "";
    if (!ObstacleTo(event).empty() && level().FindModule(room) && level().room.GetCurrent() != room) {
      Begin(event);
      Do("goto " + room);
    }
    for (int tries = 0; Attend() && !IsDone(event); ++tries) {
      if (const std::string obstacle = ObstacleTo(event); !obstacle.empty()) GiveUp(obstacle);
      if (tries == MOST_TRIES) GiveUp("it does not get done");
      Take(event);
    }
  }

  std::ostream& out_;
  std::string event_, last_event_;  // the comment waits for a command
};

}  // namespace

void PrintWalkthrough(const std::string& level, std::ostream& out, bool give) {
  Driver driver;
  Writer writer(driver, level, out);
  give ? writer.PlayWithGifts() : writer.PlayToTheEnd();
}

std::string WalkthroughFile(const std::string& level) {
  return DataFolder() + "/assets/levels/" + level + "/walkthrough.txt";
}

std::vector<std::string> ReadWalkthrough(const std::string& level) {
  std::vector<std::string> commands;
  ReadLines(WalkthroughFile(level), {}, [&](const std::string& line) { commands.push_back(line); });
  return commands;
}
