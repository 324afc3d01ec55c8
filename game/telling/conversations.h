// Characters talk to the player, page by page, in a panel over the room. What they say, and what the player
// can answer, is written beside the room; see talk.h. The speakers' pictures lie there too, each called like
// its speaker. A room that has more to show than these gives its scene data an object "dlg_ROOM_NAME".
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/scene.h"

class DialogCharacter;
class Level;

struct Conversation {
  std::string name;         // "ghost1": the file dlg_ghost1.txt
  std::string event = {};   // keeps the number of the player's last answer, as "choice" of its "state"
  Action end = {};          // runs once, however the conversation ends, when the player has the room back
  std::string figure = {};  // the character as it stands in the room, hidden meanwhile
  std::string place = {};   // where to begin, if not with the first page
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

  // What the player does: a click on the panel, the skip button, an answer by its place in the list. A skip
  // never passes over a question or a task.
  void Continue();
  void DialogCharacterSkipClick();
  void DialogCharacterChoiceClk(int line);

 private:
  struct Run;

  void Fade(bool in, Action end);
  void End();
  void Finish();
  void ShowPage(int number);
  void PlayVoice();
  void PlayAct(Action done);
  void LetPlayerAct();
  // An action that does nothing once the conversation has moved on.
  Action OnlyNow(Action action);
  DialogCharacter* panel() const;

  Level& level_;
  std::unique_ptr<Run> run_;
  std::vector<Conversation> waiting_;
  int moment_ = 0;  // counts the pages, and the ends
};
