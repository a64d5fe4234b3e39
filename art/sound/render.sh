#!/bin/sh
# render.sh SOURCES OUTPUT [NAME...]  renders every .fx (effect) and .abc (music) of the folder SOURCES
#                                     into OUTPUT/NAME.ogg: on all cores, only what changed; checks every
#                                     file and prints one line for each; exit 1 when one has a fault
# render.sh read FILE.abc             prints the notes bar by bar, voice against voice
# render.sh balance FILE.abc          prints how loud each voice is by itself
# render.sh picture FILE.ogg OUT.png  draws the spectrum
# Debian packages: abcmidi fluidsynth fluid-soundfont-gm sox vorbis-tools ffmpeg python3. The formats: STYLE.md.
for c in abc2midi fluidsynth sox oggenc ffmpeg python3 /usr/share/sounds/sf2/FluidR3_GM.sf2; do
  [ -e "$c" ] || command -v "$c" >/dev/null || { echo "render.sh: no $c; install the packages named in this file"; exit 2; }
done
[ "$1" = picture ] && exec sox "$2" -n remix - rate 22050 spectrogram -x 900 -y 400 -z 80 -o "$3"
SELF="$0" exec python3 - "$@" <<'PY'
import array, hashlib, math, multiprocessing, os, random, re, struct, subprocess, sys, tempfile
from fractions import Fraction
from pathlib import Path

FONT = '/usr/share/sounds/sf2/FluidR3_GM.sf2'
RATE = 44100
# kind: loudest 400 ms in LUFS, shortest and longest length in s, must the attack be immediate
KINDS = {'soft': (-28, .03, .30, True), 'touch': (-25, .04, .40, True), 'air': (-23, .20, 1.5, False),
         'board': (-21, .08, .70, True), 'big': (-18, .30, 1.8, True), 'voice': (-20, .15, 1.5, False), 'jingle': (-17, .50, 4.5, False)}
MUSIC, CEILING = -18, -2                     # LUFS over the whole piece; highest peak in dB
BOTH = 'pan=stereo|c0=c0|c1=c0,'             # an effect is heard on both sides, and so 3 LU louder than its one channel
PROGRAMS = dict(celesta=8, glockenspiel=9, musicbox=10, vibraphone=11, marimba=12, xylophone=13, guitar=24,
                bass=32, pizzicato=45, harp=46, strings=48, englishhorn=69, clarinet=71, flute=73, recorder=74, whistle=78,
                ocarina=79, kalimba=108, woodblock=115)
NOISES = 'pop thump swoosh chirp squeak crackle rustle'.split()
STEPS = {'C': 0, 'D': 2, 'E': 4, 'F': 5, 'G': 7, 'A': 9, 'B': 11}
NAMES = 'C C# D D# E F F# G G# A A# B'.split()
SAFE = [p for p in range(24, 109) if p % 12 in (7, 9, 11, 2, 4)]      # G A B D E in every octave
LADDER = SAFE.index(74)                                              # step 1 of a rising series is D5
SCALE = {7, 9, 11, 0, 2, 4, 6}                                       # G major, for music

def run(*cmd, data=None):
    r = subprocess.run([str(c) for c in cmd], input=data, capture_output=True)
    if r.returncode: raise ValueError(cmd[0] + ': ' + r.stderr.decode(errors='replace').strip()[-200:])
    return r

def name(p): return f'{NAMES[p % 12]}{p // 12 - 1}'

def pitch(word, step):
    m = re.fullmatch(r'@([+-]\d+)?', word)                           # @ is the ladder's note, @-5 an octave lower
    if m: return SAFE[LADDER + step - 1 + int(m[1] or 0)]
    m = re.fullmatch(r'([A-G])(#?)(\d)', word)
    if not m: raise ValueError('no such pitch: ' + word)
    return STEPS[m[1]] + len(m[2]) + 12 * int(m[3]) + 12

def hertz(word, step):
    return float(word) if word[0].isdigit() else 440 * 2 ** ((pitch(word, step) - 69) / 12)

def vlq(n):
    out = [n & 127]
    while n := n >> 7: out.append(n & 127 | 128)
    return bytes(reversed(out))

def track(events, end):
    data, now = b'', 0
    for at, ev in sorted(events, key=lambda e: e[0]): data += vlq(at - now) + ev; now = at
    data += vlq(max(end - now, 0)) + b'\xbf\x7b\0\0\xff\x2f\0'
    return b'MTrk' + struct.pack('>I', len(data)) + data

def synth(mid, wav, room, level):
    run('fluidsynth', '-niq', '-C', 0, '-R', 1, '-g', .5, '-r', RATE, '-O', 'float', '-T', 'wav', '-F', wav,
        '-o', 'synth.dynamic-sample-loading=1', '-o', f'synth.reverb.room-size={room}',
        '-o', 'synth.reverb.damp=0.4', '-o', f'synth.reverb.level={level}', FONT, mid)

def floats(*cmd, data=None):
    a = array.array('f'); a.frombytes(run(*cmd, data=data).stdout); return a

def loudness(args, data=None, first=''):      # the whole (LUFS), the loudest 400 ms (LUFS), true peak (dB)
    log = run('ffmpeg', '-hide_banner', '-nostats', *args, '-af',
              first + 'adelay=400:all=1,apad=pad_dur=0.5,ebur128=peak=true', '-f', 'null', '-', data=data).stderr.decode(errors='replace')
    return (float(re.findall(r'I:\s+(\S+) LUFS', log)[-1]), max(map(float, re.findall(r' M:\s*(\S+)', log))),
            float(re.findall(r'Peak:\s+(\S+) dBFS', log)[-1]))

def encode(pcm, channels, quality, out, mark):
    tmp = out.with_suffix('.part')
    wav = run('sox', '-D', '-t', 'f32', '-r', RATE, '-c', channels, '-', '-b', 16, '-t', 'wav', '-', data=pcm).stdout
    run('oggenc', '-Q', '-q', quality, '-s', 1, '-c', 'SOURCE=' + mark, '-o', tmp, '-', data=wav)
    tmp.replace(out)

# ---- effects -------------------------------------------------------------------------------------------------

def noise(word, length, a, b, seed):          # one layer at full level, made with sox
    s, sox = length / 1000, ['sox', '-R', '-n', '-r', RATE, '-c', 1, '-t', 'f32', '-', 'synth', length / 1000]
    if word == 'pop': return floats(*sox, 'sine', f'{a}/{b}', 'fade', 'q', .002, s, s * .7)
    if word == 'thump':
        return floats(*sox, 'sine', f'{a}/{b}', 'overdrive', 8, 10, 'fade', 'l', .002, s, s * .95, 'norm', -1)
    if word == 'swoosh':                      # a band of noise that glides from a to b Hz
        return floats(*sox, 'pinknoise', 'lowpass', 350, 'synth', s, 'sine', 'fmod', f'{a}/{b}',
                      'fade', 'h', s * .35, s, s * .6, 'norm', -1)
    if word == 'chirp':                       # a small animal's syllable: a gliding tone with a little vibrato
        return floats(*sox, 'sine', f'{a}/{b}', 'overdrive', 3, 20, 'tremolo', 18, 25, 'fade', 'h', .012, s, s * .5, 'norm', -1)
    if word == 'squeak':                      # the same with a mouth: it opens on the way up and closes on the way down
        x, turn, n, gains = array.array('f'), 0., int(s * RATE), []
        for i in range(n):
            t = i / n; f = a * (b / a) ** (t * t * (3 - 2 * t)) * (1 + .012 * math.sin(44 * i / RATE)); turn += f / RATE
            if i % 64 == 0:
                mouth = t if b > a else 1 - t; formants = ((500 + 700 * mouth, 1, 260), (1200 + 1900 * mouth, .6, 420))
                gains = [sum(g / (1 + ((k * f - c) / w) ** 2) for c, g, w in formants) / k ** .5 for k in range(1, 1 + int(min(9, 7000 / f)))]
            x.append(sum(g * math.sin(math.tau * k * turn) for k, g in enumerate(gains, 1)))
        return floats('sox', '-t', 'f32', '-r', RATE, '-c', 1, '-', '-t', 'f32', '-', 'norm', -9, 'fade', 'h', .018, s, s * .45, 'norm', -1,
                      data=x.tobytes())
    if word == 'rustle':                      # leaves or paper: soft grains, dense in the middle
        rnd, n = random.Random(seed), int(s * RATE); x = array.array('f', bytes(4 * n))
        for _ in range(int(s * 240)):
            at, k, g = int(n * (rnd.random() + rnd.random()) / 2), rnd.randint(200, 900), rnd.uniform(.1, 1) ** 2
            for i in range(at, min(n, at + k)): x[i] += g * rnd.uniform(-.5, .5) * math.sin(math.pi * (i - at) / k)
        return floats('sox', '-t', 'f32', '-r', RATE, '-c', 1, '-', '-t', 'f32', '-', 'highpass', a, 'lowpass', b,
                      'fade', 'h', .01, s, s * .4, 'norm', -1, data=x.tobytes())
    if word == 'crackle':                     # grains of noise, thinning out
        rnd, n = random.Random(seed), int(s * RATE); x = array.array('f', bytes(4 * n))
        for _ in range(int(s * 70)):
            at, g = int(n * rnd.random() ** 1.6), rnd.uniform(.25, 1)
            for i in range(at, min(n, at + rnd.randint(60, 260))): x[i] += g * rnd.uniform(-1, 1) * .98 ** (i - at)
        return floats('sox', '-t', 'f32', '-r', RATE, '-c', 1, '-', '-t', 'f32', '-', 'highpass', a, 'lowpass', b, 'norm', -1,
                      data=x.tobytes())

def measures(src):                            # those of its kind; "kind big -2" is 2 LU softer than others of it
    kind, louder = re.search(r'^kind (\w+)(?: ([+-]\d+))?', src.read_text(), re.M).groups()
    return (KINDS[kind][0] + int(louder or 0), *KINDS[kind][1:])

def effect(src, step, out, mark, tmp):
    notes, layers, free, mp3, faults, limit = [], [], False, False, [], 9
    for line in src.read_text().splitlines():
        w = line.split('#')[0].split() if not re.search(r'[A-G]#', line) else line.split()
        if not w: continue
        if w[0] == 'length': limit = int(w[1]) / 1000
        elif w[0] == 'free': free = True
        elif w[0] == 'mp3': mp3 = True        # a copy beside the ogg file, for phones
        elif w[0] in ('kind', 'series'): pass
        elif w[0] in PROGRAMS: notes.append((PROGRAMS[w[0]], pitch(w[1], step), *map(int, w[2:5])))
        elif w[0] not in NOISES: raise ValueError('no such instrument or noise: ' + w[0])
        else: layers.append((w[0], int(w[1]), int(w[2]), float(w[3]), hertz(w[4], step), hertz(w[5], step)))
    target, least, most, sharp = measures(src)
    faults += [f'{name(p)} is no safe note' for _, p, *_ in notes if p not in SAFE and not free]
    x = array.array('f')
    if notes:
        chans = {p: c + (c > 8) for c, p in enumerate(dict.fromkeys(n[0] for n in notes))}
        ev = [(0, b'\xff\x51\3\x0f\x42\x40')] + [(0, bytes([0xC0 | c, p])) for p, c in chans.items()]
        for prog, p, at, length, vel in notes:
            ev += [(at, bytes([0x90 | chans[prog], p, vel])), (at + length, bytes([0x80 | chans[prog], p, 0]))]
        (tmp / 'fx.mid').write_bytes(b'MThd' + struct.pack('>IHHH', 6, 0, 1, 1000) + track(ev, 5000))
        synth(tmp / 'fx.mid', tmp / 'fx.wav', .3, .3)
        x = floats('sox', tmp / 'fx.wav', '-t', 'f32', '-c', 1, '-')
    for i, (word, at, length, db, a, b) in enumerate(layers):        # 0 dB: as high as one note at 100
        y, at, g = noise(word, length, a, b, i + 7), at * RATE // 1000, .14 * 10 ** (db / 20)
        if len(x) < at + len(y): x.frombytes(bytes(4 * (at + len(y) - len(x))))
        for j, v in enumerate(y): x[at + j] += g * v
    x = floats('sox', '-t', 'f32', '-r', RATE, '-c', 1, '-', '-t', 'f32', '-', 'highpass', 120, 'lowpass', 11000, 'treble', 4, 2800, data=x.tobytes())
    top = max(max(x), -min(x)); loud = [i for i in range(0, len(x), 22) if max(map(abs, x[i:i + 22])) > top * .01]
    a = max(0, loud[0] - 22); x = x[a:min(loud[-1] + 22, a + int(min(most, limit) * RATE) - 90)]
    n = len(x); fade = min(n // 3, int(.35 * RATE))
    for i in range(22): x[i] *= i / 22
    for i in range(fade): x[n - 1 - i] *= (i / fade) ** 1.5
    io = ['-f', 'f32le', '-ar', RATE, '-ac', 1, '-i', '-']
    _, now, peak = loudness(io, x.tobytes(), BOTH)
    g = 10 ** (min(target - now, CEILING - .5 - peak) / 20)
    pcm = array.array('f', (v * g for v in x)).tobytes()
    if mp3: run('ffmpeg', '-y', *io, '-b:a', '96k', '-bitexact', '-map_metadata', -1, out.with_suffix('.mp3'), data=pcm)
    encode(pcm, 1, 3, out, mark)
    return faults

# ---- music ---------------------------------------------------------------------------------------------------

def score(src, tmp):                          # the midi file, its notes in quarters, and the loop's measures
    text = src.read_text()
    log = run('abc2midi', src, '-o', tmp / 'm.mid').stdout.decode(errors='replace')
    faults = [l.strip() for l in log.splitlines() if re.match(r'(Error|Warning)', l)][:3]
    bars = int(re.search(r'^%loop (\d+)', text, re.M)[1])
    metre = Fraction(re.search(r'^M:\s*(\d+/\d+)', text, re.M)[1])
    unit, bpm = re.search(r'^Q:\s*(\d+/\d+)\s*=\s*(\d+)', text, re.M).groups()
    bar = float(metre * 4); sec = 60 / int(bpm) / float(Fraction(unit) * 4)          # quarters a bar, seconds a quarter
    d = (tmp / 'm.mid').read_bytes(); ntrk, div = struct.unpack('>HH', d[10:14]); i, notes, hand, tracks = 14, [], random.Random(1), b''
    ms = div / sec / 1000                     # ticks
    for t in range(ntrk):
        end = i + 8 + struct.unpack('>I', d[i + 4:i + 8])[0]; i += 8; now = status = 0; on, played = {}, []
        def number():
            nonlocal i; n = 0
            while True:
                n = n << 7 | d[i] & 127; i += 1
                if d[i - 1] < 128: return n
        while i < end:
            now += number()
            if d[i] & 128: status = d[i]; i += 1
            if status == 0xff:
                start = i; i += 1; k = number(); i += k
                if d[start] != 0x2f: played.append((now, b'\xff' + d[start:i]))
                continue
            if status in (0xf0, 0xf7): k = number(); i += k; continue
            k = status >> 4; a, b = d[i], d[i + 1]; i += 1 if k in (12, 13) else 2; late = 0
            if k == 9 and b:                  # no hand strikes twice alike, nor all strings of a chord at once
                late = int((hand.uniform(0, 7) + 9 * sum(at == now for at in on.values())) * ms); b = max(1, min(127, b + hand.randint(-6, 6))); on[a] = now
            elif k in (8, 9) and a in on: notes.append((on.pop(a) / div, now / div, a, status & 15, t))
            played.append((now + late, bytes([status, a] if k in (12, 13) else [status, a, b])))
        tracks += track(played, now)
    tracks += track([], int((bars * bar + 5 / sec) * div))   # room for the tail
    (tmp / 'm.mid').write_bytes(d[:10] + struct.pack('>H', ntrk + 1) + d[12:14] + tracks)
    last = max(n[1] for n in notes)
    if not bars * bar - bar < last <= bars * bar + .01: faults.append(f'{bars} bars said, {last / bar:.2f} written')
    tones = [n for n in notes if n[3] != 9]
    odd = [n for n in tones if n[2] % 12 not in SCALE]
    if len(odd) > .02 * len(tones): faults.append(f'{len(odd)} notes outside G major')
    for x in tones:                           # a semitone or minor ninth that sounds longer than an eighth
        for y in tones:
            if x[2] - y[2] in (1, 13) and min(x[1], y[1]) - max(x[0], y[0]) > .55:
                faults.append(f'clash in bar {int(max(x[0], y[0]) // bar) + 1}: {name(x[2])} over {name(y[2])}')
    return notes, bar, bars, bars * bar * sec, list(dict.fromkeys(faults))

def music(src, step, out, mark, tmp):
    *_, length, faults = score(src, tmp)
    synth(tmp / 'm.mid', tmp / 'm.wav', .5, .45)
    run('sox', tmp / 'm.wav', tmp / 'f.wav', 'highpass', 45, 'equalizer', 300, '0.9q', -2, 'treble', 6, 2600)
    n = round(length * RATE)                  # what rings on after the last bar sounds under the first: a seamless loop
    run('sox', '-m', '-v', 1, f'|sox {tmp}/f.wav -p trim 0s {n}s', '-v', 1, f'|sox {tmp}/f.wav -p trim {n}s', tmp / 'l.wav',
        'trim', '0s', f'{n}s')
    whole, _, peak = loudness(['-i', tmp / 'l.wav'])
    g = MUSIC - whole
    pcm = run('sox', tmp / 'l.wav', '-t', 'f32', '-', 'vol', f'{min(g, CEILING - .5 - peak)}dB').stdout
    encode(pcm, 2, 1.5, out, mark)
    return faults

# ---- the measures --------------------------------------------------------------------------------------------

def check(src, out):
    both = BOTH if src.suffix == '.fx' else ''
    whole, now, peak = loudness(['-i', out], first=both); faults = []
    if src.suffix == '.abc':
        x = floats('sox', out, '-t', 'f32', '-'); k = 2 * RATE // 20
        y = x[-k:] + x[:k]; jumps = [abs(y[i + 2] - y[i]) for i in range(len(y) - 2)]
        if max(jumps[k - 2:k]) > 1.2 * max(jumps[:k - 2] + jumps[k:]) + .002: faults.append('the loop jumps')
        length, value, target = len(x) / 2 / RATE, whole, MUSIC
        if not 45 <= length <= 150: faults.append('length')
    else:
        target, least, most, sharp = measures(src)
        x = floats('sox', out, '-t', 'f32', '-'); length, value = len(x) / RATE, now
        env = [max(map(abs, x[i:i + 44])) for i in range(0, len(x) - 44, 44)]; first = max(env[:80])
        attack = next(i for i, e in enumerate(env) if e > first * .5)
        if sharp and (attack > 15 or first < max(env) * .25): faults.append(f'attack {attack} ms')
        if max(env[:12]) < max(env) * .01: faults.append('silence at the start')
        if max(env[-60:]) < max(env) * .0003: faults.append('silence at the end')
        if env[-1] > max(env) * .05: faults.append('cut off at the end')
        if not least <= length <= most: faults.append('length')
        lost = now - loudness(['-i', out], first=both + 'highpass=400,highpass=400,')[1]      # a phone's speaker has no bass
        if lost > 4: faults.append(f'too low: a phone loses {lost:.0f} LU')
    if abs(value - target) > 1.5: faults.append(f'loudness, not {target}')
    if peak > CEILING + 1: faults.append('peak')
    return f'{length:6.2f} s  peak {peak:5.1f} dB  {value:5.1f} LUFS  {out.stat().st_size / 1000:5.0f} kB', faults

def job(task):
    src, step, out = task
    mark = hashlib.sha1(src.read_bytes() + Path(os.environ['SELF']).read_bytes() + bytes([step])).hexdigest()[:12]
    try:
        faults = []
        with tempfile.TemporaryDirectory() as tmp:
            if not out.exists() or mark.encode() not in out.read_bytes()[:4000]:
                faults = (music if src.suffix == '.abc' else effect)(src, step, out, mark, Path(tmp))
            elif src.suffix == '.abc': faults = score(src, Path(tmp))[-1]
        text, more = check(src, out); faults += more
    except Exception as e: text, faults = '', [f'{type(e).__name__} {e}']
    return f'{out.stem:24}{text}  ' + ('; '.join(faults) or 'ok'), bool(faults)

def read(src):
    with tempfile.TemporaryDirectory() as tmp: notes, bar, bars, length, faults = score(src, Path(tmp))
    for b in range(bars):
        print(f'bar {b + 1}')
        for t in sorted({n[4] for n in notes if n[3] != 9}):
            row = sorted(n for n in notes if n[4] == t and b * bar <= n[0] < (b + 1) * bar - .001)
            print(f'  {t:2}', ' '.join(f'{n[0] - b * bar + 1:.3g}:{name(n[2])}' for n in row))
    beat = 1.5 if bar in (3, 6) and re.search(r'^M:\s*(6|12)/8', src.read_text(), re.M) else 1
    def line(t):                              # what a single voice sounds on every beat, None in a rest
        return [next((n[2] for n in notes if n[4] == t and n[0] - .01 <= q * beat < n[1] - .01), None) for q in range(round(bars * bar / beat))]
    tracks = [t for t in sorted({n[4] for n in notes if n[3] != 9}) if len(row := [round(n[0], 1) for n in notes if n[4] == t]) == len(set(row))]
    for i, t in enumerate(tracks):            # parallel fifths and octaves between single voices, from beat to beat
        for u in tracks[i + 1:]:
            x, y = line(t), line(u)
            for q in range(1, len(x)):
                if None in (x[q - 1], y[q - 1], x[q], y[q]) or x[q] == x[q - 1] or (x[q] > x[q - 1]) != (y[q] > y[q - 1]): continue
                if (x[q] - y[q]) % 12 == (x[q - 1] - y[q - 1]) % 12 and (x[q] - y[q]) % 12 in (0, 7) and x[q] - y[q] == x[q - 1] - y[q - 1]:
                    print(f'parallel: voices {t} and {u}, bar {int(q * beat // bar) + 1}, beat {q * beat % bar / beat + 1:.0f}')
    print(f'{length:.1f} s', *faults, sep='\n')

def balance(src):                             # how loud each voice is alone, where it plays
    with tempfile.TemporaryDirectory() as tmp:
        tmp = Path(tmp); score(src, tmp); d = (tmp / 'm.mid').read_bytes(); i, chunks = 14, []
        while i < len(d): n = 8 + struct.unpack('>I', d[i + 4:i + 8])[0]; chunks.append(d[i:i + n]); i += n
        for t, c in enumerate(chunks[1:-1], 1):
            (tmp / 'v.mid').write_bytes(d[:10] + struct.pack('>H', 2) + d[12:14] + chunks[0] + c); synth(tmp / 'v.mid', tmp / 'v.wav', .5, .45)
            print(f'voice {t}  {loudness(["-i", tmp / "v.wav"])[0]:.1f} LUFS')

if len(sys.argv) < 3: sys.exit('render.sh SOURCES OUTPUT [NAME...] | read FILE.abc | balance FILE.abc | picture FILE.ogg OUT.png')
if sys.argv[1] in ('read', 'balance'): (read if sys.argv[1] == 'read' else balance)(Path(sys.argv[2])); sys.exit()
folder, target, only = Path(sys.argv[1]), Path(sys.argv[2]), sys.argv[3:]
target.mkdir(parents=True, exist_ok=True); tasks = []
for src in sorted(folder.iterdir(), key=lambda p: (p.suffix, p.name)):
    if src.suffix not in ('.fx', '.abc'): continue
    m = re.search(r'^series (\d+)', src.read_text(), re.M)
    for step in range(1, int(m[1]) + 1 if m else 2):
        out = target / (src.stem.replace('@', str(step)) + '.ogg')
        if not only or out.stem in only or src.stem in only: tasks.append((src, step, out))
with multiprocessing.get_context('fork').Pool() as pool: results = []; [(print(l, flush=True), results.append(bad)) for l, bad in pool.imap(job, tasks)]
print(f'{len(results) - sum(results)} ok, {sum(results)} with faults'); sys.exit(any(results))
PY
