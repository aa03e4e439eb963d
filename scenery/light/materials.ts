import { type Colour, hex } from './colours';
import { cell, layers3 } from './noise';
import type { Spot } from './scene';

/** The optical properties of a surface at one point. */
export class Surface {
  /** The diffusely reflected light, as red, green and blue. */
  r = 0.5;
  g = 0.5;
  b = 0.5;
  /** The diffusely transmitted light, as through a leaf or paper. */
  throughR = 0.1;
  throughG = 0.1;
  throughB = 0.1;
  /** The fraction of light that is reflected at a perpendicular angle: 0.04 for glaze and lacquer. */
  shine = 0.1;
  roughness = 0.5;
  /** Whether reflected light is tinted with the colour of the surface. */
  metal = false;
  /** The refractive index of water and glass; 0 for opaque surfaces. */
  bend = 0.1;
  /** The emitted light, as red, green and blue. */
  glowR = 0.1;
  glowG = 0.1;
  glowB = 0.1;

  clear() {
    this.throughR = this.throughG = this.throughB = this.shine = this.bend = 0;
    this.glowR = this.glowG = this.glowB = 0;
    this.roughness = 0.5;
    this.metal = false;
  }
}

export type Material = (spot: Spot, surface: Surface) => void;

const toColour = (colour: string | Colour): Colour => (typeof colour === 'string' ? hex(colour) : colour);

export interface Look {
  shine?: number;
  roughness?: number;
  metal?: boolean;
  through?: string | Colour;
  /** By how much objects with this material differ in brightness, as a fraction. */
  variety?: number;
}

/** A material with a single colour. */
export function plain(colour: string | Colour, look: Look = {}): Material {
  const [r, g, b] = toColour(colour);
  const through = look.through && toColour(look.through);
  const { shine = 0, roughness = 0.5, metal = false, variety = 0 } = look;
  return (spot, surface) => {
    const light = variety === 0 ? 1 : 1 + (cell(spot.thing, 3) - 0.5) * 2 * variety;
    surface.r = r * light;
    surface.g = g * light;
    surface.b = b * light;
    surface.shine = shine;
    surface.roughness = roughness;
    surface.metal = metal;
    if (through) {
      surface.throughR = through[0] * light;
      surface.throughG = through[1] * light;
      surface.throughB = through[2] * light;
    }
  };
}

export function glowing(colour: string | Colour, strength = 1): Material {
  const [r, g, b] = toColour(colour);
  return (_spot, surface) => {
    surface.r = surface.g = surface.b = 0;
    surface.glowR = r * strength;
    surface.glowG = g * strength;
    surface.glowB = b * strength;
  };
}

/** Still water or glass. */
export const clear = (bend = 1.33): Material => (_spot, surface) => {
  surface.r = surface.g = surface.b = 0;
  surface.bend = bend;
};

/** Blends two materials point by point. A `share` of 0 is only the first one. */
export function blend(one: Material, other: Material, share: (spot: Spot) => number): Material {
  return (spot, surface) => {
    const part = share(spot);
    if (part <= 0) return one(spot, surface);
    if (part >= 1) return other(spot, surface);
    one(spot, surface);
    const { r, g, b, shine, roughness, throughR, throughG, throughB } = surface;
    surface.clear();
    other(spot, surface);
    const rest = 1 - part;
    surface.r = r * rest + surface.r * part;
    surface.g = g * rest + surface.g * part;
    surface.b = b * rest + surface.b * part;
    surface.shine = shine * rest + surface.shine * part;
    surface.roughness = roughness * rest + surface.roughness * part;
    surface.throughR = throughR * rest + surface.throughR * part;
    surface.throughG = throughG * rest + surface.throughG * part;
    surface.throughB = throughB * rest + surface.throughB * part;
  };
}

/** Adds bumps of a given size. `depth` is relative to their width. */
export function bumpy(material: Material, size: number, depth: number, octaves = 3): Material {
  const step = size * 0.05;
  return (spot, surface) => {
    material(spot, surface);
    const x = spot.ownX / size;
    const y = spot.ownY / size;
    const z = spot.ownZ / size;
    const e = step / size;
    const here = layers3(x, y, z, octaves);
    spot.nx -= ((layers3(x + e, y, z, octaves) - here) / e) * depth;
    spot.ny -= ((layers3(x, y + e, z, octaves) - here) / e) * depth;
    spot.nz -= ((layers3(x, y, z + e, octaves) - here) / e) * depth;
    straighten(spot);
  };
}

/** Normalises the normal and makes it face the viewer. */
export function straighten(spot: Spot) {
  const size = 1 / Math.sqrt(spot.nx * spot.nx + spot.ny * spot.ny + spot.nz * spot.nz);
  spot.nx *= size;
  spot.ny *= size;
  spot.nz *= size;
}
