// Turns a relief into SVG text, for rock, rubble and carved stone: heights go in, flat shapes of a few tones come out,
// lit like one thing, with cast shadows. Like camera.py it is for a script that is thrown away afterwards.
//
//   #include "look/relief.h"                                  // g++ -O2 -I. try.cpp && ./a.out > rock.txt
//   int main() {
//     Relief rock(-171, 0, 1366, 768);                        // the picture's frame
//     rock.Raise([](double x, double y) {                     // how far it stands out towards us, in pixels
//       return x < 600 ? Relief::NONE : 40 * Bump((y - 90) / 20) + Cracked(x, y, 54, 104, 15, 1);
//     });
//     for (int i = 0; i < 9; ++i) rock.Raise(Boulder(620 + 60 * i, 700, 40, 30, i));
//     std::puts(rock.Tones(rock.Lit({-.7, -.5, .5}), {{-1, "#15142a"}, {.2, "#312f50"}, {.4, "#646480"}, {.7, "#aca8b0"}}).c_str());
//     std::puts(rock.Tones(rock.Glow({862, 372, 215}, 200), {{.11, "#08222c"}, {.3, "#165862"}}).c_str());  // in d-air
//   }
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

using Height = std::function<double(double x, double y)>;

struct Ray {
  double x, y, z;
};  // x to the right, y down, z towards us
inline double Dot(Ray a, Ray b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline Ray Unit(Ray a) {
  const double l = std::sqrt(Dot(a, a)) + 1e-9;
  return {a.x / l, a.y / l, a.z / l};
}

inline double Bump(double t) { return std::exp(-t * t); }

// Between 0 and 1, always the same for the same numbers.
inline double Chance(int a, int b, int c) {
  uint32_t h = a * 374761393u + b * 668265263u + c * 2147483647u;
  h = (h ^ (h >> 13)) * 1274126177u;
  h = (h ^ (h >> 16)) * 2246822519u;
  return (h ^ (h >> 15)) / 4294967296.0;
}

// Smooth unevenness, about -0.9 to 0.9; stretch it by dividing x and y.
inline double Rough(double x, double y, int seed, int octaves = 4) {
  double sum = 0, weight = 1;
  for (int k = 0; k < octaves; ++k, weight /= 2, x *= 2.03, y *= 2.03) {
    const int i = std::floor(x), j = std::floor(y), s = seed + k;
    double u = x - i, v = y - j;
    u = u * u * (3 - 2 * u);
    v = v * v * (3 - 2 * v);
    sum += weight * ((Chance(i, j, s) * (1 - u) + Chance(i + 1, j, s) * u) * (1 - v) +
                     (Chance(i, j + 1, s) * (1 - u) + Chance(i + 1, j + 1, s) * u) * v - .5);
  }
  return sum;
}

// A wall broken into slabs of about that size, each tilted its own way, with cracks between some of them.
inline double Cracked(double x, double y, double width, double height, double step, int seed) {
  const double u = x + 16 * Rough(x / 60, y / 60, seed + 50, 3),
               v = y + 22 * Rough(x / 60, y / 60, seed + 70, 3);
  const int column = std::floor(u / width), row = std::floor(v / height);
  double nearest = 1e9, second = 1e9, z = 0;
  for (int j = row - 1; j <= row + 1; ++j) {
    for (int i = column - 1; i <= column + 1; ++i) {
      const double a = u - (i + .15 + .7 * Chance(i, j, seed)) * width,
                   b = v - (j + .15 + .7 * Chance(i, j, seed + 1)) * height;
      const double d = std::hypot(a / width, b / height);
      if (d < nearest) {
        second = nearest;
        nearest = d;
        z = (2 * Chance(i, j, seed + 2) - 1) * step +
            .42 * (a * (2 * Chance(i, j, seed + 3) - 1) + b * (2 * Chance(i, j, seed + 4) - 1));
      } else {
        second = std::min(second, d);
      }
    }
  }
  const double open = std::clamp(3 * Rough(x / 46, y / 60, seed + 90, 2) + .4, 0., 1.);
  return z - .5 * step * open * Bump((second - nearest) / .05);
}

class Relief {
 public:
  static constexpr double NONE = -999;
  using Field = std::vector<float>;

  Relief(int left, int top, int width, int height)
      : left_(left), top_(top), w_(width), h_(height), z_(width * height, NONE) {}

  // What is raised later covers what was there, as the nearer stone does.
  void Raise(const Height& height) {
    for (int k = 0; k < w_ * h_; ++k) {
      const double z = height(left_ + k % w_, top_ + k / w_);
      if (z > NONE) z_[k] = z;
    }
  }

  // By a far light, which lies where the ray points to; hollows are darker. About 0.1 to 1.
  Field Lit(Ray light) const {
    light = Unit(light);
    const double level = std::hypot(light.x, light.y);
    return Each([&](int i, int j, double z, Ray face) {
      bool shaded = false;
      for (double t = 2.5; t < 130 && !shaded; t += 1.8) {
        shaded = At(i + light.x / level * t, j + light.y / level * t) > z + 1.5 + t * light.z / level;
      }
      double around = 0;
      for (int a = 0; a < 8; ++a)
        around += std::max(z - 40, At(i + 12 * std::cos(a * .785), j + 12 * std::sin(a * .785))) / 8;
      return .16 + .86 * std::max(0., Dot(face, light)) * (shaded ? .12 : 1) +
             std::clamp((z - around) * .01, -.26, .1);
    });
  }

  // By a lamp at a place of the picture, z pixels before it.
  Field Glow(Ray lamp, double reach) const {
    return Each([&](int i, int j, double z, Ray face) {
      const Ray way{lamp.x - left_ - i, lamp.y - top_ - j, lamp.z - z}, to = Unit(way);
      const double far = std::sqrt(Dot(way, way));
      for (double t = 3; t < far; t += 3) {
        if (At(i + to.x * t, j + to.y * t) > z + 2 + to.z * t) return 0.;
      }
      return std::max(0., Dot(face, to)) * std::pow(reach / (far + .2 * reach), 1.9);
    });
  }

  // Each tone covers all that is at least so bright; the first, from -1, is the outline. Smaller specks are left out.
  std::string Tones(const Field& light, const std::vector<std::pair<double, std::string>>& tones,
                    double specks = 14) const {
    std::string out = "<g transform=\"scale(.5)\" fill-rule=\"evenodd\">";
    for (const auto& [from, colour] : tones)
      out += "<path fill=\"" + colour + "\" d=\"" + Trace(light, from, specks) + "\"/>";
    return out + "</g>";
  }

 private:
  using Edge = std::pair<int, int>;
  using Spot = std::pair<double, double>;

  double At(int i, int j) const { return i < 0 || j < 0 || i >= w_ || j >= h_ ? NONE : z_[j * w_ + i]; }

  Field Each(const std::function<double(int, int, double, Ray)>& light) const {
    Field out(w_ * h_, -2);
    for (int k = 0; k < w_ * h_; ++k) {
      const int i = k % w_, j = k / w_;
      const double z = z_[k];
      if (z <= NONE) continue;
      const auto beside = [&](int a, int b) { return std::max(At(a, b), z - 12); };
      out[k] = light(
          i, j, z,
          Unit({(beside(i - 1, j) - beside(i + 1, j)) / 2, (beside(i, j - 1) - beside(i, j + 1)) / 2, 1}));
    }
    return out;
  }

  // Round all that is at least so bright, in half pixels
  std::string Trace(const Field& light, double from, double specks) const {
    std::map<Edge, std::vector<Edge>> next;
    std::map<Edge, Spot> where;
    const auto value = [&](int i, int j) {
      return i < 0 || j < 0 || i >= w_ || j >= h_ ? -1e3 : double(light[j * w_ + i]);
    };
    const auto cross = [&](int i, int j, bool down) {
      const double a = value(i, j), b = down ? value(i, j + 1) : value(i + 1, j),
                   k = std::clamp((from - a) / (b - a), 0., 1.);
      const Edge edge{2 * i + down, j};
      where[edge] = {i + (down ? 0 : k), j + (down ? k : 0)};
      return edge;
    };
    for (int j = -1; j < h_; ++j) {
      for (int i = -1; i < w_; ++i) {
        // Its corners clockwise, and the sides between them
        const bool in[] = {value(i, j) >= from, value(i + 1, j) >= from, value(i + 1, j + 1) >= from,
                           value(i, j + 1) >= from};
        const auto side = [&](int s) {
          return s == 0   ? cross(i, j, false)
                 : s == 1 ? cross(i + 1, j, true)
                 : s == 2 ? cross(i, j + 1, false)
                          : cross(i, j, true);
        };
        for (int s = 0; s < 4; ++s) {
          if (in[s] || !in[(s + 1) % 4])
            continue;  // the outline comes in where it gets bright, and leaves at the next dark
          int leave = (s + 1) % 4;
          while (in[(leave + 1) % 4]) leave = (leave + 1) % 4;
          next[side(s)].push_back(side(leave));
        }
      }
    }
    std::string out;
    while (!next.empty()) {
      std::vector<Spot> line;
      for (auto it = next.begin(); it != next.end();) {
        line.push_back(where[it->first]);
        const Edge to = it->second.back();
        it->second.pop_back();
        if (it->second.empty()) next.erase(it);
        it = next.find(to);
      }
      double area = 0;
      for (size_t k = 0; k < line.size(); ++k) {
        const auto &a = line[k], &b = line[(k + 1) % line.size()];
        area += (a.first * b.second - a.second * b.first) / 2;
      }
      if (std::fabs(area) >= specks) out += Simplified(line);
    }
    return out;
  }

  std::string Simplified(std::vector<Spot> line) const {
    line.push_back(line[0]);
    std::vector<bool> kept(line.size(), false);
    const std::function<void(size_t, size_t)> keep = [&](size_t a, size_t b) {
      const double x = line[b].first - line[a].first, y = line[b].second - line[a].second,
                   length = std::hypot(x, y);
      double most = .55;
      size_t corner = 0;
      for (size_t k = a + 1; k < b; ++k) {
        const double u = line[k].first - line[a].first, v = line[k].second - line[a].second;
        const double off = length < 1e-6 ? std::hypot(u, v) : std::fabs(u * y - v * x) / length;
        if (off > most) most = off, corner = k;
      }
      if (!corner) return;
      kept[corner] = true;
      keep(a, corner);
      keep(corner, b);
    };
    keep(0, line.size() - 1);
    long x = std::lround(2 * (line[0].first + left_)), y = std::lround(2 * (line[0].second + top_));
    std::string out = "M" + std::to_string(x) + " " + std::to_string(y) + "l";
    for (size_t k = 1; k < line.size(); ++k) {
      if (!kept[k]) continue;
      const long a = std::lround(2 * (line[k].first + left_)), b = std::lround(2 * (line[k].second + top_));
      out += std::to_string(a - x) + " " + std::to_string(b - y) + " ";
      x = a;
      y = b;
    }
    out.back() = 'Z';
    return out;
  }

  int left_, top_, w_, h_;
  Field z_;
};

// A hewn stone about x y. More facets make it rounder.
inline Height Boulder(double x, double y, double rx, double ry, int seed, int facets = 13) {
  struct Facet {
    Ray face;
    double off;
  };
  std::vector<Facet> cut{{Unit({.3 * Chance(0, 1, seed) - .15, -.3, 1}), .86}};
  for (int k = 0; k < facets; ++k) {
    const double turn = 18.85 * (k + .8 * Chance(k, 2, seed)) / facets,
                 z = (k % 3) * .32 + .08 + .2 * Chance(k, 3, seed);
    const double r = std::sqrt(1 - z * z);
    cut.push_back({{r * std::cos(turn), r * std::sin(turn), z}, .82 + .18 * Chance(k, 4, seed)});
  }
  return [=](double px, double py) {
    const double u = (px - x) / rx, v = (py - y) / ry;
    if (std::fabs(u) > 1.4 || std::fabs(v) > 1.4) return Relief::NONE;
    double z = 1e9;
    for (const auto& c : cut) z = std::min(z, (c.off - c.face.x * u - c.face.y * v) / c.face.z);
    return z > 0 ? .8 * rx * z : Relief::NONE;
  };
}
