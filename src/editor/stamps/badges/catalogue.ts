/** The catalogue of badges. Templates refer to badges by name. */
import type { ImageSourcePropType } from 'react-native';

import type { Size } from '../../component';
import { type BadgeDay, dayBadges, type DrawnBadge } from './dayBadges';

export interface BadgeRecord {
  name: string;
  specialType?: 'taboo' | 'lunar' | 'geolocation' | 'logo' | 'qr';
  /** The width of the badge as a multiple of a plain stamp's width. */
  scale?: number;
  /** Width and height define only the aspect ratio. */
  width: number;
  height: number;
  /**
   * The pictures of the badge for dark and for light photos: first the light picture, then the dark one.
   * `scripts/pictures/badges.mjs` draws them.
   */
  pictures?: ImageSourcePropType[];
  /** Returns the drawing of a badge that shows the date. */
  write?: (day: BadgeDay) => DrawnBadge;
}

type Proportions = [scale: number, width: number, height: number];

/** Creates a badge that shows the date. `boxOf` makes lunar dates 1.9 times as wide as specified here. */
const ofDay = (
  name: keyof typeof dayBadges,
  [scale, width, height]: Proportions,
  specialType?: 'taboo' | 'lunar',
): BadgeRecord => ({ name, specialType, scale, width, height, write: dayBadges[name] });

const ofUser = (
  name: string,
  [scale, width, height]: Proportions,
  specialType: 'geolocation' | 'qr' | 'logo',
): BadgeRecord => ({ name, specialType, scale, width, height });

const pictures = ([scale, width, height]: Proportions, files: Record<string, ImageSourcePropType[]>): BadgeRecord[] =>
  Object.entries(files).map(([name, pictures]) => ({ name, scale, width, height, pictures }));

const badges: BadgeRecord[] = [
  // Badges in the style of bookplates.
  ...pictures([1.4, 294, 400], {
    A1: [require('~assets/badges/a_1_0.png'), require('~assets/badges/a_1_1.png')],
    A2: [require('~assets/badges/a_2_0.png'), require('~assets/badges/a_2_1.png')],
    A3: [require('~assets/badges/a_3_0.png'), require('~assets/badges/a_3_1.png')],
    A4: [require('~assets/badges/a_4_0.png'), require('~assets/badges/a_4_1.png')],
  }),
  // Badges that show the date or the place.
  ofDay('B1', [1.9, 88, 62], 'taboo'),
  ofDay('B2', [1.9, 88, 62], 'taboo'),
  ofDay('B3', [2.1, 88, 28], 'taboo'),
  ofDay('B4', [1, 17, 17.7], 'lunar'),
  ofDay('B5', [1, 32, 54]),
  ofUser('B6', [1, 58, 19], 'geolocation'),
  // Badges with the user's own QR code and logo.
  ofUser('C1', [1.3, 1, 1], 'qr'),
  ofUser('C2', [1.3, 1, 1], 'logo'),
  // Badges in the style of seals.
  ...pictures([1.1, 400, 400], {
    D1: [require('~assets/badges/d_1_0.png')],
    D2: [require('~assets/badges/d_2_0.png')],
    D3: [require('~assets/badges/d_3_0.png')],
    D4: [require('~assets/badges/d_4_0.png')],
  }),
  // Badges with calligraphy.
  ...pictures([1, 165, 400], {
    E1: [require('~assets/badges/e_1_0.png'), require('~assets/badges/e_1_1.png')],
  }),
  ...pictures([1.5, 243, 400], {
    E2: [require('~assets/badges/e_2_0.png'), require('~assets/badges/e_2_1.png')],
  }),
  ...pictures([1.1, 187, 400], {
    E3: [require('~assets/badges/e_3_0.png'), require('~assets/badges/e_3_1.png')],
  }),
  ...pictures([2.4, 400, 176], {
    E4: [require('~assets/badges/e_4_0.png'), require('~assets/badges/e_4_1.png')],
  }),
  // Badges with the four noble plants of Chinese painting: orchid, bamboo, chrysanthemum and plum blossom.
  ...pictures([1.7, 400, 400], {
    F1: [require('~assets/badges/f_1_0.png'), require('~assets/badges/f_1_1.png')],
    F2: [require('~assets/badges/f_2_0.png'), require('~assets/badges/f_2_1.png')],
    F3: [require('~assets/badges/f_3_0.png'), require('~assets/badges/f_3_1.png')],
    F4: [require('~assets/badges/f_4_0.png'), require('~assets/badges/f_4_1.png')],
  }),
  // Badges in the style of almanac pages.
  ...pictures([1.3, 299, 400], {
    G1: [require('~assets/badges/g_1_0.png')],
    G2: [require('~assets/badges/g_2_0.png')],
    G3: [require('~assets/badges/g_3_0.png')],
    G4: [require('~assets/badges/g_4_0.png')],
    G5: [require('~assets/badges/g_5_0.png')],
  }),
];

const byName = new Map(badges.map((badge) => [badge.name, badge]));

export const badgeOf = (name: string): BadgeRecord | undefined => byName.get(name);
export const badgeNames = [...byName.keys()];

const plain: Size = { width: 40, height: 48 };

/**
 * Returns the size of a badge. It is based on the size that a template specifies, or on that of a plain stamp, enlarged
 * by `growth`.
 */
export function boxOf(
  { scale, width, height, specialType }: BadgeRecord,
  { given, growth = 1 }: { given?: Size; growth?: number },
): Size {
  const start = given ?? { width: plain.width * growth, height: plain.height * growth };
  const box = scale ? { width: start.width * scale, height: (start.width * scale * height) / width } : start;
  return specialType === 'lunar' ? { ...box, width: box.width * 1.9 } : box;
}
