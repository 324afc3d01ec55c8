#!/usr/bin/python3 -B
"""The guide's pictures are put together by hand, from what the rooms are made of. A ring in one must still lie on the
thing that it is about. And no item is left out of its text."""
import re, unittest
import xml.etree.ElementTree as ET
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
NEAR, FARTHEST = 5, 30


def lies_on(ring, thing):
    """Near its middle: of some only a part can be seen, and the ring goes round that."""
    place, size = thing
    return all(abs(a - b) < min(max(NEAR, length / 4), FARTHEST) for a, b, length in zip(ring, place, size))


def numbers(text):
    return [float(number) for number in text.split()]


def places(element, origin=(0, 0), scale=(1, 1)):
    """Where the objects of scene data lie, each on the field and in its group, and how large they are to the hand."""
    for child in element:
        if child.tag == 'each':
            step = numbers(child.get('step', '0 0'))
            for i, name in enumerate(child.get('of').split()):
                one = ET.fromstring(ET.tostring(child, encoding='unicode').replace('$', name))
                yield from places(one, [o + i * way * s for o, way, s in zip(origin, step, scale)], scale)
            continue
        at = numbers(child.get('at', f'{child.get("x", 0)} {child.get("y", 0)}'))
        own = numbers(child.get('scale', '1')) * 2
        point = [o + a * s for o, a, s in zip(origin, at, scale)]
        size = numbers(child.get('area', '0 0'))[-2:]
        yield at, size
        yield point, size
        yield from places(child, point, [s * t for s, t in zip(scale, own)])


class Rings(unittest.TestCase):
    def test_each_lies_on_something(self):
        for picture in sorted(ROOT.glob('levels/*/guide/*.svg')):
            text, things = picture.read_text(), []
            for module in set(re.findall(r'href="\.\./(\w+)/', text)):
                scene = (picture.parents[1] / module / 'scene.xml').read_text()
                things += places(ET.fromstring(f'<all>{scene}</all>'))
            for ring in re.findall(r'#ring"[^>]*translate\((\S+ \S+)\)', text):
                with self.subTest(picture=str(picture.relative_to(ROOT)), ring=ring):
                    self.assertTrue(any(lies_on(numbers(ring), thing) for thing in things))


SMALL_WORDS = {'and', 'for', 'like', 'old', 'one', 'the', 'with'}


class Items(unittest.TestCase):
    def test_each_is_told(self):
        for guide in sorted(ROOT.glob('levels/level*/guide_en.txt')):
            told = guide.read_text().lower()
            texts = '\n'.join(file.read_text() for file in guide.parent.glob('*/texts.txt'))
            for item, name in re.findall(r'^inv_(\w+) = (.*)$', texts, re.M):
                words = set(re.findall('[a-z]{3,}', name.lower())) - SMALL_WORDS
                with self.subTest(level=guide.parent.name, item=item, name=name):
                    self.assertTrue(any(word.rstrip('s') in told for word in words))


unittest.main()
