/** The rendered light before post-processing: linear red, green and blue of each pixel, without an upper limit. */
export class Negative {
  readonly light: Float32Array;
  /**
   * The sum of every second sample of a pixel. The difference between both halves of the samples shows what is noise
   * and what is detail.
   */
  private half: Float32Array;
  /** The variance of each colour value. */
  private doubt: Float32Array;

  constructor(
    readonly width: number,
    readonly height: number,
  ) {
    this.light = new Float32Array(width * height * 3);
    this.half = new Float32Array(0);
    this.doubt = new Float32Array(0);
  }

  /**
   * Stores the light of a pixel. `sums` contains the sum of the even samples, that of the odd samples, and that of the
   * squares of all samples.
   */
  set(x: number, y: number, sums: Float64Array, samples: number) {
    if (this.half.length === 0) {
      this.half = new Float32Array(this.light.length);
      this.doubt = new Float32Array(this.light.length);
    }
    const at = (y * this.width + x) * 3;
    for (let c = 0; c < 3; c++) {
      const mean = (sums[c] + sums[3 + c]) / samples;
      this.light[at + c] = mean;
      this.half[at + c] = (sums[3 + c] / samples) * 2;
      this.doubt[at + c] = Math.max(sums[6 + c] / samples - mean * mean, 0) / samples;
    }
  }

  /**
   * Removes noise (non-local means): each pixel becomes the average of nearby pixels whose surroundings are equal
   * within the expected noise. The weights for one half of the samples are calculated from the other half, so that
   * noise isn't mistaken for detail.
   */
  calm(strength = 1, reach = 5): this {
    const { width, height, light, half } = this;
    if (half.length === 0 || strength === 0) return this;
    const size = width * height;
    const other = new Float32Array(light.length);
    for (let i = 0; i < light.length; i++) other[i] = 2 * light[i] - half[i];
    const doubt = blurred(this.doubt, width, height);
    const sums = new Float32Array(light.length);
    const weights = new Float32Array(size * 2);
    const apart = new Float32Array(size);
    const row = new Float32Array(size);
    for (const [side, judge, judged] of [[0, half, other], [1, other, half]] as const) {
      for (let dy = -reach; dy <= reach; dy++) {
        for (let dx = -reach; dx <= reach; dx++) {
          compare(judge, doubt, width, height, dx, dy, strength, apart);
          boxMean(apart, row, width, height, 2);
          for (let y = Math.max(0, -dy); y < Math.min(height, height - dy); y++) {
            for (let x = Math.max(0, -dx); x < Math.min(width, width - dx); x++) {
              const at = y * width + x;
              const distance = apart[at];
              if (distance > 6) continue;
              const weight = distance <= 0 ? 1 : Math.exp(-distance);
              const to = at * 3;
              const from = (at + dy * width + dx) * 3;
              sums[to] += judged[from] * weight;
              sums[to + 1] += judged[from + 1] * weight;
              sums[to + 2] += judged[from + 2] * weight;
              weights[at * 2 + side] += weight;
            }
          }
        }
      }
      if (side === 0) {
        for (let at = 0; at < size; at++) {
          for (let c = 0; c < 3; c++) {
            light[at * 3 + c] = sums[at * 3 + c] / weights[at * 2] / 2;
            sums[at * 3 + c] = 0;
          }
        }
      } else {
        for (let at = 0; at < size; at++) {
          for (let c = 0; c < 3; c++) light[at * 3 + c] += sums[at * 3 + c] / weights[at * 2 + 1] / 2;
        }
      }
    }
    return this;
  }
}

/** By how much each pixel differs from the one at (dx, dy), beyond what noise explains. */
function compare(
  light: Float32Array, doubt: Float32Array, width: number, height: number, dx: number, dy: number, strength: number, out: Float32Array,
) {
  out.fill(0);
  const step = (dy * width + dx) * 3;
  const allowed = 0.2 * strength * strength;
  for (let y = Math.max(0, -dy); y < Math.min(height, height - dy); y++) {
    for (let x = Math.max(0, -dx); x < Math.min(width, width - dx); x++) {
      const at = y * width + x;
      let sum = 0;
      for (let i = at * 3, end = i + 3; i < end; i++) {
        const difference = light[i] - light[i + step];
        // Half of the samples have a higher variance than all of them, but not twice as high, because they are evenly
        // distributed.
        const here = 1.4 * doubt[i];
        const there = 1.4 * doubt[i + step];
        sum += (difference * difference - (here + Math.min(here, there))) / (1e-8 + allowed * (here + there));
      }
      out[at] = sum / 3;
    }
  }
}

/** Replaces each value with the mean of the surrounding square of 2 × `reach` + 1 pixels. */
function boxMean(values: Float32Array, row: Float32Array, width: number, height: number, reach: number) {
  const share = 1 / (2 * reach + 1);
  for (let y = 0; y < height; y++) {
    const start = y * width;
    let sum = values[start] * (reach + 1);
    for (let i = 0; i < reach; i++) sum += values[start + Math.min(i, width - 1)];
    for (let x = 0; x < width; x++) {
      sum += values[start + Math.min(x + reach, width - 1)];
      row[start + x] = sum * share;
      sum -= values[start + Math.max(x - reach, 0)];
    }
  }
  const sums = new Float32Array(width);
  for (let y = -reach; y <= reach; y++) {
    const from = Math.min(Math.max(y, 0), height - 1) * width;
    for (let x = 0; x < width; x++) sums[x] += row[from + x];
  }
  for (let y = 0; y < height; y++) {
    const enters = Math.min(y + reach + 1, height - 1) * width;
    const leaves = Math.max(y - reach, 0) * width;
    for (let x = 0; x < width; x++) {
      values[y * width + x] = sums[x] * share;
      sums[x] += row[enters + x] - row[leaves + x];
    }
  }
}

function blurred(values: Float32Array, width: number, height: number): Float32Array {
  const out = new Float32Array(values.length);
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      const left = Math.max(x - 1, 0);
      const right = Math.min(x + 1, width - 1);
      for (let c = 0; c < 3; c++) {
        let sum = 0;
        for (let row = Math.max(y - 1, 0); row <= Math.min(y + 1, height - 1); row++) {
          const at = row * width;
          sum += values[(at + left) * 3 + c] + values[(at + x) * 3 + c] + values[(at + right) * 3 + c];
        }
        out[(y * width + x) * 3 + c] = sum / 9;
      }
    }
  }
  return out;
}
