// Sets texts: measures them, and draws each once and keeps it. "[#c99a4a]word[/]" colours a part of a text;
// in a literal text it stands for itself.
#pragma once

#include <memory>
#include <string>

#include "engine/drawing/pictures.h"
#include "engine/scene/scene.h"

class Typesetter {
 public:
  Typesetter();
  ~Typesetter();

  // Just what is drawn, outline included, in field units.
  Vec Measure(const std::string& text, const Writing& writing);
  // `colour` is that of all letters without a mark. `scale` is that of the output, so that letters are sharp
  // on a large window.
  PicturePtr Draw(const std::string& text, const Writing& writing, Colour colour, double scale);

 private:
  struct Details;
  std::unique_ptr<Details> details_;
};
