#include "game/help/guide.h"

#include <stdexcept>

namespace {

// Puts one line after the other into the guide.
class GuideReader {
 public:
  explicit GuideReader(std::string folder) : folder_(std::move(folder)) {}

  void Read(const std::string& line) {
    if (line.starts_with("=")) {
      const std::string title = Trimmed(line.substr(1));
      guide.chapters.push_back({title, int(guide.pages.size()) + 1});
      guide.pages.push_back({title, {}, {}});
    } else if (guide.pages.empty()) {
      throw std::invalid_argument("the first chapter has not begun");
    } else if (line == "---") {
      guide.pages.push_back({guide.chapters.back().title, {}, {}});
    } else if (line.starts_with("[") && line.ends_with("]")) {
      const std::string picture = line.substr(1, line.size() - 2);
      guide.pages.back().pictures.push_back(picture.starts_with("assets/") ? picture : folder_ + picture);
    } else {
      guide.pages.back().lines.push_back(line);
    }
  }

  Guide guide;

 private:
  const std::string folder_;
};

}  // namespace

Guide ReadGuide(const std::string& data_folder, const std::string& path, const std::string& language,
                const FaultHandler& on_fault) {
  for (const std::string& ending : {"_" + language, std::string("_en"), std::string()}) {
    GuideReader reader(path.substr(0, path.rfind('/') + 1));
    const std::string file = data_folder + "/" + path + ending + ".txt";
    if (ReadLines(file, on_fault, [&](const std::string& line) { reader.Read(line); })) return reader.guide;
  }
  return {};
}
