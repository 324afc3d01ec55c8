// Three rings turn on the monument's round door. A light is passed from the hub outwards, from socket to socket as
// they meet, and closes each of the three eyes that it reaches. The state tells which are closed.
#include <array>
#include <numbers>

#include "game/content/gestures.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/player/progress.h"
#include "levels/level3/rm_nearchapel/puzzles.h"

namespace {

constexpr const char* EVENT = "win_energy";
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
  Way Passes() const { return ring == HUB ? UP : WAYS[ring - 1][number - 1]; }
};
using Sockets = std::vector<Socket>;
const Sockets JUST_HUB = {Socket()};

Sockets SocketsOf(int ring, int but = 0) {
  Sockets sockets;
  for (int number = 1; number <= SOCKETS; ++number) {
    if (number != but) sockets.push_back({ring, number});
  }
  return sockets;
}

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
                       .lasting = {Delete(BOARD), Delete("spr_strangemonument_door")},
                       .opens = {PlaySound("aud_win_zz_strangemonument"), AtLeisure({OpenRoundDoor()})},
                       .saved_as = "mmg_eyes_closed",
                       .quiet_skip = true}) {
    Clickable(
        Socket().Object(), [this] { PressHub(); }, [this] { return listens_[HUB]; });
    for (int ring = 1; ring <= RINGS; ++ring) {
      for (const Socket socket : SocketsOf(ring)) {
        scene.Set(socket.Object(), {.colour = DARK});
        Clickable(
            socket.Object(), [=, this] { PressSocket(socket); }, [=, this] { return listens_[ring]; });
      }
    }
    for (int eye = 0; eye < EYES; ++eye) {
      Clickable(
          Eye(eye), [=, this] { PressEye(eye); },
          [=, this] { return listens_[EYES_RING] && !IsClosed(eye); });
    }
    place.Watch("use_circlepart33", [this](bool is_used) {
      if (is_used) Appear();
    });
  }

  // Closed eyes stay closed.
  void Reset() override {
    PutOut([this] {
      listens_ = {true};
      Settle();
    });
    if (scene.Get(Socket().Object()).alp == 0) Shine(JUST_HUB, true);
    scene.Attach(LIGHT, Socket().Object());
  }

  void Skip() override {
    PutOut();
    level.stage.PlayBeside({Wait(0.6), Together({CloseEye(0), CloseEye(1), CloseEye(2)})}, [this] { Win(); });
  }

 private:
  Value Start() const override { return {false, false, false}; }
  Value Solution() const override { return {true, true, true}; }
  bool IsClosed(int eye) const { return State()[eye] == true; }

  void Draw() override {
    for (int eye = 0; eye < EYES; ++eye) {
      if (IsClosed(eye) && scene.Exists(Eye(eye))) scene.Set(Eye(eye), {.scale_y = 0});
    }
  }

  // They come up over a second, and only then turn and take clicks.
  void Appear() {
    if (!scene.Exists(BOARD)) return;
    const Action turn = [this] {
      for (int ring = 1; ring <= RINGS; ++ring) {
        const double whole = (ring == 2 ? -2 : 2) * std::numbers::pi;
        scene.Loop("spr_strangemonument_circle_" + std::to_string(ring), Track::ANGLE,
                   {{0, 0}, {TURN_SECONDS, whole}});
      }
    };
    if (!place.IsShown()) return turn();
    level.stage.PlayBeside({Disable(BOARD), Animate(BOARD, Track::ALPHA, {{0, 0}, {1, 1}}), Enable(BOARD)},
                           turn);
  }

  // --- The player's moves

  void PressHub() {
    Shine(SocketsOf(1), true);
    listens_[1] = true;
    listens_[HUB] = false;
    MoveTo({});
  }

  void PressSocket(Socket socket) {
    if (!TryToReach(socket.Object())) return;
    LightWayFrom(socket);
    MoveTo(socket);
  }

  // The light returns to the hub, and is carried out from there again.
  void PressEye(int eye) {
    if (!TryToReach(Eye(eye))) return;
    if (current_.Passes() == UPDOWN) Shine(SocketsOf(2), false);
    listens_ = {};
    Settle();
    level.stage.PlayBeside({CloseEye(eye)}, [=, this] {
      if (!IsInPlay()) return;
      Shine({current_}, false);
      Shine(JUST_HUB, true);
      scene.Attach(LIGHT, Socket().Object());
      listens_[HUB] = true;
      Value closed = State();
      closed[eye] = true;
      closed == Solution() ? Win() : MakeMove(closed);
    });
  }

  // The buttons stay until the rings are gone.
  void Win() {
    level.stage.PlayBeside({Fade(BOARD, 0, 1)}, [this] {
      if (IsInPlay()) MakeMove(Solution());
    });
  }

  // The click is heard either way.
  bool TryToReach(const std::string& object) {
    level.stage.PlayBeside({PlaySound("aud_clk_zz_strangemonument")});
    return Overlap(current_.Object(), object);
  }

  void MoveTo(Socket socket) {
    current_ = socket;
    scene.Attach(LIGHT, socket.Object());
    Settle();
  }

  void Settle() {
    if (!IsInPlay()) return;
    Value& entry = level.progress.Entry(EVENT);
    entry["mmg_current_circle"] = current_.ring;
    entry["mmg_current_add"] = current_.number;
    MakeMove(State());
  }

  // --- What is lit, and which rings take clicks

  // The rings to which the pressed socket leads light up and take clicks, and what the light has left goes dark.
  void LightWayFrom(Socket pressed) {
    const Socket from = current_;
    const Way way = pressed.Passes();
    const bool leaves_fork = from.ring == 2 && from.Passes() == UPDOWN;
    const Sockets others = SocketsOf(pressed.ring, pressed.number);
    listens_[pressed.ring] = false;
    listens_[EYES_RING] = pressed.ring == RINGS && (way & UP);
    if (pressed.ring == 1) {
      if (way == UP) {
        Shine(SocketsOf(2), true);
        if (scene.Get(Socket().Object()).alp == 1) Shine(JUST_HUB, false);
        listens_[2] = true;
      } else {
        if (from.ring == 2) {
          Shine({from}, false);
          Shine(JUST_HUB, true);
          listens_[2] = false;
        }
        listens_[HUB] = true;
      }
      if (leaves_fork) Shine(SocketsOf(3), false);
    } else if (pressed.ring == 2) {
      if (from.ring == 3) Shine({from}, false);
      if (way == UP) Shine({{1, from.number}}, false);
      if (way & UP) {
        Shine(SocketsOf(3), true);
        listens_[3] = true;
      }
      if (way & DOWN) {
        Shine(SocketsOf(1, way == DOWN && from.ring == 1 ? from.number : 0), true);
        listens_[1] = true;
      }
    } else {
      if (leaves_fork) {
        Shine(SocketsOf(1), false);
        listens_[1] = false;
      }
      if (way & DOWN) {
        Shine(SocketsOf(2, from.number), true);
        listens_[2] = true;
      } else {
        Shine({{2, from.number}}, false);
        listens_[2] = false;
        listens_[3] = true;
      }
    }
    Shine(others, false);
  }

  // From the other state, whatever shows: what was lit already blinks.
  void Shine(const Sockets& sockets, bool lit) {
    for (const Socket& socket : sockets) {
      if (socket.ring == HUB) {
        scene.Animate(socket.Object(), Track::ALPHA, {{0, double(!lit)}, {FADE_SECONDS, double(lit)}});
      } else {
        scene.Animate(socket.Object(), Track::COLOUR,
                      {{0, lit ? DARK : LIT}, {FADE_SECONDS, lit ? LIT : DARK}});
      }
    }
  }

  void PutOut(const Action& end = {}) {
    for (int ring = 1; ring <= RINGS; ++ring) {
      for (const Socket& socket : SocketsOf(ring)) {
        if (scene.Get(socket.Object()).colour == LIT)
          scene.Animate(socket.Object(), Track::COLOUR, {{RESET_SECONDS, DARK}}, end);
      }
    }
  }

  Socket current_;                        // which holds the light, or has last held it
  std::array<bool, 5> listens_ = {true};  // the hub, the rings and the eyes
};

}  // namespace

Row level3::ThreeRings() { return Own<Rings>(); }
