#include "game/interface/controls/frames.h"

namespace {

double Fit(double content, double border, double min, double max, double fixed) {
  if (fixed > 0) return fixed;
  const double size = std::max(content + border, min);
  return max > 0 ? std::min(size, max) : size;
}

}  // namespace

Vec GetParamsForGrid(const FrameLook& look, Vec content) {
  return {Fit(content.x, look.border.x, look.min.x, look.max.x, look.fixed.x),
          Fit(content.y, look.border.y, look.min.y, look.max.y, look.fixed.y)};
}

void FrameGridSet(Scene& scene, const std::string& name, Vec size, const FrameLook& look, Here here) {
  size = {std::max(size.x, 2 * look.corner.x + look.mid.x), std::max(size.y, 2 * look.corner.y + look.mid.y)};
  // Whole numbers, so that the cells meet without a seam.
  const Vec half{std::floor(size.x / 2), std::floor(size.y / 2)};
  std::vector<Vec> points;
  for (const double y : {-half.y, -half.y + look.corner.y, half.y - look.corner.y, half.y}) {
    for (const double x : {-half.x, -half.x + look.corner.x, half.x - look.corner.x, half.x}) {
      points.push_back({x, y});
    }
  }
  scene.Set("grd_" + name, {.area = Rect{-size.x / 2, -size.y / 2, size.x, size.y}}, here);
  scene.SetMesh("grd_" + name, std::move(points));

  struct Mark {
    const char* place;
    double x, y;  // in half sizes
  };
  for (const Mark& mark : {Mark{"_mid", 0, 0},
                           {"_top", 0, -1},
                           {"_bot", 0, 1},
                           {"_lft", -1, 0},
                           {"_rgt", 1, 0},
                           {"_lft_top", -1, -1},
                           {"_rgt_top", 1, -1},
                           {"_lft_bot", -1, 1},
                           {"_rgt_bot", 1, 1}}) {
    const std::string point = "pnt_" + name + mark.place;
    if (scene.Exists(point)) scene.Set(point, {.x = mark.x * size.x / 2, .y = mark.y * size.y / 2});
  }
}

void FitPicture(Scene& scene, Name picture, Vec box) {
  const Vec size = scene.Size(picture);
  scene.Set(picture, {.scale = std::min(box.x / std::max(box.x, size.x), box.y / std::max(box.y, size.y))});
}
