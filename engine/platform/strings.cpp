/*
 * Keeps the texts in one map, fills parameters into them, and counts and cuts UTF-8 by characters.
 * Written-out new lines become real ones on the way in, so lookups hand out what is stored. A
 * table's text wins over an offered one in either order, since loading overwrites and offering
 * only fills gaps.
 */
#include "engine/platform/strings.h"

#include <glib.h>

#include <algorithm>
#include <memory>

namespace {

std::string WithNewLines(std::string text) {
  for (std::size_t at = 0; (at = text.find("\\n", at)) != text.npos; ++at) text.replace(at, 2, "\n");
  return text;
}

// What looks like a mark for colour shows as it was typed.
std::string Plain(const std::string& typed) {
  // An invisible character without width keeps the mark from being read as one.
  constexpr const char* WORD_JOINER = "\u2060";
  std::string plain = typed;
  for (std::size_t at = 0; (at = plain.find('[', at)) != plain.npos; ++at) plain.insert(at + 1, WORD_JOINER);
  return plain;
}

bool BeginsCharacter(char byte) { return (byte & 0xC0) != 0x80; }

}  // namespace

bool Strings::Load(const std::string& path) {
  return ReadLines(folder_ + "/" + path + ".txt", on_fault, [this](const std::string& line) {
    auto [key, text] = ReadEntry(line);
    texts_[key] = WithNewLines(std::move(text));
  });
}

void Strings::Offer(const std::string& key, const std::string& text) {
  texts_.try_emplace(key, WithNewLines(text));
}

std::string Strings::Choose(std::initializer_list<std::string> keys) const {
  const auto found = std::ranges::find_if(keys, [this](const std::string& key) { return Has(key); });
  // The fallback needs at least one key in the list.
  return found == keys.end() ? *keys.begin() : *found;
}

std::string Strings::Get(const std::string& key) const {
  const auto found = texts_.find(key);
  return found == texts_.end() ? key : found->second;
}

std::string Strings::Fill(const std::string& text, const std::array<std::string, 5>& params) const {
  std::string filled;
  for (std::size_t i = 0; i < text.size(); ++i) {
    // Zero at the last character, so a lone "%" there is copied as it is. What is filled in goes
    // straight to the result and is not searched again: a player called "%1" stays "%1".
    const char next = text[i] == '%' && i + 1 < text.size() ? text[i + 1] : 0;
    if (next >= '0' && next <= '4') {
      filled += Plain(params[next - '0']);
      ++i;
    } else {
      filled += text[i];
      if (next == '%') ++i;
    }
  }
  return filled;
}

std::size_t CountCharacters(const std::string& utf8) {
  std::size_t count = 0;
  for (const char byte : utf8) count += BeginsCharacter(byte);
  return count;
}

std::string FirstCharacters(const std::string& utf8, std::size_t count) {
  std::size_t end = 0;
  // With the count used up, the loop still takes the bytes that continue the last character, so a
  // two-byte letter is never halved.
  while (end < utf8.size() && (count > 0 || !BeginsCharacter(utf8[end])))
    count -= BeginsCharacter(utf8[end++]);
  return utf8.substr(0, end);
}

std::string WithoutLastCharacter(const std::string& utf8) {
  const std::size_t count = CountCharacters(utf8);
  // For an empty text, count - 1 would wrap round to a huge number.
  return count == 0 ? std::string() : FirstCharacters(utf8, count - 1);
}

std::string UpperCase(const std::string& utf8) {
  // g_utf8_strup needs valid UTF-8, so broken bytes are replaced first.
  const std::unique_ptr<char, decltype(&g_free)> valid(g_utf8_make_valid(utf8.data(), utf8.size()), g_free);
  const std::unique_ptr<char, decltype(&g_free)> upper(g_utf8_strup(valid.get(), -1), g_free);
  return upper.get();
}
