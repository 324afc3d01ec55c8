"""The stock of ambiences. All are loops of one length, so that any of them can be laid over another.

They join without a click because nothing in them has an end: the noise and its swell are periodic, hums have a
whole number of waves, and whatever sounds beyond the end is wrapped round to the beginning. What would be known again
after a minute, as a crow, is no part of the loop: CALLS has it, in the notation of the lists.
"""
import numpy as np

import effects
from materials import *
from synth import *

SECONDS = 24
STOCK = {}
CALLS = {
    'dead_village': 'creak gain -14 echo, crow gain -17 echo, wood_put pitch -500 gain -15 echo',
    'draught': 'rope gain -16 echo',
    'night_square': 'owl gain -16 echo',
    'bar_hum': 'glass gain -16 muffled echo',
    'field': 'crow gain -17 echo',
    'graveyard': 'bell gain -16 muffled, crow gain -17 echo',
    'chapel': 'wings gain -15 echo',
    'ward': 'clang gain -16 muffled echo, zap gain -18 echo',
}


def ambience(make):

    def loop(r):
        sound = wrapped(mix(*make(r)), SECONDS)
        middle = sound.mean(axis=0)
        return middle + band(sound - middle, 150, RATE)  # deep notes have no side

    STOCK[make.__name__] = loop
    return make


def passing(strength):
    """A gust is on the left a moment before it is on the right."""
    return np.stack([strength, np.roll(strength, count(0.3))])


def bed(r, low, high, speed=0.3, depth=0.8):
    strength = depth * wander(r, SECONDS, speed)
    return unit(wide(lambda: noise(r, SECONDS, low, high)) * np.exp(passing(strength)))


def howl(r, pitch):
    """Wind on an edge: the stronger, the higher."""
    strength = wander(r, SECONDS, 0.3)
    pitches = pitch * (1 + 0.25 * strength)
    pitches *= round(pitches.mean() * SECONDS) / (pitches.mean() * SECONDS)
    return unit(wide(lambda: air(r, SECONDS, pitches, 22)) * np.exp(1.8 * passing(strength)))


def hum(r, *pitches):
    return wide(lambda: sum(rough(r, tone(SECONDS, pitch), 0.25, 0.8) / number
                            for number, pitch in enumerate(pitches, 1)))


def around(r, number, make):
    """Small things, each at a place of its own."""
    return scatter(r, number, SECONDS, lambda: placed(make(), r.uniform(-0.9, 0.9)))


def drips(r, number):
    return unit(reverb(around(r, number, lambda: bubble(r, 700, 1900)), 2.5, 0.9))


def chirps(r, pitch, place):
    return placed(scatter(r, 30, SECONDS, lambda: throbbing(tone(4 / 28, pitch), 28, 2)), place)


@ambience
def mountain_wind(r):
    return bed(r, 60, 500, depth=1.2), 0.45 * howl(r, 520), 0.2 * howl(r, 870), 0.07 * bed(r, 1200, 4500, depth=1.6)


@ambience
def dead_village(r):
    return bed(r, 50, 380), 0.22 * howl(r, 390), 0.08 * bed(r, 800, 3000, depth=1.4)


@ambience
def draught(r):
    return bed(r, 80, 420, depth=0.6), 0.3 * howl(r, 310), 0.12 * howl(r, 690), 0.16 * bed(r, 500, 2400, depth=1.2)


@ambience
def night_square(r):
    return bed(r, 50, 330), 0.1 * chirps(r, 4150, -0.6), 0.06 * chirps(r, 3700, 0.7)


@ambience
def cave(r):
    return (0.6 * bed(r, 35, 170, depth=0.5), 0.12 * hum(r, 58, 87.5, 139), 0.2 * howl(r, 430),
            0.14 * bed(r, 500, 2000, 0.2), 0.7 * drips(r, 26))


@ambience
def rain(r):
    drops = wide(lambda: sparks(r, SECONDS, 260, 1200, 7000))
    return 0.45 * bed(r, 700, 6000, depth=0.25), drops, 0.3 * bed(r, 70, 500)


@ambience
def clock_ticks(r):
    ticks = mix(*(at(0.3 + i, mix(wood(r, 620 if i % 2 else 780, 0.07), 0.4 * snick(r, 2200))) for i in range(SECONDS)))
    return [reverb(placed(ticks, 0.25), 1.1, 0.3)]


@ambience
def rainy_window(r):
    drops = wide(lambda: sparks(r, SECONDS, 45, 700, 3200))
    return 0.5 * bed(r, 150, 1700, depth=0.3), 0.7 * drops, 0.5 * unit(*clock_ticks(r))


@ambience
def bar_hum(r):
    return 0.6 * bed(r, 60, 380, depth=0.3), 0.16 * hum(r, 100, 50, 200, 300), 0.04 * bed(r, 600, 2500, depth=0.6)


@ambience
def murmur(r):

    def word():
        pitch = r.choice([105, 125, 190, 220]) * r.uniform(0.85, 1.2, 3)
        return shaped(throat(r, r.uniform(0.15, 0.35), pitch, (r.uniform(300, 750, 2), r.uniform(900, 1900, 2))), 0, 1,
                      0.8, 0)

    words = [placed(word(), r.uniform(-0.9, 0.9)) for _ in range(50)]
    talk = series(r.uniform(0, SECONDS, 320), lambda: words[r.integers(50)])
    return unit(reverb(band(talk, 100, 1200), 2, 0.9)), 0.3 * bed(r, 70, 500)


@ambience
def fog(r):
    return (0.5 * bed(r, 80, 380), 0.25 * hum(r, 155.5, 220.5, 110, 330), 0.25 * howl(r, 640),
            0.16 * bed(r, 600, 2200, 0.2, 1.4))


@ambience
def burning(r):
    return wide(lambda: flames(r, SECONDS)), 0.5 * wide(lambda: sparks(r, SECONDS, 4, 400, 3000))


@ambience
def lake(r):
    return (0.7 * bed(r, 60, 320), 0.6 * bed(r, 300, 1500, 0.7, 1.8), 0.05 * chirps(r, 3900, 0.6),
            0.3 * around(r, 110, lambda: bubble(r, 250, 900)))


@ambience
def underwater(r):
    bubbles = around(r, 50, lambda: bubble(r, 160, 600))
    return 0.6 * bed(r, 40, 220, 0.8), 0.35 * unit(reverb(band(bubbles, 100, 900), 2, 0.9)), 0.1 * bed(r, 350, 1200)


@ambience
def field(r):
    return 0.8 * bed(r, 60, 420), 0.5 * rough(r, wide(lambda: rustle(r, SECONDS, 1500, 6500)), 0.35, 1.6)


@ambience
def graveyard(r):
    return bed(r, 70, 420), 0.3 * howl(r, 440), 0.1 * bed(r, 700, 3000, depth=1.4)


@ambience
def chapel(r):
    return (0.6 * bed(r, 80, 420, depth=0.4), 0.3 * hum(r, 165, 110, 220.25, 261.5, 330), 0.14 * howl(r, 470),
            0.12 * bed(r, 500, 1800, 0.2, 1.2))


@ambience
def ward(r):
    return (0.6 * bed(r, 80, 420), 0.14 * hum(r, 200, 100, 300, 500), 0.3 * drips(r, 9),
            0.08 * bed(r, 500, 2200, depth=0.6))


@ambience
def menace(r):
    return (0.5 * bed(r, 60, 300), 0.5 * hum(r, 155.5, 233, 110, 116.5, 466), 0.2 * howl(r, 900),
            0.6 * series(np.arange(SECONDS) + 0.2, lambda: effects.heartbeat(r)))
