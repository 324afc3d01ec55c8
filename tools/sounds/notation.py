"""Reads a line of a sounds.txt and mixes what it says. look/sounds.md tells the notation."""
import difflib, functools, re, zlib
from typing import NamedTuple

import numpy as np

import ambiences, effects, synth

STOCK = effects.STOCK | ambiences.STOCK
NUMBERS = {'at': (0, 120), 'pitch': (-2400, 2400), 'gain': (-60, 12), 'for': (0.02, 120), 'times': (1, 200),
           'every': (0.02, 60)}
SWITCHES = ('reversed', 'muffled', 'echo')
EFFECT_DB, AMBIENCE_DB = -25, -31  # of the loudest moment; a little above the interface's own sounds


class Fault(Exception):
    pass


class Part(NamedTuple):
    stock: str
    words: dict

    def is_endless(self):
        return self.stock in ambiences.STOCK and 'for' not in self.words


def parse(line):
    """Returns the name and the parts."""
    match = re.fullmatch(r'(\w+)\s*=(.*)', line)
    if not match:
        raise Fault('expected "NAME = effect, effect at 0.5"')
    parts = [parse_part(text.split()) for text in match[2].split(',')]
    for part in parts:
        if part.is_endless() and not parts[0].is_endless():
            raise Fault(f'{part.stock} never ends: put it first for a loop, or say "for SECONDS"')
    return match[1], parts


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
        return synth.levelled(sound, AMBIENCE_DB)
    return synth.levelled(synth.trimmed(sound), EFFECT_DB)


def render_once(part, number):
    words = part.words
    sound = synth.sped(take(part.stock, number), 2 ** (words.get('pitch', 0) / 1200))
    if part.stock in ambiences.STOCK:
        sound = synth.looped(sound, words.get('for', ambiences.SECONDS))
    if 'for' in words:
        fade = min(0.4, words['for'] / 4)
        rise = fade if part.stock in ambiences.STOCK else 0
        sound = synth.faded(sound[:synth.count(words['for'])], rise, fade)
    return sound[::-1] if 'reversed' in words else sound


def render_part(part):
    words = part.words
    takes = [render_once(part, number) for number in range(min(3, int(words.get('times', 1))))]
    every = words.get('every', len(takes[0]) / synth.RATE)
    sound = synth.mix(*(synth.at(i * every, takes[i % 3]) for i in range(int(words.get('times', 1)))))
    if 'muffled' in words:
        sound = synth.band(sound if part.is_endless() else np.pad(sound, synth.count(0.02)), 0, 700)
    if 'echo' in words:
        sound = 0.8 * synth.reverb(sound, 2.2, 0.8)
    return synth.at(words.get('at', 0), sound * 10 ** (words.get('gain', 0) / 20))


def render(parts):
    sound = synth.mix(*map(render_part, parts))
    if parts[0].is_endless():
        sound = synth.from_zero(synth.wrapped(sound, ambiences.SECONDS))
    return synth.limited(sound, -2)
