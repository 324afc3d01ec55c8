#include "game/help/guide.h"

#include <stdexcept>

namespace {

// Puts one line after the other into the guide, for the level added last.
void ReadLine(Guide& guide, const std::string& folder, const std::string& line) {
  Guide::Story& story = guide.stories.back();
  if (line.starts_with("==")) {
    story.title = Trimmed(line.substr(2));
  } else if (line.starts_with("=")) {
    const std::string title = Trimmed(line.substr(1));
    story.chapters.push_back({title, int(guide.pages.size()) + 1});
    guide.pages.push_back({title, {}, {}});
  } else if (story.chapters.empty()) {
    throw std::invalid_argument("the first chapter has not begun");
  } else if (line == "---") {
    guide.pages.push_back({story.chapters.back().title, {}, {}});
  } else if (line.starts_with("[") && line.ends_with("]")) {
    const std::string picture = line.substr(1, line.size() - 2);
    guide.pages.back().pictures.push_back(picture.starts_with("assets/") ? picture : folder + picture);
  } else {
    guide.pages.back().lines.push_back(line);
  }
}

}  // namespace

void Guide::Add(const std::string& data_folder, const std::string& level, const std::string& language,
                const FaultHandler& on_fault) {
  const std::string folder = "assets/levels/" + level + "/";
  stories.push_back({level, {}, {}});
  for (const std::string& ending : {language, std::string("en")}) {
    const std::string file = data_folder + "/" + folder + "guide_" + ending + ".txt";
    if (ReadLines(file, on_fault, [&](const std::string& line) { ReadLine(*this, folder, line); })) break;
  }
  if (stories.back().chapters.empty()) stories.pop_back();
}

int Guide::StoryOf(int page) const {
  int story = 0;
  while (story + 1 < int(stories.size()) && stories[story + 1].chapters.front().page <= page) ++story;
  return story;
}
