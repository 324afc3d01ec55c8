#!/usr/bin/python3 -B
"""Prints when the shots of the films begin, for whoever writes their music.

  tools/sounds/films.py PATH...      PATH: a storyboard, or a folder with many
"""
import re, sys
from pathlib import Path
from typing import NamedTuple

SHOT = re.compile(r'([\d.]+) +([\w/-]+)([^:]*):?(.*)')


class Shot(NamedTuple):
    start: float
    seconds: float
    picture: str
    manner: list  # cut, flash, shake
    sounds: list
    caption: str


def shots(storyboard):
    """Empty when it is another kind of file."""
    found, start = [], 0
    for line in storyboard.read_text(encoding='utf-8').splitlines():
        if not (line := line.strip()) or re.match(r'#|\+ |over ', line):
            continue
        if not (match := SHOT.fullmatch(line)):
            return []
        seconds, picture, words, caption = match.groups()
        found.append(Shot(start, float(seconds), picture.split('/')[-1], re.findall(r'\b(cut|flash|shake)\b', words),
                          re.findall(r'sound (\S+)', words), caption.strip()))
        start += float(seconds)
    return found


def main(*paths):
    if not paths:
        sys.exit(__doc__)
    for path in map(Path, paths):
        for storyboard in sorted(path.rglob('*.txt')) if path.is_dir() else [path]:
            if not (film := shots(storyboard)):
                continue
            music = 'has' if storyboard.with_suffix('.abc').exists() else 'NO'
            print(f'\n{storyboard}: {film[-1].start + film[-1].seconds:.1f} s, {music} music')
            for shot in film:
                print(f'{shot.start:6.1f}  {shot.picture:18}', *shot.manner, *shot.sounds, f': {shot.caption}')


if __name__ == '__main__':
    main(*sys.argv[1:])
