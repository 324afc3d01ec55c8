#!/usr/bin/python3 -B
"""The lists of sounds, and the stock that they draw on."""
import os, re, subprocess, sys, tempfile, unittest
from pathlib import Path

import numpy as np

ROOT = Path(__file__).resolve().parents[2]
sys.path.insert(0, str(ROOT / 'tools/sounds'))
import ambiences, notation, score, synth


TUNE = '''X:1
% loop
M:4/4
L:1/4
Q:1/4=120
K:C
%%MIDI program 14
!80!c e g c' |
'''


def render(parts):
    return notation.render(notation.parse(f'aud_test = {parts}')['aud_test'])


class Lists(unittest.TestCase):
    def setUp(self):
        self.folder = Path(self.enterContext(tempfile.TemporaryDirectory()))
        self.audio = self.folder / 'data/assets/levels/common/audio'

    def make(self, lists):
        for module, text in lists.items():
            self.write(f'{module}/sounds.txt', text)
        command = [ROOT / 'tools/sounds/make', self.folder / 'data', f'{self.folder}/levels=assets/levels']
        return subprocess.run(command, capture_output=True, text=True, env={**os.environ, 'HOME': str(self.folder)})

    def write(self, file, text):
        file = self.folder / 'levels' / file
        file.parent.mkdir(parents=True, exist_ok=True)
        file.write_text(text)

    def test_equal_lines_share_a_file_until_one_changes(self):
        first, second = self.audio / 'one/aud_a.ogg', self.audio / 'two/aud_a.ogg'
        run = self.make({'one/rm_yard': '# The axe\naud_a = chop\n', 'two/rm_hall/zz_box': 'aud_a=chop  # again'})
        self.assertEqual((run.returncode, run.stdout.split()), (0, [str(first), str(second)]))
        self.assertTrue(first.samefile(second))
        chop, made_at = first.read_bytes(), first.stat().st_mtime_ns

        self.make({'two/rm_hall/zz_box': 'aud_a = bell'})
        self.assertEqual((first.read_bytes(), first.stat().st_mtime_ns), (chop, made_at))
        self.assertNotEqual(second.read_bytes(), chop)

    def test_faults_are_told_with_file_and_line(self):
        faults = {'aud_b = chopp': 'not in the stock', 'aud_a = bell': 'already defined in .*rm_a/sounds.txt:1',
                  'aud_c = chop at': 'takes a number', 'aud_d = chop at -1': 'takes a number',
                  'aud_e = chop bell': 'none of', 'aud_f = chop,': 'missing', 'aud_g chop': 'expected',
                  'aud_h = chop, rain': 'never ends',
                  'aud_i = rain, crow at 9': 'now and then'}
        run = self.make({'one/rm_a': 'aud_a = chop', 'one/rm_b': '\n'.join(faults)})
        self.assertEqual(run.returncode, 1)
        for number, message in enumerate(faults.values(), 1):
            self.assertRegex(run.stderr, f'rm_b/sounds.txt:{number}: .*{message}')

    def test_a_score_is_the_music_of_its_film_or_a_sound_of_the_level(self):
        self.write('one/rm_yard/vid_storm.txt', '4 yard')
        self.write('one/rm_yard/vid_storm.abc', TUNE)
        self.write('one/rm_yard/aud_bells.abc', TUNE.replace('% loop', '% loudness -20'))
        film, bells = self.folder / 'data/assets/levels/one/rm_yard/vid_storm.ogg', self.audio / 'one/aud_bells.ogg'
        run = self.make({})
        self.assertEqual((run.returncode, run.stdout.split()), (0, [str(bells), str(film)]), run.stderr)
        length = lambda file: float(subprocess.check_output(['soxi', '-D', file]))
        self.assertAlmostEqual(length(film), 2, 3)  # to the last barline, so that it can be repeated
        self.assertGreater(length(bells), 2.5)  # they ring on
        self.assertAlmostEqual(score.lufs(score.decoded(bells)), -20, delta=0.5)

    def test_faults_of_a_score_are_told_with_file_and_line(self):
        self.write('one/rm_yard/aud_bells.abc', TUNE + '!loud!c4 |\n')
        self.assertRegex(self.make({}).stderr, r'aud_bells.abc:9: .*loud')
        self.write('one/rm_yard/aud_bells.abc', TUNE.replace('% loop', '% loudness -50'))
        self.assertRegex(self.make({}).stderr, r'aud_bells.abc:1: its loudness')


class Mixes(unittest.TestCase):
    def test_lengths(self):
        for parts, seconds in {'beep, beep at 2': 2.11, 'beep pitch -1200': 0.22, 'beep times 3 every 1': 2.11,
                               'bell for 1': 1, 'fog for 30': 30, 'fog pitch 300, rain at 23': 24}.items():
            self.assertAlmostEqual(synth.length(render(parts)) / synth.RATE, seconds, 2, parts)

    def test_everything_is_heard_in_its_order(self):
        """The louder of two is first, and nothing is clipped."""
        loudness = [synth.loudness(sound) for sound in map(render, (
            'scare, boom gain 12', 'gunshot gain 12, gunshot gain 12', 'chop', 'handbell gain -30 muffled'))]
        self.assertEqual(loudness, sorted(loudness, reverse=True))
        self.assertGreater(loudness[0], -11)
        self.assertGreater(loudness[-1], -25)
        self.assertLess(np.abs(render('scare, gunshot gain 12, boom gain 12')).max(), 1)

    def test_a_muffled_bell_is_still_a_bell(self):
        dull = render('handbell muffled')
        self.assertGreater(synth.loudness(synth.band(dull, 1200, synth.RATE)), synth.loudness(dull) - 3)

    def test_a_laptop_plays_every_ambience(self):
        for name in ambiences.STOCK.keys() - {'menace'}:  # which lies under others
            loop = render(name)
            high = synth.band(loop, 250, synth.RATE)
            self.assertGreater(synth.loudness(high, 24), synth.loudness(loop, 24) - 9, name)

    def test_ambiences_are_wide_and_one_speaker_has_them_whole(self):
        for name in ambiences.STOCK:
            loop = render(name)
            left, right = (synth.loudness(side, 24) for side in loop)
            self.assertAlmostEqual(left, right, delta=3, msg=name)
            self.assertLess(np.corrcoef(loop)[0, 1], 0.95, name)
            self.assertGreater(synth.loudness(loop.mean(axis=0), 24), synth.loudness(loop, 24) - 3, name)

    def test_what_would_be_known_again_is_no_part_of_a_loop(self):
        sounds = notation.parse('aud_yard_env = field gain -3, owl echo')
        self.assertEqual([sound.parts[0].stock for sound in sounds.values()], ['field', 'owl', 'crow', 'owl', 'crow'])
        crows = [notation.render(sounds[f'aud_yard_env.{number}']) for number in (2, 4)]
        self.assertFalse(np.array_equal(*crows))

    def test_loops_join_without_a_click(self):
        for parts in [*ambiences.STOCK, 'fog pitch -250 echo', 'cave at 3 muffled']:
            for side in render(parts):
                # A click is a sharper bend of the wave than any around it.
                bends = np.abs(np.diff(np.concatenate([side[-2000:], side[:2000]]), 2))
                self.assertLessEqual(bends[1998:2000].max(), np.delete(bends, [1998, 1999]).max(), parts)

    def test_the_page_lists_the_stock_with_its_lengths(self):
        page = (ROOT / 'look/sounds.md').read_text()
        lengths = dict(re.findall(r'`(\w+)` (\d+\.\d)', page))
        for name in notation.STOCK:
            self.assertIn(f'`{name}`', page)
            if name not in ambiences.STOCK:
                seconds = synth.length(render(name)) / synth.RATE
                self.assertAlmostEqual(seconds, float(lengths[name]), delta=0.15, msg=name)


if __name__ == '__main__':
    unittest.main()
