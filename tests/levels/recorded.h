// The base of the players that must reach an ending, whatever they do.
#pragma once

#include <gmock/gmock.h>

#include "tests/driver.h"
#include "tests/levels/played.h"
#include "tests/players/player.h"

// Keeps the commands, so that a failure can be played again with build-draft/drive.
class Recorded : public Player {
 public:
  Recorded(Driver& driver, const std::string& level) : Player(driver, level, Style::SOMEHOW) {
    log = "tick " + std::to_string(HURRIED_TICK) + "\n";
    driver.Run(log);
  }

  void ExpectAnEnding() {
    try {
      Play();
    } catch (const Stuck& stuck) {
      ADD_FAILURE() << "After\n" << log << "stuck " << stuck.what();
    }
    EXPECT_THAT(driver.TakeComplaints(), testing::IsEmpty());
  }

 protected:
  virtual void Play() = 0;
  std::string Run(const std::string& command) override {
    log += command + "\nsettle\n";
    return Player::Run(command);
  }

  std::string log;
};
