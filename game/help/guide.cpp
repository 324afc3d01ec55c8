#include "game/help/guide.h"

#include <stdexcept>

#include "engine/platform/strings.h"

void Guide::Add(const std::string& data_folder, const std::string& level, const std::string& language,
                const FaultHandler& on_fault) {
  stories.push_back({level, {}, {}});
  for (const std::string& ending : {language, std::string("en")}) {
    const std::string file = data_folder + "/assets/levels/" + level + "/guide_" + ending + ".txt";
    if (ReadLines(file, on_fault, [&](const std::string& line) { ReadLine(data_folder, line); })) break;
  }
  if (stories.back().chapters.empty()) stories.pop_back();
}

int Guide::StoryOf(int page) const {
  int story = 0;
  while (story + 1 < int(stories.size()) && stories[story + 1].chapters.front().page <= page) ++story;
  return story;
}

// Puts one line after the other into the guide, for the level added last.
void Guide::ReadLine(const std::string& data_folder, const std::string& line) {
  Story& story = stories.back();
  if (line.starts_with("==")) {
    story.title = Trimmed(line.substr(2));
  } else if (line.starts_with("=")) {
    const std::string title = Trimmed(line.substr(1));
    story.chapters.push_back({title, int(pages.size()) + 1});
    pages.push_back({title});
  } else if (story.chapters.empty()) {
    throw std::invalid_argument("the first chapter has not begun");
  } else if (line == "---") {
    pages.push_back({story.chapters.back().title});
  } else if (line.starts_with("[")) {
    const auto [picture, caption] = SplitAt(line.substr(1), ']');
    const std::string file =
        picture.starts_with("assets/") ? picture : "assets/levels/" + story.level + "/" + picture;
    pages.back().pictures.push_back({file, CaptionOf(data_folder, file, caption)});
  } else {
    pages.back().steps.push_back(line);
  }
}

std::string Guide::CaptionOf(const std::string& data_folder, const std::string& file,
                             const std::string& written) {
  std::string& caption = captions_[file];
  if (!written.empty()) caption = written;
  const std::string folder = file.substr(0, file.rfind('/'));
  if (caption.empty() && folder.ends_with("_inv")) {
    Strings items(data_folder);
    items.Load(folder + "/texts");
    const std::string item = "inv_" + file.substr(folder.size() + 1);
    if (items.Has(item)) caption = items.Get(item);
  }
  return caption;
}
