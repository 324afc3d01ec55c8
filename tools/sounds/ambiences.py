"""The stock of ambiences. All are loops of one length, so that any of them can be laid over another.

They join without a click because nothing in them has an end: the noise and its swell are periodic, hums have a
whole number of waves, and whatever sounds beyond the end is wrapped round to the beginning.
"""
import numpy as np

import effects
from materials import *
from synth import *

SECONDS = 24
STOCK = {}


def ambience(make):
    STOCK[make.__name__] = lambda r: wrapped(mix(*make(r)), SECONDS)
    return make


def bed(r, low, high, speed=0.3, depth=0.8):
    return rough(r, noise(r, SECONDS, low, high), speed, depth)


def howl(r, pitch):
    """Wind on an edge: the stronger, the higher."""
    strength = wander(r, SECONDS, 0.3)
    pitches = pitch * (1 + 0.25 * strength)
    pitches *= round(pitches.mean() * SECONDS) / (pitches.mean() * SECONDS)
    return unit(air(r, SECONDS, pitches, 22) * np.exp(1.8 * strength))


def hum(r, *pitches):
    return unit(sum(rough(r, tone(SECONDS, pitch), 0.25, 0.8) / number for number, pitch in enumerate(pitches, 1)))


def far(times, make, high=2500):
    return unit(reverb(band(np.pad(series(times, make), (0, count(0.1))), 100, high), 2, 0.9))


def drips(r, number):
    return unit(reverb(scatter(r, number, SECONDS, lambda: bubble(r, 700, 1900)), 2.5, 0.9))


def chirps(r, pitch):
    return scatter(r, 30, SECONDS, lambda: throbbing(tone(4 / 28, pitch), 28, 2))


@ambience
def mountain_wind(r):
    return bed(r, 60, 500, depth=1.2), 0.45 * howl(r, 520), 0.2 * howl(r, 870), 0.07 * bed(r, 1200, 4500, depth=1.6)


@ambience
def dead_village(r):
    return (bed(r, 50, 380), 0.22 * howl(r, 390), 0.25 * far([3, 4.6, 16], lambda: effects.creak(r)),
            0.16 * far([10], lambda: effects.crow(r)), 0.2 * far([8, 20.5, 21.1], lambda: wood(r, 140)))


@ambience
def draught(r):
    return bed(r, 45, 240, depth=0.5), 0.16 * howl(r, 310), 0.15 * far([6, 17.5], lambda: effects.rope(r))


@ambience
def night_square(r):
    return bed(r, 50, 330), 0.1 * chirps(r, 4150), 0.06 * chirps(r, 3700), 0.18 * far([13], lambda: effects.owl(r))


@ambience
def cave(r):
    return bed(r, 35, 170, depth=0.5), 0.2 * hum(r, 58, 87.5, 139), 0.1 * howl(r, 230), 0.55 * drips(r, 18)


@ambience
def rain(r):
    return 0.45 * bed(r, 700, 6000, depth=0.25), sparks(r, SECONDS, 260, 1200, 7000), 0.3 * bed(r, 70, 500)


@ambience
def clock_ticks(r):
    return [
        reverb(
            mix(*(at(0.3 + i, mix(wood(r, 620 if i % 2 else 780, 0.07), 0.4 * snick(r, 2200)))
                  for i in range(SECONDS))), 0.6, 0.3)
    ]


@ambience
def rainy_window(r):
    return 0.5 * bed(r, 150, 1700, depth=0.3), 0.7 * sparks(r, SECONDS, 45, 700, 3200), 0.5 * unit(*clock_ticks(r))


@ambience
def bar_hum(r):
    return (0.6 * bed(r, 60, 380, depth=0.3), 0.16 * hum(r, 100, 50, 200, 300),
            0.14 * far([2.5, 11, 11.3, 19], lambda: effects.glass(r), 4000))


@ambience
def murmur(r):

    def word():
        pitch = r.choice([105, 125, 190, 220]) * r.uniform(0.85, 1.2, 3)
        return shaped(throat(r, r.uniform(0.15, 0.35), pitch, (r.uniform(300, 750, 2), r.uniform(900, 1900, 2))), 0, 1,
                      0.8, 0)

    words = [word() for _ in range(50)]
    return far(r.uniform(0, SECONDS, 320), lambda: words[r.integers(50)], 1200), 0.3 * bed(r, 70, 500)


@ambience
def fog(r):
    return 0.8 * bed(r, 40, 210), 0.4 * hum(r, 73.5, 110, 155.5, 220.5), 0.1 * howl(r, 640), 0.02 * bed(
        r, 2000, 5000, depth=2)


@ambience
def burning(r):
    return flames(r, SECONDS), 0.5 * sparks(r, SECONDS, 4, 400, 3000)


@ambience
def lake(r):
    return (0.7 * bed(r, 60, 320), 0.6 * bed(r, 300, 1500, 0.7, 1.8), 0.05 * chirps(r, 3900),
            0.3 * scatter(r, 110, SECONDS, lambda: bubble(r, 250, 900)))


@ambience
def underwater(r):
    return bed(r, 40, 220, 0.8), 0.35 * far(r.uniform(0, SECONDS, 50), lambda: bubble(r, 160, 600), 900)


@ambience
def field(r):
    return 0.8 * bed(r, 60, 420), 0.5 * rough(r, rustle(r, SECONDS, 1500, 6500), 0.35, 1.6), 0.14 * far(
        [15], lambda: effects.crow(r))


@ambience
def graveyard(r):
    return (bed(r, 45, 300), 0.25 * howl(r, 440), 0.2 * far([4], lambda: effects.bell(r), 1200),
            0.15 * far([16], lambda: effects.crow(r)))


@ambience
def chapel(r):
    return 0.7 * bed(r, 45, 260, depth=0.4), 0.3 * hum(r, 110, 165, 220.25, 261.5, 330), 0.12 * far(
        [9], lambda: effects.wings(r))


@ambience
def ward(r):
    return (0.7 * bed(r, 45, 280), 0.14 * hum(r, 100, 200, 300, 500), 0.25 * drips(r, 7),
            0.2 * far([14], lambda: effects.clang(r), 900), 0.06 * far([5], lambda: effects.zap(r), 5000))


@ambience
def menace(r):
    return (0.5 * bed(r, 35, 160), 0.5 * hum(r, 55, 58.25, 110, 155.5, 233), 0.07 * howl(r, 1500),
            0.6 * series(np.arange(SECONDS) + 0.2, lambda: effects.heartbeat(r)))
