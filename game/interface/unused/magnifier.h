// Magnifiers: a lens that the player drags over a room, where it shows what the eye cannot see. No chapter of this
// game has one; a level that wants one adds the widget and tells it in which rooms there is something to find.
//
// The simple one finds a single spot. It is an item, inv_wondermagnifier, and out of the bar while it is in use.
//   rm_cellar_loupe                   all that only the lens shows
//   obj_cellar_use_wondermagnifier    the spot, and anm_cellar_rune, which plays over it while the lens rests there
//
// The extended one finds several signs, one by one.
//   rm_cellar_loupeext                all that only the lens shows
//   spr_cellar_loupeext_point_1       where the first sign lies, and spr_cellar_loupeext_rune_1, which comes in its place;
//                                     each has an animation of the same name, anm_...
//   clk_cellar_point_1                its event
//   obj_cellar_loupeext_anim          how the room looks once all are found
#pragma once

#include <map>
#include <string>

#include "game/interface/widget.h"

class Magnifier : public Widget {
 public:
  void Init(double z) override;

  struct Search {
    std::string event;  // until it is done there is something to find
    // All has come to light. What follows sets the event done; if it never comes so far, it begins again.
    Action found = {};
    int signs = 1;
  };
  // The room is called "cellar".
  void AddRoom(const std::string& room, Search search) { searches_[room] = std::move(search); }
  void Hide() override;

 protected:
  Magnifier(Level& level, const std::string& name);

  virtual void Taken() = 0;
  // The lens moves over a room in which there is something to find.
  virtual void Seek(const Search& search) = 0;
  virtual void Dropped() = 0;
  // What only the lens shows is not needed any more.
  virtual void PutAway(const std::string& layer) = 0;

  bool LiesOn(const std::string& object) const;
  // None where nothing is left to find.
  const Search* Unfinished() const;
  // Takes the lens out of the player's hand.
  void End(const Search& search);

  std::map<std::string, Search> searches_;
  std::string room_;  // over which the lens is; none in a scene or a mini-game

 private:
  void Take();
  void Move();
  void Drop();
  std::string Layer() const;

  const std::string view_, lens_, glass_;
  Vec home_;  // where the lens lies when nobody holds it
};

class SimpleMagnifier : public Magnifier {
 public:
  static constexpr const char* NAME = "int_loupe";
  explicit SimpleMagnifier(Level& level) : Magnifier(level, NAME) {}

 private:
  void Taken() override;
  void Seek(const Search& search) override;
  void Dropped() override;
  void PutAway(const std::string& layer) override;

  std::string Rune() const { return "anm_" + room_ + "_rune"; }
  void Darken();
};

class ExtendedMagnifier : public Magnifier {
 public:
  static constexpr const char* NAME = "int_loupeext";
  explicit ExtendedMagnifier(Level& level) : Magnifier(level, NAME) {}
  // The rooms look as they were left.
  void Load() override;

 private:
  void Taken() override;
  void Seek(const Search& search) override;
  void Dropped() override;
  void PutAway(const std::string& layer) override;

  bool IsFound(const std::string& room, int sign) const;
  void Reveal(int sign);
  // One that the lens has left too soon.
  void Darken(int sign);
  void Discover(int sign);
  void EndIfAllFound();

  bool stays_ = false;  // what the lens shows, until the room has shown what follows
};
