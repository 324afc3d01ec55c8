"""Turns a line with a thickness into SVG text: a bough, a root, a twig finger, a fold of marble, each with its light.

  PYTHONPATH=look python3 - <<END
  from limb import *
  bough = Limb([(0, 200, 30), (-10, 100, 24), (30, 0, 16), (90, -60, 4)], seed=3)    # x, y, half the thickness
  print(bough.paint(BARK), '<g fill="#58a4ff">' + bough.lit((60, 20, 30), reach=90) + '</g>')
  fold = Limb([(0, 0, 8), (4, 120, 14), (-2, 260, 20)], bark=False)
  print(fold.paint(MARBLE, darker=lambda x, y: x / 300))
  END

Bark is plates with cracks between them, the rest is smooth. Paint what lies behind first. What begins 2 thick inside
another limb grows out of it without a seam. All is in its final colours: lay it over the wash.
"""
from math import hypot, pi, sin, sqrt
from random import Random


def dot(p, q): return sum(a * b for a, b in zip(p, q))
def unit(v): return tuple(a / sqrt(dot(v, v)) for a in v)
def path(points): return 'M' + ' '.join(f'{x:.1f} {y:.1f}' for x, y in points) + 'Z'


class Light:
    """Where the key light stands (x to the right, y down, z towards us), its tones from dark to bright, and the glow
    from the right."""
    def __init__(self, key, tones, glow):
        self.key, self.glow = unit(key), [int(glow[i:i + 2], 16) for i in (1, 3, 5)]
        self.tones = [[int(tone[i:i + 2], 16) for i in (1, 3, 5)] for tone in tones.split()]
        self.line = tones.split()[0]

    def colour(self, normal, value):
        value = min(.999, max(0, value)) * (len(self.tones) - 1)
        low, high = self.tones[int(value):int(value) + 2]
        back = max(0, dot(normal, (.99, .13, -.1))) ** 2 / 4
        mixed = [a + (b - a) * (value % 1) + g * back for a, b, g in zip(low, high, self.glow)]
        return '#' + ''.join('%02x' % min(255, round(c / 5) * 5) for c in mixed)


BARK = Light((-.62, -.6, .42), '#151126 #261f3e #433a60 #71689a #a9a4d0 #d4d2f2', '#d08858')
MARBLE = Light((-.66, -.54, .52), '#18212e #2e3b4c #5c6c7c #96a2ac #cdd4d4 #f6f5ea', '#203848')


def curve(points, step):
    """Through all the points, in steps."""
    ends = [[2 * a - b for a, b in zip(*pair)] for pair in (points[:2], points[:-3:-1])]
    points, out = [ends[0], *points, ends[1]], []
    for a, b, c, d in zip(points, points[1:], points[2:], points[3:]):
        n = max(2, int(hypot(c[0] - b[0], c[1] - b[1]) / step))
        out += [[(2 * q + (r - p) * t + (2 * p - 5 * q + 4 * r - s) * t * t + (3 * q - p - 3 * r + s) * t ** 3) / 2
                 for p, q, r, s in zip(a, b, c, d)] for t in (k / n for k in range(n))]
    return [(x, y, max(.3, r)) for x, y, r in out + [points[-2]]]


class Limb:
    def __init__(self, points, seed=1, bark=True, strips=8, step=6, plate=70):
        self.bark, rng = bark, Random(seed)
        self.line = line = curve(points, step)
        n = len(line)

        def waver(size):
            knots = [rng.uniform(-size, size) for _ in range(n // 4 + 3)]
            return [knots[i // 4] + (knots[i // 4 + 1] - knots[i // 4]) * (i % 4) / 4 for i in range(n)]

        self.across = []
        for (x, y, _), (u, v, _) in zip(line[:1] + line[:-1], line[1:] + line[-1:]):
            length = hypot(u - x, v - y) or 1
            self.across.append(((y - v) / length, (u - x) / length))
        self.swell = waver(.08) if bark else [0] * n
        # Seams run along it, closer together towards its edges.
        seams = [[max(-1, min(1, sin(pi * (k / strips - .5)) + w * (0 < k < strips)))
                  for w in waver(.5 / strips if bark else 0)] for k in range(strips + 1)]
        self.plates = []
        for left, right in zip(seams, seams[1:]):
            at = 0
            while at < n - 1:
                length = plate * (rng.uniform(.1 if at == 0 else .6, 1.4) if bark else .3)
                to = at + max(2, int(length / step))
                to = to if to < n - 3 else n - 1
                self.plates.append(self.plate(left, right, at, to, rng.uniform(-.04, .04) * bark))
                at = to

    def at(self, i, u):
        x, y, r = self.line[i]
        return x + self.across[i][0] * u * r * (1 + self.swell[i]), y + self.across[i][1] * u * r * (1 + self.swell[i])

    def plate(self, left, right, at, to, tint):
        sides = [], []
        for i in range(at, to + 1):
            narrow = min(1, .5 + min(i - at, to - i) / 3) if self.bark else 1
            middle, half = (left[i] + right[i]) / 2, (right[i] - left[i]) / 2
            half = max(.003, half * narrow - (.9 / max(2, self.line[i][2]) if self.bark else 0))
            for side, u in zip(sides, (middle - half, middle + half)):
                side.append(self.at(i, u))
        i = (at + to) // 2
        u = (left[i] + right[i]) / 2
        normal = (*(a * u for a in self.across[i]), sqrt(max(0, 1 - u * u)))
        return sides[0] + sides[1][::-1], normal, self.at(i, u), tint

    def outline(self):
        start = next((i for i, point in enumerate(self.line) if point[2] >= 5), 0)
        rows = range(start, len(self.line))
        return path([self.at(i, -1) for i in rows] + [self.at(i, 1) for i in reversed(rows)])

    def paint(self, light, darker=lambda x, y: 0):
        """darker tells how much less light there is at x y, 0 to 1."""
        tones = {}
        for shape, normal, place, tint in self.plates:
            value = .22 + .75 * max(0, dot(normal, light.key)) ** 1.3 + tint - darker(*place)
            tones.setdefault(light.colour(normal, value), []).append(path(shape))
        edge = '' if self.bark else 'stroke="%s" '
        return f'<path fill="{light.line}" stroke="{light.line}" d="{self.outline()}"/>' + ''.join(
            f'<path fill="{c}" {edge.replace("%s", c)}d="{"".join(shapes)}"/>' for c, shapes in tones.items())

    def lit(self, lamp, reach):
        """What a small lamp at x y z shows of it, for a layer that is added. What stands before it is black there."""
        tones = {}
        for shape, normal, place, _ in self.plates:
            way = lamp[0] - place[0], lamp[1] - place[1], lamp[2]
            far = sqrt(dot(way, way))
            value = round(12 * max(0, dot(normal, way) / far) / (1 + (far / reach) ** 2.4)) / 12
            if value:
                tones.setdefault(value, []).append(path(shape))
        return f'<path fill="#000" d="{self.outline()}"/>' + ''.join(
            f'<path opacity="{value:.2f}" d="{"".join(shapes)}"/>' for value, shapes in tones.items())
