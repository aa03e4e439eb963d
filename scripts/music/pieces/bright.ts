/*
 * Holds three pieces as scores in numbered notation and turns them into sound. Each `render`
 * measures its melody with `beatsOf`, builds one clock from that length and reads its parts with
 * this clock, so that they speed up and slow down together. The instruments play these notes on a
 * `Stage`, whose `finish` gives the result. Melody and chords are separate strings that only match
 * by their number of beats, so a longer melody also needs more chords.
 */
import { dizi } from '../instruments/flute';
import { zheng } from '../instruments/plucked';
import { strings } from '../instruments/strings';
import { celesta } from '../instruments/struck';
import { beatsOf, clock, read } from '../notation';
import { Stage } from '../stage';
import { stream } from '../water';
import { broken, held, type Piece } from './piece';

/** Quick runs across the strings that lead to the next beat. */
const sweepDown = "pp 3'':.1 2'':.1 1'':.1 6':.1 5':.1 3':.1 2':.1 1':.1 6:.1 5:.1";
/**
 * The ten notes of 0.1 beats fill one beat, as in `sweepDown`. The `pp` stays in force after the
 * sweep, so the line that follows has to set its own dynamics.
 */
const sweepUp = "pp 5,:.1 6,:.1 1:.1 2:.1 3:.1 5:.1 6:.1 1':.1 2':.1 3':.1";

const boating = `
  mp  0:7                            ${sweepUp}
  mf  5' 3':.5 5':.5 6' 5':.5 3':.5  | 2' 3':.5 2':.5 1':2
      6 1':.5 2':.5 3' 2':.5 1':.5   | 2':3                 ${sweepDown}
  mf  5' 3':.5 5':.5 6' 1'':.5 6':.5 | 5' 6':.5 5':.5 3':2
      2' 3':.5 5':.5 2' 1':.5 6:.5   | 1':3                 ${sweepUp}
  f   /6' 6':.5 1'':.5 6' 5'         | /3' 5':.5 3':.5 2':2
      1' 2':.5 3':.5 5' 3':.5 2':.5  | 1':.5 2':.5 6 5:2
  mf  5' 3':.5 5':.5 6' 1'':.5 6':.5 | 5' 3' 2' 1':.5 2':.5
  mp  3' 2':.5 1':.5 6 2'            | 1'+5':4`;

/**
 * The tenths split a bar without changing its length: `5:2.8 0:1.2` is a long note and a breath,
 * together four beats.
 */
const springDay = `
  mf  0:8
      5:.5 6:.5 1':.5 2':.5 3' 2':.5 >1':.5       | 2':.5 3':.5 2':.5 >1':.5 6 5
      5:.5 6:.5 1':.5 3':.5 2' 1':.5 >6:.5        | 5:2.8 0:1.2
      5:.5 6:.5 1':.5 2':.5 3' 5':.5 >3':.5       | 2':.5 3':.5 2':.5 >1':.5 6 1'
      2':.5 3':.5 5:.5 6:.5 2' 1':.5 >6:.5        | 1':2.8 0:1.2
  f   3':1.5 >5':.5 3':.5 2':.5 1'                | 2':1.5 >3':.5 2':.5 1':.5 6
      1':.5 2':.5 3':.5 5':.5 6' 5':.5 >3':.5     | 2':2.8 0:1.2
  mf  5:.5 6:.5 1':.5 2':.5 3' 5':.5 >3':.5       | 2':.5 3':.5 2':.5 >1':.5 6 1'
      2':.5 3':.5 5:.5 6:.5 2' 1':.5 >6:.5        | 1':2.8 0:1.2
  mp  5:.5 6:.5 1':.5 3':.5 2' 6                  | 1':4`;

const firstSnow = `
  p   0:6
  mp  3' 5' 3' | 2':2 1' | 6 1' 2'  | 3':3
      3' 5' 6' | 5':2 3' | 2' 1' 6  | 2':3
  mf  5' 6' 1''| 6':2 5' | 3' 5' 3' | 2':2 1'
      6 1' 3'  | 2':2 5  | 6 2' 1'  | 1':3
  mp  3' 5' 3' | 2':2 1' | 6 1' 2'  | 5:3
  p   6 1' 2'  | 3':2 2' | 1' 5 3   | 1'+5':3`;

export const brightPieces: Piece[] = [
  {
    id: 10,
    name: 'boating',
    title: '泛舟',
    tags: '古筝 轻快 江南',
    render() {
      // The 72 beats of the score are 17 chords of four beats and the closing chord of the
      // accompaniment.
      const length = beatsOf(boating);
      const beats = clock(length, 84, { start: 1 });
      // The extra 4 seconds let the last notes fade. The stream needs the same duration as the
      // stage.
      const seconds = beats(length) + 4;
      const chords = 'I vi I vi IV V I vi V I IV iii I V I vi V';
      return new Stage(seconds, 1.8)
        .play(zheng, read(`p ${broken(chords, [0, 1, 2, 4, 5, 4, 2, 1])} 1,+5,+1:4`, { key: 50, clock: beats, seed: 2 }), {
          side: -0.3, level: 0.6, far: 0.25,
        })
        .play(zheng, read(boating, { key: 62, clock: beats }), { side: 0.2, far: 0.3 })
        .surround(stream(seconds, 9), 0.6)
        .finish();
    },
  },
  {
    id: 11,
    name: 'spring-day',
    title: '春日',
    tags: '竹笛 轻快 清晨',
    render() {
      const length = beatsOf(springDay);
      const beats = clock(length, 100, { sway: 0.02 });
      // These 19 chords and the closing one cover 80 beats. The celesta below enters on beats 20,
      // 36, 52 and 68, where the dizi holds a long note before a rest.
      const chords = 'I V I V IV V I vi V I vi ii I V I vi V I V';
      return new Stage(beats(length) + 3.5, 1.6)
        .play(zheng, read(`p ${broken(chords, [0, 2, 4, 2, 1, 2, 5, 2])} 1,+5,+1:4`, { key: 55, clock: beats, seed: 2 }), {
          side: -0.3, far: 0.25,
        })
        .play(dizi, read(springDay, { key: 67, clock: beats }), { side: 0.15, level: 0.75, far: 0.3 })
        .play(celesta, read(`p 0:20 2' 3' 5':2 0:12 3' 5' 1'':2 0:12 5' 3' 2':2 0:12 3' 5' 1'':2`, { key: 67, clock: beats }), {
          side: 0.5, level: 0.8, far: 0.5,
        })
        .finish();
    },
  },
  {
    id: 12,
    name: 'first-snow',
    title: '初雪',
    tags: '钟琴 宁静 冬天',
    render() {
      const length = beatsOf(firstSnow);
      // The bars have three beats here, so a phrase of 12 beats spans four whole bars. The default
      // of 8 would end within a bar.
      const beats = clock(length, 92, { phrase: 12 });
      // One chord for each bar: 25 chords of three beats and the closing bar make the 78 beats of
      // the melody.
      const chords = 'I I I V IV I vi iii ii V I IV I vi IV V ii I I vi IV I IV vi I3';
      return new Stage(beats(length) + 4, 2.8)
        .play(celesta, read(`p ${broken(chords, [0, 2, 4], 1)} 1,+5,:3`, { key: 65, clock: beats, seed: 2 }), {
          side: -0.2, level: 0.4, far: 0.4,
        })
        .play(celesta, read(firstSnow, { key: 65, clock: beats }), { side: 0.2, level: 0.8, far: 0.45 })
        .play(strings, read(`pp ${held(chords, [0, 2, 4], 3)} 1,+1+3:3`, { key: 53, clock: beats }), { level: 0.3, far: 0.8 })
        .finish();
    },
  },
];
