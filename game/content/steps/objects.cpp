// The steps that change objects.
#include <algorithm>

#include "engine/engine.h"
#include "game/content/files.h"
#include "game/content/steps.h"
#include "game/interface/interface.h"
#include "game/level.h"

namespace {

constexpr double BLEND_SECONDS = 0.4, SHAKE_SECONDS = 0.05;
constexpr double BRING_SECONDS = 0.4, BROUGHT_SECONDS = 0.25;
constexpr const char* LET_GO = "_let_go";

// Gives the seconds that it takes.
using Change = std::function<double(const Cue& cue, const std::string& object)>;

Step OnObject(Name name, Here here, Change change, Mentions more = {}) {
  const std::string object(name);
  more.push_back({Mention::Kind::OBJECT, object, here});
  const auto run = [object, change = std::move(change)](const Cue& cue, Action done) {
    cue.After(cue.level.scene.Exists(object) ? change(cue, object) : 0, std::move(done));
  };
  return Step(run, std::move(more));
}

void Jump(Scene& scene, const std::string& object, Track track, const Values& value) {
  scene.Animate(object, track, {{0, value}});
  scene.StopAnimation(object, track);
}

bool Blends(const Cue& cue, const std::string& object) {
  return cue.mode == Cue::Mode::BLEND && cue.level.scene.Counts(cue.level.scene.Get(object));
}

double SetOpacity(const Cue& cue, const std::string& object, double alp) {
  Scene& scene = cue.level.scene;
  if (alp > 0) scene.Set(object, {.visible = true});
  Blends(cue, object) ? scene.Animate(object, Track::ALPHA, {{BLEND_SECONDS, alp}})
                      : Jump(scene, object, Track::ALPHA, alp);
  return 0;
}

// The item as it was held, with every piece that is in it.
std::string CopyItem(Scene& scene, const std::string& item, const std::string& suffix) {
  scene.Clone(item, suffix, Interface::TOP);
  scene.Set(item + suffix, {.input = false, .candrag = false});
  return item + suffix;
}

}  // namespace

// --- At once

Step Show(Name object, Here here) {
  return OnObject(object, here, [](const Cue& cue, const auto& name) { return SetOpacity(cue, name, 1); });
}

Step Hide(Name object, Here here) {
  return OnObject(object, here, [](const Cue& cue, const auto& name) { return SetOpacity(cue, name, 0); });
}

Step Delete(Name object, Here here) {
  return OnObject(object, here, [](const Cue& cue, const std::string& name) {
    Scene& scene = cue.level.scene;
    if (Blends(cue, name)) {
      scene.Set(name, {.input = false});
      scene.Animate(name, Track::ALPHA, {{BLEND_SECONDS, 0}}, [&scene, name] { scene.Delete(name); });
    } else {
      scene.Delete(name);
    }
    return 0;
  });
}

Step Put(Name object, const Props& props, Here here) {
  return OnObject(object, here, [props](const Cue& cue, const std::string& name) {
    Scene& scene = cue.level.scene;
    const std::pair<bool, Track> set[] = {
        {bool(props.x), Track::X},           {bool(props.y), Track::Y},
        {bool(props.ang), Track::ANGLE},     {bool(props.alp), Track::ALPHA},
        {bool(props.colour), Track::COLOUR}, {props.scale || props.scale_x || props.scale_y, Track::SCALE}};
    for (const auto& [is_set, track] : set) {
      if (is_set) scene.StopAnimation(name, track);
    }
    if (props.frame) scene.StopPlaying(name);
    scene.Set(name, props);
    return 0;
  });
}

Step Enable(Name object, Here here) { return Put(object, {.active = true, .input = true}, here); }
Step Disable(Name object, Here here) { return Put(object, {.input = false}, here); }

Step ChangePicture(Name object, Name picture, Here here) {
  const auto change = [picture = std::string(picture)](const Cue& cue, const std::string& name) {
    cue.level.scene.Set(name, {.picture = PicturePath(cue.level, name, picture)});
    return 0;
  };
  return OnObject(object, here, change,
                  {{Mention::Kind::PICTURE, std::string(picture), here, std::string(object)}});
}

// --- In time

Step Animate(Name object, Track track, std::vector<Key> keys, Here here) {
  return OnObject(object, here, [track, keys = std::move(keys)](const Cue& cue, const std::string& name) {
    if (cue.Plays() && keys.back().time > 0) {
      cue.level.scene.Animate(name, track, keys);
    } else if (track == Track::ALPHA) {
      SetOpacity(cue, name, keys.back().value.a);
    } else {
      Jump(cue.level.scene, name, track, keys.back().value);
    }
    return keys.back().time;
  });
}

Step Fade(Name object, double alp, double seconds, Here here) {
  return Animate(object, Track::ALPHA, {{seconds, alp}}, here);
}

Step FadeSoftly(Name object, double alp, double seconds, Here here) {
  return Animate(object, Track::ALPHA, {{seconds, alp, Curve::EASE_IN_OUT}}, here);
}

Step Move(Name object, Vec to, double seconds, Curve curve, Here here) {
  return Animate(object, Track::XY, {{seconds, to, curve}}, here);
}

Step Turn(Name object, double ang, double seconds, Curve curve, Here here) {
  return Animate(object, Track::ANGLE, {{seconds, ang, curve}}, here);
}

Step Scale(Name object, Values scale, double seconds, Curve curve, Here here) {
  return Animate(object, Track::SCALE, {{seconds, scale, curve}}, here);
}

Step Tint(Name object, Colour colour, double seconds, Here here) {
  return Animate(object, Track::COLOUR, {{seconds, colour}}, here);
}

Step Shake(Name object, double pixels, double seconds, Here here) {
  return OnObject(object, here, [=](const Cue& cue, const std::string& name) {
    Scene& scene = cue.level.scene;
    // One that trembles already would take a place on its way for its own.
    if (!cue.Plays() || scene.IsAnimated(name, Track::XY)) return seconds;
    const Vec home{scene.Get(name).x, scene.Get(name).y};
    const int swings = std::max(2, int(seconds / SHAKE_SECONDS));
    std::vector<Key> keys;
    for (int i = 1; i <= swings; ++i) {
      const double part = double(i) / swings;
      const Vec side{i % 2 ? 1.0 : -1.0, i % 3 ? 0.3 : -0.6};
      keys.push_back({seconds * part, home + side * (pixels * (1 - part))});
    }
    scene.Animate(name, Track::XY, std::move(keys));
    return seconds;
  });
}

Step Bring(Name item, Name object, Here here) {
  const std::string original = "inv_" + std::string(item);
  const auto change = [=](const Cue& cue, const std::string& place) {
    if (!cue.Plays()) return 0.0;
    Scene& scene = cue.level.scene;
    const Vec from = scene.FromField(Interface::TOP, cue.level.engine.input.Cursor());
    const double all = BRING_SECONDS + BROUGHT_SECONDS, scale = scene.Get(original).scale_x;
    // One that hangs or turns on a hinge is drawn beside its own position.
    const Object& there = scene.Get(place);
    const Vec size = scene.Size(place), anchor = there.anchor;
    const Vec middle = there.offset + Vec{(0.5 - anchor.x) * size.x, (0.5 - anchor.y) * size.y};
    const Vec to = scene.FromField(Interface::TOP, scene.ToField(place, middle));
    if (const std::string left = original + LET_GO; scene.Exists(left)) scene.Delete(left);
    const std::string copy = CopyItem(scene, original, "_brought");
    scene.Animate(copy, Track::XY, {{0, from}, {BRING_SECONDS, to, Curve::EASE_IN_OUT}});
    scene.Animate(copy, Track::SCALE, {{0, scale}, {BRING_SECONDS, 1.15 * scale}, {all, 0.8 * scale}});
    scene.Animate(copy, Track::ALPHA, {{BRING_SECONDS, 1}, {all, 0, Curve::EASE_IN}},
                  [&scene, copy] { scene.Delete(copy); });
    return BRING_SECONDS;  // what it does there begins while it fades
  };
  return OnObject(object, here, change, {{Mention::Kind::OBJECT, original, here}});
}

Step LetGo(Name item, Here here) {
  return OnObject("inv_" + std::string(item), here, [](const Cue& cue, const std::string& original) {
    Scene& scene = cue.level.scene;
    if (!cue.Plays() || scene.Exists(original + LET_GO)) return 0.0;
    const Vec at = scene.FromField(Interface::TOP, cue.level.engine.input.Cursor());
    const std::string copy = CopyItem(scene, original, LET_GO);
    scene.Set(copy, {.x = at.x, .y = at.y});
    scene.Animate(copy, Track::ALPHA, {{0.25, 0}}, [&scene, copy] { scene.Delete(copy); });
    return 0.0;
  });
}

Step Play(Name object, Name sequence, Here here) {
  return OnObject(object, here, [part = std::string(sequence)](const Cue& cue, const std::string& name) {
    Scene& scene = cue.level.scene;
    SetOpacity(cue, name, 1);
    if (cue.Plays()) {
      scene.Play(name, part);
      return scene.PlaySeconds(name, part);
    }
    const auto& sequences = scene.Get(name).sequences;
    scene.StopPlaying(name);
    if (sequences.contains(part)) scene.Set(name, {.frame = sequences.at(part).last});
    return 0.0;
  });
}

// --- Without an end

Step Loop(Name object, Name sequence, Here here) {
  return OnObject(object, here, [part = std::string(sequence)](const Cue& cue, const std::string& name) {
    cue.level.scene.PlayLooped(name, part);
    return 0;
  });
}

Step Loop(Name object, Track track, std::vector<Key> keys, Here here) {
  return OnObject(object, here, [track, keys = std::move(keys)](const Cue& cue, const std::string& name) {
    cue.level.scene.Loop(name, track, keys);
    return 0;
  });
}

Step Sway(Name object, Track track, Values from, Values to, double seconds, Here here) {
  return Loop(object, track,
              {{0, from}, {seconds / 2, to, Curve::EASE_IN_OUT}, {seconds, from, Curve::EASE_IN_OUT}}, here);
}

Step Stop(Name object, Here here) {
  return OnObject(object, here, [](const Cue& cue, const std::string& name) {
    cue.level.scene.StopPlaying(name);
    for (const Track track : {Track::XY, Track::SCALE, Track::ANGLE, Track::ALPHA, Track::COLOUR}) {
      cue.level.scene.StopAnimation(name, track);
    }
    return 0;
  });
}
