/**
 * Renders the music of the mood wall: two quiet looping tunes for each mood. You only need this after changing a tune:
 *
 *     npx tsx scripts/music/moods.ts [name …]
 */
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';

import { encode } from './encode';
import { xiao } from './instruments/flute';
import { guqin, zheng } from './instruments/plucked';
import { strings } from './instruments/strings';
import { celesta, chime, piano, templeBell } from './instruments/struck';
import { beatsOf, clock, type Note, read } from './notation';
import { broken, held } from './pieces/piece';
import { Stage } from './stage';
import { type Channels, rain, stream, waves, wind } from './water';

type Instrument = (note: Note) => Float32Array;

interface Tune {
  /** The pitch of the first step of the key, which the notation writes as 1. */
  key: number;
  bpm: number;
  lead: Instrument;
  /** The speakers of phones play almost nothing below 350 Hz, so a low melody is hardly heard there. */
  melody: string;
  /** The chords, four beats each. */
  chords: string;
  ground: Instrument;
  /** The notes of the accompaniment as indices into the chord, evenly distributed over its beats. */
  figure: number[];
  /** Adds sustained chords in the background. */
  hasStrings?: true;
  around?: [make: (seconds: number, seed: number) => Channels, level: number];
}

const rolling = [0, 1, 2, 4, 5, 4, 2, 1];
const slow = [0, 1, 2, 4];
const swinging = [0, 2, 4, 2];

/** The tunes by mood and number. */
const tunes: Record<string, Tune> = {
  // tunes for the mood "happy"
  '1-1': {
    key: 62, bpm: 92, lead: celesta, ground: zheng, figure: [0, 2, 4, 2, 1, 2, 5, 2], chords: 'I vi IV V I vi ii V I I',
    melody: `mp 5 3:.5 5:.5 1':2 | 6 5:.5 3:.5 5:2 | 6:.5 1':.5 6 5 3 | 2:3 0
             5 3:.5 5:.5 1':2 | 3' 2':.5 1':.5 6:2 | 2':.5 1':.5 6 5 2 | 3 2 5,:2 | 1 3 5 1' | p 1+5:4`,
  },
  '1-2': {
    key: 65, bpm: 84, lead: zheng, ground: piano, figure: rolling, chords: 'I V vi IV I iii IV V I', around: [stream, 0.4],
    melody: `mp 3':.5 2':.5 1' 5 6 | 2':1.5 1':.5 6:2 | 1':.5 2':.5 3' 5' 3' | 2':3 0
             3':.5 2':.5 1' 5 6 | 3' 5':.5 3':.5 2':2 | 1' 6 5:.5 6:.5 1' | 2' 5 2':2 | 1'+5:4`,
  },
  // tunes for the mood "touched"
  '2-1': {
    key: 60, bpm: 66, lead: piano, ground: piano, figure: rolling, chords: 'I iii IV I ii V I I', hasStrings: true,
    melody: `p 3' 5':2 3' | 2' 1' 6:2 | 1' 2':.5 3':.5 2' 1' | 5:3 5
             6 1' 2' 3' | 2':2 5:2 | 3':1.5 2':.5 1':2 | 1'+3':4`,
  },
  '2-2': {
    key: 58, bpm: 62, lead: xiao, ground: piano, figure: slow, chords: 'IV I ii vi IV V I I',
    melody: `mp 6:1.5 >1':.5 >2':2 | 3':2 >2':.5 >1':.5 6 | 5 >6 1':2 | 6:3 0
             6 >1':.5 >2':.5 3':2 | 2' >1':.5 >6:.5 5:2 | p 3:.15 >5:1.85 >2:2 | 1:4`,
  },
  // tunes for the mood "in love"
  '3-1': {
    key: 67, bpm: 80, lead: celesta, ground: piano, figure: rolling, chords: 'I vi ii V I vi IV I', hasStrings: true,
    melody: `p 0 5 1' 2' | 3':2.5 2':.5 1' | 0 6 1' 2' | 2':3 5
             1' 2' 3' 5' | 6':1.5 5':.5 3':2 | 2':.5 3':.5 2' 1' 6 | 1'+5:4`,
  },
  '3-2': {
    key: 64, bpm: 76, lead: piano, ground: celesta, figure: swinging, chords: 'I IV I V vi IV V I',
    melody: `mp 5:.5 6:.5 1':1.5 2':.5 3' | 2':.5 1':.5 6:3 | 5:.5 6:.5 1' 3' 5' | 2':4
             3':1.5 2':.5 1' 6 | 1':.5 2':.5 6:3 | p 5 6 2' 3' | 1':4`,
  },
  // tunes for the mood "sad"
  '4-1': {
    key: 57, bpm: 58, lead: piano, ground: piano, figure: slow, chords: 'vi IV I V vi ii vi', around: [rain, 1.1],
    melody: `p 6:2 3':2 | 2':1.5 1':.5 6:2 | 5 6 1' 3' | 2':3 0 | 3':1.5 2':.5 1' 6 | 2' 1':.5 6:.5 4:2 | 6:4`,
  },
  '4-2': {
    key: 60, bpm: 56, lead: xiao, ground: guqin, figure: [0, 2], chords: 'vi vi IV iii vi ii vi', hasStrings: true,
    melody: `mp 3':.15 >6:1.85 1' >2' | 3':3.2 0:.8 | 5' >3':.5 >2':.5 1':2 | 2':.15 >3':3.05 0:.8
             6' >5':.5 >3':.5 2' >1' | 2' >1':.5 >6:.5 5:2 | p 5:.15 >6:3.85`,
  },
  // tunes for the mood "tired"
  '5-1': {
    key: 62, bpm: 54, lead: celesta, ground: strings, figure: [0, 2], chords: 'I IV I V IV I', around: [waves, 1.1],
    melody: `pp 0 5 3:2 | 0 6 1':2 | 0 3' 2' 1' | 2':4 | 0 1' 6 5 | 3+5:4`,
  },
  '5-2': {
    key: 55, bpm: 60, lead: piano, ground: piano, figure: slow, chords: 'IV I IV I ii V I', hasStrings: true,
    melody: `p 1':2 6:2 | 5:3 0 | 6 1' 2':2 | 3':3 0 | 2' 1' 6:2 | 5:2 2:2 | 1+5:4`,
  },
  // tunes for the mood "angry": low strings that come to rest
  '6-1': {
    key: 53, bpm: 74, lead: guqin, ground: guqin, figure: [0, 2, 1, 2], chords: 'vi vi IV V vi IV ii vi', around: [wind, 1.2],
    melody: `mf 6,:.5 1:.5 3 2 1 | /3:1.5 >5:.5 3:2 | 6 5:.5 3:.5 2 1 | /2:3 0
             mp 3 2:.5 1:.5 6, 1 | 2 >1 6,:2 | p *2' *1' *6:2 | *6,+*3':4`,
  },
  '6-2': {
    key: 57, bpm: 70, lead: piano, ground: piano, figure: rolling, chords: 'vi iii IV I ii vi V vi', around: [rain, 1.3],
    melody: `mf 6 6:.5 1':.5 7 3 | 5:1.5 3:.5 5:2 | 4 6 1' 6 | 5:3 0
             mp 4:.5 6:.5 2' 1' 6 | 3':2 1':2 | p 2' 1':.5 7:.5 5:2 | 6:4`,
  },
  // tunes for the mood "missing somebody"
  '7-1': {
    key: 62, bpm: 60, lead: xiao, ground: zheng, figure: rolling, chords: 'vi IV V I ii vi IV vi',
    melody: `mp 6:2.5 >1':.5 >2' | 3':2.8 >2':.5 >1':.7 | 2' >1':.5 >6:.5 5:2 | 3:.15 >5:3.05 0:.8
             6 >1':.5 >2':.5 3' >5' | 3' >2':.5 >1':.5 6:2 | p 1' >6:.5 >5:.5 3:2 | 5:.15 >6:3.85`,
  },
  '7-2': {
    key: 59, bpm: 64, lead: piano, ground: piano, figure: rolling, chords: 'IV V iii vi ii V I I', hasStrings: true,
    melody: `p 1':.5 2':.5 3':3 | 2':.5 1':.5 2':3 | 5 3':1.5 2':.5 7 | 1':3 6
             4' 3':.5 2':.5 1' 6 | 5 2':3 | 3':2 2':.5 1':.5 5 | 1':4`,
  },
  // tunes for the mood "calm"
  '8-1': {
    key: 60, bpm: 56, lead: zheng, ground: guqin, figure: [0, 2], chords: 'I vi I V vi I', around: [stream, 1.1],
    melody: `p 5 6 1':2 | 3' 2':.5 1':.5 6:2 | 5 1' 2' 3' | 2':4 | 1' 6 5 3 | 1+5:4`,
  },
  '8-2': {
    key: 57, bpm: 54, lead: xiao, ground: templeBell, figure: [0], chords: 'I vi IV V vi I', around: [wind, 0.9],
    melody: `mp 0 3':2 >5' | 6':3.2 0:.8 | 1'' >6':.5 >5':.5 6':2
             5':.15 >2':3.05 0:.8 | 3' >2':.5 >1':.5 6:2 | p 2':.15 >1':3.85`,
  },
};

function play({ key, bpm, lead, melody, chords, ground, figure, hasStrings, around }: Tune, seed: number): Channels {
  const length = beatsOf(melody);
  const beats = clock(length, bpm, { start: around ? 1.2 : 0.3 });
  const seconds = beats(length) + 3.5;
  const under = read(`pp ${broken(chords, figure, 4 / figure.length)}`, { key: key - 12, clock: beats, seed: seed + 1 });
  const stage = new Stage(seconds, 2.6)
    .play(ground, under, { side: -0.25, level: ground === templeBell ? 0.45 : 0.65, far: 0.4 })
    .play(lead, read(melody, { key, clock: beats, seed }), { side: 0.15, level: 0.9, far: 0.45 });
  if (hasStrings) {
    stage.play(strings, read(`pp ${held(chords, [0, 2, 4], 4)}`, { key, clock: beats, seed }), { level: 0.22, far: 0.8 });
  }
  if (lead === celesta) stage.play(chime, read("pp 0:15 5'", { key: key + 12, clock: beats }), { side: 0.5, level: 0.6, far: 1 });
  return (around ? stage.surround(around[0](seconds, seed), around[1]) : stage).finish();
}

const folder = join(__dirname, '../../assets/service/moods/musics');
mkdirSync(folder, { recursive: true });
const wanted = process.argv.slice(2);
for (const [index, [name, tune]] of Object.entries(tunes).entries()) {
  if (wanted.length > 0 && !wanted.includes(name)) continue;
  // The tunes are quieter than the music of works, because they play in the background.
  const seconds = encode(play(tune, index + 3), join(folder, `${name}.mp3`), { loudness: -21, bitrate: '48k' });
  console.log(`${name} ${seconds} s`);
}
