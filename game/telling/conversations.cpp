#include "game/telling/conversations.h"

#include <numeric>
#include <optional>

#include "engine/engine.h"
#include "game/interface/interface.h"
#include "game/interface/views/dialog_character.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/room.h"
#include "game/play/input_lock.h"
#include "game/player/progress.h"
#include "game/player/traits.h"
#include "game/telling/audio.h"
#include "game/telling/delays.h"
#include "game/telling/speakers.h"
#include "game/telling/talk.h"

namespace {

constexpr const char* LOCK = "dialog_character";
constexpr double FADE_TIME = 0.3;

}  // namespace

// The conversation that is going on, and how far it is.
struct Conversations::Run {
  Run(Level& level, Conversation started)
      : conversation(std::move(started)),
        room(GetObjectName(level.room.GetCurrent())),
        folder("assets/levels/" + level.progress.Chapter() + "/" + level.room.GetCurrent() + "/"),
        texts("str_" + room + "_" + conversation.name + "_"),
        speakers(level.scene, room, conversation.name) {
    const std::string file = level.engine.setup.data + "/" + folder + "dlg_" + conversation.name + ".txt";
    talk = ReadTalk(file, [&](const std::string& fault) { level.engine.Trace(fault); });
    if (talk.pages.empty()) level.engine.Trace(file + ": nobody says anything");
    for (const Page& page : talk.pages) {
      left.emplace_back(page.answers.size());
      std::iota(left.back().begin(), left.back().end(), 0);
    }
    OfferTexts(level.engine.strings);
  }

  // Every text can be looked up by a key, so that it can be translated.
  void OfferTexts(Strings& strings) const {
    for (const auto& [speaker, name] : talk.names) strings.Offer(texts + speaker, name);
    for (int page = 0; !IsOver(page); ++page) {
      strings.Offer(PageKey(page), talk.pages[page].text);
      int answer = 0;
      for (const Answer& one : talk.pages[page].answers) strings.Offer(AnswerKey(page, answer++), one.text);
    }
  }
  std::string PageKey(int number) const { return texts + std::to_string(number + 1); }
  std::string AnswerKey(int number, int answer) const {
    return PageKey(number) + "_question_" + std::to_string(answer + 1);
  }
  std::string TaskObject() const { return "obj_" + room + "_" + conversation.name + "_mmg"; }

  const Page& Now() const { return talk.pages[page]; }
  bool IsOver(int number) const { return number >= int(talk.pages.size()); }
  // The page whose answers are on offer with this one; none when it has none, or when all were taken.
  std::optional<int> QuestionOf(int number) const {
    const int question = talk.pages[number].again.value_or(number);
    return IsOver(question) || left[question].empty() ? std::nullopt : std::optional(question);
  }
  bool AsksPlayer(int number) const {
    return QuestionOf(number) || talk.pages[number].act == Page::Act::TASK;
  }
  // Where the skip button leads; nowhere while the player has something to do.
  std::optional<int> SkipTarget() const {
    if (AsksPlayer(page)) return {};
    if (Now().skip) return Now().skip;
    int next = Now().next;
    // Pages may lead in a circle.
    for (std::size_t i = 0; i < talk.pages.size() && !IsOver(next); ++i) {
      if (AsksPlayer(next)) return next;
      next = talk.pages[next].next;
    }
    return int(talk.pages.size());
  }

  const Conversation conversation;
  const std::string room, folder, texts;
  Speakers speakers;
  Talk talk;
  std::vector<std::vector<int>> left;  // of each page's answers, those that were not taken yet
  int page = 0;
  int choice = 0;  // the last answer that was taken, from 1
  std::map<std::string, int> traits;
  // On the way to the next page or to the end, when nothing counts that the player does.
  bool is_turning = false;
  bool was_skipped = false;
};

Conversations::Conversations(Level& level) : level_(level) {}
Conversations::~Conversations() = default;

DialogCharacter* Conversations::panel() const { return level_.interface.Find<DialogCharacter>(); }

Action Conversations::OnlyNow(Action action) {
  return [this, moment = moment_, action = std::move(action)] {
    if (moment == moment_) action();
  };
}

// --- Beginning and end

void Conversations::DialogCharacterStart(Conversation conversation) {
  if (run_) return waiting_.push_back(std::move(conversation));
  run_ = std::make_unique<Run>(level_, std::move(conversation));
  // With nothing to show the story goes on all the same.
  if (run_->talk.pages.empty() || !panel()) {
    run_->is_turning = true;
    return level_.delays.DelayFunc(0, [this] { Finish(); });
  }

  const std::string layer = run_->speakers.Make(run_->talk, run_->folder, level_.engine.pictures);
  level_.interface.HudSetVisible(false, "conversation");
  level_.interface.BBTHide();
  level_.interface.DialogHintHide();
  level_.audio.VolumeFadingOn();
  panel()->Show(layer);
  level_.engine.phone.LogEvent("StartCutScene", {{"cutscene_name", run_->conversation.name}});
  Fade(true, [] {});
  const auto place = run_->talk.places.find(run_->conversation.place);
  ShowPage(place == run_->talk.places.end() ? 0 : place->second);
}

// The layer takes the place of the figure in the room, or gives it back.
void Conversations::Fade(bool in, Action end) {
  const std::string& figure = run_->conversation.figure;
  if (!figure.empty())
    level_.scene.Animate(figure, Track::ALPHA, {{0, double(in)}, {FADE_TIME, double(!in)}});
  level_.input_lock.CustomLock(true, LOCK);
  level_.scene.Animate(run_->speakers.layer(), Track::ALPHA, {{0, double(!in)}, {FADE_TIME, double(in)}},
                       [this, end = std::move(end)] {
                         level_.input_lock.CustomLock(false, LOCK);
                         end();
                       });
}

void Conversations::End() {
  run_->is_turning = true;
  level_.engine.phone.LogEvent("EndCutScene", {{"cutscene_name", run_->speakers.layer()},
                                               {"skip", run_->was_skipped ? "true" : "false"}});
  run_->speakers.DialogCharacterStopAllVid();
  level_.audio.StopAllVoc();
  level_.audio.VolumeFadingOff();
  panel()->Hide();
  Fade(false, [this] { Finish(); });
}

void Conversations::Finish() {
  const std::unique_ptr<Run> run = std::move(run_);
  const Conversation& conversation = run->conversation;
  level_.interface.HudSetVisible(true, "conversation");
  level_.traits.ChoiceSet({run->traits.begin(), run->traits.end()});
  if (!conversation.event.empty() && run->choice > 0) {
    level_.progress.Entry(conversation.event)["state"]["choice"] = run->choice;
  }
  if (conversation.end) conversation.end();

  // Not before, since something may fly from there to the inventory. By now the next one may show the same
  // layer.
  if (!run_ || run_->speakers.layer() != run->speakers.layer()) level_.scene.Detach(run->speakers.layer());
  if (run_ || waiting_.empty()) return;
  Conversation next = std::move(waiting_.front());
  waiting_.erase(waiting_.begin());
  DialogCharacterStart(std::move(next));
}

// --- From page to page

void Conversations::ShowPage(int number) {
  ++moment_;
  if (run_->IsOver(number)) return End();
  run_->is_turning = false;
  run_->page = number;
  const Page& page = run_->Now();
  PlayVoice();
  run_->speakers.StartPage(number + 1, page.speaker);
  panel()->ChangePhrase(run_->texts + page.speaker, run_->PageKey(number));
  panel()->SetSkip(run_->SkipTarget().has_value());
  panel()->SetContinue(false);

  if (page.act == Page::Act::TASK) {
    level_.audio.PlayAudio("sfx", "common/audio/aud_interactive_begin");
    panel()->ShowTask(run_->TaskObject(),
                      OnlyNow([this] { PlayAct([this] { panel()->SetContinue(true); }); }));
  } else if (page.act == Page::Act::UNTIL) {
    PlayAct([this] { run_->QuestionOf(run_->page) ? LetPlayerAct() : ShowPage(run_->Now().next); });
  } else {
    LetPlayerAct();
    PlayAct([] {});
  }
}

void Conversations::PlayVoice() {
  level_.audio.StopAllVoc();
  const std::string name = run_->conversation.name + "_" + std::to_string(run_->page + 1);
  const std::string& given = run_->Now().voice;
  level_.audio.PlayAudio(
      "voc",
      "common/audio/" + (given.empty() ? level_.progress.Chapter() + "/voc/aud_" + name + "_voc" : given));
}

// What the page asks for: something that the room knows how to play, or simply an animation.
void Conversations::PlayAct(Action done) {
  const std::string& name = run_->Now().act_name;
  if (name.empty()) return;
  done = OnlyNow(std::move(done));
  const auto act = run_->conversation.acts.find(name);
  if (act != run_->conversation.acts.end()) return act->second(done);

  const auto [animation, sequence] = SplitAt(name, ' ');
  if (!level_.scene.Exists(animation)) {
    level_.engine.Trace("Nobody plays " + name + " in the conversation " + run_->conversation.name);
  }
  level_.scene.Play(animation, sequence, done);
}

// A click takes the conversation on, or makes the answers come sooner.
void Conversations::LetPlayerAct() {
  panel()->SetContinue(true);
  const auto question = run_->QuestionOf(run_->page);
  if (!question) return;
  std::vector<std::string> answers;
  for (const int answer : run_->left[*question]) answers.push_back(run_->AnswerKey(*question, answer));
  panel()->OfferAnswers(answers, run_->Now().wait);
}

// --- What the player does

void Conversations::Continue() {
  if (!run_ || run_->is_turning) return;
  if (run_->QuestionOf(run_->page)) return panel()->OpenAnswers();
  const int next = run_->Now().next;
  if (run_->Now().act != Page::Act::TASK) return ShowPage(next);
  run_->is_turning = true;
  panel()->HideTask(run_->TaskObject(), [this, next] { ShowPage(next); });
}

void Conversations::DialogCharacterSkipClick() {
  if (!run_ || run_->is_turning) return;
  const auto target = run_->SkipTarget();
  if (!target) return;
  run_->was_skipped = true;
  ShowPage(*target);
}

void Conversations::DialogCharacterChoiceClk(int line) {
  const auto question = run_ && !run_->is_turning ? run_->QuestionOf(run_->page) : std::nullopt;
  if (!question || line >= int(run_->left[*question].size())) return;
  std::vector<int>& left = run_->left[*question];
  const int number = left[line];
  left.erase(left.begin() + line);

  const Answer& answer = run_->talk.pages[*question].answers[number];
  run_->choice = number + 1;
  for (const auto& [trait, change] : answer.traits) run_->traits[trait] += change;
  run_->is_turning = true;
  level_.audio.StopAllVoc();
  panel()->CloseAnswers([this, next = answer.next] { ShowPage(next); });
}
