// A mistake in scene data is told with its line, and costs no more than the object that it is in.
#include "engine/scene/scenefile.h"

#include <gmock/gmock.h>

#include <fstream>

#include "tests/engine/bare_scene.h"

using testing::ElementsAre;

namespace {

class SceneFileTest : public testing::Test, protected BareScene {
 protected:
  std::vector<std::string> Load(const std::string& content) {
    std::ofstream(folder.path() + "/scene.xml") << content;
    std::vector<std::string> places;
    file.on_mistake = [&](const std::string& place, const std::string&) { places.push_back(place); };
    scene.Clear();
    file.Load("scene.xml", Scene::LEVEL);
    return places;
  }

  SceneFile file{scene, folder.path()};
};

TEST_F(SceneFileTest, MistakesNameTheirLineAndTheRestIsLoaded) {
  const char* const MISTAKES[] = {
      R"(<spr name="bad" x="12px"/>)",
      R"(<spr name="bad" at="12"/>)",
      R"(<spr name="bad" colour="red"/>)",
      R"(<spr name="bad" size_of="3"/>)",
      R"(<spr name="bad" press="NoSuchOperation"/>)",
      R"(<spr name="first"/>)",
      R"(<spr/>)",
      R"(<sprite name="bad"/>)",
      R"(<each of="bad" step="1"><spr name="$"/></each>)",
      R"(<each of="bad" step="1 0"><spr name="$" at="here"/></each>)",
  };
  for (const std::string mistake : MISTAKES) {
    EXPECT_THAT(Load("<obj name=\"first\">\n<!-- -->\n" + mistake + "\n<obj name=\"second\"/>\n</obj>"),
                ElementsAre("scene.xml:3"))
        << mistake;
    EXPECT_EQ(scene.Parent("second"), "first") << mistake;
  }
}

TEST_F(SceneFileTest, WhatStandsBeforeABrokenPlaceIsLoaded) {
  EXPECT_THAT(Load("<obj name=\"first\">\n<obj name=\"second\">\n</spr></obj>\n<obj name=\"third\"/>"),
              ElementsAre("scene.xml:3"));
  EXPECT_EQ(scene.Parent("second"), "first");
}

TEST_F(SceneFileTest, OnePatternMakesARow) {
  EXPECT_THAT(
      Load(R"(<each of="a b c" step="10 -5"><spr name="spr_$" at="100 50"><obj name="$"/></spr></each>)"),
      testing::IsEmpty());
  EXPECT_EQ(scene.PositionIn("c"), (Vec{120, 40}));
}

}  // namespace
