#include "game/telling/talk.h"

#include <algorithm>
#include <sstream>

#include "engine/platform/strings.h"

namespace {

constexpr const char* END = "end";

std::string Capitalised(const std::string& word) {
  const std::string first = FirstCharacters(word, 1);
  return UpperCase(first) + word.substr(first.size());
}

// The places are known beforehand, so that a page can lead to one further down.
class TalkReader {
 public:
  Talk talk;

  void NotePlace(const std::string& line) {
    if (line.front() == '[') talk.places.emplace(PlaceOf(line), pages_);
    if (IsPage(line)) ++pages_;
  }

  void Read(const std::string& line) {
    if (line.front() == '[') return CheckPlace(line);
    if (IsPage(line)) return ReadPage(line);
    if (IsName(line)) return ReadName(line);
    if (talk.pages.empty()) throw LineFault("nobody has said anything yet: " + line);
    if (line.front() == '?') return ReadAnswer(line.substr(1));
    ReadOption(line);
  }

 private:
  static std::string PlaceOf(const std::string& line) {
    return line.back() == ']' ? Trimmed(line.substr(1, line.size() - 2)) : "";
  }

  // "word: ..." and "word = ...", whichever sign comes first.
  static bool Begins(const std::string& line, char sign) {
    const auto at = line.find_first_of(":=");
    return at != line.npos && line[at] == sign && line.front() != '?' &&
           Trimmed(line.substr(0, at)).find(' ') == line.npos;
  }
  static bool IsPage(const std::string& line) { return Begins(line, ':'); }
  static bool IsName(const std::string& line) { return Begins(line, '='); }

  void CheckPlace(const std::string& line) const {
    if (PlaceOf(line).empty()) throw LineFault("a place is written [name]: " + line);
  }

  void ReadName(const std::string& line) {
    const auto [speaker, name] = SplitAt(line, '=');
    talk.names[speaker] = name;
  }

  void ReadPage(const std::string& line) {
    const auto [speaker, text] = SplitAt(line, ':');
    talk.names.emplace(speaker, Capitalised(speaker));
    talk.pages.push_back({.speaker = speaker, .text = text, .next = int(talk.pages.size()) + 1});
    if (text.empty()) throw LineFault(speaker + " says nothing");
  }

  void ReadAnswer(const std::string& line) {
    Page& page = talk.pages.back();
    if (page.answers.size() == MOST_ANSWERS) throw LineFault("there is no room for one more answer: " + line);
    const auto arrow = line.rfind("->");
    Answer& answer =
        page.answers.emplace_back(Answer{.text = Trimmed(line.substr(0, arrow)), .next = page.next});
    TakeTraits(answer);
    if (arrow != line.npos) answer.next = FindPlace(line.substr(arrow + 2));
  }

  // "(kind +1 honest -2)" at the end of the text. Other brackets are a part of what is said.
  static void TakeTraits(Answer& answer) {
    const auto open = answer.text.rfind('(');
    if (open == std::string::npos || answer.text.back() != ')') return;
    std::istringstream words(answer.text.substr(open + 1, answer.text.size() - open - 2));
    std::map<std::string, int> traits;
    std::string trait;
    int change = 0;
    while (words >> trait) {
      if (!(words >> change)) return;
      traits[trait] = change;
    }
    answer.traits = std::move(traits);
    answer.text = Trimmed(answer.text.substr(0, open));
  }

  void ReadOption(const std::string& line) {
    Page& page = talk.pages.back();
    const auto [option, value] = SplitAt(line, ' ');
    const std::map<std::string, Page::Act> acts = {
        {"do", Page::Act::BESIDE}, {"until", Page::Act::UNTIL}, {"task", Page::Act::TASK}};
    if (value.empty()) throw LineFault("something is missing after " + line);
    if (const auto act = acts.find(option); act != acts.end()) {
      page.act = act->second;
      page.act_name = value;
    } else if (option == "->") {
      page.next = FindPlace(value);
    } else if (option == "again") {
      page.again = FindPlace(value);
    } else if (option == "skip") {
      page.skip = FindPlace(value);
    } else if (option == "wait") {
      page.wait = ReadNumber(value);
    } else if (option == "voice") {
      page.voice = value;
    } else {
      throw LineFault("not a part of a conversation: " + line);
    }
  }

  int FindPlace(const std::string& text) const {
    const std::string place = Trimmed(text);
    if (place == END) return pages_;
    const auto found = talk.places.find(place);
    if (found == talk.places.end()) throw LineFault("there is no place [" + place + "]");
    return found->second;
  }

  int pages_ = 0;  // in the whole file
};

}  // namespace

Talk ReadTalk(const std::string& file, const FaultHandler& on_fault) {
  TalkReader reader;
  ReadLines(file, {}, [&](const std::string& line) { reader.NotePlace(line); });
  ReadLines(file, on_fault, [&](const std::string& line) { reader.Read(line); });
  return std::move(reader.talk);
}
