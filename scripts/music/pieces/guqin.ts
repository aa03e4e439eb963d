/*
 * Holds two pieces for the guqin and renders them. The first is a solo, the second adds sustained
 * strings and the sound of waves. In both, the length of the melody determines the clock, which
 * then gives the times of the notes and the duration of the stage.
 */
import { guqin } from '../instruments/plucked';
import { strings } from '../instruments/strings';
import { beatsOf, clock, read } from '../notation';
import { Stage } from '../stage';
import { waves } from '../water';
import { held, type Piece } from './piece';

/**
 * In joined notes, the voice that slides on has to come last, because `>` continues the note that
 * was read last. In `5,,+2 >3`, the 2 slides to 3, while the bass note 5,, ends after its beat.
 */
const pineWind = `
  mp  *5 *1' *2' *3'               | *5':1.5 *3':.5 *2':2
      *1' *6 *5 *6                 | *1':2 1,:2
  mf  1, /3 5 /6                   | 5:1.5 >6:.5 >5:1.5 3:.5
      5,,+2 >3 /5:.5 6:.5 >5       | 3:.5 >2:.5 >1:.5 2:.5 6,:1.5 5,:.5
      6,, 1 2 /3                   | 5 /6:.5 1':.5 >6 5
      5,,+/3:1.5 >2:.5 >1 6,       | /2 >1 1,+5,:2
  f   1,+/1':1.5 >2':.5 >1' 6      | /5 6:.5 >5:.5 3 >2
  mf  6,,+/2 3:.5 >2:.5 1 6,       | mp 5,, /6, >1:2
  p   *5 *1' *3' *2'               | *1,+*5+*1':4`;

const tide = `
  pp  0 *6+*3':3                   | mf *1 *5 *3' *2'
      *5':1.5 *3':.5 *2':2         | *1' *2' *6:2
  mp  6,,+/6,:1.5 >1:.5 2 3        | /5:1.5 >6:.5 >5 3
      2,+/3 >2 1 6,                | /1 >2:2 3:.5 5:.5
  mf  1,+/6:1.5 1':.5 >6 5         | /6:1.5 >5:.5 3 2
      5,,+/3 5:.5 >3:.5 2 1        | 6,,+/6,:1.5 >5,:.5 >6,:2
  mp  *6 *3' *2' *1'               | *6,+*6+*3':4`;

export const guqinPieces: Piece[] = [
  {
    id: 1,
    name: 'pine-wind',
    title: '松风',
    tags: '古琴 山水 宁静',
    render() {
      const length = beatsOf(pineWind);
      const beats = clock(length, 62);
      return new Stage(beats(length) + 4.5, 2.4).play(guqin, read(pineWind, { key: 53, clock: beats }), { far: 0.3 }).finish();
    },
  },
  {
    id: 2,
    name: 'tide',
    title: '听潮',
    tags: '古琴 听水 大海',
    render() {
      const length = beatsOf(tide);
      const beats = clock(length, 60, { start: 1 });
      const seconds = beats(length) + 4.5;
      // Six chords of eight beats make 48 of the 56 beats, so the strings end where the last line
      // of harmonics begins.
      const ground = held('vi vi I vi ii vi', [0, 2, 4], 8);
      return new Stage(seconds, 2.6)
        .play(guqin, read(tide, { key: 55, clock: beats }), { side: -0.1, far: 0.35 })
        .play(strings, read(`pp ${ground}`, { key: 55, clock: beats }), { level: 0.12, far: 0.6 })
        .surround(waves(seconds, 3), 1.6)
        .finish();
    },
  },
];
