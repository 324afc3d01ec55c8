"""The small sounds that effects and ambiences are built from: one touch of wood, one bubble, one spark."""
import numpy as np

from synth import *

PLANK = (1, 1.58, 2.31, 3.17, 4.4, 5.9, 7.7, 10.3)
BAR = (1, 2.76, 5.4, 8.93)
PLATE = (1, 1.47, 2.09, 2.56, 3.38, 4.21, 5.43, 6.7, 8.1)
BELL = (0.5, 1, 1.004, 1.19, 1.5, 2, 2.006, 2.51, 2.66, 3.01, 4.1, 5.4, 6.8)
STRING = tuple(number * (1 + 0.0003 * number ** 2) for number in range(1, 13))


def thump(r, pitch=70, seconds=0.3):
    """Its overtones let it be heard where a small speaker leaves out the pitch itself."""
    return mix(dying(tone(seconds, [1.6 * pitch, pitch, 0.9 * pitch, 0.8 * pitch], (1, 0.6, 0.45, 0.3, 0.15)), 0.002),
               0.7 * burst(r, seconds, 60, 5 * pitch))


def wood(r, pitch=220, seconds=0.16):
    return mix(ring(r, pitch * r.uniform(0.95, 1.05), seconds, PLANK), 0.6 * burst(r, seconds / 3, pitch, 12 * pitch))


def metal(r, pitch=1500, seconds=0.3):
    return mix(ring(r, pitch * r.uniform(0.97, 1.03), seconds, PLATE, 0.5), 0.6 * burst(r, 0.015, 1500, 8000))


def stone(r, pitch=500):
    return mix(0.6 * ring(r, pitch * r.uniform(0.8, 1.25), 0.05, PLATE), burst(r, 0.07, pitch / 2, 6 * pitch))


def shard(r):
    return ring(r, r.uniform(2200, 6500), r.uniform(0.06, 0.3), (1, 1.41, 2.32))


def snick(r, pitch=1800):
    """A small mechanism."""
    return mix(metal(r, pitch, 0.05), 0.5 * wood(r, pitch / 4, 0.05))


def bubble(r, low, high):
    pitch = low * (high / low) ** r.random()
    return dying(tone(0.02 + 45 / pitch, [pitch, 1.9 * pitch]))


def sparks(r, seconds, rate, low, high):
    """Tiny cracks, a few of them loud: fire, gravel, paper, rain."""
    def of_one_kind():  # alone it would sound like a tube
        cracks = np.zeros(count(seconds))
        places = r.integers(len(cracks), size=1 + int(rate * seconds / 6))
        cracks[places] = r.uniform(-1, 1, len(places)) ** 5
        return through(cracks, burst(r, r.uniform(0.004, 0.014), low, high))[:len(cracks)]
    return unit(sum(of_one_kind() for _ in range(6)))


def rustle(r, seconds, low=900, high=6000):
    return unit(rough(r, noise(r, seconds, low, high), 35) + 0.8 * sparks(r, seconds, 350, low, high))


def scrape(r, seconds, body, rate=120):
    """Drags over a rough surface, and the body sounds with it."""
    return rough(r, through(pulses(r, seconds, rate, 0.8) + 0.15 * noise(r, seconds, 80, 4000), body), 14, 1)


def squeak(r, seconds, rate, pitch):
    return shaped(unit(through(pulses(r, seconds, rate), ring(r, pitch, 0.05, PLANK, 0.3))), 0.2, 1, 0.8, 1, 0.9, 0)


def swish(r, seconds, pitch):
    return shaped(air(r, seconds, [pitch / 2, pitch, 1.3 * pitch, pitch / 2], pitch / 2), 0, 0.5, 1, 0.4, 0)


def debris(r, seconds, pitch=900):
    return scatter(r, int(28 * seconds), seconds, lambda: stone(r, pitch * r.uniform(0.6, 2)), [1, 0.5, 0.1])


def flames(r, seconds):
    return 0.6 * rough(r, noise(r, seconds, 50, 450), 9, 1) + sparks(r, seconds, 45, 900, 6500) + \
        0.06 * rough(r, noise(r, seconds, 1500, 7000), 6)


def throbbing(sound, rate, sharpness=1):
    return sound * np.abs(np.sin(np.pi * rate * clock(len(sound) / RATE))) ** (2 * sharpness)
