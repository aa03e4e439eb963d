/** Calculates how the characters of a seal fill its stone. All lengths are in hundredths of the seal's width. */
import { charactersOf, withoutUnseen } from '@/services/characters';

import { shapeList } from './sealShapes';

/**
 * The space for characters on each stone: its width and height, and how far its centre is below the centre of the
 * stone.
 */
const rooms: [number, number, number?][] = [
  [80, 79],
  [46, 84],
  [70, 66],
  [40, 74],
  [76, 75],
  [35, 78, 3],
  [46, 70, 9],
  [44, 80],
  [84, 42],
  [78, 77],
  [60, 58],
  [44, 80],
  [40, 76],
  [42, 80],
  [40, 78],
  [38, 68, 5],
];

export interface SealLayout {
  lines: string[];
  fontSize: number;
  lineHeight: number;
  /** The factors by which the characters are stretched to fill the stone, as on carved seals. */
  stretch: { x: number; y: number };
  left: number;
  top: number;
}

/**
 * Lays out the characters of a seal. `most` is the maximum factor by which characters of this font may be stretched.
 */
export function layOutSeal(text: string, shapeIndex: number, most: number): SealLayout {
  const shape = shapeList[shapeIndex] ?? shapeList[0];
  const [width, height, top = 0] = rooms[shape.index];
  const lines = linesOf(charactersOf(withoutUnseen(text)), shape);
  const place = { width: width / Math.max(lines[0].length, 1), height: height / lines.length };
  const fontSize = Math.min(place.width, place.height, 64);
  const stretch = { x: Math.min(place.width / fontSize, most), y: Math.min(place.height / fontSize, most) };
  return {
    lines: lines.map((line) => line.join('')),
    fontSize,
    lineHeight: Math.min(place.height / stretch.y, fontSize * 1.15),
    stretch,
    left: shape.left ?? 0,
    top,
  };
}

/**
 * Arranges the characters below each other on upright stones, and beside each other on all others. Four characters form
 * a square.
 */
function linesOf(
  characters: string[],
  { vertical, horizontal }: { vertical?: string; horizontal?: string },
): string[][] {
  if (vertical === 'true' && characters.length > 0) return characters.map((character) => [character]);
  if (horizontal === 'true' || characters.length < 4) return [characters];
  const half = Math.ceil(characters.length / 2);
  return [characters.slice(0, half), characters.slice(half)];
}
