// Three rings turn on the monument's round door. A light is passed from the hub outwards, from socket to socket as
// they meet, and closes each of the three eyes that it reaches. The state tells which are closed.
#include <numbers>
#include <optional>

#include "game/content/gestures.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "levels/level3/rm_nearchapel/puzzles.h"

namespace {

constexpr int HUB = 0, RINGS = 3, EYES_RING = 4;  // from the inside out
constexpr int SOCKETS = 4, EYES = 3;
constexpr double TURN_SECONDS = 37.7, FADE_SECONDS = 0.3, RESET_SECONDS = 0.5;
constexpr Colour LIT = {1, 1, 1}, DARK = {0.52, 0.5, 0.6};

// Where a socket passes the light to, as its arrows show.
enum Way { UP = 1, DOWN = 2, UPDOWN = UP | DOWN };
constexpr Way WAYS[RINGS][SOCKETS] = {
    {UP, DOWN, UP, DOWN}, {DOWN, UPDOWN, DOWN, UP}, {UPDOWN, DOWN, UP, DOWN}};

constexpr const char* BOARD = "obj_strangemonument_rings";
constexpr const char* LIGHT = "spr_strangemonument_light";

struct Socket {
  int ring = HUB, number = 1;

  std::string Object() const {
    return "spr_strangemonument_add_" + std::to_string(ring) + std::to_string(number);
  }
  bool PassesTo(int other) const {
    const Way way = ring == HUB ? UP : WAYS[ring - 1][number - 1];
    return (other == ring + 1 && (way & UP)) || (other == ring - 1 && (way & DOWN));
  }
  friend bool operator==(const Socket&, const Socket&) = default;
};

std::string Eye(int eye) { return "spr_strangemonument_eye_" + std::to_string(eye + 1); }
// A skip closes them all again.
Step CloseEye(int eye) { return Animate(Eye(eye), Track::SCALE_Y, {{0, 1}, {0.6, 0}}); }

Step OpenRoundDoor() {
  const std::string door = "spr_strangemonument_door";
  return Together({Turn(door, 2, 1.6), Scale(door, 0.6, 1.6, Curve::EASE_IN),
                   Animate(door, Track::ALPHA, {{0.8, 1}, {1.6, 0}})});
}

class Rings : public Puzzle {
 public:
  explicit Rings(Place& place)
      : Puzzle(place, {.name = "energy",
                       .needs = "use_circlepart33",
                       .play = {AtLeisure({Fade(BOARD, 0, 1)})},
                       .lasting = {Delete(BOARD), Delete("spr_strangemonument_door")},
                       .opens = {PlaySound("aud_win_zz_strangemonument"), AtLeisure({OpenRoundDoor()})},
                       .quiet_skip = true}) {
    Clickable(
        Socket().Object(), [this] { MoveLight(Socket()); }, [this] { return !light_ || Takes(HUB); });
    for (const Socket socket : AllSockets()) {
      Clickable(
          socket.Object(), [=, this] { PressSocket(socket); }, [=, this] { return Takes(socket.ring); });
    }
    for (int eye = 0; eye < EYES; ++eye) {
      Clickable(
          Eye(eye), [=, this] { PressEye(eye); }, [=, this] { return Takes(EYES_RING) && !IsClosed(eye); });
    }
    StartTurning();
  }

  // Closed eyes stay closed.
  void Reset() override { MoveLight(std::nullopt, RESET_SECONDS); }
  void Skip() override {
    Reset();
    MakeMove(Solution(), {Wait(0.6), Together({CloseEye(0), CloseEye(1), CloseEye(2)})});
  }

 private:
  Value Start() const override { return {{"closed", {false, false, false}}}; }
  Value Solution() const override { return {{"closed", {true, true, true}}}; }

  static std::vector<Socket> AllSockets() {
    std::vector<Socket> sockets;
    for (int ring = 1; ring <= RINGS; ++ring) {
      for (int number = 1; number <= SOCKETS; ++number) sockets.push_back({ring, number});
    }
    return sockets;
  }

  bool IsClosed(int eye) const { return State().at("closed")[eye] == true; }
  bool Takes(int ring) const { return light_ && light_->PassesTo(ring); }

  // --- The player's moves

  // The click is heard either way.
  bool TryToReach(const std::string& object) {
    level.stage.PlayBeside({PlaySound("aud_clk_zz_strangemonument")});
    return Overlap(light_->Object(), object);
  }

  void PressSocket(Socket socket) {
    if (TryToReach(socket.Object())) MoveLight(socket);
  }

  void PressEye(int eye) {
    if (!TryToReach(Eye(eye))) return;
    Value next = State();
    next["closed"][eye] = true;
    light_.reset();
    MakeMove(next, {AtLeisure({CloseEye(eye)})});
  }

  void MoveLight(std::optional<Socket> to, double seconds = FADE_SECONDS) {
    light_ = to;
    fade_seconds_ = seconds;
    MakeMove(State());
  }

  // --- What is seen

  void StartTurning() {
    for (int ring = 1; ring <= RINGS; ++ring) {
      const double whole = (ring == 2 ? -2 : 2) * std::numbers::pi;
      scene.Loop("spr_strangemonument_circle_" + std::to_string(ring), Track::ANGLE,
                 {{0, 0}, {TURN_SECONDS, whole}});
    }
  }

  void Draw() override {
    if (!scene.Exists(BOARD)) return;
    for (const Socket socket : AllSockets()) {
      const Colour colour = socket == light_ || Takes(socket.ring) ? LIT : DARK;
      scene.Animate(socket.Object(), Track::COLOUR, {{fade_seconds_, colour}});
    }
    scene.Animate(Socket().Object(), Track::ALPHA,
                  {{FADE_SECONDS, !light_ || light_ == Socket() || Takes(HUB) ? 1.0 : 0.0}});
    scene.Attach(LIGHT, light_.value_or(Socket()).Object());
    for (int eye = 0; eye < EYES; ++eye) scene.Set(Eye(eye), {.scale_y = IsClosed(eye) ? 0 : 1});
  }

  // None while it waits in the hub for the first click. Not saved.
  std::optional<Socket> light_;
  double fade_seconds_ = FADE_SECONDS;
};

}  // namespace

Row level3::ThreeRings() { return Own<Rings>(); }
