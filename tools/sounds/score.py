"""Plays a score in ABC notation on sampled instruments. look/music.md tells how to write one.

abc2midi reads the notes, `perform` gives them strength and unevenness, fluidsynth lets them sound, and `finish` brings
them to their loudness.
"""
import bisect, random, re, subprocess, tempfile
from pathlib import Path

import mido
import numpy as np

RATE = 44100
AFTERWARDS = 10  # seconds in which the last notes die away
INSTRUMENTS = '/usr/share/sounds/sf3/MuseScore_General_Lite.sf3'
SYNTH = f'''fluidsynth -niq -C0 -g1 -r{RATE} -Traw -Ofloat -o synth.dynamic-sample-loading=1
  -o synth.default-soundfont= -o player.reset-synth=0
  -o synth.reverb.room-size=0.6 -o synth.reverb.damp=0.4 -o synth.reverb.width=1 -o synth.reverb.level=1'''.split()
AIR = 'treble 5 4000 0.7q'.split()  # the samples are dull where they are played softly
SOX = f'sox -R -t f32 -r {RATE} -c 2 -'.split()
EAR = 'highpass 38 0.5q treble 4 1500 0.707q'.split()  # how loud it finds low and high notes
BREATH, VOLUME, PEDAL = 2, 7, 64  # controllers of MIDI
MARKS = 15  # a channel that no voice has
PEDAL_UP, PEDAL_DOWN = 0, 1  # marks; any other is a strength

# Seconds until an instrument is half as loud as it gets, less what a piano needs. It begins so much sooner.
LATE = {42: 0.12, 44: 0.06, 48: 0.09, 49: 0.2, 52: 0.08, 57: 0.04, 68: 0.1, 71: 0.04, 73: 0.04, 77: 0.04, 78: 0.06}
# What is muffled where it is played softly is struck so much harder, as far as its strongest note allows, and its
# channel turned down by as much.
FIRM = {0: 1.4}
STRONGEST = 110
SLUR = 0.05  # how long a blown or bowed note is held into the next, or a hole of 5 dB is between the two


class Fault(Exception):
    pass


# --- The notes


class Score:
    """The notes of a score: `voices` has for each voice its messages, with the ticks at which they fall."""

    def __init__(self, path):
        self.path, self.text = Path(path), Path(path).read_text(encoding='utf-8')
        with tempfile.TemporaryDirectory() as folder:
            Path(folder, 'score.abc').write_text(with_marks(self.text), encoding='utf-8')
            heard = subprocess.run(['abc2midi', 'score.abc', '-NCOM', '-o', 'score.mid'], cwd=folder,
                                   capture_output=True, encoding='utf-8', errors='replace').stdout
            faults = re.findall(r'(?i)(?:error|warning)(?: in line-char (\d+)\S*)?[ :]+(.*)', heard)
            if faults:
                raise Fault('\n'.join(f'{path}:{line or 1}: {fault}' for line, fault in dict.fromkeys(faults)))
            midi = mido.MidiFile(f'{folder}/score.mid')
        self.beat = midi.ticks_per_beat
        self.voices = [list(with_ticks(track)) for track in midi.tracks]
        self.seconds = self.clock()

    def clock(self):
        """The second at which each tick falls."""
        pace = np.zeros(max(tick for voice in self.voices[1:] or self.voices for tick, _ in voice))
        tempos = [(tick, m.tempo) for voice in self.voices for tick, m in voice if m.type == 'set_tempo']
        for tick, microseconds in sorted(tempos):
            pace[tick:] = microseconds
        return np.append(0, pace.cumsum()) / self.beat / 1e6

    def length(self):
        """Up to the last barline, just before which abc2midi ends the last notes."""
        grid = self.beat // 4
        return self.seconds[(len(self.seconds) - 1) // grid * grid]

    def is_loop(self):
        return bool(re.search(r'(?m)^% loop\s*$', self.text))

    def loudness(self):
        wanted = re.search(r'(?m)^% loudness (-\d+)', self.text)
        return int(wanted[1]) if wanted else -26


def with_marks(text):
    """abc2midi misplaces controllers in rests and ties, but no programs: so strengths and pedal travel as these."""
    text = re.sub(r'(?m)^[ \t]*$', '%', text)  # an empty line would end the tune
    text = text.replace('!ped-up!', f'!{PEDAL_UP}!').replace('!ped!', f'!{PEDAL_DOWN}!')
    return re.sub(r'!(\d\d?|1[01]\d|12[0-7])!', rf'[I:MIDI=program {MARKS + 1} \1]', text)


def with_ticks(track):
    tick = 0
    for message in track:
        tick += message.time
        yield tick, message


# --- The performance


def perform(voice, seconds, dice):
    """The voice's messages with their seconds: it glides from strength to strength, and is a little uneven."""
    voice = [(seconds[tick], m) for tick, m in voice if not m.is_meta]
    marks = [(time, m.program) for time, m in voice if m.channel == MARKS]
    strengths = [mark for mark in marks if mark[1] > PEDAL_DOWN] or [(0, 64)]

    def strength(time):
        return np.interp(time, *zip(*strengths))

    starts = [(time, m.note) for time, m in voice if m.type == 'note_on']

    def is_slurred(time, note):
        first = bisect.bisect_left(starts, (time - 0.001, 0))
        following = [next_note for _, next_note in starts[first:bisect.bisect(starts, (time + 0.02, 0))]]
        return following and note not in following

    for channel in {m.channel for _, m in voice if m.type == 'note_on'}:
        programs = {m.program for _, m in voice if m.type == 'program_change' and m.channel == channel} or {0}
        late = max(LATE.get(program, 0) for program in programs)
        firm = np.clip(STRONGEST / max(strengths, key=lambda mark: mark[1])[1], 1,
                       max(FIRM.get(program, 1) for program in programs))

        def control(number, value):
            return mido.Message('control_change', channel=channel, control=number, value=value)

        yield 0, control(VOLUME, round(100 / firm))  # if the voice does not say
        times = np.arange(0, seconds[-1], 0.02)
        for time, value, before in zip(times, np.round(strength(times)), [-1, *np.round(strength(times))]):
            if value != before:
                yield time, control(BREATH, int(value))
        for time, mark in marks:
            if mark <= PEDAL_DOWN:  # it is lifted for a moment at each change
                yield time, control(PEDAL, 0)
                yield time + 0.08, control(PEDAL, 127 * mark)
        for time, message in voice:
            if message.channel != channel:
                continue
            if message.type == 'note_on':
                accent = (message.velocity - 95) / 4
                velocity = firm * strength(time) + accent + dice.uniform(-3, 3)
                time += dice.triangular(0, 0.024)
                message = message.copy(velocity=round(np.clip(velocity, 1, 127)))
            if message.is_cc(VOLUME):
                message = message.copy(value=round(message.value / firm))
            if message.type in ('note_on', 'note_off'):
                slur = SLUR if late and message.type == 'note_off' and is_slurred(time, message.note) else 0
                time = max(0.01, time - late + slur)  # not before it has its instrument
            yield time, message


def write(events, seconds, file):
    midi, now = mido.MidiFile(ticks_per_beat=500), 0  # a tick is a millisecond
    track = midi.add_track()
    end = seconds + AFTERWARDS, mido.MetaMessage('end_of_track')
    for tick, message in sorted(((round(time * 1000), message) for time, message in [*events, end]),
                                key=lambda event: event[0]):
        track.append(message.copy(time=tick - now))
        now = tick
    midi.save(file)


def sound(score, voices=None):
    """What the voices, or all of them, sound like: stereo, neither cut nor levelled."""
    events = [event for seed, voice in enumerate(score.voices) if voices is None or seed in voices
              for event in perform(voice, score.seconds, random.Random(seed))]
    with tempfile.TemporaryDirectory() as folder:
        write(events, score.seconds[-1], f'{folder}/played.mid')
        # Loaded in any other way, each voice begins as a piano, and reading one takes longer than most scores.
        Path(folder, 'load').write_text(f'load {INSTRUMENTS} 0')
        run([*SYNTH, '-f', f'{folder}/load', '-F', f'{folder}/sound', f'{folder}/played.mid'])
        dull = np.fromfile(f'{folder}/sound', 'f4')
        return np.frombuffer(run([*SOX, '-t', 'f32', '-', *AIR], dull / 4), 'f4').reshape(-1, 2) * 4


def run(command, sound=None):
    done = subprocess.run(command, input=None if sound is None else sound.astype('f4').tobytes(), capture_output=True)
    said = done.stderr.decode(errors='replace').strip()
    if done.returncode or re.search('(?i)error|warn', said):  # sox warns of what it had to clip
        raise Fault(f'{command[0]}: {said}')
    return done.stdout


# --- The finish


def lufs(sound):
    """As loud as the ear finds it, without its rests."""
    heard = np.frombuffer(run([*SOX, '-t', 'f32', '-', *EAR], sound / 4), 'f4') * 4
    power = np.convolve(np.add.reduceat(heard ** 2, range(0, len(heard), RATE // 5)), [2.5 / RATE] * 4)
    return 10 * np.log10(power[power > power[power > 1e-7].mean() / 10].mean()) - 0.69


def decoded(file):
    return np.frombuffer(run(['sox', file, '-t', 'f32', '-r', str(RATE), '-c', '2', '-']), 'f4').reshape(-1, 2)


def resampled(sound, rate):
    """A row for each side."""
    return np.frombuffer(run([*SOX, '-t', 'f32', '-r', str(rate), '-'], sound / 4), 'f4').reshape(-1, 2).T.astype(float)


def folded(sound, seconds):
    """What rings past the last barline is laid over the start."""
    length = round(seconds * RATE)
    return np.pad(sound, [(0, -len(sound) % length), (0, 0)]).reshape(-1, length, 2).sum(0)


def play(path, ogg):
    """Makes the sound file of a score."""
    score = Score(path)
    played, trim = sound(score), 'reverse silence 1 0.01 -66d fade 0.5 reverse'.split()
    if score.is_loop():
        played, trim = folded(played, score.length()), []
    played = played / np.abs(played).max() / 2
    played *= 10 ** ((score.loudness() - lufs(played)) / 20)
    try:
        # The program itself would not tell that a disk is full.
        Path(ogg).write_bytes(run([*SOX, '-C', '3', '-t', 'ogg', '-', *trim], played))
    except Fault as fault:
        raise Fault(f'{path}:1: {fault}') from None
    return score
