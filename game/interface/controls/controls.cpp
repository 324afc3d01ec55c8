#include "game/interface/controls/controls.h"

#include <algorithm>
#include <initializer_list>
#include <pugixml.hpp>
#include <utility>

#include "engine/engine.h"
#include "engine/scene/scenefile.h"
#include "game/interface/controls/fades.h"
#include "game/interface/controls/texts.h"
#include "game/level.h"
#include "game/names.h"
#include "game/operations.h"

namespace {

const std::string PICTURES = "assets/interface/common/";
constexpr const char *LETTERS = "#e8d6ac", *BRASS = "#dfb465";

constexpr double USUAL_TRAVEL = 165;  // of a knob

using Attributes = std::initializer_list<std::pair<const char*, std::string>>;

pugi::xml_node Add(pugi::xml_node parent, const char* kind, const std::string& name, Attributes attributes) {
  pugi::xml_node node = parent.append_child(kind);
  node.append_attribute("name") = name.c_str();
  for (const auto& [attribute, value] : attributes) node.append_attribute(attribute) = value.c_str();
  return node;
}

std::string Numbers(std::initializer_list<double> numbers) {
  std::string text;
  for (const double number : numbers) text += (text.empty() ? "" : " ") + std::to_string(number);
  return text;
}

// Takes an attribute out of the element, so that it is not passed on.
std::string Take(pugi::xml_node element, const char* attribute, const char* otherwise = "") {
  const std::string value = element.attribute(attribute).as_string(otherwise);
  element.remove_attribute(attribute);
  return value;
}

double TakeNumber(pugi::xml_node element, const char* attribute, double otherwise) {
  const double value = element.attribute(attribute).as_double(otherwise);
  element.remove_attribute(attribute);
  return value;
}

// The object that the element stands for, with the attributes that were not taken.
pugi::xml_node Outermost(pugi::xml_node element, const char* kind, const std::string& name,
                         Attributes attributes) {
  pugi::xml_node object = Add(element, kind, name, attributes);
  for (const pugi::xml_attribute attribute : element.attributes()) {
    object.remove_attribute(attribute.name());
    object.append_copy(attribute);
  }
  return object;
}

// What the scene data put inside the element lies on top of the control's own objects.
void MoveChildren(pugi::xml_node element, pugi::xml_node object) {
  while (element.first_child() != object) object.append_move(element.first_child());
}

void ExpandFrame(pugi::xml_node element) {
  const std::string name = Take(element, "name"), size = Take(element, "size"),
                    picture = Take(element, "picture", (PICTURES + "frame_window").c_str()),
                    cuts = Take(element, "cuts", "0 72 184 256 / 0 72 184 256");
  const pugi::xml_node frame =
      Outermost(element, "grd", "grd_" + name, {{"picture", picture}, {"cuts", cuts}, {"fit", size}});
  MoveChildren(element, frame);
}

void ExpandTitle(pugi::xml_node element) {
  const std::string name = Take(element, "name");
  Outermost(element, "txt", name, {{"size", "32"}, {"colour", BRASS}});
}

// What is pressed: a picture that stretches sideways, its light and its words.
void ExpandButton(pugi::xml_node element, const std::string& look, const std::string& cuts, Vec size) {
  const char* words = element.attribute("literal") ? "literal" : "text";
  const std::string name = Take(element, "name"), text = Take(element, words),
                    letters = Take(element, "size", "25"), picture = PICTURES + look;
  const double width = TakeNumber(element, "width", size.x);
  const std::string fit = Numbers({width, size.y});
  const pugi::xml_node button = Outermost(element, "obj", name,
                                          {{"area", Numbers({width, std::min(size.y, 56.0)})},
                                           {"enter", "DialogButtonMouseEnter"},
                                           {"leave", "DialogButtonMouseLeave"}});
  Add(button, "grd", "spr_" + name, {{"picture", picture}, {"cuts", cuts}, {"fit", fit}});
  Add(button, "grd", "spr_" + name + "_focus",
      {{"picture", picture + "_focus"}, {"cuts", cuts}, {"fit", fit}, {"alp", "0"}});
  Add(button, "txt", "txt_" + name, {{words, text}, {"size", letters}, {"colour", LETTERS}});
  MoveChildren(element, button);
}

void ExpandSign(pugi::xml_node element) {
  const std::string name = Take(element, "name"), picture = element.attribute("picture").value();
  const pugi::xml_node sign = Outermost(
      element, "obj", name, {{"enter", "DialogButtonMouseEnter"}, {"leave", "DialogButtonMouseLeave"}});
  Add(sign, "spr", "spr_" + name + "_focus", {{"picture", picture + "-focus"}, {"alp", "0"}});
  MoveChildren(element, sign);
}

void ExpandArrow(pugi::xml_node element) {
  const std::string name = Take(element, "name"), picture = PICTURES + Take(element, "to");
  const pugi::xml_node arrow = Outermost(
      element, "spr", name,
      {{"picture", picture}, {"enter", "DialogButtonMouseEnter"}, {"leave", "DialogButtonMouseLeave"}});
  Add(arrow, "spr", "spr_" + name + "_focus", {{"picture", picture + "_focus"}, {"alp", "0"}});
  MoveChildren(element, arrow);
}

// A box or, for one of several, a ring; `empty` is its picture without the mark.
void ExpandCheck(pugi::xml_node element, const std::string& look, const std::string& empty) {
  const std::string name = Take(element, "name"), text = Take(element, "text");
  const double width = TakeNumber(element, "width", 240);
  const pugi::xml_node check = Outermost(element, "obj", name,
                                         {{"area", Numbers({-22, -22, width, 44})},
                                          {"enter", "DialogCheckMouseEnter"},
                                          {"leave", "DialogCheckMouseLeave"}});
  Add(check, "spr", "spr_" + name + "_check", {{"picture", PICTURES + empty}});
  Add(check, "spr", "spr_" + name + "_check_focus", {{"picture", PICTURES + look + "_focus"}, {"alp", "0"}});
  Add(check, "spr", "spr_" + name + "_check_light", {{"picture", PICTURES + look + "_mark"}, {"alp", "0"}});
  Add(check, "txt", "txt_" + name,
      {{"text", text}, {"size", "22"}, {"colour", LETTERS}, {"anchor", "left"}, {"at", "32 0"}});
  MoveChildren(element, check);
}

// A line to write on; "ted_NAME" is what is typed into.
void ExpandField(pugi::xml_node element) {
  constexpr double HEIGHT = 52;
  const std::string name = Take(element, "name"), secret = Take(element, "secret", "off"),
                    fit = Numbers({TakeNumber(element, "width", 380), HEIGHT});
  const pugi::xml_node field = Outermost(element, "obj", name, {{"area", fit}});
  Add(field, "grd", "spr_" + name,
      {{"picture", PICTURES + "field"}, {"cuts", "0 24 232 256 / 0 52"}, {"fit", fit}});
  Add(field, "ted", "ted_" + name, {{"size", "28"}, {"colour", "#fff0c8"}, {"secret", secret}});
  MoveChildren(element, field);
}

void ExpandSlider(pugi::xml_node element, const std::string& name, double travel) {
  constexpr double END = 18;  // of the track, beyond the middle of the knob
  constexpr double GAP = 24;  // between the track and the texts
  const double middle = travel / 2, half = middle + END;
  const std::string text = Take(element, "text"), cuts = "0 20 232 252 / 0 20", fit = Numbers({2 * half, 20}),
                    at = Numbers({middle, 0}), enter = "DialogScrollMouseEnter " + name,
                    leave = "DialogScrollMouseLeave " + name, press = "ScrollDown " + name;
  const pugi::xml_node track = Outermost(element, "obj", name + "_scroll",
                                         {{"area", Numbers({middle - half, -22, 2 * half, 44})},
                                          {"press", press},
                                          {"enter", enter},
                                          {"leave", leave}});
  Add(track, "txt", "txt_" + name + "_header",
      {{"text", text},
       {"size", "22"},
       {"colour", LETTERS},
       {"anchor", "right"},
       {"at", Numbers({middle - half - GAP, 0})}});
  Add(track, "grd", "spr_" + name + "_scroll_track",
      {{"picture", PICTURES + "slider_track"}, {"cuts", cuts}, {"fit", fit}, {"at", at}});
  Add(track, "grd", "spr_" + name + "_scroll_back",
      {{"picture", PICTURES + "slider_fill"}, {"cuts", cuts}, {"fit", fit}, {"at", at}});
  const pugi::xml_node knob =
      Add(track, "spr", "spr_" + name + "_scroll_slider", {{"picture", PICTURES + "slider_knob"}});
  Add(knob, "spr", "spr_" + name + "_scroll_slider_focus",
      {{"picture", PICTURES + "slider_knob_focus"}, {"alp", "0"}});
  Add(track, "obj", name + "_scroll_slider",
      {{"area", "40 44"},
       {"candrag", "on"},
       {"press", press},
       {"drag", "ScrollDrag " + name},
       {"drop", "ScrollDrop " + name},
       {"enter", enter},
       {"leave", leave}});
  Add(track, "txt", "txt_" + name + "_percent",
      {{"size", "20"}, {"colour", LETTERS}, {"anchor", "left"}, {"at", Numbers({middle + half + GAP, 0})}});
  MoveChildren(element, track);
}

}  // namespace

void Controls::Init() {
  DefineElements();
  DefineOperations();
  // What is too long for the line is written smaller.
  level_.engine.input.on_typed = [&scene = level_.scene](const std::string& field) {
    constexpr double RIMS = 40;
    const std::string line = "spr_" + GetObjectName(field);
    if (scene.Exists(line)) FitText(scene, field, {scene.Size(line).x - RIMS, 0});
  };
}

void Controls::DefineElements() {
  auto& elements = level_.scene_file.expansions;
  elements["frame"] = ExpandFrame;
  elements["title"] = ExpandTitle;
  elements["button"] = [](pugi::xml_node element) {
    ExpandButton(element, "button", "0 48 208 256 / 0 72", {200, 72});
  };
  elements["key"] = [](pugi::xml_node element) {
    ExpandButton(element, "key_wide", "0 16 96 112 / 0 52", {52, 52});
  };
  elements["sign"] = ExpandSign;
  elements["arrow"] = ExpandArrow;
  elements["check"] = [](pugi::xml_node element) { ExpandCheck(element, "check", "check_off"); };
  elements["radio"] = [](pugi::xml_node element) { ExpandCheck(element, "radio", "radio"); };
  elements["field"] = ExpandField;
  elements["slider"] = [this](pugi::xml_node element) {
    const std::string name = Take(element, "name");
    const double travel = TakeNumber(element, "travel", USUAL_TRAVEL);
    sliders_[name] = std::make_unique<Slider>(level_, name, travel);
    ExpandSlider(element, name, travel);
  };
}

void Controls::DefineOperations() {
  using Call = Operations::Call;
  // A control that is not named is the one that the binding belongs to.
  const auto define = [this](const char* name, void (Controls::*operation)(const std::string&) const) {
    level_.operations.Define(name, [this, operation](const Call& call) {
      (this->*operation)(call.arguments.empty() ? call.sender : call[0]);
    });
  };
  define("DialogButtonMouseEnter", &Controls::DialogButtonMouseEnter);
  define("DialogButtonMouseLeave", &Controls::DialogButtonMouseLeave);
  define("DialogCheckMouseEnter", &Controls::DialogCheckMouseEnter);
  define("DialogCheckMouseLeave", &Controls::DialogCheckMouseLeave);
  define("DialogScrollMouseEnter", &Controls::DialogScrollMouseEnter);
  define("DialogScrollMouseLeave", &Controls::DialogScrollMouseLeave);
  level_.operations.Define("TypeInto",
                           [this](const Call& call) { level_.engine.input.Focus("ted_" + call.sender); });
  level_.operations.Define("ScrollDown", [this](const Call& call) { GetSlider(call[0]).ScrollDown(); });
  level_.operations.Define("ScrollDrag", [this](const Call& call) { GetSlider(call[0]).ScrollDrag(); });
  level_.operations.Define("ScrollDrop", [this](const Call& call) { GetSlider(call[0]).ScrollDrop(); });
}

Slider& Controls::GetSlider(const std::string& name) {
  auto& slider = sliders_[name];
  if (!slider) slider = std::make_unique<Slider>(level_, name, USUAL_TRAVEL);  // shows nowhere
  return *slider;
}

// --- Under the pointer

void Controls::Hover(bool on, const std::string& highlight, double target) const {
  level_.SetCursor(on ? "CURSOR_HAND" : "CURSOR_DEFAULT");
  Scene& scene = level_.scene;
  const Fading fading{HOVER_SECONDS, Curve::LINEAR};
  const std::string picture = "spr_" + highlight, animation = "anm_" + highlight;
  if (!scene.Exists(picture)) return;
  FadeTo(scene, picture, on ? target : 0, fading);
  // What moves is for machines that draw all effects.
  if (!scene.Exists(animation) || level_.engine.device.performance_mode != 0) return;
  if (on) scene.Play(animation, "DoAnim");
  FadeTo(scene, animation, on, fading);
}

void Controls::DialogButtonMouseEnter(const std::string& button) const { Hover(true, button + "_focus"); }
void Controls::DialogButtonMouseLeave(const std::string& button) const { Hover(false, button + "_focus"); }

void Controls::DialogCheckMouseEnter(const std::string& check) const {
  Hover(true, check + "_check_focus", 0.4);
}
void Controls::DialogCheckMouseLeave(const std::string& check) const { Hover(false, check + "_check_focus"); }

void Controls::DialogScrollMouseEnter(const std::string& slider) const {
  Hover(true, slider + "_scroll_slider_focus");
}
void Controls::DialogScrollMouseLeave(const std::string& slider) const {
  Hover(false, slider + "_scroll_slider_focus");
}
