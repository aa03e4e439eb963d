/*
 * Holds three piano pieces and renders them with a second piano part below the melody. Each
 * `render` derives one clock from the beats of the melody and shares it between the parts, so they
 * stay together when the tempo sways. The accompaniment is read with another seed than the melody,
 * which gives the two hands different small deviations in timing and loudness. Strings, chime or
 * rain are added on the same stage.
 */
import { strings } from '../instruments/strings';
import { chime, piano } from '../instruments/struck';
import { beatsOf, clock, read } from '../notation';
import { Stage } from '../stage';
import { rain } from '../water';
import { broken, held, type Piece } from './piece';

/** The melody of 送别 ("长亭外，古道边"). */
const farewell = `
  mp  0:8
      5 3:.5 5:.5 1':2                 | 6 1' 5:2
      5 1:.5 2:.5 3 2:.5 1:.5          | 2:4
      5 3:.5 5:.5 1':1.5 7:.5          | 6 1' 5:2
      5 2:.5 3:.5 4:1.5 7,:.5          | 1:4
  mf  6 1' 1':2                        | 7 6:.5 7:.5 1':2
      6:.5 7:.5 1':.5 6:.5 6:.5 5:.5 3:.5 1:.5 | 2:4
      5+3 3:.5 5:.5 1'+5:1.5 7+5:.5    | 6+4 1'+6 5+3:2
  mp  5 2:.5 3:.5 4:1.5 7,:.5          | 1:4
  p   3' 2' 1' 5                       | 1+5+1':4`;
/** The chords, two beats each. The strings join in with the refrain ("天之涯，地之角"). */
const farewellRefrain = 'IV IV V7 I  IV I V V  I I IV I  I V7 I I';
/**
 * The 20 chords before the refrain take 40 beats, which is why the strings start with `from: 40`
 * below. A change in front of the refrain has to move that number too.
 */
const farewellChords = `I I IV V7  I I IV I  I I V V  I I IV I  I V7 I I  ${farewellRefrain}  vi IV`;

const nightRain = `
  p   0:4                              | 3':1.5 2':.5 1':2
      6 1' 2':2                        | 3' 5':.5 3':.5 2':2
      2' 1':.5 6:.5 5:2                | 6:1.5 1':.5 3':2
  mp  6' 5':.5 3':.5 5':2              | 2' 3':.5 2':.5 1' 6
      5 6 2':2                         | 3':1.5 2':.5 1' 2'
  p   1' 5 6:2                         | 0 3 6 1'
      6+3':4`;

const starryNight = `
  p   0:4           | 5':2 3':2
      2' 1' 6:2     | 2':4
  mp  3':2 5' 6'    | 5':2 3':2
      1' 2' 3' 1'   | 2':3 5
  mf  1'':2 5':2    | 6' 5' 3':2
      2' 3' 1':2    | 2':2 5':2
  mp  3':3 2'       | 1':2 6 1'
  p   5' 3' 2' 3'   | 1'+5':4`;

export const pianoPieces: Piece[] = [
  {
    id: 3,
    name: 'farewell',
    title: '送别',
    tags: '钢琴 旧曲 离别',
    render() {
      const length = beatsOf(farewell);
      const beats = clock(length, 80);
      // The 38 chords take 76 beats, and the three closing notes fill the last bar of the 80
      // beats.
      const ground = `${broken(farewellChords, [0, 1, 2, 4])} 1,:1 5,:1 1:2`;
      return new Stage(beats(length) + 4, 2)
        .play(piano, read(`p ${ground}`, { key: 51, clock: beats, seed: 2 }), { side: -0.15, level: 0.6, far: 0.25 })
        .play(piano, read(farewell, { key: 63, clock: beats }), { side: 0.15, far: 0.25 })
        .play(strings, read(`p ${held(farewellRefrain, [0, 2, 4, 5], 2)}`, { key: 63, clock: beats, from: 40 }), {
          level: 0.3, far: 0.6,
        })
        .finish();
    },
  },
  {
    id: 4,
    name: 'night-rain',
    title: '夜雨',
    tags: '钢琴 听水 夜晚',
    render() {
      const length = beatsOf(nightRain);
      // The rain is heard alone for 2.5 seconds before the accompaniment starts. The melody
      // follows four beats later.
      const beats = clock(length, 58, { start: 2.5 });
      // Four notes of one beat for each of the 12 chords make 48 beats. The low 6,, added below
      // holds through the last bar, so both hands end on beat 52.
      const ground = broken('vi vi IV I V vi IV ii V vi IV vi', [0, 1, 2, 4], 1);
      const seconds = beats(length) + 5;
      return new Stage(seconds, 2.6)
        .play(piano, read(`pp ${ground} 6,,:4`, { key: 48, clock: beats, seed: 2 }), { side: -0.15, level: 0.8, far: 0.4 })
        .play(piano, read(nightRain, { key: 60, clock: beats }), { side: 0.2, far: 0.4 })
        .surround(rain(seconds, 4), 1.4)
        .finish();
    },
  },
  {
    id: 5,
    name: 'starry-night',
    title: '星夜',
    tags: '钢琴 夜晚 宁静',
    render() {
      const length = beatsOf(starryNight);
      const beats = clock(length, 74);
      // The 15 chords and the closing bar make 64 beats, for the piano as well as for the strings.
      // The chime sounds on beats 15, 31 and 47, at the end of every fourth bar, and twice in the
      // last bar.
      const chords = 'I I3 IV V vi iii IV V I I3 IV V vi IV I';
      return new Stage(beats(length) + 5, 3)
        .play(piano, read(`p ${broken(chords, [0, 1, 2, 3, 4, 3, 2, 1])} 1,+5,:4`, { key: 50, clock: beats, seed: 2 }), {
          side: -0.15, level: 0.55, far: 0.4,
        })
        .play(piano, read(starryNight, { key: 62, clock: beats }), { side: 0.2, far: 0.5 })
        .play(strings, read(`pp ${held(chords, [0, 2, 4], 4)} 1,+1+3:4`, { key: 62, clock: beats }), { level: 0.25, far: 0.8 })
        .play(chime, read("pp 0:15 5' 0:15 3' 0:15 1'' 0:13 5'' 3''", { key: 74, clock: beats }), { side: 0.5, level: 1, far: 1 })
        .finish();
    },
  },
];
