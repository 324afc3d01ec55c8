// Kayla's phone takes no parts. It shows a message and the call that foretells her death, then sixteen photographs
// that she never took. Six letters in them complete the name of the place that he rings from.
#include <algorithm>
#include <optional>

#include "game/content/director.h"
#include "game/content/fittings.h"
#include "game/content/gestures.h"
#include "game/content/puzzle.h"
#include "game/interface/controls/fades.h"
#include "game/level.h"
#include "game/places/modes.h"
#include "game/places/room.h"
#include "game/player/progress.h"
#include "levels/level2/level2_inv/panels.h"

namespace {

constexpr const char *GALLERY = "obj_kaylasphone_sprites", *TALLY = "obj_kaylasphone_miniho_panel";

Step Icon(Name picture) { return ChangePicture("inv_kaylasphone", picture); }

// --- The message and its video

Step OpenChat() {
  return InOrder(
      {PlaySound("aud_clk_message_phone"),
       Together({FadeSoftly("spr_kaylasphone_chat", 1, 0.4), Move("spr_kaylasphone_chat", {0, 0}, 0.4)}),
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

// Whether the chat has been opened is not saved: the step is done with the video.
class Message : public Puzzle {
 public:
  explicit Message(Place& place)
      : Puzzle(place,
               {.name = "message",
                .event = "clk_kaylasphone",
                .lasting = {Delete("obj_kaylasphone_messages"), Show(GALLERY), Enable(GALLERY), Show(TALLY),
                            Icon("kaylasphone_photos")},
                .after = {Say("bbt_kaylasphone_see_anim_call"),
                          Meanwhile({Animate(TALLY, Track::Y, {{0, 140}, {1, 200, Curve::EASE_IN_OUT}})})},
                .buttons = false,
                .saved_as = NONE}) {
    place.Mention({OpenChat(), PlayCall()});
    AddStage(UNREAD, CHAT, "clk_chat_use", OpenChat());
    AddStage(READ, VIDEO, "clk_kaylasphone", PlayCall());
  }

 private:
  static constexpr const char *CHAT = "obj_kaylasphone_chat_use", *VIDEO = "obj_kaylasphone_clk_kaylasphone";
  enum Stage { UNREAD, READ, WATCHED };

  Value Start() const override { return UNREAD; }
  Value Solution() const override { return WATCHED; }
  std::vector<std::string> Hint() const override { return {State() == UNREAD ? CHAT : VIDEO}; }
  void Draw() override {}

  void AddStage(Stage stage, const std::string& object, const std::string& energy, const Step& play) {
    Clickable(
        object,
        [=, this] {
          if (PayForMove(energy)) MakeMove(stage + 1, {play});
        },
        [this, stage] { return State() == stage; });
  }
};

// --- The photographs. Four quadrants of four; a click enlarges first the quadrant, then the photograph.

constexpr const char *BACK = "obj_kaylasphone_previous", *RESULT = "obj_kaylasphone_dlg_friends5";
constexpr const char* FRAME = "spr_kaylasphone_zoom_big_add";
// In the order of the hints. The scene data says in which photograph each lies.
constexpr const char* LETTERS[] = {"spr_kaylasphone_letter_t", "spr_kaylasphone_letter_s",
                                   "spr_kaylasphone_letter_p", "spr_kaylasphone_letter_h",
                                   "spr_kaylasphone_letter_r", "spr_kaylasphone_letter_a"};

constexpr double ZOOM_SECONDS = 0.3;

Step FadeLetter(const std::string& letter) { return FadeSoftly(letter, 0, 0.2); }

Step SearchForIt() {
  constexpr double TYPING_SECONDS = 18 * 0.08;
  return InOrder({Put(GALLERY, {.visible = false}), Put(FRAME, {.visible = false}),
                  FadeSoftly("spr_kaylasphone_search", 1, 1),
                  Animate("txt_kaylasphone_typed_text", Track::SHOWN, {{TYPING_SECONDS, 1}}),
                  AtLeisure({FadeSoftly("obj_kaylasphone_search_result", 1, 0.7)}),
                  Icon("kaylasphone_found")});
}

// The talk that follows is the lake's, and the phone can be opened anywhere. There it begins while the phone goes, and if
// nobody is left to talk to, the road does.
Step ToTheLake() {
  const Condition is_there([](Level& level) { return level.room.GetCurrent() == "rm_nearlake"; });
  const Step begin = Do([](Level& level) { level.director.Find("rm_nearlake")->BeginWhatIsDue(); });
  return If(is_there, {Meanwhile({CloseZone()}), begin, If("dlg_friends5", {begin})}, {GoTo("rm_nearlake")});
}

// The state lists the letters that were found. The step is done when the player leaves for the place that they name.
class Photographs : public Puzzle {
 public:
  explicit Photographs(Place& place)
      : Puzzle(place, {.name = "mysteriousphoto",
                       .needs = "clk_kaylasphone",
                       .after = {ToTheLake()},
                       .buttons = false,
                       .saved_as = "letters_found"}) {
    place.Mention({in_sound_, out_sound_, win_sound_, look_it_up_});
    for (const std::string& quadrant : scene.Children(GALLERY)) {
      for (const std::string& photo : scene.Children(quadrant)) {
        OnPress(
            photo, [this, photo] { ZoomInOn(photo); }, "");
        BindFrame(photo);
      }
    }
    OnPoint(place, "spr_kaylasphone_telephone", [this](bool there) {
      if (there) scene.Set(FRAME, {.alp = 0});
    });
    for (const std::string letter : LETTERS) {
      Clickable(
          letter, [this, letter] { Take(letter); }, [this, letter] { return CanTake(letter); }, "");
    }
    OnPoint(place, BACK, [this](bool there) {
      scene.Animate("spr_kaylasphone_arrow_back_active", Track::ALPHA,
                    {{0, !there}, {0.2, there, Curve::EASE_IN_OUT}});
    });
    // Nobody has to wait before the next step back.
    const auto step_back = [this] {
      level.stage.PlayBeside({ZoomOut()});
      level.director.Refresh();
    };
    Clickable(BACK, step_back, [this] { return !enlarged_.empty(); });
    place.WhenDue(Condition([this](Level&) { return IsInPlay() && !NextLetter() && !has_result_; }),
                  [this] { LookItUp(); });
    Clickable(
        RESULT,
        [this] {
          has_left_ = true;
          MakeMove(State());
        },
        [this] { return has_result_; });
  }

 private:
  // A quadrant or a photograph, and where it goes back to.
  struct Enlarged {
    std::string name;
    Vec home;
    double scale;
  };

  Value Start() const override { return Value::array(); }
  Value Solution() const override { return LETTERS; }
  bool IsSolved() const override { return has_left_; }

  // What was found before the game was left fades as it did then.
  void PreOpen() override {
    level.progress.Entry("win_mysteriousphoto")["letters_found"] = State();
    Count(State());
    if (std::exchange(was_opened_, true)) return;
    for (const std::string letter : State()) {
      scene.Set(letter, {.alp = 1});
      level.stage.PlayBeside({FadeLetter(letter)});
    }
  }

  void Draw() override {
    int left = 0;
    for (const std::string letter : LETTERS) {
      const double found = IsFound(letter);
      scene.Set(letter, {.alp = 1 - found});
      for (const char* mark : {"_found", "_sign"}) scene.Set(letter + mark, {.alp = found, .input = false});
      left += !found;
    }
    scene.Set("txt_kaylasphone_miniho_counter", {.literal = std::to_string(left)});
  }

  // --- Letters

  bool IsFound(const std::string& letter) const { return std::ranges::count(State(), Value(letter)) > 0; }

  std::optional<std::string> NextLetter() const {
    const auto next = std::ranges::find_if(LETTERS, [this](const char* letter) { return !IsFound(letter); });
    return next == std::end(LETTERS) ? std::nullopt : std::optional<std::string>(*next);
  }

  // Only a photograph in full size gives its letter away.
  bool CanTake(const std::string& letter) const {
    return IsFullSize() && scene.Parent(letter) == enlarged_.back().name && !IsFound(letter);
  }

  void Take(const std::string& letter) {
    Value next = State();
    next.push_back(letter);
    Count(next);
    MakeMove(next, {FadeLetter(letter)});
  }

  void Count(const Value& found) {
    level.progress.Entry("win_mysteriousphoto")["counter"] = std::size(LETTERS) - found.size();
  }

  std::vector<std::string> Hint() const override {
    const auto letter = NextLetter();
    if (!letter) return {has_result_ ? RESULT : ""};
    const bool is_covered = !enlarged_.empty() && !scene.IsBelow(*letter, enlarged_.back().name);
    return {is_covered ? BACK : *letter};
  }

  // --- Zoom

  bool IsFullSize() const { return enlarged_.size() == 2; }
  // What a click on the photograph would enlarge.
  std::string CellOf(const std::string& photo) const {
    return enlarged_.empty() ? scene.Parent(photo) : photo;
  }

  void ZoomInOn(const std::string& photo) {
    const Object& cell = scene.Get(CellOf(photo));
    const bool is_on_its_way_back = scene.IsAnimated(cell.name, Track::SCALE);
    if (IsFullSize() || is_on_its_way_back) return;
    enlarged_.push_back({cell.name, {cell.x, cell.y}, cell.scale_x});
    if (IsFullSize()) scene.Set(FRAME, {.alp = 0});
    level.stage.Play(
        {in_sound_, Put(cell.name, {.z = 1}),
         Together({Scale(cell.name, 2 * cell.scale_x, ZOOM_SECONDS), Move(cell.name, {0, 0}, ZOOM_SECONDS)}),
         ShowBack(1)},
        [this] { level.director.Refresh(); });
  }

  // Counts as done as soon as it is asked for.
  Step ZoomOut() {
    const Enlarged cell = enlarged_.back();
    enlarged_.pop_back();
    return InOrder(
        {out_sound_,
         Together({Scale(cell.name, cell.scale, ZOOM_SECONDS), Move(cell.name, cell.home, ZOOM_SECONDS)}),
         Put(cell.name, {.z = 0}), ShowBack(enlarged_.empty() ? 0 : 1)});
  }

  static Step ShowBack(double alp) { return Meanwhile({FadeSoftly(BACK, alp, 0.2)}); }

  void BindFrame(const std::string& photo) {
    OnPoint(place, photo, [this, photo](bool there) {
      const bool can_enlarge = there && !IsFullSize();
      const Vec at = scene.PositionIn(CellOf(photo), scene.Parent(FRAME));
      if (can_enlarge) scene.Set(FRAME, {.x = at.x, .y = at.y, .alp = 1});
      level.modes.SetCursor(can_enlarge ? "CURSOR_LOUPE" : "CURSOR_DEFAULT");
    });
  }

  // --- The end

  void LookItUp() {
    Steps steps = {win_sound_, Meanwhile({Move(TALLY, {0, 140}, 1), Hide(TALLY)})};
    for (int i = 0; i < 2; ++i)
      steps.push_back(enlarged_.empty() ? Wait(ZOOM_SECONDS + 0.1) : InOrder({ZoomOut(), Wait(0.1)}));
    level.stage.Play({InOrder(steps), look_it_up_}, [this] {
      has_result_ = true;
      level.director.Refresh();
    });
  }

  const Step in_sound_ = PlaySound("aud_zoom_in_ho_phone"), out_sound_ = PlaySound("aud_zoom_out_ho_phone");
  const Step win_sound_ = PlaySound("aud_win_ho_phone"), look_it_up_ = SearchForIt();
  std::vector<Enlarged> enlarged_;
  bool has_result_ = false, has_left_ = false, was_opened_ = false;
};

}  // namespace

Panel level2::KaylasPhone() {
  return {.item = "kaylasphone",
          .rows = {
              Visit{.begins = {If(Not("opn_kaylasphone"),
                                  {Say("bbt_kaylasphone_open"), SetDone("opn_kaylasphone")})}},
              Own<Message>(),
              Own<Photographs>(),
              Look{{Sway("spr_kaylasphone_unread", Track::ALPHA, 1, 0.8, 1.2)}},
          }};
}
