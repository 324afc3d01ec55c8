#!/usr/bin/python3 -B
"""The guide's pictures are put together by hand, from what the rooms are made of. A ring in one must still lie on the
thing that it is about, with the name that the list gives it. And the text leaves out no item, quotes answers as they
are, and explains its letters on the page."""
import re, unittest
import xml.etree.ElementTree as ET
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
NEAR, FARTHEST = 5, 30
WHOLE_VIEW = 1024


def lies_on(ring, thing):
    """Near its middle: of some only a part can be seen, and the ring goes round that."""
    place, size = thing
    return all(abs(a - b) < min(max(NEAR, length / 4), FARTHEST) for a, b, length in zip(ring, place, size))


def numbers(text):
    return [float(number) for number in text.split()]


def places(element, origin=(0, 0), scale=(1, 1)):
    """The objects of scene data: where they lie, on the field and in their group, how large they are to the hand, and
    the name that a list of words has for each."""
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
        task = 'tsk_' + child.get('name', '').partition('_')[2].replace('_ho_', '_')
        yield at, size, task
        yield point, size, task
        yield from places(child, point, [s * t for s, t in zip(scale, own)])


class Rings(unittest.TestCase):
    def test_each_lies_on_something(self):
        for picture in sorted(ROOT.glob('levels/*/guide/*.svg')):
            text, things, words = picture.read_text(), [], {}
            for module in set(re.findall(r'href="\.\./(\w+)/', text)):
                scene = (picture.parents[1] / module / 'scene.xml').read_text()
                things += places(ET.fromstring(f'<all>{scene}</all>'))
                texts = (picture.parents[1] / module / 'texts.txt').read_text()
                words |= re.findall(r'^(tsk_\w+) = (.*)$', texts, re.M)
            # What the story moves is painted where it lies then.
            for *place, width in re.findall(r'<image href="\.\./[^"]*" x="(\S+)" y="(\S+)" width="(\S+)"', text):
                corner, size = numbers(' '.join(place)), float(width)
                if size < WHOLE_VIEW:
                    things.append(([c + size / 2 for c in corner], [size, size], ''))
            for name, ring in re.findall(r'#(?:ring|find)"(?: name="([^"]*)")?[^>]*translate\((\S+ \S+)\)', text):
                with self.subTest(picture=str(picture.relative_to(ROOT)), ring=ring, name=name):
                    tasks = [task for *thing, task in things if lies_on(numbers(ring), thing)]
                    self.assertTrue(tasks)
                    if name and (called := {words[task] for task in tasks if task in words}):
                        self.assertIn(name, called)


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


class Answers(unittest.TestCase):
    def test_each_can_be_given(self):
        for guide in sorted(ROOT.glob('levels/*/guide_en.txt')):
            texts = '\n'.join(file.read_text() for file in guide.parent.rglob('*.txt') if file != guide)
            for answer in re.findall('"(.*?)"', guide.read_text()):
                with self.subTest(level=guide.parent.name, answer=answer):
                    self.assertIn(answer, texts)


class Letters(unittest.TestCase):
    def test_each_is_explained_on_its_page(self):
        for guide in sorted(ROOT.glob('levels/*/guide_en.txt')):
            captions = {}
            for page in re.split('^(?:=|---).*$', guide.read_text(), flags=re.M):
                pictures = re.findall(r'^\[(.*)\] *(.*)$', page, re.M)
                captions |= {picture: caption for picture, caption in pictures if caption}
                explained = ' '.join(captions.get(picture, '') for picture, _ in pictures)
                for letter in re.findall(r'\(([A-Z])\)', page):
                    with self.subTest(level=guide.parent.name, page=page, letter=letter):
                        self.assertRegex(explained, rf'\b{letter} ')


unittest.main()
