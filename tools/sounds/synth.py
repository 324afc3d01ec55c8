"""What the stock is made with: noise, filters, things that ring, throats and rooms.

A sound is an array of samples. A wide one has two rows of them, for the left and the right; what is added to it or
multiplied with it may have one. Times are seconds, pitches are hertz; `r` is a source of random numbers.
A course is a number, or a list of values spread evenly over the sound. Sources come with a peak of about 1.
"""
import bisect, functools, itertools, math, wave

import numpy as np

RATE = 22050
# A spectrum of any other length takes ten times as long. The length of the ambiences is among them.
QUICK_SIZES = sorted(map(math.prod, itertools.product(*([prime ** power for power in range(most)] for prime, most in
                                                        ((2, 25), (3, 4), (5, 3), (7, 3))))))


def count(seconds):
    return round(seconds * RATE)


def clock(seconds):
    return np.arange(count(seconds)) / RATE


def length(sound):
    return sound.shape[-1]


def course(values, samples):
    values = np.atleast_1d(values)
    return np.interp(np.linspace(0, len(values) - 1, samples), np.arange(len(values)), values)


def quick_size(samples):
    return QUICK_SIZES[bisect.bisect_left(QUICK_SIZES, samples)]


def unit(sound):
    return sound / max(np.abs(sound).max(), 1e-12)


# --- Putting together


def padded(sound, before, after):
    return np.pad(sound, [(0, 0)] * (sound.ndim - 1) + [(before, after)])


def at(seconds, sound):
    return padded(sound, count(seconds), 0)


def mix(*sounds, starts=itertools.repeat(0)):
    """Each from its own start, in samples: hundreds of them that were padded would fill the memory."""
    ends = [start + length(sound) for start, sound in zip(starts, sounds)]
    total = np.zeros((*max(sound.shape[:-1] for sound in sounds), max(ends)))
    for end, sound in zip(ends, sounds):
        total[..., end - length(sound):end] += sound
    return total


def placed(sound, *places):
    """Between the speakers, from -1 on the left to 1 on the right; or on its way from place to place."""
    angle = np.pi / 4 * (1 + course(places, length(sound)))
    return 2 ** 0.5 * np.stack([np.cos(angle), np.sin(angle)]) * sound


def wide(make):
    """A take for each side. They have a little in common, so that there is no hole between them."""
    left, right = make(), make()
    return unit(np.stack([left + 0.2 * right, right + 0.2 * left]))


def series(times, make, levels=1):
    """A new sound of `make` at each of the times; the levels are a course."""
    return mix(*(level * make() for level in course(levels, len(times))), starts=map(count, times))


def scatter(r, number, seconds, make, levels=1):
    """The same at random times, most of them faint."""
    times = np.sort(r.uniform(0, seconds, number))
    return unit(series(times, lambda: make() * r.uniform(0.35, 1) ** 2, levels))


def shaped(sound, *levels):
    return faded(sound * course(levels, length(sound)) ** 2, 0.002, 0.005)


def faded(sound, rise, fall):
    index = np.arange(length(sound))
    return sound * np.minimum(1, (index + 1) / (count(rise) + 1)) * np.minimum(1, index[::-1] / (count(fall) + 1))


def dying(sound, rise=0.001):
    """Falls by 60 dB over its length."""
    return unit(faded(sound * np.exp(np.linspace(0, -6.9, len(sound))), rise, 0.002))


def sped(sound, factor):
    """Higher and shorter, as a tape that runs faster."""
    if factor == 1:
        return sound
    if sound.ndim > 1:
        return np.stack([sped(side, factor) for side in sound])
    size, finer = quick_size(len(sound)), 8
    fine = finer * np.fft.irfft(np.fft.rfft(sound, size)[:int(size / 2 / factor)], finer * size)
    places = np.linspace(0, finer * len(sound), round(len(sound) / factor), endpoint=False)
    return np.interp(places, np.arange(len(fine)), fine)


def looped(sound, seconds):
    """A loop, made to join after another length."""
    end, overlap = count(seconds), count(min(1, seconds / 2))
    if length(sound) == end:
        return sound
    sound = sound.take(np.arange(end + overlap), axis=-1, mode='wrap')
    turn = np.linspace(0, np.pi / 2, overlap)
    joined = sound[..., :overlap] * np.sin(turn) + sound[..., end:] * np.cos(turn)
    return np.concatenate([joined, sound[..., overlap:end]], axis=-1)


def wrapped(sound, seconds):
    """What lasts beyond the end of a loop is heard at its beginning."""
    rounds = padded(sound, 0, -length(sound) % count(seconds))
    return rounds.reshape(*sound.shape[:-1], -1, count(seconds)).sum(axis=-2)


# --- Filters


def band(sound, low, high):
    """An ambience still joins afterwards."""
    size = quick_size(length(sound))
    pitch = np.fft.rfftfreq(size, 1 / RATE) + 1e-6
    passed = 1 / np.sqrt((1 + (low / pitch) ** 4) * (1 + (pitch / high) ** 6))
    return np.fft.irfft(np.fft.rfft(sound, size) * passed, size)[..., :length(sound)]


def through(sound, body):
    """The sound as it comes out of a body that answers a click with `body`."""
    end = length(sound) + length(body)
    size = quick_size(end)
    return np.fft.irfft(np.fft.rfft(sound, size) * np.fft.rfft(body, size))[..., :end]


@functools.cache
def room(seconds):
    """Its answer to a click. The high notes die first. A large room answers from both sides."""
    r = np.random.default_rng(1)

    def answer():
        walls = mix(dying(noise(r, seconds, 90, 1400), 0.01), dying(noise(r, seconds / 2, 1400, 6000), 0.01))
        return at(0.012, walls / np.sqrt(np.sum(walls ** 2)))

    return np.stack([answer(), answer()]) if seconds > 1 else answer()


def reverb(sound, seconds, wet):
    """Wherever the sound is, all of the room answers."""
    middle = sound.mean(axis=0) if sound.ndim > 1 else sound
    return mix(sound, wet * through(middle, room(seconds)))


# --- Sources


def noise(r, seconds, low, high):
    return unit(band(r.standard_normal(count(seconds)), low, high))


def burst(r, seconds, low, high):
    return dying(noise(r, seconds, low, high))


def wander(r, seconds, speed):
    """Moves at random between -1 and 1, some `speed` times a second; in an ambience it ends where it began."""
    size = quick_size(count(seconds))
    spectrum = np.fft.rfft(r.standard_normal(size))
    spectrum[0] = spectrum[2 + int(speed * seconds):] = 0
    return unit(np.fft.irfft(spectrum, size)[:count(seconds)])


def rough(r, sound, speed, depth=2):
    """Makes the loudness uneven."""
    return unit(sound * np.exp(depth * wander(r, length(sound) / RATE, speed)))


def phase(seconds, pitch):
    return 2 * np.pi * np.cumsum(course(pitch, count(seconds))) / RATE


def tone(seconds, pitch, overtones=(1,)):
    angle = phase(seconds, pitch)
    return unit(sum(level * np.sin(angle * number) for number, level in enumerate(overtones, 1)))


def air(r, seconds, pitch, width):
    """Noise around a pitch that may move."""
    angle = phase(seconds, pitch)
    return unit(noise(r, seconds, 0, width) * np.sin(angle) + noise(r, seconds, 0, width) * np.cos(angle))


def ring(r, pitch, seconds, partials, damping=0.7):
    """Something struck. Its partials are multiples of the pitch; the higher ones are fainter and die sooner."""
    def partial(ratio):
        return dying(tone(seconds / ratio ** damping, pitch * ratio * r.uniform(0.996, 1.004)), 0.0004)
    return unit(mix(*(partial(ratio) * r.uniform(0.6, 1) / max(ratio, 1) ** 0.6
                      for ratio in partials if pitch * ratio < 0.46 * RATE)))


def pulses(r, seconds, rate, jitter=0.03):
    """Clicks, so many a second: what sticks and slips."""
    rate = course(rate, count(seconds)) * (1 + jitter * wander(r, seconds, 40))
    turns = np.diff(np.floor(np.cumsum(rate) / RATE), prepend=0)
    return band(turns * r.uniform(0.75, 1, len(turns)), 60, RATE)


def throat(r, seconds, pitch, formants, hoarse=0.01):
    """A voice or a bowed string: overtones of the pitch, loudest near the formants. All of them are courses."""
    pitch = course(pitch, count(seconds)) * (1 + hoarse * wander(r, seconds, 70))
    angle, formants = phase(seconds, pitch), [course(formant, len(pitch)) for formant in formants]
    def overtone(number):
        level = sum(1 / (1 + ((number * pitch - formant) / (50 + 0.1 * formant)) ** 2) for formant in formants)
        return np.sin(number * angle + r.uniform(0, 1.5)) * level / number ** 0.5
    return unit(sum(map(overtone, range(1, min(48, int(0.45 * RATE / pitch.max())) + 1))))


# --- Finishing


def trimmed(sound):
    """Without the end that nobody hears."""
    heard = np.flatnonzero(np.abs(np.atleast_2d(unit(sound))).max(axis=0) > 0.002)
    return faded(sound[..., :heard[-1] + 1], 0.0003, 0.01)


def loudness(sound, seconds=0.2, rate=RATE):
    """Of its loudest moment, in LUFS as two speakers play it. The ear makes little of deep notes."""
    size, window = quick_size(length(sound)), min(length(sound), round(seconds * rate))
    pitch = np.fft.rfftfreq(size, 1 / rate)
    heard = pitch ** 2 / (pitch ** 2 + 38 ** 2) * np.sqrt((1 + 2.5 * (pitch / 1500) ** 2) / (1 + (pitch / 1500) ** 2))
    sides = np.fft.irfft(np.fft.rfft(np.atleast_2d(sound), size) * heard, size)[:, :length(sound)]
    energy = np.cumsum((sides ** 2).mean(axis=0))
    loudest = max(energy[window - 1], (energy[window:] - energy[:-window]).max(initial=0))
    return 10 * np.log10(loudest / seconds / rate + 1e-12) + 2.3


def limited(sound, peak=0.85):
    """Rounds off what would be clipped, and leaves the rest nearly as it is."""
    return peak * np.tanh(sound / peak) if np.abs(sound).max() > peak / 2 else sound


def levelled(sound, lufs, seconds=0.2):
    return sound * 10 ** ((lufs - loudness(sound, seconds)) / 20)


def write(file, sound):
    with wave.open(str(file), 'wb') as out:
        out.setparams((sound.ndim, 2, RATE, 0, 'NONE', ''))
        out.writeframes(np.round(sound.T * 32767).astype('<i2').tobytes())
