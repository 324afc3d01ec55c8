/*
 * Turns text into fields of an Object and fields back into values, by way of one table of named
 * entries. SetProperty looks up an entry and runs its setter, which parses the text and throws
 * when it cannot; the throw is caught there and becomes false. GetProperty and AllProperties run
 * the getters of the same table. Nothing here tells the scene that an object has changed, so a
 * caller of SetProperty has to raise the version and drop the drawing order itself, as Scene does.
 */
#include "engine/scene/properties.h"

#include <cstdio>
#include <functional>
#include <sstream>
#include <stdexcept>

#include "engine/lines.h"

namespace {

using Numbers = std::vector<double>;

// Two numbers are a size, laid around the object's position: "40 20" gives x -20, y -10, w 40, h
// 20. Four are taken as they stand, and any other count throws.
Rect ReadRect(const std::string& text) {
  const Numbers n = ReadNumbers(text);
  if (n.size() == 2) return {-n[0] / 2, -n[1] / 2, n[0], n[1]};
  if (n.size() != 4) throw std::invalid_argument(text);
  return {n[0], n[1], n[2], n[3]};
}

// The result is a fraction of the size, with y growing downwards, so "corner" is the top left.
// Text that is none of these words has to be a point such as "0.25 1".
Vec ReadAnchor(const std::string& text) {
  if (text == "centre") return {0.5, 0.5};
  if (text == "left") return {0, 0.5};
  if (text == "right") return {1, 0.5};
  if (text == "top") return {0.5, 0};
  if (text == "bottom") return {0.5, 1};
  if (text == "corner") return {0, 0};
  return ReadPoint(text);
}

Align ReadAlign(const std::string& text) {
  if (text == "left") return Align::LEFT;
  if (text == "centre") return Align::CENTRE;
  if (text == "right") return Align::RIGHT;
  throw std::invalid_argument(text);
}

std::string Write(const Numbers& numbers) {
  std::ostringstream text;
  for (std::size_t i = 0; i < numbers.size(); ++i) text << (i ? " " : "") << numbers[i];
  return text.str();
}

// A channel is rounded to the nearest of 255 steps: 0.5 becomes 127.5 + 0.5 = 128, written as 80.
// The mask holds it to two digits, so the text fits the eight bytes, closing zero included.
std::string Write(const Colour& c) {
  char text[8];
  std::snprintf(text, sizeof text, "#%02x%02x%02x", unsigned(c.r * 255 + 0.5) & 255,
                unsigned(c.g * 255 + 0.5) & 255, unsigned(c.b * 255 + 0.5) & 255);
  return text;
}

// Uses the four-number form, which ReadRect takes back without centring it again.
Value Write(const std::optional<Rect>& rect) {
  return rect ? Value(Write(Numbers{rect->x, rect->y, rect->w, rect->h})) : Value(nullptr);
}

// The new mesh is built and checked apart from the object, so a throw leaves the old one in place.
void SetCuts(Object& o, const std::string& text) {
  const auto slash = text.find('/');
  if (slash == std::string::npos) throw std::invalid_argument(text);
  Mesh mesh{ReadNumbers(text.substr(0, slash)), ReadNumbers(text.substr(slash + 1)), {}};
  for (const Numbers& cuts : {mesh.cut_x, mesh.cut_y}) {
    // Fixed and stretched cells alternate and the outer ones are fixed, which takes an even number
    // of cuts; a single cell has two.
    if (cuts.size() < 2 || cuts.size() % 2) throw std::invalid_argument(text);
  }
  // With a first cut of 0 the last one is the picture's extent, so the points start out
  // unstretched: cuts 0 10 90 100 give -50 -40 40 50.
  mesh.Fit({mesh.cut_x.back(), mesh.cut_y.back()});
  o.mesh = std::move(mesh);
}

void SetFit(Object& o, const std::string& text) {
  // Without points there is nothing to stretch, so "cuts" has to be set before "fit".
  if (o.mesh.points.empty()) throw std::invalid_argument(text);
  o.mesh.Fit(ReadPoint(text));
}

// One row of the table. A setter must throw before it writes anything, since SetProperty promises
// an untouched object when it returns false.
struct Property {
  const char* name;
  std::function<void(Object&, const std::string&)> set;
  std::function<Value(const Object&)> get;  // none: another property says the same
};

// The member pointer is copied into both closures, so one row serves whatever object is passed in
// later.
Property Number(const char* name, double Object::*field) {
  return {name, [=](Object& o, const std::string& v) { o.*field = ReadNumber(v); },
          [=](const Object& o) { return Value(o.*field); }};
}

Property Flag(const char* name, bool Object::*field) {
  return {name, [=](Object& o, const std::string& v) { o.*field = ReadFlag(v); },
          [=](const Object& o) { return Value(o.*field); }};
}

Property Text(const char* name, std::string Object::*field) {
  return {name, [=](Object& o, const std::string& v) { o.*field = v; },
          [=](const Object& o) { return Value(o.*field); }};
}

Property Type(const char* name, double Writing::*field) {
  return {name, [=](Object& o, const std::string& v) { o.writing.*field = ReadNumber(v); },
          [=](const Object& o) { return Value(o.writing.*field); }};
}

// `index` goes unchecked into an array of five, so it must be 0 to 4.
Property Parameter(const char* name, int index) {
  return {name, [=](Object& o, const std::string& v) { o.writing.params[index] = v; },
          [=](const Object& o) { return Value(o.writing.params[index]); }};
}

// Built once, on the first call, so the pointers that Find returns stay valid. Names have to be
// unique, as Find stops at the first match.
const std::vector<Property>& Table() {
  static const std::vector<Property> table = {
      Number("x", &Object::x),
      Number("y", &Object::y),
      Number("z", &Object::z),
      {"at",
       [](Object& o, const std::string& v) {
         // Read into a local first, so that a bad value leaves both x and y alone.
         const Vec at = ReadPoint(v);
         o.x = at.x, o.y = at.y;
       },
       {}},
      {"scale",
       [](Object& o, const std::string& v) {
         const Numbers n = ReadNumbers(v);
         if (n.empty() || n.size() > 2) throw std::invalid_argument(v);
         // One number is front and back at once: "2" sets both scales to 2, while "2 3" sets 2 and
         // 3.
         o.scale_x = n.front(), o.scale_y = n.back();
       },
       {}},
      Number("scale_x", &Object::scale_x),
      Number("scale_y", &Object::scale_y),
      Number("ang", &Object::ang),
      Number("alp", &Object::alp),
      Number("sweep", &Object::sweep),
      {"colour", [](Object& o, const std::string& v) { o.colour = ReadColour(v); },
       [](const Object& o) { return Value(Write(o.colour)); }},
      Flag("visible", &Object::visible),
      Flag("active", &Object::active),
      Flag("input", &Object::input),
      Flag("candrag", &Object::candrag),
      Flag("canzoom", &Object::canzoom),
      Flag("additive", &Object::additive),
      Flag("merged", &Object::merged),
      Flag("secret", &Object::secret),
      Text("picture", &Object::picture),
      {"frame", [](Object& o, const std::string& v) { o.frame = int(ReadNumber(v)); },
       [](const Object& o) { return Value(o.frame); }},
      {"anchor", [](Object& o, const std::string& v) { o.anchor = ReadAnchor(v); },
       [](const Object& o) {
         return Value(Write(Numbers{o.anchor.x, o.anchor.y}));
       }},
      {"offset", [](Object& o, const std::string& v) { o.offset = ReadPoint(v); },
       [](const Object& o) {
         return Value(Write(Numbers{o.offset.x, o.offset.y}));
       }},
      {"area", [](Object& o, const std::string& v) { o.area = ReadRect(v); },
       [](const Object& o) { return Write(o.area); }},
      {"crop", [](Object& o, const std::string& v) { o.crop = ReadRect(v); },
       [](const Object& o) { return Write(o.crop); }},
      {"text",
       [](Object& o, const std::string& v) {
         o.writing.key = v;
         // Scene::Say prefers a literal to a key, so one left over would hide the new key.
         o.writing.literal.reset();
       },
       [](const Object& o) { return o.writing.key.empty() ? Value(nullptr) : Value(o.writing.key); }},
      {"literal", [](Object& o, const std::string& v) { o.writing.literal = v; },
       [](const Object& o) { return o.writing.literal ? Value(*o.writing.literal) : Value(nullptr); }},
      Parameter("param0", 0),
      Parameter("param1", 1),
      Parameter("param2", 2),
      Parameter("param3", 3),
      Parameter("param4", 4),
      {"font", [](Object& o, const std::string& v) { o.writing.font = v; },
       [](const Object& o) { return Value(o.writing.font); }},
      Type("size", &Writing::size),
      Type("width", &Writing::width),
      Type("spacing", &Writing::spacing),
      Type("stretch", &Writing::stretch),
      Type("outline", &Writing::outline),
      Type("shown", &Writing::shown),
      {"align", [](Object& o, const std::string& v) { o.writing.align = ReadAlign(v); },
       [](const Object& o) {
         return Value(o.writing.align == Align::LEFT    ? "left"
                      : o.writing.align == Align::RIGHT ? "right"
                                                        : "centre");
       }},
      Text("story", &Object::story),
      Text("effect", &Object::effect),
      {"cuts", SetCuts, {}},
      {"fit", SetFit, {}},
      {"frames",
       [](Object& o, const std::string& v) {
         const Vec n = ReadPoint(v);
         // The count becomes the last index: "12 0.5" stands for frames 0 to 11 in half a second.
         o.sequences[""] = {0, int(n.x) - 1, n.y};
       },
       {}},
  };
  return table;
}

const Property* Find(const std::string& name) {
  for (const Property& property : Table()) {
    if (property.name == name) return &property;
  }
  return nullptr;
}

}  // namespace

bool SetProperty(Object& object, const std::string& property, const std::string& value) {
  const Property* found = Find(property);
  if (!found) return false;
  // The std::invalid_argument thrown by the setters above is a logic_error too; exceptions of
  // other families pass on to the caller.
  try {
    found->set(object, value);
    return true;
  } catch (const std::logic_error&) {  // what the number readers throw
    return false;
  }
}

Value GetProperty(const Object& object, const std::string& property) {
  const Property* found = Find(property);
  // An entry without a getter, such as "at", reads as null just like an unknown name.
  return found && found->get ? found->get(object) : Value(nullptr);
}

Value AllProperties(const Object& object) {
  Value all = EmptyRecord();
  for (const Property& property : Table()) {
    if (!property.get) continue;
    Value value = property.get(object);
    // An unset area, crop, text or literal is null and stays out of the record. An empty key
    // written out would clear the literal of the object that the record is put onto.
    if (!value.is_null()) all[property.name] = std::move(value);
  }
  return all;
}
