#include "engine/drawing/typesetter.h"

#include <pango/pangocairo.h>

#include <algorithm>
#include <array>
#include <cstring>

#include "engine/drawing/recent.h"
#include "engine/platform/strings.h"

#ifdef __SANITIZE_ADDRESS__
// Fontconfig keeps what it has read until the program ends.
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig"; }
#endif

namespace {

constexpr std::size_t PIXELS_KEPT = 1'000'000;  // in pictures of texts, before the unused ones are dropped
constexpr std::size_t SIZES_KEPT = 1000;
constexpr Colour OUTLINE{0.05, 0.06, 0.09};

// What misleads in the game's font: it joins the letters of "first" to a "firft" and those of "PRAESPERO" to "PRÆSPERO",
// and its old-style figures read as letters, "10" as "Io". Numbers borrow those of another, at the height of its capitals.
constexpr const char *DIGITS = "0123456789", *FIGURES_FONT = "DejaVu Serif";
constexpr double FIGURES_SCALE = 0.88;

template <class T>
struct Unref {
  void operator()(T* object) const { g_object_unref(object); }
};
using LayoutPtr = std::unique_ptr<PangoLayout, Unref<PangoLayout>>;

// All that decides how a text looks.
struct Look {
  std::string text, font;
  bool literal;
  Align align;
  std::array<double, 10> numbers;
  friend bool operator==(const Look&, const Look&) = default;
};

struct LookHash {
  std::size_t operator()(const Look& look) const {
    std::size_t hash = std::hash<std::string>()(look.text);
    for (const double number : look.numbers) hash = hash * 31 + std::hash<double>()(number);
    return hash;
  }
};

std::size_t LettersShown(const std::string& text, const Writing& writing) {
  return std::size_t(std::ceil(writing.shown * double(CountCharacters(text))));
}

// Without a scale only what decides the size counts.
Look LookOf(const std::string& text, const Writing& w, Colour colour = {}, double scale = 0) {
  return {text,
          w.font,
          w.literal.has_value(),
          w.align,
          {w.size, w.width, w.spacing, w.stretch, w.outline, colour.r, colour.g, colour.b, scale,
           scale > 0 ? double(LettersShown(text, w)) : 0}};
}

// "[#c99a4a]" at the place gives the colour as a number, anything else -1.
int ColourMark(const std::string& text, std::size_t at) {
  constexpr std::size_t LENGTH = 9;
  if (text.size() < at + LENGTH || text[at + 1] != '#' || text[at + LENGTH - 1] != ']') return -1;
  const std::string digits = text.substr(at + 2, 6);
  if (!std::all_of(digits.begin(), digits.end(), [](char c) { return g_ascii_isxdigit(c); })) return -1;
  return std::stoi(digits, nullptr, 16);
}

// Texts are written with plain quotation marks; what stands before one tells which way it turns.
std::string_view TurnedQuote(char quote, const std::string& before) {
  const bool opens = before.empty() || std::strchr(" \n(", before.back()) || before.ends_with("“");
  if (quote == '"') return opens ? "“" : "”";
  return opens ? "‘" : "’";
}

std::string TurnQuotes(const std::string& plain) {
  std::string text;
  for (const char c : plain) c == '"' || c == '\'' ? text += TurnedQuote(c, text) : text += c;
  return text;
}

// Takes the marks out of the text and colours what lay between them.
void SetMarkedText(PangoLayout* layout, const std::string& marked) {
  std::string text;
  PangoAttrList* colours = pango_attr_list_new();
  PangoAttribute* open = nullptr;
  const auto close = [&] {
    if (!open) return;
    open->end_index = text.size();
    pango_attr_list_insert(colours, std::exchange(open, nullptr));
  };
  for (std::size_t i = 0; i < marked.size();) {
    const int colour = marked[i] == '[' ? ColourMark(marked, i) : -1;
    if (colour >= 0) {
      close();
      open = pango_attr_foreground_new((colour >> 16) * 257, (colour >> 8 & 255) * 257, (colour & 255) * 257);
      open->start_index = text.size();
      i += 9;
    } else if (marked.compare(i, 3, "[/]") == 0) {
      close();
      i += 3;
    } else if (marked[i] == '"' || marked[i] == '\'') {
      text += TurnedQuote(marked[i++], text);
    } else {
      text += marked[i++];
    }
  }
  close();
  pango_layout_set_text(layout, text.c_str(), int(text.size()));
  pango_layout_set_attributes(layout, colours);
  pango_attr_list_unref(colours);
}

void UseClearLetters(PangoLayout* layout) {
  const std::string_view text = pango_layout_get_text(layout);
  PangoAttrList* before = pango_layout_get_attributes(layout);
  PangoAttrList* attributes = before ? pango_attr_list_copy(before) : pango_attr_list_new();
  pango_attr_list_insert(attributes, pango_attr_font_features_new("liga=0"));
  for (std::size_t from = 0, to = 0; (from = text.find_first_of(DIGITS, to)) != text.npos;) {
    to = std::min(text.find_first_not_of(DIGITS, from), text.size());
    for (PangoAttribute* one : {pango_attr_family_new(FIGURES_FONT), pango_attr_scale_new(FIGURES_SCALE)}) {
      one->start_index = from;
      one->end_index = to;
      pango_attr_list_insert(attributes, one);
    }
  }
  pango_layout_set_attributes(layout, attributes);
  pango_attr_list_unref(attributes);
}

// What the layout covers, in its own space: neither the letters' room nor a long tail of one is cut.
Rect Covered(PangoLayout* layout) {
  PangoRectangle ink, room;
  pango_layout_get_extents(layout, &ink, &room);
  const int x = std::min(ink.x, room.x), y = std::min(ink.y, room.y);
  const int right = std::max(ink.x + ink.width, room.x + room.width);
  const int bottom = std::max(ink.y + ink.height, room.y + room.height);
  const double unit = 1.0 / PANGO_SCALE;
  return {x * unit, y * unit, (right - x) * unit, (bottom - y) * unit};
}

Vec SizeOf(const Rect& covered, const Writing& writing) {
  return {covered.w * writing.stretch + 2 * writing.outline, covered.h + 2 * writing.outline};
}

Colour ColourOf(const PangoItem* item, Colour otherwise) {
  for (const GSList* at = item->analysis.extra_attrs; at; at = at->next) {
    const auto* attribute = static_cast<const PangoAttribute*>(at->data);
    if (attribute->klass->type != PANGO_ATTR_FOREGROUND) continue;
    const PangoColor& colour = reinterpret_cast<const PangoAttrColor*>(attribute)->color;
    return {colour.red / 65535.0, colour.green / 65535.0, colour.blue / 65535.0};
  }
  return otherwise;
}

// Only whole letters, also where several signs make one.
void AddLetters(cairo_t* cr, const PangoLayoutRun* run, int end) {
  PangoGlyphString* letters = pango_glyph_string_copy(run->glyphs);
  for (int i = 0; i < letters->num_glyphs; ++i) {
    if (letters->log_clusters[i] >= end) letters->glyphs[i].glyph = PANGO_GLYPH_EMPTY;
  }
  pango_cairo_glyph_string_path(cr, run->item->analysis.font, letters);
  pango_glyph_string_free(letters);
}

// Adds the letters of each piece of one colour to the path and lets `ink` draw it. They are drawn as shapes,
// not as glyphs, so that they keep their distances at every scale. Only the base lines keep to whole pixels.
// What follows the byte `end` of the text is left out.
void ForEachPiece(cairo_t* cr, PangoLayout* layout, int end,
                  const std::function<void(const PangoItem* item)>& ink) {
  PangoLayoutIter* iter = pango_layout_get_iter(layout);
  do {
    const PangoLayoutRun* run = pango_layout_iter_get_run_readonly(iter);
    if (!run) continue;  // the end of a line
    PangoRectangle room;
    pango_layout_iter_get_run_extents(iter, nullptr, &room);
    double x = double(room.x) / PANGO_SCALE, y = double(pango_layout_iter_get_baseline(iter)) / PANGO_SCALE;
    cairo_user_to_device(cr, &x, &y);
    y = std::round(y);
    cairo_device_to_user(cr, &x, &y);
    cairo_move_to(cr, x, y);
    AddLetters(cr, run, end - run->item->offset);
    ink(run->item);
    cairo_new_path(cr);
  } while (pango_layout_iter_next_run(iter));
  pango_layout_iter_free(iter);
}

}  // namespace

struct Typesetter::Details {
  std::unique_ptr<PangoFontMap, Unref<PangoFontMap>> fonts;
  std::unique_ptr<PangoContext, Unref<PangoContext>> context;
  Recent<Look, Vec, LookHash> sizes;
  Recent<Look, PicturePtr, LookHash> pictures;
  std::size_t new_sizes = 0, new_pixels = 0;

  LayoutPtr Set(const std::string& text, const Writing& writing) const;
  PicturePtr Draw(const std::string& text, const Writing& writing, Colour colour, double scale) const;
};

Typesetter::Typesetter() : details_(std::make_unique<Details>()) {
  details_->fonts.reset(pango_cairo_font_map_new_for_font_type(CAIRO_FONT_TYPE_FT));
  details_->context.reset(pango_font_map_create_context(details_->fonts.get()));
  // Without hints, and between whole pixels, a text has the same measures at every scale.
  PangoContext* context = details_->context.get();
  cairo_font_options_t* options = cairo_font_options_create();
  cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
  cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
  pango_cairo_context_set_font_options(context, options);
  cairo_font_options_destroy(options);
  pango_context_set_round_glyph_positions(context, false);
}

Typesetter::~Typesetter() = default;

Vec Typesetter::Measure(const std::string& text, const Writing& writing) {
  if (text.empty()) return {};
  const Look look = LookOf(text, writing);
  if (const Vec* size = details_->sizes.Find(look)) return *size;
  if (++details_->new_sizes > SIZES_KEPT) {
    details_->sizes.Age([](Vec) { return false; });
    details_->new_sizes = 0;
  }
  return details_->sizes.Keep(look, SizeOf(Covered(details_->Set(text, writing).get()), writing));
}

PicturePtr Typesetter::Draw(const std::string& text, const Writing& writing, Colour colour, double scale) {
  const Look look = LookOf(text, writing, colour, scale);
  if (const PicturePtr* picture = details_->pictures.Find(look)) return *picture;
  PicturePtr picture = details_->Draw(text, writing, colour, scale);
  details_->new_pixels += std::size_t(picture->width()) * picture->height();
  if (details_->new_pixels > PIXELS_KEPT) {
    details_->pictures.Age([](const PicturePtr& picture) { return picture.use_count() > 1; });
    details_->new_pixels = 0;
  }
  return details_->pictures.Keep(look, std::move(picture));
}

LayoutPtr Typesetter::Details::Set(const std::string& text, const Writing& writing) const {
  LayoutPtr layout(pango_layout_new(context.get()));
  PangoFontDescription* font = pango_font_description_from_string(writing.font.c_str());
  pango_font_description_set_absolute_size(font, writing.size * PANGO_SCALE);
  pango_layout_set_font_description(layout.get(), font);
  pango_font_description_free(font);
  if (writing.width > 0) {
    const double width = (writing.width - 2 * writing.outline) / std::max(0.01, writing.stretch);
    pango_layout_set_width(layout.get(), int(std::max(1.0, width) * PANGO_SCALE));
    pango_layout_set_wrap(layout.get(), PANGO_WRAP_WORD_CHAR);
  }
  if (writing.spacing != 1) pango_layout_set_line_spacing(layout.get(), float(writing.spacing));
  pango_layout_set_alignment(layout.get(), writing.align == Align::LEFT     ? PANGO_ALIGN_LEFT
                                           : writing.align == Align::CENTRE ? PANGO_ALIGN_CENTER
                                                                            : PANGO_ALIGN_RIGHT);
  const std::unique_ptr<char, decltype(&g_free)> valid(g_utf8_make_valid(text.data(), text.size()), g_free);
  if (writing.literal) {
    pango_layout_set_text(layout.get(), TurnQuotes(valid.get()).c_str(), -1);
  } else {
    SetMarkedText(layout.get(), valid.get());
  }
  if (writing.font == Writing().font) UseClearLetters(layout.get());
  return layout;
}

PicturePtr Typesetter::Details::Draw(const std::string& text, const Writing& writing, Colour colour,
                                     double scale) const {
  const LayoutPtr layout = Set(text, writing);
  const Rect covered = Covered(layout.get());
  const Vec size = SizeOf(covered, writing);
  cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, int(std::ceil(size.x * scale)),
                                                        int(std::ceil(size.y * scale)));
  cairo_t* cr = cairo_create(surface);
  // The fonts of this game have rough edges; finer ones cost twice the time and cannot be told from these.
  cairo_set_antialias(cr, CAIRO_ANTIALIAS_FAST);
  cairo_set_tolerance(cr, 0.2);
  cairo_scale(cr, scale, scale);
  cairo_translate(cr, writing.outline, writing.outline);
  cairo_scale(cr, writing.stretch, 1);
  cairo_translate(cr, -covered.x, -covered.y);

  const std::string letters = pango_layout_get_text(layout.get());
  const int end = int(FirstCharacters(letters, LettersShown(letters, writing)).size());
  if (writing.outline > 0) {
    cairo_set_source_rgb(cr, OUTLINE.r, OUTLINE.g, OUTLINE.b);
    cairo_set_line_width(cr, 2 * writing.outline);
    cairo_set_line_join(cr, CAIRO_LINE_JOIN_ROUND);
    ForEachPiece(cr, layout.get(), end, [&](const PangoItem*) { cairo_stroke(cr); });
  }
  ForEachPiece(cr, layout.get(), end, [&](const PangoItem* item) {
    const Colour own = ColourOf(item, colour);
    cairo_set_source_rgb(cr, own.r, own.g, own.b);
    cairo_fill(cr);
  });
  cairo_destroy(cr);
  return std::make_shared<Picture>(surface);
}
