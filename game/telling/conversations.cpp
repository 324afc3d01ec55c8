#include "game/telling/conversations.h"

#include <optional>

#include "engine/engine.h"
#include "game/help/hints.h"
#include "game/help/tutorial.h"
#include "game/interface/cards/bonus_cards.h"
#include "game/interface/interface.h"
#include "game/interface/views/talk_panel.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/room.h"
#include "game/play/input_lock.h"
#include "game/player/answers.h"
#include "game/player/progress.h"
#include "game/player/traits.h"
#include "game/telling/audio.h"
#include "game/telling/delays.h"
#include "game/telling/speakers.h"
#include "game/telling/talk_course.h"

namespace {

constexpr const char *LOCK = "dialog_character", *GESTURE_LOCK = "gesture";
constexpr const char* SILENCE = "str_int_dialog_character_silence";
constexpr double FADE_TIME = 0.3;

Talk LoadTalk(Engine& engine, const std::string& path) {
  const std::string file = engine.setup.data + "/" + path;
  Talk talk = ReadTalk(file, [&](const std::string& fault) { engine.Complain(fault); });
  if (talk.pages.empty()) engine.Complain(file + ": nobody says anything");
  return talk;
}

}  // namespace

// The conversation that is going on, and how far it is.
struct Conversations::Run {
  Run(Level& level, Conversation started)
      : conversation(std::move(started)),
        room(GetObjectName(level.room.GetCurrent())),
        folder("assets/levels/" + level.progress.Chapter() + "/" + level.room.GetCurrent() + "/"),
        texts("str_" + room + "_" + conversation.name + "_"),
        speakers(level.scene, level.engine.pictures, room, conversation.name),
        talk(LoadTalk(level.engine, folder + "dlg_" + conversation.name + ".txt")),
        course(talk, level.progress) {
    OfferTexts(level.engine.strings);
  }

  // Every text can be looked up by a key, so that it can be translated.
  void OfferTexts(Strings& strings) const {
    for (const auto& [speaker, name] : talk.names) strings.Offer(texts + speaker, name);
    for (int page = 0; !course.IsOver(page); ++page) {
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
  std::optional<int> Question() const { return course.QuestionOf(page); }

  const Conversation conversation;
  const std::string room, folder, texts;
  Speakers speakers;
  const Talk talk;
  TalkCourse course;
  int page = 0;
  std::optional<int> led_to;  // by the room
  std::vector<int> offered;   // the answers in the panel, line by line
  bool has_answered = false;
  // On the way to the next page or to the end, when nothing counts that the player does.
  bool is_turning = false;
  bool was_skipped = false;
};

Conversations::Conversations(Level& level) : level_(level) {}
Conversations::~Conversations() = default;

TalkPanel* Conversations::panel() const { return level_.interface.Find<TalkPanel>(); }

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

  const std::string layer = run_->speakers.Make(run_->course.Speakers(), run_->folder);
  level_.hints.DeleteHintFx();
  level_.interface.HudSetVisible(false, "conversation", FADE_TIME);
  if (auto* awards = level_.interface.Find<AchievementCard>()) awards->StepAside(true, FADE_TIME);
  level_.audio.VolumeFadingOn();
  panel()->Show(layer, run_->conversation.bright);
  level_.engine.phone.LogOnPhone("StartCutScene", {{"cutscene_name", run_->conversation.name}});
  Fade(true, {});
  if (!run_->conversation.place.empty()) LeadTo(run_->conversation.place);
  Turn(run_->course.First());
}

bool Conversations::WasSkipped() const { return run_ && run_->was_skipped; }

bool Conversations::LetsClickThrough() const { return run_ && run_->Now().act == Page::Act::UNTIL_CLICK; }

void Conversations::LeadTo(const std::string& place) {
  if (!run_) return;
  const auto found = run_->talk.places.find(place);
  const bool is_there = found != run_->talk.places.end();
  if (!is_there && place != "end") return level_.engine.Complain("The conversation has no place " + place);
  run_->led_to = is_there ? found->second : int(run_->talk.pages.size());
}

// The layer takes the place of the figure in the room, or gives it back.
void Conversations::Fade(bool in, Action end) {
  const std::string& figure = run_->conversation.figure;
  // Whoever jumps about in the story may find that somebody has left.
  if (level_.scene.Exists(figure))
    level_.scene.Animate(figure, Track::ALPHA, {{0, double(in)}, {FADE_TIME, double(!in)}});
  level_.scene.Animate(run_->speakers.layer(), Track::ALPHA, {{0, double(!in)}, {FADE_TIME, double(in)}},
                       std::move(end));
}

void Conversations::End() {
  run_->is_turning = true;
  run_->speakers.DialogCharacterStopAllVid();
  level_.audio.StopAllVoc();
  level_.audio.VolumeFadingOff();
  if (run_->conversation.closing) run_->conversation.closing();
  panel()->Hide();
  const Value report{{"cutscene_name", run_->speakers.layer()},
                     {"skip", run_->was_skipped ? "true" : "false"}};
  level_.delays.DelayFunc(
      TalkPanel::FADE_SECONDS,  // once the panel has gone
      [&phone = level_.engine.phone, report] { phone.LogOnPhone("EndCutScene", report); });
  level_.input_lock.CustomLock(true, LOCK);
  Fade(false, [this] {
    level_.input_lock.CustomLock(false, LOCK);
    Finish();
  });
}

void Conversations::Finish() {
  const std::unique_ptr<Run> run = std::move(run_);
  const Conversation& conversation = run->conversation;
  level_.interface.HudSetVisible(true, "conversation", 0);
  if (auto* awards = level_.interface.Find<AchievementCard>()) awards->StepAside(false, 0);
  level_.traits.ChoiceSet({});  // after the first conversation the player has a character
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

void Conversations::Turn(int next) { ShowPage(std::exchange(run_->led_to, {}).value_or(next)); }

void Conversations::ShowPage(int number) {
  ++moment_;
  if (run_->course.IsOver(number)) return End();
  run_->is_turning = false;
  const bool is_answered = run_->has_answered && number == run_->page;
  if (is_answered) return;  // those that are left still stand there
  run_->page = number;
  const Page& page = run_->Now();
  PlayVoice();
  run_->speakers.StartPage(number + 1, page);
  run_->speakers.MakeWay(run_->Question() && page.act != Page::Act::UNTIL);
  panel()->ChangePhrase(run_->texts + page.speaker, page.text.empty() ? SILENCE : run_->PageKey(number));
  panel()->SetSkip(run_->course.MaySkip(number));
  panel()->SetContinue(false);
  if ((run_->Question() && !page.in_silence) || page.act == Page::Act::TASK)
    level_.audio.PlayAudio("sfx", "common/audio/aud_interactive_begin");

  const Action go_on = [this] {
    if (!run_->Question()) return Turn(run_->course.Next(run_->page));
    if (!run_->Now().face_stays) run_->speakers.ShowFace("");
    run_->speakers.MakeWay(true);
    LetPlayerAct();
  };
  switch (page.act) {
    case Page::Act::TASK:
      return panel()->ShowTask(run_->TaskObject(), OnlyNow([this] {
                                 PlayAct(run_->Now().act_name, [this] { panel()->SetContinue(true); });
                               }));
    case Page::Act::UNTIL: return PlayAct(page.act_name, go_on);
    case Page::Act::UNTIL_CLICK:
      LetPlayerAct();
      PlayAct(page.act_name, run_->Question() ? [] {} : go_on);
      // Rooms play their acts under the lock, which would keep the click away.
      return level_.input_lock.Lock(false);
    case Page::Act::BESIDE: {
      LetPlayerAct();
      if (run_->Question() || !IsAwaited(page.act_name)) return PlayAct(page.act_name, [] {});
      panel()->SetContinue(false);
      return PlayAct(page.act_name, [this] { panel()->SetContinue(true); });
    }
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

bool Conversations::IsAwaited(const std::string& act) const {
  return run_->conversation.acts.contains(act) || Speakers::IsGesture(act);
}

// What the file asks for: something that the room knows how to play, a gesture, or simply an animation.
void Conversations::PlayAct(const std::string& name, Action done) {
  if (name.empty()) return done();
  done = OnlyNow(std::move(done));
  const auto act = run_->conversation.acts.find(name);
  if (act != run_->conversation.acts.end()) return act->second(done);
  if (Speakers::IsGesture(name)) {
    level_.input_lock.CustomLock(true, GESTURE_LOCK);
    return run_->speakers.Gesture(name, [this, done] {
      level_.input_lock.CustomLock(false, GESTURE_LOCK);
      done();
    });
  }

  const auto [animation, sequence] = SplitAt(name, ' ');
  if (!level_.scene.Exists(animation)) {
    level_.engine.Complain("Nobody plays " + name + " in the conversation " + run_->conversation.name);
  }
  level_.scene.Play(animation, sequence, done);
}

// A click takes the conversation on, or brings the answers where the file says so.
void Conversations::LetPlayerAct() {
  const auto question = run_->Question();
  panel()->SetContinue(!question || run_->Now().click_brings_answers);
  if (question) OfferAnswers(*question, run_->Now().wait);
}

void Conversations::OfferAnswers(int question, std::optional<double> seconds) {
  std::vector<TalkPanel::Offer> offers;
  run_->offered = run_->course.Left(question);
  for (const int number : run_->offered) {
    const Answer& answer = run_->talk.pages[question].answers[number];
    offers.push_back({.text = answer.text.empty() ? "" : run_->AnswerKey(question, number),
                      .picture = answer.picture.empty() ? "" : run_->folder + answer.picture});
  }
  panel()->OfferAnswers(offers, seconds, OnlyNow([this] {
                          if (run_->Now().tutorial) level_.tutorial.TutorialShow(run_->Now().tutorial);
                          PlayAct(run_->Now().open_act, [] {});
                        }));
}

// --- What the player does

void Conversations::Continue() {
  if (!run_ || run_->is_turning) return;
  if (run_->Question()) return panel()->OpenAnswers();
  run_->is_turning = true;
  panel()->SetContinue(false);
  const Action go_on = [this, next = run_->course.Next(run_->page)] { Turn(next); };
  if (run_->Now().act != Page::Act::TASK) return PlayAct(run_->Now().leave_act, go_on);
  panel()->HideTask(run_->TaskObject(), go_on);
}

void Conversations::DialogCharacterSkipClick() {
  if (!run_ || run_->is_turning || !run_->course.MaySkip(run_->page)) return;
  run_->was_skipped = true;
  run_->led_to.reset();
  panel()->WithdrawAnswers();
  int next = run_->course.Next(run_->page);
  if (const int answer = run_->Now().default_answer)
    next = TakeAnswer(run_->Question().value_or(next), answer - 1).next;
  ShowPage(run_->course.SkipFrom(next));
}

void Conversations::DialogCharacterChoiceClk(int line) {
  const auto question = run_ && !run_->is_turning ? run_->Question() : std::nullopt;
  if (!question || line >= int(run_->offered.size())) return;
  const Answer& answer = TakeAnswer(*question, run_->offered[line]);
  run_->is_turning = true;
  level_.audio.StopAllVoc();
  if (!run_->Now().in_silence) level_.audio.PlayAudio("sfx", "common/audio/aud_clk_answer");

  // It goes on when the act has ended, while the answers shrink away. Only another question waits until they are gone.
  const Action go_on = [this, next = answer.next, awaited = std::make_shared<int>(2)] {
    if (--*awaited == 0) Turn(next);
  };
  PlayAct(answer.act, go_on);
  const int next = run_->led_to.value_or(answer.next);
  const bool asks = !run_->course.IsOver(next) && run_->course.QuestionOf(next);
  if (next == run_->page) {
    panel()->TakeAnswerAway(line);  // the same question wants another one
  } else {
    panel()->CloseAnswers(asks ? go_on : [] {});
    if (asks) return;
  }
  go_on();
}

// --- What is kept of it

const Answer& Conversations::TakeAnswer(int question, int number) {
  const Answer& answer = run_->course.Take(question, number);
  if (!run_->conversation.event.empty()) SaveAnswer(level_.progress, run_->conversation.event, number + 1);
  MoveTraits(answer.traits);
  run_->has_answered = true;
  return answer;
}

// A conversation that was broken off begins again, and its new answers take the place of the old ones. So the
// entry keeps how far the traits were moved, and the first new answer takes that back.
void Conversations::MoveTraits(const TraitChanges& changes) {
  const Conversation& conversation = run_->conversation;
  const std::string event = conversation.event.empty() ? "dlg_" + conversation.name : conversation.event;
  const std::string field = "moved_by_" + conversation.name + conversation.place;
  const Value* entry = level_.progress.Find(level_.progress.current, event);
  TraitChanges moved = entry ? entry->value(field, TraitChanges()) : TraitChanges();
  if (moved.empty() && changes.empty()) return;
  for (; !run_->has_answered && !moved.empty(); moved.pop_back()) {
    level_.traits.ChoiceSet({{moved.back().first, -moved.back().second}});
  }
  std::ranges::copy(level_.traits.ChoiceSet(changes), std::back_inserter(moved));
  level_.progress.Entry(event)[field] = moved;
}
