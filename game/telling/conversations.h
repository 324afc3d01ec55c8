// Characters talk to the player, page by page, in a panel over the room. talk.h says how a conversation is
// written, and where the portraits lie.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/scene.h"
#include "game/player/traits.h"

struct Answer;
class TalkPanel;
class Level;

struct Conversation {
  std::string name;         // "ghost1": the file dlg_ghost1.txt
  std::string event = {};   // keeps the player's last answer (see answers.h); it is not set done
  Action end = {};          // runs once, however the conversation ends, when the player has the room back
  Action closing = {};      // the same, when the panel begins to go
  std::string figure = {};  // the character as it stands in the room, hidden meanwhile
  std::string place = {};   // where to begin, if not where the file says
  bool bright = false;      // the room is not darkened behind the words
  // What the room plays, by the names that the file gives. Each calls what it is handed when it has ended.
  std::map<std::string, std::function<void(Action done)>> acts = {};
};

class Conversations {
 public:
  explicit Conversations(Level& level);
  ~Conversations();

  // While one is going on, the next one waits for its end.
  void DialogCharacterStart(Conversation conversation);
  bool IsRunning() const { return run_ != nullptr; }
  // As it ends: the player did not hear it out.
  bool WasSkipped() const;
  // For an act: whether the page that is shown lets a click cut it short.
  bool LetsClickThrough() const;
  // For an act: once this page or answer is over, the conversation goes on there, whatever the file says. "end"
  // ends it.
  void LeadTo(const std::string& place);

  // What the player does: a click on the panel, the skip button, an answer by its place in the list.
  void Continue();
  void DialogCharacterSkipClick();
  void DialogCharacterChoiceClk(int line);

 private:
  struct Run;

  void Fade(bool in, Action end);
  void End();
  void Finish();
  void ShowPage(int number);
  void Turn(int next);
  void PlayVoice();
  // The player has to wait for it.
  bool IsAwaited(const std::string& act) const;
  void PlayAct(const std::string& name, Action done);
  void LetPlayerAct();
  void OfferAnswers(int question, std::optional<double> seconds);
  const Answer& TakeAnswer(int question, int number);
  void MoveTraits(const TraitChanges& changes);
  // An action that does nothing once the conversation has moved on.
  Action OnlyNow(Action action);
  TalkPanel* panel() const;

  Level& level_;
  std::unique_ptr<Run> run_;
  std::vector<Conversation> waiting_;
  int moment_ = 0;  // counts the pages, and the ends
};
