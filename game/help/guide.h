// The book that tells how everything is done. Each level writes its story's part of it, "guide_en.txt" in its folder:
//
//   == The girl in white           the story
//   = The miller's house           a chapter of it
//   Take the knife from the table.
//   Cut the rope of the ladder.
//   [rm_kitchen/back] A shelf, B table       a picture, as scene data names it, and what its letters mean
//   [house_inv/knife]              an item, which has its name by itself
//   ---                            the next page of the chapter
//
// What the letters of a picture mean is written where it first stands, and is repeated on later pages.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/lines.h"
#include "engine/platform/device.h"

struct Guide {
  // Whether it is at hand during play. The collector's edition brings it along, but where a hint costs energy, it stays in
  // the menu.
  static bool IsIn(const Edition& edition) { return edition.collector && !edition.free_to_play; }

  struct Picture {
    std::string file, caption;
  };
  struct Page {
    std::string chapter;
    std::vector<std::string> steps = {};
    std::vector<Picture> pictures = {};
  };
  std::vector<Page> pages;

  struct Chapter {
    std::string title;
    int page;  // its first, from 1 on
  };
  struct Story {
    std::string level, title;
    std::vector<Chapter> chapters;
  };
  std::vector<Story> stories;

  // Adds what the level has written, if anything: in that language, or else in English.
  void Add(const std::string& data_folder, const std::string& level, const std::string& language,
           const FaultHandler& on_fault);
  // The story with that page, from 0 on.
  int StoryOf(int page) const;

 private:
  void ReadLine(const std::string& data_folder, const std::string& line);
  std::string CaptionOf(const std::string& data_folder, const std::string& file, const std::string& written);

  std::map<std::string, std::string> captions_;  // by the picture's file
};
