// Where the pictures and sounds lie that a module names by their short names.
#pragma once

#include <string>

class Level;

// Beside the scene data of the object, unless it begins with "assets/".
std::string PicturePath(const Level& level, const std::string& object, const std::string& picture);
// As `Audio` wants it: the level's own sound of that name, or else the one that all levels share.
std::string SoundPath(const Level& level, const std::string& sound);
bool HasSound(const Level& level, const std::string& sound);
