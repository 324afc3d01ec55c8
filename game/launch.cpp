#include "game/launch.h"

#include <sstream>
#include <stdexcept>

#include "engine/engine.h"
#include "game/tools/hooks.h"

namespace {

// All that the game asks assets/config.txt for.
constexpr const char* SETTINGS[] = {"version",          "inventory_size",      "hint_seconds.casual",
                                    "hint_seconds.adv", "skip_seconds.casual", "skip_seconds.adv",
                                    "pages.guide",      "pages.store",         "pages.support",
                                    "pages.forum",      "facebook_url.url",    "moregames_url.",
                                    "likestore.",       "crosspromo_links.",   "server.host",
                                    EDITOR_MODE,        "bot.step_wait",       "bot.game_lock_check_max",
                                    "bot.allow_skip",   "bot.no_hint_skip",    "bot.hint_on_step",
                                    "bot.start",        "bot.clicker."};

// Editions can be had together: "collector,free".
Edition EditionCalled(const std::string& names) {
  Edition edition;
  std::istringstream words(names);
  for (std::string name; std::getline(words, name, ',');) {
    if (name == "collector")
      edition.collector = true;
    else if (name == "survey")
      edition.survey = true;
    else if (name == "free")
      edition.free_to_play = true;
    else if (name != "standard")
      throw std::runtime_error("there is no edition " + name);
  }
  return edition;
}

std::string PlatformCalled(const std::string& name) {
  if (name == "pc" || name == "mac" || name == "ios" || name == "android") return name;
  throw std::runtime_error("there is no platform " + name);
}

std::string EditorModeCalled(const std::string& name) {
  if (name == "super" || name == "sound") return name;
  throw std::runtime_error("there is no editor mode " + name);
}

}  // namespace

void Launch::Read(const std::vector<std::string>& words) {
  for (auto word = words.begin(); word != words.end(); ++word) {
    const auto value = [&] {
      if (word + 1 == words.end()) throw std::runtime_error("a word is missing after " + *word);
      return *++word;
    };
    if (*word == "--edition") {
      const bool has_tools = edition.tool_build, in_editor = edition.editor;
      edition = EditionCalled(value());
      edition.tool_build = has_tools;
      edition.editor = in_editor;
    } else if (*word == "--tools") {
      edition.tool_build = true;
    } else if (*word == "--editor") {
      edition.tool_build = edition.editor = true;
      values[EDITOR_MODE] = EditorModeCalled(value());
    } else if (*word == "--platform") {
      platform = PlatformCalled(value());
    } else if (word->starts_with("bot.") && word->find('=') != word->npos) {
      const auto equals = word->find('=');
      values[word->substr(0, equals)] = word->substr(equals + 1);
    } else if (word->starts_with("-") || !param.empty()) {
      throw std::runtime_error("unknown word: " + *word);
    } else {
      (level.empty() ? level : param) = *word;
    }
  }
}

void Launch::SetUp(Engine& engine) const {
  engine.device.edition = edition;
  engine.device.platform = platform;
  for (const auto& [name, value] : values) engine.config.Set(name, value);
  engine.config.Check(SETTINGS, [&engine](const std::string& fault) { engine.Complain(fault); });
}

void Launch::Announce(Engine& engine) const {
  std::string tags;
  if (edition.collector) tags += "COLLECTORS ";
  if (edition.survey) tags += "SURVEY ";
  if (edition.tool_build) tags += "CHEATER ";
  const std::string rule(92, '*');
  engine.Trace(rule);
  engine.Trace("Project < " + engine.strings.Get(edition.collector ? "window_title_ce" : "window_title") +
               " > version: " + engine.config.Get("version") + " ( " + (tags.empty() ? "NONE " : tags) +
               ").");
  engine.Trace(rule);
}
