// Kayla's phone takes no parts. It shows a message and the call that foretells her death, then sixteen photographs
// that she never took. Six letters in them complete the name of the place that he rings from.
#include <algorithm>
#include <optional>

#include "game/content/director.h"
#include "game/help/hints.h"
#include "game/level.h"
#include "game/phone/energy_gate.h"
#include "game/places/room.h"
#include "game/player/modes.h"
#include "game/player/progress.h"
#include "levels/level2/level2_inv/panels.h"

namespace {

constexpr const char *SEEN = "clk_kaylasphone", *WON = "win_mysteriousphoto";
constexpr const char *GALLERY = "obj_kaylasphone_sprites", *TALLY = "obj_kaylasphone_miniho_panel";

Step Icon(Name picture) { return ChangePicture("inv_kaylasphone", picture); }

// --- The message and its video

Step OpenChat() {
  return InOrder({PlaySound("aud_clk_message_phone"),
                  Together({Fade("spr_kaylasphone_chat", 1, 0.4), Move("spr_kaylasphone_chat", {0, 0}, 0.4)}),
                  Delete("spr_kaylasphone_unread"), Fade("spr_kaylasphone_question", 1, 0.3), Wait(0.3),
                  Fade("spr_kaylasphone_video", 1, 0.3), Icon("kaylasphone_video")});
}

Step PlayCall() {
  constexpr Name OMEN = "spr_kaylasphone_omen", FACE = "spr_kaylasphone_face",
                 CALL = "spr_kaylasphone_death_call";
  return InOrder({PlaySound("aud_clk_video_phone"), Show(CALL), Shake("spr_kaylasphone_telephone", 4, 0.7),
                  Together({Fade(OMEN, 1, 0.15), Scale(OMEN, 1.2, 1.5, Curve::EASE_IN)}), Show(FACE),
                  Scale(FACE, 1.3, 0.42, Curve::EASE_OUT)});
}

// That the chat has been opened is not saved: the step is done with the video.
class Message : public Actor {
 public:
  explicit Message(Place& place) : Actor(place) {
    const Condition unseen = place.Add({.event = SEEN,
                                        .lasting = {Delete("obj_kaylasphone_messages"), Show(GALLERY),
                                                    Enable(GALLERY), Show(TALLY), Icon("kaylasphone_photos")},
                                        .hint = HintRecord{.use_place = CHAT}});
    place.Mention({chat_, call_, after_});
    place.Claim(
        CHAT, {unseen, Condition([this](Level&) { return !is_read_; })}, [this] { Read(); }, "CURSOR_HAND");
    place.Claim(
        VIDEO, {unseen, Condition([this](Level&) { return is_read_; })}, [this] { Watch(); }, "CURSOR_HAND");
  }

 private:
  static constexpr const char *CHAT = "obj_kaylasphone_chat_use", *VIDEO = "obj_kaylasphone_clk_kaylasphone";

  void Read() {
    if (!level.energy.CheckEnergy("clk_chat_use")) return;
    level.stage.Play({chat_}, [this] {
      is_read_ = true;
      level.hints.Find(SEEN)->use_place = VIDEO;
      level.director.Refresh();
    });
  }

  void Watch() {
    if (!level.energy.CheckEnergy(SEEN)) return;
    level.stage.Play({call_}, [this] {
      level.director.Finish(SEEN);
      level.stage.Play({after_});
    });
  }

  const Step chat_ = OpenChat(), call_ = PlayCall();
  const Step after_ = InOrder({Say("bbt_kaylasphone_see_anim_call"),
                               Meanwhile({Animate(TALLY, Track::Y, {{0, 110}, {1, 196, Curve::EASE_OUT}})})});
  bool is_read_ = false;
};

// --- The photographs. Four quadrants of four; a click enlarges first the quadrant, then the photograph.

constexpr const char *BACK = "obj_kaylasphone_previous", *RESULT = "obj_kaylasphone_dlg_friends5";
constexpr const char* FRAME = "spr_kaylasphone_zoom_big_add";
// In the order of the hints. The scene data says in which photograph each lies.
constexpr const char* LETTERS[] = {"spr_kaylasphone_letter_t", "spr_kaylasphone_letter_s",
                                   "spr_kaylasphone_letter_p", "spr_kaylasphone_letter_h",
                                   "spr_kaylasphone_letter_r", "spr_kaylasphone_letter_a"};

Step LookItUp() {
  constexpr double TYPING_SECONDS = 18 * 0.08;
  return InOrder({Disable(GALLERY),
                  Together({Move(TALLY, {0, 110}, 1), Fade("spr_kaylasphone_search", 1, 1)}), Hide(TALLY),
                  PlaySound("aud_type_phone"),
                  Animate("txt_kaylasphone_typed_text", Track::SHOWN, {{TYPING_SECONDS, 1}}),
                  Fade("obj_kaylasphone_search_result", 1, 0.7), Icon("kaylasphone_found")});
}

// The talk that follows is the lake's, and the phone can be opened anywhere.
Step ToTheLake() {
  const Condition is_there([](Level& level) { return level.room.GetCurrent() == "rm_nearlake"; });
  return If(is_there, {CloseZone()}, {GoTo("rm_nearlake")});
}

class Photographs : public Actor {
 public:
  explicit Photographs(Place& place) : Actor(place) {
    const Condition unsolved =
        place.Add({.event = WON, .needs = SEEN, .hint = HintRecord{.type = HintRecord::Type::WIN}});
    const auto when = [unsolved](std::function<bool()> test) {
      return Condition{unsolved, Condition([test](Level&) { return test(); })};
    };
    place.Mention({in_sound_, out_sound_, letter_sound_, win_sound_, look_it_up_, leave_});

    for (const std::string& quadrant : scene.Children(GALLERY)) {
      for (const std::string& photo : scene.Children(quadrant)) {
        BindFrame(photo);
        OnPress(photo, [this, photo] { ZoomInOn(photo); });
      }
    }
    for (const std::string letter : LETTERS) {
      place.Claim(
          letter, when([this, letter] { return LetterInSight() == letter; }),
          [this, letter] { Take(letter); }, "");
    }
    BindLight();
    place.Claim(
        BACK, when([this] { return !enlarged_.empty(); }), [this] { Play(ZoomOut()); }, "");
    place.WhenDue(when([this] { return !NextLetter() && !has_result_; }), [this] { Win(); });
    place.Claim(
        RESULT, when([this] { return has_result_; }), [this] { Leave(); }, "CURSOR_HAND");
  }

 private:
  static constexpr double ZOOM_SECONDS = 0.3;

  // A quadrant or a photograph, and where it goes back to.
  struct Enlarged {
    std::string name;
    Vec home;
    double scale;
  };

  void Refresh() override {
    int left = 0;
    for (const std::string letter : LETTERS) {
      const double found = IsFound(letter);
      scene.Set(letter, {.alp = 1 - found});
      for (const char* mark : {"_found", "_sign"}) scene.Set(letter + mark, {.alp = found, .input = false});
      left += !found;
    }
    scene.Set("txt_kaylasphone_miniho_counter", {.literal = std::to_string(left)});
    if (HintRecord* hint = level.hints.Find(WON)) hint->use_place = NextToClick();
  }

  void Play(const Step& step) {
    level.stage.Play({step}, [this] { level.director.Refresh(); });
  }

  // --- Letters

  bool IsFound(const std::string& letter) const {
    const Value* entry = level.progress.Find(level.progress.current, WON);
    return entry && entry->contains("letters_found") &&
           std::ranges::count(entry->at("letters_found"), Value(letter)) > 0;
  }

  std::optional<std::string> NextLetter() const {
    const auto next = std::ranges::find_if(LETTERS, [this](const char* letter) { return !IsFound(letter); });
    return next == std::end(LETTERS) ? std::nullopt : std::optional<std::string>(*next);
  }

  // The one that the photograph on the screen still has; empty for none.
  std::string LetterInSight() const {
    for (const char* letter : LETTERS) {
      if (IsFullSize() && scene.Parent(letter) == enlarged_.back().name && !IsFound(letter)) return letter;
    }
    return "";
  }

  void Take(const std::string& letter) {
    const Step fade =
        Together({Fade(letter, 0, 0.2), Fade(letter + "_found", 1, 0.2), Fade(letter + "_sign", 1, 0.2)});
    level.stage.Play({letter_sound_, fade}, [this, letter] {
      Value& entry = level.progress.Entry(WON);
      entry["letters_found"].push_back(letter);
      entry["counter"] = std::size(LETTERS) - entry["letters_found"].size();
      level.director.Refresh();
    });
  }

  std::string NextToClick() const {
    const auto letter = NextLetter();
    if (!letter) return has_result_ ? RESULT : "";
    if (const std::string near = LetterInSight(); !near.empty()) return near;
    const std::string photo = scene.Parent(*letter);
    return enlarged_.empty() || enlarged_.back().name == scene.Parent(photo) ? photo : BACK;
  }

  // --- Zoom

  bool IsFullSize() const { return enlarged_.size() == 2; }
  // What a click on the photograph would enlarge.
  std::string CellOf(const std::string& photo) const {
    return enlarged_.empty() ? scene.Parent(photo) : photo;
  }

  void ZoomInOn(const std::string& photo) {
    if (IsFullSize()) return;
    const Object& cell = scene.Get(CellOf(photo));
    enlarged_.push_back({cell.name, {cell.x, cell.y}, cell.scale_x});
    Play(InOrder({in_sound_, Hide(FRAME), Put(cell.name, {.z = 1}),
                  Together({Scale(cell.name, 2 * cell.scale_x, ZOOM_SECONDS),
                            Move(cell.name, {0, 0}, ZOOM_SECONDS), Fade(BACK, 1, ZOOM_SECONDS)})}));
  }

  // Counts as done as soon as it is asked for.
  Step ZoomOut() {
    const Enlarged cell = enlarged_.back();
    enlarged_.pop_back();
    return InOrder(
        {out_sound_,
         Together({Scale(cell.name, cell.scale, ZOOM_SECONDS), Move(cell.name, cell.home, ZOOM_SECONDS),
                   Fade(BACK, enlarged_.empty() ? 0 : 1, ZOOM_SECONDS)}),
         Put(cell.name, {.z = 0})});
  }

  void BindFrame(const std::string& photo) {
    scene.Bind(photo, On::ENTER, [this, photo] {
      if (IsFullSize()) return;
      const Vec at = scene.PositionIn(CellOf(photo), scene.Parent(FRAME));
      scene.Set(FRAME, {.x = at.x, .y = at.y, .alp = 1});
      level.modes.SetCursor("CURSOR_LOUPE");
    });
    scene.Bind(photo, On::LEAVE, [this] {
      scene.Set(FRAME, {.alp = 0});
      level.modes.SetCursor("CURSOR_DEFAULT");
    });
  }

  void BindLight() {
    for (const bool on : {true, false}) {
      scene.Bind(BACK, on ? On::ENTER : On::LEAVE, [this, on] {
        level.modes.SetCursor(on ? "CURSOR_HAND" : "CURSOR_DEFAULT");
        scene.Animate("spr_kaylasphone_arrow_back_active", Track::ALPHA, {{0.2, on ? 1 : 0}});
      });
    }
  }

  // --- The end

  void Win() {
    Steps steps = {win_sound_};
    while (!enlarged_.empty()) steps.push_back(InOrder({ZoomOut(), Wait(0.1)}));
    has_result_ = true;
    Play(InOrder({InOrder(steps), look_it_up_}));
  }

  void Leave() {
    level.director.Finish(WON);
    level.stage.Play({leave_});
  }

  const Step in_sound_ = PlaySound("aud_zoom_in_ho_phone"), out_sound_ = PlaySound("aud_zoom_out_ho_phone");
  const Step letter_sound_ = PlaySound("aud_letter_phone"), win_sound_ = PlaySound("aud_win_ho_phone");
  const Step look_it_up_ = LookItUp(), leave_ = ToTheLake();
  std::vector<Enlarged> enlarged_;
  bool has_result_ = false;
};

}  // namespace

Panel level2::KaylasPhone() {
  return {.item = "kaylasphone",
          .rows = {
              Due{.event = "opn_kaylasphone", .play = {Say("bbt_kaylasphone_open")}},
              Own<Message>(),
              Own<Photographs>(),
              Look{{Sway("spr_kaylasphone_unread", Track::ALPHA, 1, 0.8, 1.2)}},
          }};
}
