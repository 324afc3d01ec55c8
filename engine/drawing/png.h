// Reads pictures from PNG files. Cairo could do so itself, but takes nearly twice as long.
#pragma once

#include <string>

#include "engine/drawing/pictures.h"
#include "engine/geometry.h"

// Null when the file is missing or damaged.
PicturePtr ReadPng(const std::string& file);
// Read from the file's head, without decoding it. Zero when there is no such file.
Vec ReadPngSize(const std::string& file);
