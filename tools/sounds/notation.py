"""Reads a line of a sounds.txt and mixes what it says. look/sounds.md tells the notation."""
import difflib, functools, re, zlib
from typing import NamedTuple

import numpy as np

import ambiences, effects, synth

STOCK = effects.STOCK | ambiences.STOCK
NUMBERS = {'at': (0, 120), 'pitch': (-2400, 2400), 'gain': (-60, 12), 'for': (0.02, 120), 'times': (1, 200),
           'every': (0.02, 60)}
SWITCHES = ('reversed', 'muffled', 'echo')

# How loud things are, in LUFS: an effect in its loudest moment, an ambience on the whole. Music lies at -26.
EFFECT, AMBIENCE = -19, -35
FRIGHTS = {'scare': -9, 'screech': -13, 'boom': -15, 'explosion': -15, 'gunshot': -15, 'roar': -15, 'thunder': -15}
MIXES = -24, -14  # whatever the gains and the walls leave of it
CALLS = -38, -28
TAKES = 2  # of each call
PLACES = -0.5, 0.3, -0.2, 0.6, -0.4, 0.45  # of the calls, between the speakers: the second take of each is elsewhere


class Fault(Exception):
    pass


class Part(NamedTuple):
    stock: str
    words: dict
    first_take: int = 0
    place: float = 0  # between the speakers

    def is_ambience(self):
        return self.stock in ambiences.STOCK

    def is_endless(self):
        return self.is_ambience() and 'for' not in self.words


class Sound(NamedTuple):
    parts: list
    loudness: tuple = None  # the range for its loudest moment, if it has to be heard


def parse(line):
    """Returns {name: sound}: one, or a loop and its calls."""
    match = re.fullmatch(r'(\w+)\s*=(.*)', line)
    if not match:
        raise Fault('expected "NAME = effect, effect at 0.5"')
    name, parts = match[1], parse_parts(match[2])
    if not parts[0].is_endless():
        endless = [part.stock for part in parts if part.is_endless()]
        if endless:
            raise Fault(f'{endless[0]} never ends: put it first for a loop, or say "for SECONDS"')
        loudest = max(FRIGHTS.get(part.stock, MIXES[1]) for part in parts)
        return {name: Sound(parts, None if parts[0].is_ambience() else (MIXES[0], loudest))}

    loop, calls = [part for part in parts if part.is_ambience()], [part for part in parts if not part.is_ambience()]
    for part in calls:
        if 'at' in part.words:
            raise Fault(f'{part.stock} comes now and then in a loop: leave out "at"')
    own = {part.stock for part in calls}
    for ambience in loop:
        gain = ambience.words.get('gain', 0)
        for part in parse_parts(ambiences.CALLS.get(ambience.stock, '')):
            if part.stock not in own:
                calls.append(part._replace(words=part.words | {'gain': part.words['gain'] + gain}))
    takes = [Sound([part._replace(first_take=take, place=PLACES[(number + take * 3) % len(PLACES)])], CALLS)
             for take in range(TAKES) for number, part in enumerate(calls)]
    return {name: Sound(loop)} | {f'{name}.{number}': call for number, call in enumerate(takes, 1)}


def parse_parts(text):
    return [parse_part(part.split()) for part in text.split(',')] if text else []


def parse_part(tokens):
    if not tokens:
        raise Fault('an effect is missing')
    stock, rest, words = tokens[0], iter(tokens[1:]), {}
    if stock not in STOCK:
        near = difflib.get_close_matches(stock, STOCK)
        raise Fault(f'"{stock}" is not in the stock' + (f' (but {", ".join(near)})' if near else ''))
    for word in rest:
        if word not in (*NUMBERS, *SWITCHES):
            raise Fault(f'"{word}" is none of: {", ".join((*NUMBERS, *SWITCHES))}')
        words[word] = word in SWITCHES or parse_number(word, next(rest, ''))
    return Part(stock, words)


def parse_number(word, text):
    least, most = NUMBERS[word]
    if not re.fullmatch(r'[-+]?\d*\.?\d+', text) or not least <= float(text) <= most:
        raise Fault(f'"{word}" takes a number from {least} to {most}')
    return float(text)


@functools.cache
def take(stock, number=0):
    """The same every time; another number is another take of the same thing."""
    sound = STOCK[stock](np.random.default_rng([zlib.crc32(stock.encode()), number]))
    if stock in ambiences.STOCK:
        return synth.levelled(sound, AMBIENCE, ambiences.SECONDS)
    return synth.levelled(synth.trimmed(sound), FRIGHTS.get(stock, EFFECT))


def render_once(part, number):
    words = part.words
    sound = synth.sped(take(part.stock, part.first_take + number), 2 ** (words.get('pitch', 0) / 1200))
    if part.is_ambience():
        sound = synth.looped(sound, words.get('for', ambiences.SECONDS))
    if 'for' in words:
        fade = min(0.4, words['for'] / 4)
        rise = fade if part.is_ambience() else 0
        sound = synth.faded(sound[..., :synth.count(words['for'])], rise, fade)
    return sound[..., ::-1] if 'reversed' in words else sound


def render_part(part):
    words = part.words
    takes = [render_once(part, number) for number in range(min(3, int(words.get('times', 1))))]
    every = words.get('every', synth.length(takes[0]) / synth.RATE)
    sound = synth.mix(*(synth.at(i * every, takes[i % 3]) for i in range(int(words.get('times', 1)))))
    if 'muffled' in words:
        sound = muffled(sound if part.is_endless() else synth.padded(sound, *2 * [synth.count(0.02)]))
    if part.place:
        sound = synth.placed(sound, part.place)
    if 'echo' in words:
        sound = 0.8 * synth.reverb(sound, 2.2, 0.8)
    return synth.at(words.get('at', 0), sound * 10 ** (words.get('gain', 0) / 20))


def muffled(sound):
    """Dull, and a little softer. Of what has high notes only, as a bell, these remain."""
    dull = synth.band(sound, 0, 700) + 0.1 * sound
    return synth.levelled(dull, synth.loudness(sound) - 4)


def render(sound):
    mixed = synth.mix(*map(render_part, sound.parts))
    if sound.parts[0].is_endless():
        mixed = synth.levelled(synth.wrapped(mixed, ambiences.SECONDS), AMBIENCE, ambiences.SECONDS)
    return finished(mixed, sound.loudness)


def finished(sound, loudness=None):
    """Within the range, and never clipped."""
    if loudness:
        sound = synth.levelled(sound, np.clip(synth.loudness(sound), *loudness))
    return synth.limited(sound)
