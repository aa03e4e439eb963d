/**
 * Daylight: sunlight scattered by air, dust and ozone around the planet. It is precalculated in a table, since every
 * ray that leaves a scene needs it.
 */
import type { Colour } from './colours';
import { clamp, mix, towards, type Vector } from './vectors';

/** Writes the light from a direction into `out`, without the disc of the sun. */
export type Sky = (dx: number, dy: number, dz: number, out: Float64Array) => void;

export interface Sun {
  direction: Vector;
  /** The sunlight that a surface facing the sun receives. */
  colour: Colour;
  /** The angular radius of the sun in radians. A larger sun results in softer shadows. */
  radius: number;
}

const ground = 6360;
const top = 6460;
const rayleigh = [0.0058, 0.0135, 0.0331];
const dustTint = [1, 1, 1];
const ozone = [0.00065, 0.00188, 0.000085];
const colours = 3;

interface Air {
  dust: number;
}

/** The densities at a height in km: scattering by air, scattering by dust, and total extinction. */
function densities(height: number, { dust }: Air, out: Float64Array) {
  const air = Math.exp(-height / 8);
  const haze = dust * 0.004 * Math.exp(-height / 1.2);
  const ozoneLayer = Math.max(0, 1 - Math.abs(height - 25) / 15);
  for (let c = 0; c < colours; c++) {
    out[c] = rayleigh[c] * air;
    out[3 + c] = haze * dustTint[c];
    out[6 + c] = out[c] + out[3 + c] * 1.1 + ozone[c] * ozoneLayer;
  }
}

/** The distance from `radius` to the edge of the atmosphere. `up` is the cosine of the angle to the vertical. */
function wayOut(radius: number, up: number, edge: number): number {
  const under = radius * radius * (up * up - 1) + edge * edge;
  return under < 0 ? -1 : -radius * up + Math.sqrt(under);
}

const hitsGround = (radius: number, up: number) => up < 0 && radius * radius * (up * up - 1) + ground * ground > 0;

class Atmosphere {
  private readonly lost: Float64Array;
  private readonly again: Float64Array;
  private readonly density = new Float64Array(9);

  constructor(private readonly air: Air) {
    this.lost = this.tabulate(32, 128, (radius, up, out) => this.passed(radius, up, out));
    this.again = this.tabulate(12, 32, (radius, up, out) => this.scatteredAgain(radius, up, out));
  }

  /** Creates a lookup table by height and angle, with the values that `fill` writes. */
  private tabulate(rows: number, columns: number, fill: (radius: number, up: number, out: Float64Array) => void) {
    const table = new Float64Array(rows * columns * colours);
    for (let row = 0; row < rows; row++) {
      for (let column = 0; column < columns; column++) {
        const radius = ground + 0.002 + (top - ground - 0.01) * (row / (rows - 1)) ** 2;
        const at = (row * columns + column) * colours;
        fill(radius, (column / (columns - 1)) * 1.3 - 0.3, table.subarray(at, at + colours));
      }
    }
    return table;
  }

  private read(table: Float64Array, rows: number, columns: number, radius: number, up: number, c: number): number {
    const y = Math.sqrt(clamp((radius - ground) / (top - ground))) * (rows - 1);
    const x = clamp((up + 0.3) / 1.3) * (columns - 1);
    const row = Math.min(Math.floor(y), rows - 2);
    const column = Math.min(Math.floor(x), columns - 2);
    const at = (row * columns + column) * colours + c;
    const below = at + columns * colours;
    const share = x - column;
    return mix(mix(table[at], table[at + colours], share), mix(table[below], table[below + colours], share), y - row);
  }

  /** The fraction of light that passes through the atmosphere. */
  private passed(radius: number, up: number, out: Float64Array) {
    const steps = 60;
    const way = wayOut(radius, up, top) / steps;
    const sum = [0, 0, 0];
    for (let i = 0; i < steps; i++) {
      const t = (i + 0.5) * way;
      const r = Math.sqrt(radius * radius + t * t + 2 * radius * t * up);
      densities(Math.max(r - ground, 0), this.air, this.density);
      for (let c = 0; c < colours; c++) sum[c] += this.density[6 + c] * way;
    }
    // The edge of the planet's shadow is soft.
    const dip = -Math.sqrt(Math.max(0, 1 - (ground / radius) ** 2));
    const lit = clamp((up - dip + 0.006) / 0.012);
    for (let c = 0; c < colours; c++) out[c] = Math.exp(-sum[c]) * lit;
  }

  fromSun(radius: number, up: number, c: number): number {
    return this.read(this.lost, 32, 128, radius, up, c);
  }

  /** Light that reaches a point after several scatterings. It is assumed to come equally from all directions. */
  private scatteredAgain(radius: number, sunUp: number, out: Float64Array) {
    const second = [0, 0, 0];
    const share = [0, 0, 0];
    const rays = 40;
    for (let i = 0; i < rays; i++) {
      const up = 1 - (2 * (i + 0.5)) / rays;
      const round = i * 2.399963;
      const side = Math.sqrt(1 - up * up);
      const toSun = side * Math.cos(round) * Math.sqrt(Math.max(0, 1 - sunUp * sunUp)) + up * sunUp;
      const low = hitsGround(radius, up);
      const way = low ? -radius * up - Math.sqrt(radius * radius * (up * up - 1) + ground * ground) : wayOut(radius, up, top);
      const steps = 16;
      const step = way / steps;
      const left = [1, 1, 1];
      for (let k = 0; k < steps; k++) {
        const t = (k + 0.5) * step;
        const r = Math.sqrt(radius * radius + t * t + 2 * radius * t * up);
        const sunThere = (radius * sunUp + t * toSun) / r;
        densities(Math.max(r - ground, 0), this.air, this.density);
        for (let c = 0; c < colours; c++) {
          const scattered = this.density[c] + this.density[3 + c];
          const kept = Math.exp(-this.density[6 + c] * step);
          const here = (left[c] * scattered * (1 - kept)) / Math.max(this.density[6 + c], 1e-9);
          second[c] += (here * this.fromSun(r, sunThere, c)) / (4 * Math.PI) / rays;
          share[c] += here / rays;
          left[c] *= kept;
        }
      }
      if (low) for (let c = 0; c < colours; c++) second[c] += (left[c] * 0.2 * Math.max(sunUp, 0) * this.fromSun(ground, sunUp, c)) / Math.PI / rays;
    }
    for (let c = 0; c < colours; c++) out[c] = second[c] / (1 - share[c]);
  }

  /** The light of the sky from a direction. `toSun` is the cosine of the angle to the sun. */
  light(up: number, sunUp: number, toSun: number, out: number[]) {
    const radius = ground + 0.2;
    const steps = 40;
    const way = wayOut(radius, up, top);
    const air = (3 / (16 * Math.PI)) * (1 + toSun * toSun);
    const forward = 0.78;
    const dust = (1 - forward ** 2) / (4 * Math.PI * (1 + forward ** 2 - 2 * forward * toSun) ** 1.5);
    const left = [1, 1, 1];
    out.fill(0);
    for (let k = 0; k < steps; k++) {
      const from = way * (k / steps) ** 2;
      const to = way * ((k + 1) / steps) ** 2;
      const t = (from + to) / 2;
      const r = Math.sqrt(radius * radius + t * t + 2 * radius * t * up);
      const sunThere = (radius * sunUp + t * toSun) / r;
      densities(Math.max(r - ground, 0), this.air, this.density);
      for (let c = 0; c < colours; c++) {
        const once = (this.density[c] * air + this.density[3 + c] * dust) * this.fromSun(r, sunThere, c);
        const more = (this.density[c] + this.density[3 + c]) * this.read(this.again, 12, 32, r, sunThere, c);
        const kept = Math.exp(-this.density[6 + c] * (to - from));
        out[c] += (left[c] * (once + more) * (1 - kept)) / Math.max(this.density[6 + c], 1e-9);
        left[c] *= kept;
      }
    }
  }
}

const strength = 20;
const rows = 360;
const columns = 64;

export interface Daylight {
  /** The height of the sun above the horizon and its bearing, both in degrees. See `towards`. */
  sunHeight: number;
  sunBearing: number;
  /** The amount of dust in the air: 1 for clear air, 5 for a hazy day. */
  dust: number;
  sunRadius?: number;
}

export function daylight({ sunHeight, sunBearing, dust, sunRadius = 0.0047 }: Daylight): { sky: Sky; sun: Sun } {
  const atmosphere = new Atmosphere({ dust });
  const direction = towards(sunHeight, sunBearing);
  const sunUp = direction[1];
  const sunSide = Math.sqrt(1 - sunUp * sunUp);
  const table = new Float32Array(rows * columns * colours);
  const light = [0, 0, 0];
  for (let row = 0; row < rows; row++) {
    const up = (row / (rows - 1)) ** 2;
    for (let column = 0; column < columns; column++) {
      const round = (column / (columns - 1)) ** 2 * Math.PI;
      const toSun = clamp(up * sunUp + Math.sqrt(1 - up * up) * sunSide * Math.cos(round), -1, 1);
      atmosphere.light(Math.max(up, 0.0005), sunUp, toSun, light);
      table.set(light.map((value) => value * strength), (row * columns + column) * colours);
    }
  }

  const flat = Math.hypot(direction[0], direction[2]) || 1;
  const sky: Sky = (dx, dy, dz, out) => {
    const side = Math.sqrt(dx * dx + dz * dz) || 1;
    const cosine = clamp((dx * direction[0] + dz * direction[2]) / (side * flat), -1, 1);
    const x = Math.sqrt(Math.acos(cosine) / Math.PI) * (columns - 1);
    const y = Math.sqrt(dy > 0 ? dy : 0) * (rows - 1);
    const column = x >= columns - 1 ? columns - 2 : x | 0;
    const row = y >= rows - 1 ? rows - 2 : y | 0;
    const sx = x - column;
    const sy = y - row;
    const at = (row * columns + column) * colours;
    const below = at + columns * colours;
    for (let c = 0; c < colours; c++) {
      const high = table[at + c] + (table[at + colours + c] - table[at + c]) * sx;
      const low = table[below + c] + (table[below + colours + c] - table[below + c]) * sx;
      out[c] = high + (low - high) * sy;
    }
  };
  const colour = [0, 1, 2].map((c) => atmosphere.fromSun(ground + 0.2, sunUp, c) * strength) as unknown as Colour;
  return { sky, sun: { direction, colour, radius: sunRadius } };
}

/** A gradient of a few colours from the horizon (0) to the zenith (1), as of an overcast day or a studio. */
export function evenSky(stops: readonly (readonly [height: number, colour: Colour])[], strength = 1): Sky {
  return (_dx, dy, _dz, out) => {
    const height = Math.max(dy, 0);
    let i = 1;
    while (i < stops.length - 1 && stops[i][0] < height) i++;
    const [from, low] = stops[i - 1];
    const [to, high] = stops[i];
    const t = clamp((height - from) / (to - from));
    const share = t * t * (3 - 2 * t);
    for (let c = 0; c < colours; c++) out[c] = mix(low[c], high[c], share) * strength;
  };
}
