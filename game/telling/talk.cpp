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
    if (talk.pages.empty()) return ReadHeading(line);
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

  void ReadHeading(const std::string& line) {
    const auto [option, value] = SplitAt(line, ' ');
    if (option == "if") return talk.beginnings.push_back(ReadBranch(value));
    if (line != "skip never") throw LineFault("nobody has said anything yet: " + line);
    talk.never_skips = true;
  }

  void ReadPage(const std::string& line) {
    const auto [speaker, text] = SplitAt(line, ':');
    talk.names.emplace(speaker, Capitalised(speaker));
    talk.pages.push_back({.speaker = speaker,
                          .text = text,
                          .never_skips = talk.never_skips,
                          .next = int(talk.pages.size()) + 1});
  }

  void ReadAnswer(const std::string& line) {
    Page& page = talk.pages.back();
    if (page.answers.size() == MOST_ANSWERS) throw LineFault("there is no room for one more answer: " + line);
    const auto arrow = line.rfind("->");
    Answer& answer =
        page.answers.emplace_back(Answer{.text = Trimmed(line.substr(0, arrow)), .next = page.next});
    TakeAct(answer);
    TakeTraits(answer);
    TakePicture(answer);
    if (arrow != line.npos) answer.next = FindPlace(line.substr(arrow + 2));
    if (answer.text.empty() && answer.picture.empty()) throw LineFault("an answer needs words or a picture");
  }

  static void TakeAct(Answer& answer) {
    const auto open = answer.text.rfind('{');
    if (open == std::string::npos || answer.text.back() != '}') return;
    answer.act = Trimmed(answer.text.substr(open + 1, answer.text.size() - open - 2));
    answer.text = Trimmed(answer.text.substr(0, open));
  }

  // "(kind +1 honest -2)" at the end of the text. Other brackets are a part of what is said.
  static void TakeTraits(Answer& answer) {
    const auto open = answer.text.rfind('(');
    if (open == std::string::npos || answer.text.back() != ')') return;
    std::istringstream words(answer.text.substr(open + 1, answer.text.size() - open - 2));
    TraitChanges traits;
    std::string trait;
    int change = 0;
    while (words >> trait) {
      if (!(words >> change)) return;
      traits.emplace_back(trait, change);
    }
    answer.traits = std::move(traits);
    answer.text = Trimmed(answer.text.substr(0, open));
  }

  static void TakePicture(Answer& answer) {
    if (!answer.text.starts_with('[')) return;
    std::tie(answer.picture, answer.text) = SplitAt(answer.text.substr(1), ']');
  }

  void ReadOption(const std::string& line) {
    Page& page = talk.pages.back();
    const auto [option, value] = SplitAt(line, ' ');
    if (value.empty()) throw LineFault("something is missing after " + line);
    if (option == "do" || option == "until" || option == "task") {
      ReadAct(page, option, value);
    } else if (option == "leave") {
      page.leave_act = value;
    } else if (option == "->") {
      page.next = FindPlace(value);
    } else if (option == "if") {
      page.branches.push_back(ReadBranch(value));
    } else if (option == "skip") {
      page.never_skips = value == "never";
      if (!page.never_skips) page.default_answer = int(ReadNumber(value));
    } else if (option == "voice") {
      page.voice = value;
    } else if (option == "face") {
      page.face = SplitAt(value, ' ').first;
      page.face_stays = !value.ends_with(" at first");
    } else if (!ReadQuestionOption(page, option, value)) {
      throw LineFault("not a part of a conversation: " + line);
    }
  }

  bool ReadQuestionOption(Page& page, const std::string& option, const std::string& value) const {
    if (option == "again") {
      page.again = FindPlace(value);
    } else if (option == "wait") {
      ReadWait(page, value);
    } else if (option == "in" && value == "silence") {
      page.in_silence = true;
    } else if (option == "open") {
      page.open_act = value;
    } else if (option == "tutorial") {
      page.tutorial = int(ReadNumber(value));
    } else if (option == "default") {
      page.default_answer = ReadAnswerNumber(page, value);
    } else {
      return false;
    }
    return true;
  }

  static void ReadWait(Page& page, const std::string& value) {
    page.click_brings_answers = value.ends_with("click");
    page.wait = value == "click" ? std::nullopt : std::optional(ReadNumber(SplitAt(value, ' ').first));
  }

  static int ReadAnswerNumber(const Page& page, const std::string& value) {
    const int number = int(ReadNumber(value));
    if (number < 1 || number > int(page.answers.size()))
      throw LineFault("no answer " + value + " stands above");
    return number;
  }

  static void ReadAct(Page& page, const std::string& option, const std::string& value) {
    constexpr std::string_view OR_CLICK = " or click";
    page.act = option == "do" ? Page::Act::BESIDE : option == "task" ? Page::Act::TASK : Page::Act::UNTIL;
    page.act_name = value;
    if (page.act != Page::Act::UNTIL || !value.ends_with(OR_CLICK)) return;
    page.act = Page::Act::UNTIL_CLICK;
    page.act_name.resize(value.size() - OR_CLICK.size());
  }

  Branch ReadBranch(const std::string& text) const {
    const auto arrow = text.rfind("->");
    if (arrow == text.npos) throw LineFault("it leads nowhere: if " + text);
    Branch branch{.next = FindPlace(text.substr(arrow + 2))};
    std::istringstream words(text.substr(0, arrow));
    bool holds = true;
    for (std::string word; words >> word; holds = word != "not") {
      if (word == "not") continue;
      const auto [event, answer] =
          SplitAt(std::isdigit(static_cast<unsigned char>(word.front())) ? "=" + word : word, '=');
      if (event.empty() && answer.empty()) throw LineFault("a test is written without blanks: if " + text);
      branch.tests.push_back({event, answer.empty() ? 0 : int(ReadNumber(answer)), holds});
    }
    return branch;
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
