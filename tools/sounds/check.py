#!/usr/bin/python3
"""Looks at the music and hears all recordings, because nobody can listen to every change.

    build/release/sounds --notes content/music/*.json > notes.tsv
    tools/sounds/check.py notes.tsv build/release/packs/sounds [NAME...]

With names it also draws NAME.png: notes, spectrum, loudness.

Needs python3-numpy, python3-matplotlib and ffmpeg.
"""
import collections
import os
import re
import subprocess
import sys

import numpy as np

LETTERS = 'C Db D Eb E F F# G Ab A Bb B'.split()
LOW = ('basses', 'contrabass', 'tuba')
BACKING = re.compile('pizzicato|guitar|ukulele|banjo|harp|viola|choir|trembling|celli|old_piano|quick|timpani|bells')
RATE = 44100

Chord = collections.namedtuple('Chord', 'at length name tones')
Note = collections.namedtuple('Note', 'at length pitch voice')
Score = collections.namedtuple('Score', 'tempo bar length')


def called(pitch):
    return LETTERS[int(pitch) % 12] + str(int(pitch) // 12 - 1)


def read_notes(path):
    chords, notes, scores = collections.defaultdict(list), collections.defaultdict(list), {}
    for line in open(path):
        kind, name, *words = line.rstrip('\n').split('\t')
        if kind == 'chord':
            chords[name].append(Chord(float(words[1]), float(words[2]), words[0], set(map(int, words[5].split()))))
        elif kind == 'note' and words[5] == '0':
            notes[name].append(Note(float(words[1]), float(words[2]), float(words[3]), words[0]))
        elif kind == 'score':
            scores[name] = Score(*map(float, words))
    return chords, notes, scores


def strong_beats(tunes, chords, bar):
    """On strong beats a tune should meet the chord."""
    step = bar / 2 if bar in (4, 6) else bar
    count, away = 0, []
    for voice, line in tunes.items():
        for note in line:
            if note.at % step > 1e-3:
                continue
            count += 1
            chord = next(c for c in chords if c.at <= note.at + 1e-3 < c.at + c.length)
            if int(note.pitch) % 12 not in chord.tones:
                away.append(f'{voice} {called(note.pitch)} over {chord.name}, bar {int(note.at // bar) + 1}')
    return count, away


def half_tones(notes, score):
    """Neighbours that sound together for longer than a moment."""
    found = collections.Counter()
    for beat in np.arange(0, score.length, 0.5):
        here = [n for n in notes if n.at <= beat + 1e-3 and n.at + n.length > beat + 0.3]
        for i, a in enumerate(here):
            for b in here[i + 1:]:
                if abs(a.pitch - b.pitch) in (1, 13, 25):
                    bar = int(beat // score.bar) + 1
                    found[f'{a.voice} {called(a.pitch)} / {b.voice} {called(b.pitch)}, bar {bar}'] += 1
    return [f'{where} x{times}' for where, times in found.most_common()]


def parallels(tunes, notes, chords, bar):
    """Fifths and octaves in which a tune and the bass move together from chord to chord."""
    found = []
    for voice, line in tunes.items():
        bass_before = None
        for chord in chords:
            bass = next((n.pitch for n in notes if n.voice.endswith(LOW) and abs(n.at - chord.at) < 1e-3), None)
            now = next((n.pitch for n in line if abs(n.at - chord.at) < 1e-3), None)
            before = [n.pitch for n in line if n.at < chord.at - 1e-3 and n.at + n.length > chord.at - 0.3]
            if None not in (bass, bass_before, now) and before:
                apart = (now - bass) % 12
                together = (now - before[-1]) * (bass - bass_before) > 0
                if together and apart in (0, 7) and apart == (before[-1] - bass_before) % 12:
                    found.append(f'{voice} {called(before[-1])}-{called(now)}, bar {int(chord.at // bar) + 1}')
            bass_before = bass
    return found


def report(name, notes, chords, score):
    lines = collections.defaultdict(list)
    for note in sorted(notes):
        lines[note.voice].append(note)
    tunes = {voice: line for voice, line in lines.items() if not BACKING.search(voice) and not voice.endswith(LOW)}
    count, away = strong_beats(tunes, chords, score.bar)
    seconds = score.length * 60 / score.tempo
    print(f'\n{name}: {seconds:.0f} s, {len(notes) / seconds:.0f} notes a second, {len(lines)} parts, '
          f'strong beats in the chord {count - len(away)} of {count}')
    faults = {
        'not in it': away,
        'half tones': half_tones(sorted(notes), score),
        'parallels': parallels(tunes, notes, chords, score.bar)}
    for what, found in faults.items():
        if found:
            print(f'   {what}: ' + '; '.join(found[:12]))


def hear(folder, name):
    path = next(filter(os.path.exists, (os.path.join(folder, name + end) for end in ('.ogg', '.wav'))))
    measure = ['ffmpeg', '-hide_banner', '-nostats', '-i', path, '-af', 'ebur128=peak=true', '-f', 'null', '-']
    log = subprocess.run(measure, capture_output=True, text=True).stderr
    decode = ['ffmpeg', '-v', 'error', '-i', path, '-f', 'f32le', '-ac', '2', '-']
    raw = subprocess.run(decode, capture_output=True).stdout
    sound = np.frombuffer(raw, np.float32).reshape(-1, 2).mean(1)
    power, hertz = np.abs(np.fft.rfft(sound)) ** 2, np.fft.rfftfreq(len(sound), 1 / RATE)

    def last(pattern):
        return float(re.findall(pattern, log)[-1])

    def share(low, high):
        return 10 * np.log10(power[(hertz >= low) & (hertz < high)].sum() / power.sum() + 1e-12)

    return sound, {
        's': len(sound) / RATE,
        'LUFS': last(r'I:\s+(-?[\d.]+) LUFS'),
        'loudest': max(map(float, re.findall(r' M:\s*(-?[\d.]+)', log)), default=-99),
        'range': last(r'LRA:\s+([\d.]+) LU'),
        'peak': last(r'Peak:\s+(-?[\d.]+|-?inf) dBFS'),
        '<150': share(0, 150), '-2k': share(150, 2000), '-6k': share(2000, 6000), '>6k': share(6000, RATE),
        'centre': (power * hertz).sum() / power.sum(),
        'seam': abs(sound[0] - sound[-1]) / np.percentile(np.abs(np.diff(sound)), 99)}  # of a loop: above 1 it cracks


def draw(name, notes, sound):
    import matplotlib
    matplotlib.use('Agg')
    import matplotlib.pyplot as plt
    _, (roll, spectrum, loud) = plt.subplots(3, 1, figsize=(14, 9), gridspec_kw={'height_ratios': [3, 2, 1]})
    colours = plt.get_cmap('tab20')
    for i, voice in enumerate(dict.fromkeys(n.voice for n in notes)):
        roll.plot([], [], lw=4, color=colours(i % 20), label=voice)
        for note in notes:
            if note.voice == voice:
                roll.plot([note.at, note.at + note.length * 0.95], [note.pitch] * 2, lw=2.5, color=colours(i % 20))
    if notes:
        roll.legend(fontsize=7, loc='center left', bbox_to_anchor=(1, 0.5))
    spectrum.specgram(sound + 1e-9, NFFT=1024, Fs=RATE, noverlap=256, cmap='magma', vmin=-140, vmax=-30)
    width = RATE if len(sound) > 10 * RATE else RATE // 100
    powers = [(sound[i:i + width] ** 2).mean() for i in range(0, len(sound) - width // 2, width)]
    loud.plot([10 * np.log10(power + 1e-9) for power in powers])
    plt.tight_layout()
    plt.savefig(name + '.png', dpi=70)
    plt.close()


def main(path, folder, *wanted):
    chords, notes, scores = read_notes(path)
    for name in scores:
        if chords[name] and (not wanted or name in wanted):
            report(name, notes[name], chords[name], scores[name])
    for i, name in enumerate(sorted(wanted or scores)):
        sound, row = hear(folder, name)
        if i == 0:
            print(f'\n{"":20}' + ''.join(f'{title:>8}' for title in row))
        columns = (f'{value:8.0f}' if title == 'centre' else f'{value:8.1f}' for title, value in row.items())
        print(f'{name:20}' + ''.join(columns))
        if wanted:
            draw(name, notes[name], sound)


main(*sys.argv[1:])
