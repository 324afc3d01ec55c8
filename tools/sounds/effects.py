"""The stock of effects, named by what happens. The build brings them all to one loudness."""
from pathlib import Path

import numpy as np

from materials import *
from synth import *

STOCK = {}


def effect(make):
    STOCK[make.__name__] = make
    return make


for tune in Path(__file__).parent.glob('*.abc'):  # a piano, a music box

    def play(_, tune=tune):
        import score  # it takes a moment, and is needed only where something is made
        return score.resampled(score.sound(score.Score(tune)), RATE)

    STOCK[tune.stem] = play


def indoors(*sounds):
    return reverb(mix(*sounds), 0.5, 0.22)


def in_hall(*sounds):
    return reverb(mix(*sounds), 2, 0.5)


# --- Tools


@effect
def cut(r):
    return indoors(shaped(rustle(r, 0.28, 1500, 6000) + 0.5 * air(r, 0.28, [2500, 4500], 400), 0.3, 0.8, 1, 0.5),
                   at(0.27, 0.7 * wood(r, 600, 0.05)))


@effect
def snip(r):
    return indoors(0.4 * shaped(air(r, 0.13, [3000, 5200], 700), 0.3, 1), at(0.12, metal(r, 2300, 0.09)))


@effect
def chop(r):
    return indoors(
        0.2 * swish(r, 0.14, 900),
        at(
            0.11,
            mix(wood(r, 190, 0.22), 0.6 * thump(r, 90, 0.2), 0.7 * dying(sparks(r, 0.3, 700, 900, 5000)),
                0.1 * metal(r, 1700, 0.2))))


@effect
def saw(r):

    def stroke(teeth, pitch):
        return shaped(scrape(r, 0.3, burst(r, 0.012, pitch, 4 * pitch), [teeth / 2, teeth, teeth / 2]), 0.2, 1, 1, 0.2)

    return indoors(*(at(0.32 * i, 0.6 * stroke(210, 1200) if i % 2 else stroke(150, 800)) for i in range(5)))


@effect
def hammer(r):
    return indoors(metal(r, 1250, 0.22), wood(r, 240), 0.5 * thump(r, 100, 0.15))


@effect
def dig(r):
    return indoors(shaped(rustle(r, 0.35, 400, 3500), 1, 0.9, 0.6, 0), 0.2 * metal(r, 620, 0.2), 0.4 * thump(r),
                   at(0.55, mix(0.4 * thump(r, 80), 0.4 * debris(r, 0.4, 500))))


@effect
def screw(r):
    return indoors(series([0, 0.36, 0.72], lambda: mix(0.6 * squeak(r, 0.22, [300, 520, 430], 1400), 0.5 * snick(r))))


@effect
def sharpen(r):
    return indoors(
        series([0, 0.45, 0.9], lambda: shaped(
            scrape(r, 0.3, metal(r, 2400, 0.08), 900) + 0.6 * air(r, 0.38, [3000, 5500], 1200), 0.3, 1, 0.8, 0)))


@effect
def brush(r):
    return indoors(
        series([0, 0.27, 0.55, 0.8],
               lambda: shaped(rough(r, noise(r, 0.26, r.uniform(1400, 2600), 6500), 90, 0.7), 0, 1, 0.7, 0),
               [1, 0.7, 1, 0.6]))


@effect
def scribble(r):
    return indoors(
        series([0, 0.17, 0.3, 0.52, 0.66, 0.85], lambda: shaped(
            rough(r, air(r, r.uniform(0.1, 0.18), r.uniform(1800, 3800, 3), 900), 150, 1), 0.5, 1, 0.8, 0)))


@effect
def scratch(r):
    return indoors(shaped(scrape(r, 0.8, ring(r, 2600, 0.02, PLATE), [500, 900, 700]), 0.4, 1, 0.9, 1, 0))


@effect
def spray(r):
    return indoors(0.3 * snick(r), shaped(noise(r, 0.5, 3500, 9000), 0.8, 1, 0.9, 0.7, 0))


@effect
def gunshot(r):
    return reverb(np.tanh(3 * mix(burst(r, 0.12, 400, 7000), thump(r, 85, 0.4))), 1.5, 0.4)


# --- Locks, doors and machines


@effect
def click(r):
    return indoors(snick(r, 1500), at(0.06, 0.45 * snick(r, 1900)))


@effect
def tick(r):
    return indoors(snick(r, 2400), 0.5 * wood(r, 900, 0.06))


@effect
def latch(r):
    return indoors(0.5 * snick(r), at(0.09, mix(metal(r, 820, 0.16), 0.8 * wood(r, 260))))


@effect
def unlock(r):
    return indoors(0.35 * scatter(r, 7, 0.22, lambda: metal(r, r.uniform(2200, 3400), 0.06)),
                   at(0.33, 0.25 * shaped(scrape(r, 0.22, metal(r, 1100, 0.03), 70), 0.4, 1, 0.6)), at(0.5, latch(r)))


@effect
def locked(r):
    return indoors(
        series([0, 0.09, 0.2, 0.42, 0.5, 0.62],
               lambda: mix(0.7 * metal(r, r.uniform(650, 950), 0.1), wood(r, 150, 0.12)), [1, 0.5, 1, 0.4]))


@effect
def creak(r):
    return indoors(squeak(r, 1.1, [22, 45, 110, 170, 120, 190, 60], 420))


@effect
def hinge(r):
    return indoors(squeak(r, 0.9, [380, 620, 700, 660, 860, 540], 1100))


@effect
def door_open(r):
    return mix(latch(r), at(0.2, 0.5 * creak(r)), at(0.2, 0.12 * swish(r, 1, 250)))


@effect
def door_close(r):
    return reverb(
        mix(0.15 * swish(r, 0.25, 300), at(0.2, mix(thump(r), wood(r, 105, 0.35))), at(0.24, 0.5 * snick(r, 1100))),
        0.9, 0.3)


@effect
def gate(r):
    return in_hall(0.5 * squeak(r, 1.2, [90, 260, 410, 370, 480, 150], 700),
                   at(1.15, mix(metal(r, 190, 1), 0.5 * thump(r))))


@effect
def lid(r):
    return indoors(0.6 * snick(r), at(0.08, 0.4 * squeak(r, 0.4, [60, 170, 240], 650)), at(0.5, wood(r, 240)))


@effect
def drawer(r):
    return indoors(0.5 * shaped(scrape(r, 0.45, wood(r, 200, 0.05)), 0.4, 1, 0.9, 0.6), at(0.46, wood(r, 160)),
                   at(0.48, 0.2 * scatter(r, 4, 0.15, lambda: snick(r))))


@effect
def slide(r):
    return indoors(shaped(scrape(r, 0.32, wood(r, 380, 0.025), 300), 0.2, 1, 0.8, 0.2),
                   at(0.31, 0.5 * wood(r, 420, 0.07)))


@effect
def ratchet(r):
    return indoors(series(np.arange(8) * 0.07, lambda: snick(r, 1300), [0.6, 1, 0.8]))


@effect
def gears(r):
    return indoors(0.5 * series(np.arange(15) * 0.1, lambda: snick(r, r.choice([750, 1150]))),
                   0.4 * shaped(scrape(r, 1.5, metal(r, 170, 0.06), 48), 0.3, 1, 1, 1, 0.5), at(1.45, latch(r)))


@effect
def lever(r):
    return indoors(0.4 * squeak(r, 0.35, [40, 140, 260], 760), at(0.35, mix(metal(r, 310, 0.35), 0.7 * thump(r, 90))))


@effect
def fit(r):
    return indoors(0.3 * shaped(scrape(r, 0.14, stone(r, 900), 300), 0.3, 1, 0.4),
                   at(0.15, mix(wood(r, 300, 0.12), 0.6 * snick(r, 1400))), at(0.21, 0.4 * snick(r, 2000)))


@effect
def engine(r):
    return indoors(
        shaped(unit(through(pulses(r, 2.2, [6, 8, 19, 26, 24, 24]), mix(thump(r, 95, 0.08), 0.3 * snick(r, 600)))), 0.7,
               1, 1, 1, 0.8, 0))


# --- Wood, stone, metal and glass


@effect
def knock(r):
    return indoors(
        series([0, 0.21, 0.42],
               lambda: mix(wood(r, 190), 0.3 * thump(r, 100, 0.12), 0.3 * burst(r, 0.03, 900, 4000)), [0.9, 0.7, 1]))


@effect
def thud(r):
    return indoors(thump(r, 75, 0.35), 0.3 * burst(r, 0.12, 200, 1400))


@effect
def wood_put(r):
    return indoors(wood(r, 250), at(0.045, 0.35 * wood(r, 330, 0.1)))


@effect
def wood_break(r):
    return indoors(0.3 * squeak(r, 0.3, [25, 70], 380),
                   at(0.27, mix(wood(r, 280), burst(r, 0.1, 700, 6000), dying(sparks(r, 0.7, 400, 600, 4500)))))


@effect
def wood_fall(r):
    return indoors(
        0.7 * thump(r),
        series([0, 0.19, 0.33, 0.42, 0.49, 0.54], lambda: wood(r, r.uniform(130, 290), 0.22), [1, 0.5, 0.15]))


@effect
def stone_put(r):
    return indoors(stone(r, 480), 0.6 * thump(r, 120, 0.12), at(0.03, 0.3 * dying(sparks(r, 0.25, 400, 1200, 5000))))


@effect
def stone_grind(r):
    return reverb(
        mix(shaped(scrape(r, 1.6, burst(r, 0.05, 70, 700), 45), 0.4, 1, 0.8, 1, 0.9,
                   0.4), 0.25 * shaped(rustle(r, 1.6, 700, 3000), 0.4, 1, 1, 0.4),
            at(1.58, mix(thump(r), 0.5 * stone(r, 250)))), 1.1, 0.3)


@effect
def stone_fall(r):
    return reverb(
        mix(series([0, 0.22, 0.37, 0.7], lambda: mix(thump(r, r.uniform(55, 90), 0.5), stone(r, 280)), [1, 0.4]),
            0.7 * debris(r, 1.6), 0.5 * burst(r, 2.2, 40, 260)), 1.2, 0.3)


@effect
def rumble(r):
    stones = wide(lambda: rough(r, noise(r, 3, 35, 300), 10, 1) + 0.08 * sparks(r, 3, 50, 400, 2500))
    return shaped(stones, 0, 0.9, 1, 0.9, 0.6, 0)


@effect
def sand(r):
    return indoors(shaped(sparks(r, 1.1, 5000, 2000, 7500), 0, 1, 0.9, 0.8, 0))


@effect
def bones(r):
    return indoors(scatter(r, 14, 0.6, lambda: wood(r, r.uniform(550, 1300), 0.06), [1, 1, 0.4]))


@effect
def clink(r):
    return indoors(metal(r, 1900, 0.8), at(0.07, 0.35 * metal(r, 1900, 0.3)))


@effect
def clang(r):
    return indoors(metal(r, 330, 2), 0.5 * metal(r, 870, 0.6), 0.4 * thump(r, 110, 0.12))


@effect
def chain(r):
    return indoors(scatter(r, 42, 0.9, lambda: metal(r, r.uniform(900, 2800), 0.12), [0.6, 1, 0.6, 1, 0.3]))


@effect
def coins(r):
    return indoors(scatter(r, 9, 0.4, lambda: ring(r, r.uniform(2700, 4200), 0.4, (1, 1.73, 2.33)), [1, 0.5]))


@effect
def token(r):
    return indoors(series([0, 0.07, 0.11], lambda: wood(r, 780, 0.06), [1, 0.35, 0.12]))


@effect
def glass(r):
    return indoors(ring(r, 1750, 0.8, (1, 1.005, 2.32, 4.25)), 0.4 * burst(r, 0.01, 2500, 9000))


@effect
def crack(r):
    return indoors(
        series([0, 0.11, 0.16, 0.34], lambda: mix(burst(r, 0.03, 1800, 9000), 0.3 * shard(r)), [1, 0.4, 0.8]),
        0.3 * shaped(sparks(r, 0.5, 150, 3000, 9000), 1, 1, 0))


@effect
def shatter(r):
    return indoors(burst(r, 0.35, 1200, 9000), 0.4 * thump(r, 150, 0.1), scatter(r, 40, 0.2, lambda: shard(r)),
                   at(0.2, 0.6 * scatter(r, 45, 0.9, lambda: shard(r), [1, 0.5, 0.15])))


# --- Paper, cloth and plants


@effect
def paper(r):
    return indoors(shaped(rustle(r, 0.65), 0.2, 1, 0.5, 0.9, 0.6, 0))


@effect
def page(r):
    return indoors(0.5 * shaped(rustle(r, 0.2), 0.3, 1, 0.3), at(0.1, 0.6 * swish(r, 0.33, 2200)),
                   at(0.39, 0.6 * burst(r, 0.09, 300, 3000)))


@effect
def card(r):
    return indoors(0.4 * swish(r, 0.11, 3000), at(0.09, mix(burst(r, 0.04, 900, 6000), 0.4 * wood(r, 300, 0.05))))


@effect
def tear(r):
    fibres = unit(through(pulses(r, 0.6, [90, 260, 180, 520], 0.9), burst(r, 0.002, 900, 6000)))
    return indoors(shaped(mix(rough(r, fibres, 40, 1.2), 0.7 * rustle(r, 0.6)), 0.6, 1, 0.7, 1, 1, 0.2))


@effect
def cloth(r):
    return indoors(shaped(rough(r, noise(r, 0.7, 300, 2800), 18, 1.2), 0, 1, 0.5, 0.9, 0.4, 0),
                   at(0.35, 0.4 * swish(r, 0.3, 260)))


@effect
def zip_open(r):
    return indoors(shaped(unit(through(pulses(r, 0.5, [90, 280, 380, 200]), snick(r, 2100)[:200])), 0.5, 1, 1, 0.4))


@effect
def rope(r):
    return indoors(0.4 * shaped(rustle(r, 0.5, 400, 2500), 0, 1, 0.6, 0),
                   at(0.25, squeak(r, 0.55, [25, 55, 85, 40], 280)))


@effect
def leaves(r):
    return shaped(rustle(r, 1, 1600, 8000) + 0.6 * sparks(r, 1, 25, 500, 2500), 0, 1, 0.6, 0.9, 0.5, 0)


# --- Water and fire


@effect
def drip(r):
    return reverb(mix(bubble(r, 850, 1200), 0.2 * burst(r, 0.008, 2000, 7000)), 0.9, 0.3)


@effect
def pour(r):
    filling = [
        at(time,
           r.uniform(0.2, 1) * bubble(r, 300 + 220 * time, 1100 + 700 * time)) for time in r.uniform(0, 1.5, 170)
    ]
    return indoors(shaped(mix(unit(mix(*filling)), 0.25 * rustle(r, 1.5, 1200, 6000)), 0.4, 1, 1, 1, 0.8, 0.2))


@effect
def splash(r):
    return indoors(dying(rough(r, noise(r, 1, 500, 6500), 45, 1), 0.025), 0.6 * bubble(r, 130, 160),
                   at(0.08, 0.5 * scatter(r, 70, 0.9, lambda: bubble(r, 450, 3200), [1, 0.7, 0.15])))


@effect
def bubbles(r):
    return indoors(scatter(r, 40, 1.4, lambda: bubble(r, 180, 750), [0.7, 1, 0.5]))


@effect
def squelch(r):
    return indoors(shaped(rough(r, air(r, 0.4, [450, 1500, 700], 350), 70), 0.6, 1, 0.7, 0),
                   0.6 * scatter(r, 12, 0.35, lambda: bubble(r, 250, 1400)))


@effect
def cork(r):
    return indoors(0.3 * squeak(r, 0.18, [500, 800], 1200),
                   at(0.2, mix(dying(tone(0.1, [330, 520, 540])), 0.4 * burst(r, 0.02, 500, 4000))))


@effect
def sizzle(r):
    return shaped(0.5 * noise(r, 1.6, 3200, 9000) + sparks(r, 1.6, 600, 2000, 9000), 0.5, 1, 0.9, 0.7, 0.5, 0)


@effect
def flint(r):
    return indoors(
        series([0, 0.3],
               lambda: mix(stone(r, 1700), 0.4 * metal(r, 3100, 0.07), 0.6 * dying(sparks(r, 0.3, 1500, 3500, 9000)))))


@effect
def ignite(r):
    return mix(shaped(air(r, 0.8, [120, 520, 300, 160], 240), 0, 1, 0.7, 0.4, 0),
               0.6 * shaped(flames(r, 1.4), 0, 1, 0.8, 0))


@effect
def fire(r):
    return faded(wide(lambda: flames(r, 2.8)), 0.3, 1)


@effect
def fuse(r):
    return faded(rough(r, air(r, 1.8, [4200, 5600], 1800), 28, 1.3) + 0.8 * sparks(r, 1.8, 90, 1500, 8000), 0.05, 0.2)


@effect
def explosion(r):
    return reverb(
        mix(np.tanh(2.5 * mix(burst(r, 1.8, 35, 420), 0.7 * burst(r, 0.4, 300, 4000))), at(0.3, 0.15 * debris(r, 1.3))),
        1.8, 0.4)


@effect
def firework(r):
    return in_hall(
        0.25 * shaped(air(r, 0.9, [1200, 2600, 3100], 40) + 0.5 * noise(r, 0.9, 2000, 7000), 0.7, 1, 0.7, 0.2),
        at(1, mix(thump(r, 80, 0.6), burst(r, 0.3, 200, 5000))),
        at(1.2, 0.7 * shaped(sparks(r, 1.4, 110, 1200, 7000), 0.6, 1, 0.7, 0)))


@effect
def thunder(r):
    return reverb(
        mix(0.7 * dying(rough(r, noise(r, 1.3, 200, 4000), 30), 0.01),
            shaped(rough(r, noise(r, 4.5, 40, 380), 7, 1.5), 0.8, 1, 0.7, 0.8, 0.5, 0.3, 0)), 2, 0.5)


@effect
def whoosh(r):
    return indoors(swish(r, 0.55, 750), 0.25 * swish(r, 0.5, 2600))


@effect
def gust(r):
    wind = wide(lambda: air(r, 2.6, [250, 600, 480, 260], 260) + 0.4 * air(r, 2.6, [500, 880, 760, 480], 18))
    return placed(shaped(wind, 0, 0.8, 1, 0.6, 0), -0.6, 0.6)


# --- Bells, music and magic


def struck(r, notes, step, seconds=1.4, partials=BAR):
    """A tune; the notes are semitones from the A of 440."""
    return mix(*(at(i * step, ring(r, 440 * 2 ** (note / 12), seconds, partials, 1)) for i, note in enumerate(notes)))


def strings(r, seconds, pitches, glide=1):
    return unit(sum(throat(r, seconds, [pitch, pitch * glide], (450, 1200, 2700), 0.012) for pitch in pitches))


@effect
def bell(r):
    return in_hall(ring(r, 311, 5, BELL), 0.25 * burst(r, 0.03, 800, 5000))


@effect
def handbell(r):
    return indoors(series([0, 0.16, 0.34, 0.5], lambda: ring(r, 1560, 1.2, BELL[1:]), [1, 0.6, 0.9, 0.5]))


@effect
def gong(r):
    bloom = dying(ring(r, 420, 6, np.sort(r.uniform(1, 7, 50)), 0.1), 0.5)
    return in_hall(ring(r, 98, 7, (1.012, *PLATE), 0.35), 0.35 * bloom, 0.4 * thump(r))


@effect
def chime(r):
    return in_hall(struck(r, [15], 0, 1.8), 0.3 * struck(r, [22], 0))


@effect
def shimmer(r):

    def glint():
        return dying(tone(0.6,
                          r.choice([1760, 2093, 2349, 2637, 3136, 3520, 4186, 5274]) * r.uniform(0.997, 1.003)), 0.006)

    return in_hall(scatter(r, 36, 1.1, glint, [0.5, 1, 0.3]), 0.08 * swish(r, 1.3, 6000))


@effect
def magic(r):
    chord = sum(air(r, 1.8, [0.94 * pitch, pitch, pitch], 5) for pitch in (220, 330, 440, 554, 659, 988))
    return mix(in_hall(shaped(unit(chord), 0, 0.8, 1, 0.6, 0), 0.3 * swish(r, 1.2, 1800)), at(0.5, 0.4 * shimmer(r)))


@effect
def curse(r):
    return in_hall(shaped(
        strings(r, 2, (73, 78, 104), 0.8) + 0.6 * air(r, 2, [1800, 700, 200], 200), 0, 0.9, 1, 0.6, 0))


@effect
def portal(r):
    swirl = air(r, 2.6, np.geomspace(180, 1500, 60) * (1 + 0.3 * np.sin(np.arange(60) ** 1.6 / 14)), 110)
    return in_hall(shaped(swirl + 0.4 * tone(2.6, [55, 110], (1, 0.6, 0.4)), 0, 0.6, 0.9, 1, 0))


@effect
def right(r):
    return indoors(struck(r, [7, 12], 0.09, 0.7))


@effect
def refusal(r):
    return indoors(struck(r, [-14, -20], 0.14, 0.45, STRING[:6]), 0.3 * wood(r, 150))


# --- Creatures


@effect
def wings(r):
    flaps = series(
        np.arange(9) ** 1.08 * 0.105, lambda: mix(swish(r, 0.11, 420), at(0.04, 0.5 * burst(r, 0.07, 900, 4500))),
        [0.8, 1, 0.6, 0.15])
    return placed(flaps, -0.1, 0.8)


@effect
def dove(r):

    def coo(seconds, *pitch):
        return shaped(rough(r, tone(seconds, pitch, (1, 0.18, 0.05)), 45, 0.6), 0, 1, 0.9, 0.8, 0)

    return indoors(coo(0.22, 400, 470, 440), at(0.28, coo(0.55, 430, 560, 500, 440)),
                   at(0.95, 0.7 * coo(0.35, 440, 450, 390)))


@effect
def crow(r):

    def caw():
        return shaped(rough(r, throat(r, 0.32, [400, 520, 490, 380], (1200, 1650, 2600), 0.14), 130, 1.3), 0.2, 1, 1,
                      0.8, 0)

    return reverb(series([0, 0.48, 1], caw, [1, 0.9, 0.7]), 1.2, 0.25)


@effect
def cockerel(r):

    def call(seconds, *pitch):
        return shaped(rough(r, throat(r, seconds, pitch, (1150, 1900, 3100), 0.05), 90, 0.7), 0.3, 1, 1, 0.8, 0)

    return reverb(mix(call(0.2, 620, 760, 700), at(0.26, call(0.13, 800, 860)), at(0.44, call(0.24, 840, 980, 900)),
                      at(0.74, 1.2 * call(1.15, 820, 1020, 990, 940, 820, 560))), 1.6, 0.3)


@effect
def owl(r):
    return in_hall(*(at(time, shaped(tone(seconds, [350, 395, 385, 350], (1, 0.06)), 0, 1, 0.9, 0))
                     for time, seconds in ((0, 0.4), (0.8, 0.14), (1.05, 0.7))))


@effect
def rats(r):

    def peep():
        return shaped(tone(r.uniform(0.04, 0.12), r.uniform(3000, 4800, 4), (1, 0.25)), 0, 1, 0.8, 0)

    return indoors(scatter(r, 11, 1.2, lambda: placed(peep(), r.uniform(-0.8, 0.8))),
                   0.4 * placed(faded(sparks(r, 1.4, 120, 900, 4000), 0.1, 0.4), 0.6, -0.6))


@effect
def insects(r):
    return shaped(
        sum(
            rough(r, throat(r, 2,
                            r.uniform(170, 260) + r.uniform(-18, 18, 9), (700, 2200, 3800)), 3)
            for _ in range(3)), 0, 1, 0.9, 1, 0)


@effect
def skitter(r):
    legs = scatter(r, 70, 1.1, lambda: wood(r, r.uniform(1400, 2600), 0.02), [0.4, 1, 0.5, 1, 0.2])
    return indoors(placed(legs, -0.7, 0.7))


@effect
def hiss(r):
    return indoors(shaped(air(r, 1.2, [4200, 5800, 5200], 1300) + 0.25 * air(r, 1.2, 2600, 300), 0, 1, 0.9, 0.7, 0))


@effect
def cat(r):
    return indoors(
        shaped(throat(r, 0.8, [520, 760, 720, 600, 450], ([700, 1300, 1100, 650], [2700, 2100, 1300])), 0, 0.9, 1, 0.7,
               0))


@effect
def growl(r):
    voice = throat(r, 1.6, [58, 76, 68, 80, 52], ([260, 420, 300], 820, 1900), 0.2)
    return indoors(shaped(rough(r, voice + 0.3 * noise(r, 1.6, 150, 1200), 32, 1.4), 0, 1, 0.8, 1, 0))


@effect
def roar(r):
    voice = throat(r, 1.9, [85, 165, 150, 130, 70], ([350, 750, 650, 350], [900, 1300, 800], 2500), 0.25)
    breath = air(r, 1.9, [500, 1300, 1000, 400], 700)
    return in_hall(shaped(np.tanh(3 * rough(r, voice + 0.5 * breath, 45, 1)), 0.1, 1, 1, 0.8, 0.6, 0))


@effect
def screech(r):
    voices = sum(
        throat(r, 1.1,
               np.array([0.7, 1.1, 1, 1.05, 0.65]) * pitch, (1300, 2900, 3900), 0.07) for pitch in (820, 1130))
    return in_hall(shaped(rough(r, voices + 0.5 * noise(r, 1.1, 1500, 5000), 80, 1), 0.3, 1, 0.9, 0.7, 0))


# --- People, ghosts and frights


@effect
def whisper(r):

    def syllable():
        seconds = r.uniform(0.14, 0.3)
        vowel = sum(
            air(r, seconds, r.uniform(low, high, 2), 90) for low, high in ((400, 850), (1100, 2200), (2500, 3000)))
        return mix(
            r.uniform(0, 0.7) * swish(r, 0.13, r.uniform(3500, 5500)), at(0.08, shaped(unit(vowel), 0.2, 1, 0.7, 0)))

    return in_hall(series(np.cumsum(r.uniform(0.14, 0.32, 9)) - 0.14, syllable, [0.7, 1, 0.6, 1, 0.4]))


@effect
def breath(r):

    def flow(seconds, pitch):
        return air(r, seconds, pitch, 220) + 0.5 * air(r, seconds, 2 * pitch, 300) + 0.2 * noise(r, seconds, 2000, 4500)

    return indoors(shaped(flow(0.5, 950), 0, 0.8, 1, 0), at(0.62, shaped(flow(0.9, 620), 0.2, 1, 0.7, 0.4, 0)))


@effect
def wail(r):
    pitch = course([290, 430, 520, 490, 400, 270], count(2.6)) * (1 + 0.018 * np.sin(phase(2.6, 5.5)))
    voices = sum(throat(r, 2.6, pitch * apart, ([350, 620, 330], [800, 1050, 750])) for apart in (1, 1.02))
    return reverb(shaped(voices + 0.4 * air(r, 2.6, 2 * pitch, 150), 0, 0.8, 1, 0.9, 0.6, 0), 2.8, 1)


@effect
def laugh(r):

    def ha(pitch):
        return shaped(
            throat(r, 0.17, [1.1 * pitch, 0.9 * pitch], (800, 1300, 2800), 0.04) + 0.4 * air(r, 0.17, 1300, 500), 0.4,
            1, 0.7, 0)

    return in_hall(*(at(0.19 * i, 0.88 ** i * ha(400 * 0.95 ** i)) for i in range(7)))


@effect
def heartbeat(r):
    return mix(*(at(time, level * band(np.pad(thump(r, pitch, 0.26), 600), 30, 500))
                 for time, level, pitch in ((0, 1, 68), (0.26, 0.7, 82))))


@effect
def footsteps(r):
    steps = series([0, 0.52, 1.06, 1.57],
                   lambda: mix(wood(r, 125, 0.12), 0.5 * thump(r, 85, 0.12), at(0.08, 0.3 * burst(r, 0.1, 400, 2500))),
                   [1, 0.8, 0.9, 0.6])
    return indoors(placed(steps, -0.4, 0.4))


@effect
def gravel_steps(r):
    steps = series([0, 0.52, 1.06, 1.57],
                   lambda: mix(0.3 * thump(r, 85, 0.12), shaped(sparks(r, 0.3, 1800, 600, 5000), 0.8, 1, 0.5, 0.7, 0)),
                   [1, 0.8, 0.9, 0.6])
    return placed(steps, -0.4, 0.4)


@effect
def scare(r):
    return in_hall(dying(strings(r, 2.6, (147, 208, 587, 622, 880, 932, 1319), 1.04), 0.008), 0.6 * thump(r, 60, 0.9),
                   0.4 * burst(r, 0.4, 800, 6000))


@effect
def dread(r):
    return in_hall(shaped(strings(r, 3, (110, 117, 311, 330, 466), 1.35), 0.1, 0.4, 0.6, 0.8, 1))


@effect
def boom(r):
    return in_hall(thump(r, 52, 1.8), 0.5 * ring(r, 55, 3, STRING), 0.4 * ring(r, 58.3, 3, STRING))


# --- Devices


def pip(seconds, pitch):
    return faded(tone(seconds, pitch, (1, 0, 0.2, 0, 0.06)), 0.004, 0.015)


@effect
def beep(r):
    return pip(0.11, 1175)


@effect
def beeps(r):
    return mix(*(at(0.1 * i, pip(0.09, pitch)) for i, pitch in enumerate((784, 988, 1175, 1568))))


@effect
def buzzer(r):
    return faded(throat(r, 0.4, 124, (500, 1500), 0), 0.005, 0.04)


@effect
def phone_ring(r):
    return indoors(
        series([0, 0.65], lambda: series(np.arange(9) * 0.05, lambda: ring(r, r.choice([1320, 1590]), 0.5, BAR))))


@effect
def typing(r):
    return indoors(
        series(
            np.cumsum(r.uniform(0.07, 0.17, 8)) - 0.07,
            lambda: mix(wood(r, r.uniform(480, 700), 0.04), 0.4 * snick(r, 2600))))


@effect
def shutter(r):
    return indoors(snick(r, 2200), at(0.07, snick(r, 1500)), at(0.14, 0.15 * squeak(r, 0.3, [350, 420, 400], 1300)))


@effect
def static(r):
    return faded(
        rough(r, noise(r, 1.2, 400, 6500), 25, 0.8) + 0.7 * sparks(r, 1.2, 70, 600, 6000) + 0.1 * pip(1.2, 100), 0.01,
        0.08)


@effect
def zap(r):
    arc = unit(through(pulses(r, 0.6, 100, 0.05), burst(r, 0.01, 400, 8000)))
    return indoors(shaped(rough(r, arc, 22), 1, 0.8, 1, 0), burst(r, 0.06, 1500, 9000))


@effect
def power_off(r):
    return indoors(snick(r, 1100), 0.5 * shaped(tone(0.7, np.geomspace(1400, 60, 30), (1, 0.3)), 1, 0.8, 0))
