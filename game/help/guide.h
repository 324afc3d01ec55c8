// The book that tells how everything is done. It is written as a text file, "guide_en.txt":
//
//   = The miller's house           a chapter; the contents list them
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
  std::vector<Chapter> chapters;
};

// The path, "assets/guide/guide", goes on with "_" and the language, or English, or nothing. Empty when there
// is no such file.
Guide ReadGuide(const std::string& data_folder, const std::string& path, const std::string& language,
                const FaultHandler& on_fault);
