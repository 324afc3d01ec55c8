#include "levels/bar/mg_finalgame/frames.h"

#include "game/names.h"

namespace frames {
namespace {

using std::to_string;

constexpr const char *MAN = "spr_finalgame_man", *REPLICA = "txt_finalgame_replica";
// In the street, where he walks on while the player reads.
constexpr const char* WALKER = "spr_finalgame_walker";
constexpr const char *CAR = "obj_finalgame_car", *HEADLIGHTS = "spr_finalgame_headlights";
constexpr const char *SHADOW = "spr_finalgame_shadow", *LIT_HALL = "obj_finalgame_hall_lit";
constexpr const char *PATIENT = "spr_finalgame_patient", *DOCTOR = "spr_finalgame_doctor";
constexpr const char *VIEWER = "spr_finalgame_viewer", *SCREEN = "spr_finalgame_screen";
constexpr const char* DARK_ROOM = "spr_finalgame_dark_room";

constexpr Vec DOORSTEP{420, 512}, PARKED{750, 456}, IN_HALL{330, 524}, IN_STREET{190, 520};
constexpr double SIZE = 0.6;  // of the man, whose pictures are painted larger

constexpr Numbered Picture{"obj_finalgame_frame_"};

Step Line(const std::string& key) {
  return InOrder({Fade(REPLICA, 0, 0.15), Write(REPLICA, key), Fade(REPLICA, 1, 0.25)});
}

// --- The man, where he is seen from head to foot

enum Facing { LEFT = -1, RIGHT = 1 };

Step Pose(const std::string& pose, Facing facing = RIGHT, const char* man = MAN) {
  return InOrder(
      {ChangePicture(man, "man/" + pose), Put(man, {.scale_x = SIZE * int(facing), .scale_y = SIZE})});
}

Step Stands(Vec at, const std::string& pose, Colour light, const char* man = MAN) {
  return InOrder(
      {Pose(pose, RIGHT, man), Put(man, {.x = at.x, .y = at.y, .ang = 0, .alp = 1, .colour = light})});
}

Step Goes(const std::string& pose, Facing facing, Vec to, double seconds, const char* man = MAN) {
  constexpr double STRIDE = 0.4;
  return InOrder({Pose(pose, facing, man), Sway(man, Track::ANGLE, -0.02, 0.02, STRIDE),
                  Move(man, to, seconds), Stop(man), Put(man, {.x = to.x, .y = to.y, .ang = 0})});
}

// --- Before his house

Steps Knock() {
  return {Goes("walk", LEFT, {240, 496}, 0.8),
          Pose("knock", LEFT),
          Shake(MAN, 4, 0.8),
          Line("replica_knock"),
          Wait(1),
          Goes("hunched", RIGHT, DOORSTEP, 1),
          Pose("afraid")};
}

Steps Call() { return {Pose("phone"), Wait(1), Line("replica_call"), Wait(1.2), Pose("afraid")}; }

Steps Drive() {
  return {Meanwhile({Wait(0.26), Show("spr_finalgame_door")}),
          Line("replica_car"),
          Goes("walk", RIGHT, {760, 538}, 1.2),
          Together({Fade(MAN, 0, 0.3), Fade(HEADLIGHTS, 1, 0.6)}),
          Shake(CAR, 3, 0.8),
          Move(CAR, {1260, PARKED.y}, 1.6, Curve::EASE_IN),
          Wait(0.8)};
}

// --- In the doctor's hall

Step Looms(const std::string& line) {
  return Together(
      {Line(line), Animate(SHADOW, Track::SCALE,
                           {{0.4, 1.7, Curve::EASE_OUT}, {1.6, 1.7}, {2.4, 1, Curve::EASE_IN_OUT}})});
}

Steps Run() {
  return {Together({Looms("replica_run"), InOrder({Goes("run", LEFT, {130, IN_HALL.y}, 0.6), Pose("afraid"),
                                                   Wait(1), Goes("hunched", RIGHT, IN_HALL, 0.9)})}),
          Pose("afraid")};
}

Steps Broom() {
  const Step swing = InOrder({Turn(MAN, -0.12, 0.3), Turn(MAN, 0.14, 0.15)});
  return {Hide("spr_finalgame_broom"), Pose("broom"),
          Together({Looms("replica_broom"), InOrder({Repeat(3, {swing}), Turn(MAN, 0, 0.3)})}),
          Pose("afraid"), Show("spr_finalgame_broom")};
}

Steps Light() {
  return {Pose("reach"), Wait(0.26),    Show(LIT_HALL),        Put(MAN, {.colour = Colour{1, 0.96, 0.88}}),
          Wait(0.9),     Pose("offer"), Line("replica_light"), Move("spr_finalgame_moth", {424, 318}, 1.6),
          Wait(1.8)};
}

// --- The rest

Steps Walks(int option) {
  const auto go = [](const char* pose, double to, double seconds) {
    return Goes(pose, RIGHT, {to, IN_STREET.y}, seconds, WALKER);
  };
  if (option == 1) return {go("hunched", 300, 1.6)};
  if (option == 3) return {go("glad", 540, 2.2), Pose("rain", RIGHT, WALKER)};
  const Step stop = InOrder({Pose("afraid", RIGHT, WALKER), Wait(0.4)});
  return {go("walk", 270, 0.6), stop, go("walk", 350, 0.6), stop, go("walk", 430, 0.6)};
}

int EndingOf(const Choices& choices) { return choices[0] == 1 ? 1 : choices[2] == 3 ? 3 : 2; }

Step Ending(const Choices& choices) {
  const int ending = EndingOf(choices);
  // Whoever stands still has not come as far as the jetty.
  const bool is_still = ending == 2 && choices[2] == 1;
  return InOrder(
      {ChangePicture("spr_finalgame_ending", is_still ? "street-still" : "ending" + to_string(ending)),
       Write(REPLICA, ending == 1 ? "replica_end1" : "replica_frame6_" + to_string(choices[2]))});
}

Steps Start(int frame, const Choices& choices) {
  const Step line = Write(REPLICA, "replica_frame" + to_string(frame));
  switch (frame) {
    case HOUSE:
      return {line, Stands(DOORSTEP, "afraid", {0.86, 0.82, 0.86}), Hide("spr_finalgame_door"),
              Put(CAR, {.x = PARKED.x, .y = PARKED.y}), Hide(HEADLIGHTS)};
    case HALL:
      return {line, Stands(IN_HALL, "afraid", {0.55, 0.6, 0.8}), Hide(LIT_HALL),
              Put("spr_finalgame_moth", {.x = 700, .y = 230})};
    case OFFICE: return {line, ChangePicture(PATIENT, "patient"), ChangePicture(DOCTOR, "doctor")};
    case TELEVISION:
      return {line, ChangePicture(VIEWER, "viewer"), ChangePicture(SCREEN, "screen"), Show(SCREEN),
              Hide(DARK_ROOM)};
    case STREET:
      return {Write(REPLICA, "replica_frame5_" + to_string(choices[0])),
              Stands(IN_STREET, "afraid", {0.8, 0.8, 0.92}, WALKER)};
    case ENDING: return {Ending(choices)};
    // What happened hangs on no token, but what she had believed does.
    case CALL: return {Write(REPLICA, "replica_frame7_" + to_string(EndingOf(choices)))};
    default: return {line};
  }
}

}  // namespace

Step Write(const std::string& object, const std::string& key) {
  const std::string text = "str_finalgame_" + key;
  return Step(Step::Run(Put(object, {.text = text})), {{Mention::Kind::TEXT, text}});
}

Step Lay(int frame, const Choices& choices) {
  Steps steps = {Hide(MAN), Show(REPLICA),
                 Put("pfx_finalgame_rain", {.visible = frame == STREET || frame == ENDING})};
  for (int other = HOUSE; other <= CALL; ++other)
    steps.push_back(Put(Picture(other), {.visible = other == frame, .active = other == frame}));
  steps.push_back(InOrder(Start(frame, choices)));
  return InOrder(steps);
}

Step Opening(int frame, const Choices& choices) {
  switch (frame) {
    case TELEVISION: return InOrder({PlaySound("aud_finalgame_news"), Wait(2)});
    case STREET: return InOrder({PlaySound("aud_finalgame_street"), Meanwhile(Walks(choices[0]))});
    case ENDING: return PlaySound("aud_finalgame_jetty");
    case CALL: return PlaySound("aud_finalgame_ringing");
    default: return Wait(0);
  }
}

std::vector<Icon> Icons() {
  const auto action = [](Frame frame, const std::string& icon, bool is_right, const Steps& steps) {
    return Icon{frame, icon, is_right, InOrder({PlaySound("aud_finalgame_" + icon), InOrder(steps)})};
  };
  return {action(HOUSE, "knock", false, Knock()), action(HOUSE, "car", true, Drive()),
          action(HOUSE, "call", false, Call()),   action(HALL, "run", false, Run()),
          action(HALL, "light", true, Light()),   action(HALL, "broom", false, Broom())};
}

Step ManAnswers(int option) {
  return InOrder({ChangePicture(PATIENT, option == 3 ? "patient-resolved" : "patient-speaking"),
                  Line("replica1_frame3_" + to_string(option))});
}

Step DoctorAnswers(int option) {
  const Step line = Line("replica2_frame3_" + to_string(option));
  if (option > 1) return InOrder({ChangePicture(DOCTOR, "doctor-smiling"), line});
  return Together({line, InOrder({PlaySound("aud_finalgame_man_up"), Fade(PATIENT, 0, 0.2),
                                  ChangePicture(PATIENT, "patient-up"), Fade(PATIENT, 1, 0.3)})});
}

Step Watches(int option) {
  const Step line = Line("replica_frame4_" + to_string(option));
  if (option == 3) return InOrder({ChangePicture(SCREEN, "screen-weather"), line});
  if (option == 1) {
    return Together(
        {line, PlaySound("aud_finalgame_tv_off"), Fade(SCREEN, 0, 0.15), Fade(DARK_ROOM, 1, 0.6)});
  }
  return Together(
      {line, InOrder({PlaySound("aud_finalgame_switch_channel"), ChangePicture(SCREEN, "screen-football"),
                      Wait(1.2), PlaySound("aud_finalgame_hand_up"), ChangePicture(VIEWER, "viewer-cheering"),
                      Shake(VIEWER, 6, 0.6)})});
}

Step HideLine() { return Fade(REPLICA, 0, 0.15); }

}  // namespace frames
