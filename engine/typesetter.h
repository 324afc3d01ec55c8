// Sets texts: measures them, and draws each once and keeps it. "[#c99a4a]word[/]" colours a part of a text.
#pragma once

#include <memory>
#include <string>

#include "engine/pictures.h"
#include "engine/scene.h"

class Typesetter {
 public:
  // `fonts` is a folder with fonts of our own beside those of the system; it may be missing.
  explicit Typesetter(const std::string& fonts);
  ~Typesetter();

  // In field units, outline included.
  Vec Measure(const std::string& text, const Writing& writing);
  // White where the text has no colour of its own, so that the object's colour can tint it. `scale` is that of
  // the output, so that letters are sharp on a large window.
  PicturePtr Draw(const std::string& text, const Writing& writing, Colour colour, double scale);

 private:
  struct Details;
  std::unique_ptr<Details> details_;
};
