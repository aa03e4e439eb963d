/**
 * Renders a picture by path tracing: rays start at the lens and continue from surface to surface in random directions,
 * up to the sky, the sun or a lamp.
 */
import { Camera, type CameraSettings } from './camera';
import { Chances } from './chances';
import { brightness, type Colour } from './colours';
import { Surface } from './materials';
import { Negative } from './negative';
import { Ray } from './ray';
import { type Scene, Spot } from './scene';
import type { Sky, Sun } from './sky';
import type { Vector } from './vectors';

/**
 * The air between two points. It writes the fractions of red, green and blue light that pass, and the light that the
 * air adds (six numbers).
 */
export type Air = (ray: Ray, distance: number, out: Float64Array, chance: number) => void;

/**
 * A rectangular light source, such as a window: a corner and two edges. It emits light in the direction of `one` ×
 * `other`.
 */
export interface Sheet {
  corner: Vector;
  one: Vector;
  other: Vector;
  colour: Colour;
  /** The relative brightness at a position on the rectangle, with `u` and `v` from 0 to 1. */
  pattern?: (u: number, v: number) => number;
}

/** A spherical light source, such as a flame or a lantern. */
export interface Ball {
  at: Vector;
  radius: number;
  colour: Colour;
}

export type Lamp = Sheet | Ball;

export interface Take {
  scene: Scene;
  camera: CameraSettings;
  sky: Sky;
  /** The sky as the camera sees it, if that is more detailed than the sky that lights the scene. */
  view?: Sky;
  sun?: Sun;
  lamps?: readonly Lamp[];
  /** Whether the sky lights the scene only through its lamps, which represent the windows of a room. */
  indoors?: boolean;
  air?: Air;
  /** The maximum number of rays per pixel. */
  samples: number;
  bounces?: number;
  /** The maximum brightness of a single sample. Lower values prevent isolated bright pixels. */
  brightest?: number;
}

/** Reflections below this roughness are traced; above it, lamps and the sun are sampled directly. */
const mirrorLike = 0.05;

export function expose(width: number, height: number, take: Take, seed = 1): Negative {
  const camera = new Camera(take.camera);
  const chances = new Chances(take.samples, seed);
  const tracer = new Tracer(take, chances);
  const negative = new Negative(width, height);
  const ray = new Ray();
  const wide = width / height;
  const light = new Float64Array(3);
  const { samples, brightest = 16 } = take;
  const few = Math.max(8, samples >> 2);
  /** The sums of the even samples, of the odd samples, and of the squares of all samples. */
  const sums = new Float64Array(9);
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      chances.startPixel();
      sums.fill(0);
      let sample = 0;
      while (sample < samples) {
        chances.startSample(sample);
        chances.draw();
        // The filter is slightly wider than a pixel, for smooth edges.
        const px = x + 0.5 + tent(chances.a);
        const py = y + 0.5 + tent(chances.b);
        camera.aim(ray, (px / width) * 2 - 1, 1 - (py / height) * 2, wide, chances);
        tracer.follow(ray, light);
        // A ray that grazes an edge can result in NaN, which would spread over the whole picture.
        if (!Number.isFinite(light[0] + light[1] + light[2])) light.fill(0);
        const most = Math.max(light[0], light[1], light[2]);
        const tame = most > brightest ? brightest / most : 1;
        const half = (sample & 1) * 3;
        for (let c = 0; c < 3; c++) {
          const value = Math.max(light[c], 0) * tame;
          sums[half + c] += value;
          sums[6 + c] += value * value;
        }
        sample++;
        // Stops early if more rays wouldn't change the pixel visibly.
        if (sample >= few && sample % 4 === 0 && isSure(sums, sample)) break;
      }
      negative.set(x, y, sums, sample);
    }
  }
  return negative;
}

/** Whether the standard error of a pixel is too small to be visible after denoising. */
function isSure(sums: Float64Array, samples: number): boolean {
  for (let c = 0; c < 3; c++) {
    const mean = (sums[c] + sums[3 + c]) / samples;
    if (sums[6 + c] / samples - mean * mean > mean * mean * samples * 0.0009) return false;
  }
  return true;
}

const tent = (chance: number) => (chance < 0.5 ? Math.sqrt(2 * chance) - 1 : 1 - Math.sqrt(2 - 2 * chance)) * 0.9;

class Tracer {
  private readonly spot = new Spot();
  private readonly surface = new Surface();
  private readonly shadow = new Ray();
  private readonly colour = new Float64Array(3);
  private readonly between = new Float64Array(6);

  constructor(
    private readonly take: Take,
    private readonly chances: Chances,
  ) {}

  follow(ray: Ray, out: Float64Array) {
    const { scene, sky, view = sky, sun, lamps, indoors, air, bounces = 3 } = this.take;
    const { spot, surface, colour, between, chances } = this;
    let r = 1;
    let g = 1;
    let b = 1;
    /** Whether the ray has only been reflected or refracted since it left the lens. */
    let straight = true;
    let untouched = true;
    out.fill(0);
    for (let bounce = 0; ; bounce++) {
      const met = scene.meet(ray);
      if (air && straight) {
        air(ray, met ? ray.far : Infinity, between, chances.one());
        out[0] += r * between[3];
        out[1] += g * between[4];
        out[2] += b * between[5];
        r *= between[0];
        g *= between[1];
        b *= between[2];
      }
      if (!met) {
        if (indoors && !straight) return;
        (untouched ? view : sky)(ray.dx, ray.dy, ray.dz, colour);
        if (sun && straight) addDisc(ray, sun, colour);
        out[0] += r * colour[0];
        out[1] += g * colour[1];
        out[2] += b * colour[2];
        return;
      }
      scene.describe(ray, spot);
      surface.clear();
      scene.materials[spot.thing](spot, surface);
      if (straight || !lamps) {
        out[0] += r * surface.glowR;
        out[1] += g * surface.glowG;
        out[2] += b * surface.glowB;
      }
      if (bounce === bounces) return;

      const cosine = Math.max(-(ray.dx * spot.nx + ray.dy * spot.ny + ray.dz * spot.nz), 0.001);
      chances.draw();
      const choice = chances.a;
      if (surface.bend > 0) {
        const bend = spot.front ? 1 / surface.bend : surface.bend;
        const inside = 1 - bend * bend * (1 - cosine * cosine);
        const mirrored = inside <= 0 ? 1 : schlick(0.02, spot.front ? cosine : Math.sqrt(inside));
        if (choice < mirrored) this.mirror(ray, cosine);
        else this.bend(ray, bend, bend * cosine - Math.sqrt(inside));
        untouched = false;
        continue;
      }

      if (sun) this.askSun(ray, sun, r, g, b, out);
      if (lamps) this.askLamps(ray, lamps, r, g, b, out);

      const mirrored = surface.shine > 0 ? schlick(surface.shine, cosine) * (1 - surface.roughness * 0.5) : 0;
      const through = brightness(surface.throughR, surface.throughG, surface.throughB);
      const back = brightness(surface.r, surface.g, surface.b);
      // Dark water mainly reflects, so most rays follow the reflection and are weighted accordingly.
      const soft = (1 - mirrored) * (back + through);
      const share = mirrored > 0 ? Math.min(Math.max(mirrored / (mirrored + soft), mirrored), 0.96) : 0;
      const isMirrored = surface.metal || choice < share;
      const weight = surface.metal || mirrored === 0 ? 1 : isMirrored ? mirrored / share : (1 - mirrored) / (1 - share);
      r *= weight;
      g *= weight;
      b *= weight;
      if (isMirrored) {
        if (surface.metal) {
          r *= surface.r;
          g *= surface.g;
          b *= surface.b;
        }
        if (!this.mirrorRoughly(ray, cosine)) return;
        straight &&= surface.roughness < mirrorLike;
      } else {
        chances.draw();
        const passes = through > 0 && chances.one() < through / (through + back);
        const part = passes ? through / (through + back) : 1 - through / (through + back || 1);
        r *= (passes ? surface.throughR : surface.r) / part;
        g *= (passes ? surface.throughG : surface.g) / part;
        b *= (passes ? surface.throughB : surface.b) / part;
        this.scatter(ray, passes ? -1 : 1);
        straight = false;
      }
      untouched = false;
      // Russian roulette: rays with little light end early, and the others are weighted to compensate.
      if (bounce > 1) {
        const worth = Math.min(Math.max(r, g, b), 0.95);
        if (chances.one() > worth) return;
        r /= worth;
        g /= worth;
        b /= worth;
      }
    }
  }

  private leave(ray: Ray, side: number) {
    const { spot } = this;
    const lift = side * (1e-4 + spot.distance * 2e-6);
    ray.x = spot.x + spot.flatX * lift;
    ray.y = spot.y + spot.flatY * lift;
    ray.z = spot.z + spot.flatZ * lift;
    ray.far = Infinity;
  }

  private mirror(ray: Ray, cosine: number) {
    const { spot } = this;
    ray.dx += 2 * cosine * spot.nx;
    ray.dy += 2 * cosine * spot.ny;
    ray.dz += 2 * cosine * spot.nz;
    const under = ray.dx * spot.flatX + ray.dy * spot.flatY + ray.dz * spot.flatZ;
    if (under < 0.001) {
      // The normal of a wave would reflect the ray into the water, so the ray is lifted above the surface.
      const lift = 0.002 - 2 * under;
      ray.dx += spot.flatX * lift;
      ray.dy += spot.flatY * lift;
      ray.dz += spot.flatZ * lift;
      const size = 1 / Math.hypot(ray.dx, ray.dy, ray.dz);
      ray.dx *= size;
      ray.dy *= size;
      ray.dz *= size;
    }
    this.leave(ray, 1);
  }

  private bend(ray: Ray, bend: number, along: number) {
    const { spot } = this;
    ray.dx = ray.dx * bend + spot.nx * along;
    ray.dy = ray.dy * bend + spot.ny * along;
    ray.dz = ray.dz * bend + spot.nz * along;
    this.leave(ray, -1);
  }

  /** Reflects the ray at a random microfacet of a rough surface. Returns false if the ray would enter the surface. */
  private mirrorRoughly(ray: Ray, cosine: number): boolean {
    const { spot, surface, chances } = this;
    if (surface.roughness >= 0.02) {
      const a = surface.roughness ** 2;
      chances.draw();
      const up = Math.sqrt((1 - chances.a) / (1 + (a * a - 1) * chances.a));
      const side = Math.sqrt(1 - up * up);
      const { nx, ny, nz } = spot;
      this.point(side * Math.cos(chances.b * 2 * Math.PI), side * Math.sin(chances.b * 2 * Math.PI), up);
      const facing = -(ray.dx * spot.nx + ray.dy * spot.ny + ray.dz * spot.nz);
      if (facing > 0) this.mirror(ray, facing);
      else this.mirror(ray, cosine);
      spot.nx = nx;
      spot.ny = ny;
      spot.nz = nz;
      return ray.dx * spot.flatX + ray.dy * spot.flatY + ray.dz * spot.flatZ > 0;
    }
    this.mirror(ray, cosine);
    return true;
  }

  /**
   * Replaces the normal of `spot` with a direction that is given relative to it: `x` and `y` are perpendicular to the
   * normal, `z` points along it. The callers restore the normal afterwards.
   */
  private point(x: number, y: number, z: number) {
    const { spot } = this;
    const { nx, ny, nz } = spot;
    const sign = nz >= 0 ? 1 : -1;
    const a = -1 / (sign + nz);
    const b = nx * ny * a;
    spot.nx = x * (1 + sign * nx * nx * a) + y * b + z * nx;
    spot.ny = x * sign * b + y * (sign + ny * ny * a) + z * ny;
    spot.nz = -x * sign * nx - y * ny + z * nz;
  }

  private scatter(ray: Ray, side: number) {
    const { spot, chances } = this;
    const r = Math.sqrt(chances.a);
    const round = chances.b * 2 * Math.PI;
    const { nx, ny, nz } = spot;
    this.point(r * Math.cos(round), r * Math.sin(round), Math.sqrt(1 - chances.a));
    ray.dx = spot.nx * side;
    ray.dy = spot.ny * side;
    ray.dz = spot.nz * side;
    spot.nx = nx;
    spot.ny = ny;
    spot.nz = nz;
    this.leave(ray, side);
  }

  private askSun(ray: Ray, { direction, colour, radius }: Sun, r: number, g: number, b: number, out: Float64Array) {
    const { chances, shadow } = this;
    chances.draw();
    const off = Math.sqrt(chances.a) * radius;
    const round = chances.b * 2 * Math.PI;
    const [x, y, z] = direction;
    const side = Math.hypot(x, z) || 1;
    const a = Math.cos(round) * off;
    const c = Math.sin(round) * off;
    const dx = x + (a * z) / side - (c * x * y) / side;
    const dy = y + c * side;
    const dz = z - (a * x) / side - (c * z * y) / side;
    const size = 1 / Math.sqrt(dx * dx + dy * dy + dz * dz);
    shadow.dx = dx * size;
    shadow.dy = dy * size;
    shadow.dz = dz * size;
    this.receive(ray, Infinity, r * colour[0], g * colour[1], b * colour[2], out);
  }

  private askLamps(ray: Ray, lamps: readonly Lamp[], r: number, g: number, b: number, out: Float64Array) {
    const { chances, shadow, spot } = this;
    const lamp = lamps[Math.min(Math.floor(chances.one() * lamps.length), lamps.length - 1)];
    chances.draw();
    const [tx, ty, tz] = 'at' in lamp ? lamp.at : pointOn(lamp, chances);
    const dx = tx - spot.x;
    const dy = ty - spot.y;
    const dz = tz - spot.z;
    const way = dx * dx + dy * dy + dz * dz;
    const distance = Math.sqrt(way);
    let light = lamps.length / way;
    let far = distance * 0.999;
    if ('at' in lamp) {
      light *= Math.PI * lamp.radius * lamp.radius;
      far = distance - lamp.radius * 1.02;
      const wobble = (lamp.radius / distance) * 1.4;
      shadow.dx = dx / distance + (chances.a - 0.5) * wobble;
      shadow.dy = dy / distance + (chances.b - 0.5) * wobble;
      shadow.dz = dz / distance + (chances.one() - 0.5) * wobble;
      const size = 1 / Math.hypot(shadow.dx, shadow.dy, shadow.dz);
      shadow.dx *= size;
      shadow.dy *= size;
      shadow.dz *= size;
    } else {
      const { one, other, pattern } = lamp;
      const nx = one[1] * other[2] - one[2] * other[1];
      const ny = one[2] * other[0] - one[0] * other[2];
      const nz = one[0] * other[1] - one[1] * other[0];
      light *= -(nx * dx + ny * dy + nz * dz) / distance;
      if (pattern) light *= pattern(chances.a, chances.b);
      shadow.dx = dx / distance;
      shadow.dy = dy / distance;
      shadow.dz = dz / distance;
    }
    if (!(light > 0) || far <= 0) return;
    const { colour } = lamp;
    this.receive(ray, far, r * light * colour[0], g * light * colour[1], b * light * colour[2], out);
  }

  /** Adds the light that arrives along the shadow ray, unless an object is in the way. */
  private receive(ray: Ray, far: number, r: number, g: number, b: number, out: Float64Array) {
    const { spot, surface, shadow } = this;
    const { dx, dy, dz } = shadow;
    const cosine = dx * spot.nx + dy * spot.ny + dz * spot.nz;
    const side = dx * spot.flatX + dy * spot.flatY + dz * spot.flatZ > 0 ? 1 : -1;
    let toR = 0;
    let toG = 0;
    let toB = 0;
    if (side > 0 && cosine > 0) {
      const soft = surface.metal ? 0 : cosine / Math.PI;
      const shine = surface.shine > 0 && surface.roughness >= mirrorLike ? this.highlight(ray, cosine) : 0;
      toR = surface.r * (soft + (surface.metal ? shine : 0)) + (surface.metal ? 0 : shine);
      toG = surface.g * (soft + (surface.metal ? shine : 0)) + (surface.metal ? 0 : shine);
      toB = surface.b * (soft + (surface.metal ? shine : 0)) + (surface.metal ? 0 : shine);
    } else if (side < 0 && cosine < 0) {
      toR = (surface.throughR * -cosine) / Math.PI;
      toG = (surface.throughG * -cosine) / Math.PI;
      toB = (surface.throughB * -cosine) / Math.PI;
    }
    if (toR + toG + toB <= 0) return;
    this.leave(shadow, side);
    shadow.far = far;
    if (this.take.scene.meet(shadow, true)) return;
    out[0] += r * toR;
    out[1] += g * toG;
    out[2] += b * toB;
  }

  /** The fraction of a lamp's light that a rough surface reflects to the viewer. */
  private highlight(ray: Ray, toLight: number): number {
    const { spot, surface, shadow } = this;
    const hx = shadow.dx - ray.dx;
    const hy = shadow.dy - ray.dy;
    const hz = shadow.dz - ray.dz;
    const size = 1 / Math.sqrt(hx * hx + hy * hy + hz * hz);
    const up = (hx * spot.nx + hy * spot.ny + hz * spot.nz) * size;
    const toViewer = Math.max(-(ray.dx * spot.nx + ray.dy * spot.ny + ray.dz * spot.nz), 0.02);
    const facing = (shadow.dx * hx + shadow.dy * hy + shadow.dz * hz) * size;
    const a = surface.roughness ** 4;
    const spread = a / (Math.PI * (up * up * (a - 1) + 1) ** 2);
    const hidden = 0.5 / mixed(a, toLight, toViewer);
    return schlick(surface.shine, facing) * spread * hidden * toLight;
  }
}

const pointOn = ({ corner, one, other }: Sheet, { a, b }: Chances): Vector => [
  corner[0] + one[0] * a + other[0] * b,
  corner[1] + one[1] * a + other[1] * b,
  corner[2] + one[2] * a + other[2] * b,
];

const mixed = (a: number, one: number, other: number) =>
  one * Math.sqrt(other * other * (1 - a) + a) + other * Math.sqrt(one * one * (1 - a) + a);

/** Schlick's approximation: surfaces reflect more at grazing angles. */
function schlick(straight: number, cosine: number): number {
  const rest = 1 - cosine;
  const square = rest * rest;
  return straight + (1 - straight) * square * square * rest;
}

function addDisc(ray: Ray, { direction, colour, radius }: Sun, out: Float64Array) {
  const toSun = ray.dx * direction[0] + ray.dy * direction[1] + ray.dz * direction[2];
  if (toSun < Math.cos(radius)) return;
  const area = Math.PI * radius * radius;
  for (let c = 0; c < 3; c++) out[c] += colour[c] / area;
}
