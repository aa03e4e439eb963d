import { Random } from './random';

const pairs = 8;

/**
 * Pairs of quasi-random numbers that are evenly distributed over all samples of a pixel, which results in much less
 * noise than plain random numbers. Only the first eight pairs of a sample have this distribution; after them the
 * numbers are plain random numbers.
 */
export class Chances {
  a = 0.1;
  b = 0.1;
  private readonly table: Float32Array;
  private readonly shifts = new Float32Array(pairs * 2);
  private readonly random: Random;
  private next = 0;
  private sample = 0;

  constructor(private readonly samples: number, seed: number) {
    this.random = new Random(seed);
    this.table = new Float32Array(pairs * samples * 2);
    for (let pair = 0; pair < pairs; pair++) {
      const order = Array.from({ length: samples }, (_, i) => i);
      for (let i = samples - 1; i > 0; i--) {
        const j = Math.floor(this.random.next() * (i + 1));
        [order[i], order[j]] = [order[j], order[i]];
      }
      order.forEach((from, to) => {
        const at = (pair * samples + to) * 2;
        this.table[at] = (from * 0.7548776662466927) % 1;
        this.table[at + 1] = (from * 0.5698402909980532) % 1;
      });
    }
  }

  startPixel() {
    for (let i = 0; i < pairs * 2; i++) this.shifts[i] = this.random.next();
  }

  startSample(sample: number) {
    this.sample = sample;
    this.next = 0;
  }

  /** Sets `a` and `b` to the next pair, each from 0 to below 1. */
  draw() {
    if (this.next >= pairs) {
      this.a = this.random.next();
      this.b = this.random.next();
      return;
    }
    const at = (this.next * this.samples + this.sample) * 2;
    const a = this.table[at] + this.shifts[this.next * 2];
    const b = this.table[at + 1] + this.shifts[this.next * 2 + 1];
    this.a = a >= 1 ? a - 1 : a;
    this.b = b >= 1 ? b - 1 : b;
    this.next++;
  }

  one(): number {
    return this.random.next();
  }
}
