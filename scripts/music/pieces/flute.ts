/*
 * Holds four pieces for the xiao, each a score with a `render` that accompanies it. The melody
 * gives the number of beats, from which the clock and the duration of the stage follow. The other
 * parts are read with the same clock and have to be counted out by hand to fit the melody. The two
 * pieces with water or wind also pass their duration to that sound, so that it lasts as long as
 * the stage.
 */
import { xiao } from '../instruments/flute';
import { guqin } from '../instruments/plucked';
import { strings } from '../instruments/strings';
import { celesta, piano, templeBell } from '../instruments/struck';
import { beatsOf, clock, read } from '../notation';
import { Stage } from '../stage';
import { stream, wind } from '../water';
import { broken, held, type Piece } from './piece';

/** The folk song 茉莉花. */
const jasmine = `
  mp  0:8
      3 3:.5 >5:.5 6:.5 1':.5 >1':.5 >6:.5       | 5 5:.5 >6:.5 >5:2
      3 3:.5 >5:.5 6:.5 1':.5 >1':.5 >6:.5       | 5 5:.5 >6:.5 >5:1.7 0:.3
  mf  5 5 5 3:.5 >5:.5                           | 6 6:.1 >6:.9 >5:1.7 0:.3
      3 2:.5 >3:.5 5 3:.5 >2:.5                  | 1 1:.5 >2:.5 >1:1.7 0:.3
      3:.5 >2:.5 >1:.5 >3:.5 2:1.5 >3:.5         | 5 6:.5 >1':.5 >5:1.7 0:.3
      2 3:.5 >5:.5 2:.5 >3:.5 >1:.5 >6,:.5       | 5,:1.8 0:.2 6, >1
  mp  2:1.5 >3:.5 1:.5 >2:.5 >1:.5 >6,:.5        | 5,:4`;

/**
 * Pairs such as `3:.15 >5:2.35` are grace notes: the first pitch is only touched, then `>` slides
 * to the second in the same breath. Both lengths count, so 0.15 + 2.35 + 0.5 + 1 gives a bar of
 * four beats.
 */
const brook = `
  mp  3:.15 >5:2.35 >6:.5 1'        | 6:.15 >5:2.85 0
      3 >5:.5 >3:.5 2 >1            | 2:3.2 0:.8
  mf  5 >6:.5 >1':.5 2':2           | 1':.5 >2':.5 >1':.5 >6:.5 5:1.8 0:.2
      6 >5:.5 >3:.5 5 >2            | 3:.15 >2:.85 >1:2.2 0:.8
  f   1':.15 >2':1.35 >3':.5 2' >1' | 6:.5 >1':.5 >6:.5 >5:.5 6:1.8 0:.2
  mf  5 >3 2:.5 >3:.5 >5            | 6, >1:.5 >2:.5 1:1.8 0:.2
  mp  3:.15 >5:1.85 3 >2            | 1:4`;

const moonrise = `
  mp  6:2.5 >1':.5 >2'              | 3':3 0
      2':.15 >3':.85 >2':.5 >1':.5 6:1.8 0:.2 | 5:.15 >6:2.85 0
  mf  1' >2' 3':.5 >5':.5 >3'       | 2' >1':.5 >2':.5 >6:1.8 0:.2
      5 >6:.5 >1':.5 2' >1'         | 6:3.2 0:.8
      3':2 >5' >6'                  | 5':.15 >3':2.85 0
  mp  2' >3':.5 >2':.5 1' >6        | 5:.15 >6:3.85`;

const morningBell = `
  mp  0:6                  3, >5,   | 6,:3.2 0:.8
      1 >2:.5 >1:.5 6, >5,          | 6,:3.2 0:.8
  mf  3 >5:.5 >3:.5 2 >1            | 2:.15 >3:2.85 0
      5 >3:.5 >2:.5 1 >2            | 6,:3.2 0:.8
  mp  1 >6, 5,:.5 >6,:.5 >3,        | 5,:.15 >6,:3.85`;

export const flutePieces: Piece[] = [
  {
    id: 6,
    name: 'jasmine',
    title: '茉莉花',
    tags: '竹笛 旧曲 江南',
    render() {
      const length = beatsOf(jasmine);
      const beats = clock(length, 76);
      // The 16 chords of four beats last exactly as long as the melody with its 64 beats,
      // including the two bars of rest at the start.
      const chords = 'I V I I vi V I IV iii vi V I ii I V I';
      return new Stage(beats(length) + 4, 2.2)
        .play(piano, read(`p ${broken(chords, [0, 1, 2, 4, 5, 4, 2, 1])}`, { key: 55, clock: beats, seed: 2 }), {
          side: -0.25, level: 0.8, far: 0.3,
        })
        .play(xiao, read(jasmine, { key: 67, clock: beats }), { side: 0.12, far: 0.4 })
        .finish();
    },
  },
  {
    id: 7,
    name: 'brook',
    title: '溪山',
    tags: '竹笛 听水 山水',
    render() {
      const length = beatsOf(brook);
      // The first beat falls at 2 seconds, so the stream is heard alone before the music.
      const beats = clock(length, 60, { start: 2 });
      // The last six beats slow down, which adds 0.035 * 6 * 6 = 1.26 beats. At 60 beats per
      // minute, the 56 beats therefore end at 2 + 56 + 1.26 = 59.26 seconds, and the stage lasts
      // 63.76 seconds.
      const seconds = beats(length) + 4.5;
      // One bass note for each of the 14 bars.
      const ground = '1,:4 5,:4 6,:4 5,:4 1,:4 6,:4 2,:4 1,:4 5,:4 6,:4 5,:4 1,:4 5,:4 1,:4';
      return new Stage(seconds, 2.6)
        .play(guqin, read(`p ${ground}`, { key: 53, clock: beats }), { side: -0.3, level: 2, far: 0.4 })
        .play(xiao, read(brook, { key: 65, clock: beats }), { side: 0.1, far: 0.5 })
        .surround(stream(seconds, 6), 1.6)
        .finish();
    },
  },
  {
    id: 8,
    name: 'moonrise',
    title: '月出',
    tags: '竹笛 夜晚 宁静',
    render() {
      const length = beatsOf(moonrise);
      const beats = clock(length, 56, { start: 1.5 });
      // Single notes late in a bar: the first three sound on beats 7, 15 and 19, counted from 0.
      // Rests and notes add up to the 48 beats of the melody.
      const stars = "pp 0:7 3' 0:7 6 0:3 3' 0:3 5' 0:6 6 3' 0:7 6' 0:6 3' 6";
      return new Stage(beats(length) + 5, 3)
        .play(strings, read(`p ${held('vi I IV vi IV V ii vi I V ii vi', [0, 2, 4], 4)}`, { key: 60, clock: beats }), {
          level: 0.3, far: 0.8,
        })
        .play(celesta, read(stars, { key: 72, clock: beats }), { side: 0.45, level: 1.1, far: 0.9 })
        .play(xiao, read(moonrise, { key: 60, clock: beats }), { side: -0.1, far: 0.55 })
        .finish();
    },
  },
  {
    id: 9,
    name: 'morning-bell',
    title: '山寺晨钟',
    tags: '竹笛 山水 清晨',
    render() {
      // The melody has 44 beats. The bell strikes on beats 0, 16 and 32, more quietly each time,
      // and the xiao only enters on beat 6, after the first stroke.
      const length = beatsOf(morningBell);
      const beats = clock(length, 54, { start: 1 });
      const seconds = beats(length) + 6;
      return new Stage(seconds, 3.4)
        .play(templeBell, read('mf 6,:14 0:2 mp 6,:14 0:2 p 6,:8', { key: 60, clock: beats }), { level: 0.45, far: 0.5 })
        .play(xiao, read(morningBell, { key: 72, clock: beats }), { side: 0.15, far: 0.6 })
        .surround(wind(seconds, 8), 3)
        .finish();
    },
  },
];
