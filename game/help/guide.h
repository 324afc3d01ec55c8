// The book that tells how everything is done. Each level writes its story's part of it, "guide_en.txt" in its folder:
//
//   == The girl in white           the story
//   = The miller's house           a chapter of it
//   Take the knife from the table.
//   Cut the rope of the ladder.
//   [rm_kitchen/back]              a picture, as scene data names it
//   ---                            the next page of the chapter
#pragma once

#include <string>
#include <vector>

#include "engine/lines.h"

struct Guide {
  struct Page {
    std::string chapter;
    std::vector<std::string> lines, pictures;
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
};
