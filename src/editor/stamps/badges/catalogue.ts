/** The badges by their names, which templates also use. */
import type { ImageSourcePropType } from 'react-native';

import { badgePictures } from './pictures';

export interface BadgeRecord {
  name: string;
  /** Drawn with today's date in it, or a picture in as many tones as it has files. */
  type: 'svg' | 'png';
  specialType?: 'taboo' | 'lunar' | 'geolocation' | 'logo' | 'qr';
  /** How many times as wide as a plain stamp. */
  scale?: number;
  /** Its proportions. */
  width: number;
  height: number;
  pictures?: ImageSourcePropType[];
}

type Proportions = [scale: number, width: number, height: number];

const drawn = (
  name: string,
  [scale, width, height]: Proportions,
  specialType?: BadgeRecord['specialType'],
): BadgeRecord => ({ name, type: 'svg', specialType, scale, width, height });

const pictures = (names: string[], [scale, width, height]: Proportions): BadgeRecord[] =>
  names.map((name) => ({ name, type: 'png', scale, width, height, pictures: badgePictures[name] }));

const badges: BadgeRecord[] = [
  // Book plates.
  ...pictures(['A1', 'A2', 'A3', 'A4'], [1.4, 294, 400]),
  // The day. Lunar dates come out almost twice as wide as it says here.
  drawn('B1', [1.9, 88, 62], 'taboo'),
  drawn('B2', [1.9, 88, 62], 'taboo'),
  drawn('B3', [2.1, 88, 28], 'taboo'),
  drawn('B4', [1, 17, 17.7], 'lunar'),
  drawn('B5', [1, 32, 54]),
  drawn('B6', [1, 58, 19], 'geolocation'),
  // The user's own pictures.
  drawn('C1', [1.3, 1, 1], 'qr'),
  drawn('C2', [1.3, 1, 1], 'logo'),
  // Seals.
  ...pictures(['D1', 'D2', 'D3', 'D4'], [1.1, 400, 400]),
  // Calligraphy.
  ...pictures(['E1'], [1, 165, 400]),
  ...pictures(['E2'], [1.5, 243, 400]),
  ...pictures(['E3'], [1.1, 187, 400]),
  ...pictures(['E4'], [2.4, 400, 176]),
  // The four noble plants.
  ...pictures(['F1', 'F2', 'F3', 'F4'], [1.7, 400, 400]),
  // Pages of an almanac.
  ...pictures(['G1', 'G2', 'G3', 'G4', 'G5'], [1.3, 299, 400]),
];

const byName = new Map(badges.map((badge) => [badge.name, badge]));

export const badgeOf = (name: string): BadgeRecord | undefined => byName.get(name);
export const badgeNames = [...byName.keys()];

export interface Box {
  width: number;
  height: number;
}

const plain: Box = { width: 40, height: 48 };

/** The room that a badge takes. Templates give it one; stamps grow from the plain one. */
export function boxOf(
  { scale, width, height, specialType }: BadgeRecord,
  { given, growth = 1 }: { given?: Box; growth?: number },
): Box {
  const start = given ?? { width: plain.width * growth, height: plain.height * growth };
  const box = scale ? { width: start.width * scale, height: (start.width * scale * height) / width } : start;
  return specialType === 'lunar' ? { ...box, width: box.width * 1.9 } : box;
}
