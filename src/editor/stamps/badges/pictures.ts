/** What the badges show that are pictures: light first, then dark. `scripts/pictures/badges.mjs` draws them. */
import type { ImageSourcePropType } from 'react-native';

export const badgePictures: Record<string, ImageSourcePropType[]> = {
  A1: [require('~assets/badges/a_1_0.png'), require('~assets/badges/a_1_1.png')],
  A2: [require('~assets/badges/a_2_0.png'), require('~assets/badges/a_2_1.png')],
  A3: [require('~assets/badges/a_3_0.png'), require('~assets/badges/a_3_1.png')],
  A4: [require('~assets/badges/a_4_0.png'), require('~assets/badges/a_4_1.png')],
  D1: [require('~assets/badges/d_1_0.png')],
  D2: [require('~assets/badges/d_2_0.png')],
  D3: [require('~assets/badges/d_3_0.png')],
  D4: [require('~assets/badges/d_4_0.png')],
  E1: [require('~assets/badges/e_1_0.png'), require('~assets/badges/e_1_1.png')],
  E2: [require('~assets/badges/e_2_0.png'), require('~assets/badges/e_2_1.png')],
  E3: [require('~assets/badges/e_3_0.png'), require('~assets/badges/e_3_1.png')],
  E4: [require('~assets/badges/e_4_0.png'), require('~assets/badges/e_4_1.png')],
  F1: [require('~assets/badges/f_1_0.png'), require('~assets/badges/f_1_1.png')],
  F2: [require('~assets/badges/f_2_0.png'), require('~assets/badges/f_2_1.png')],
  F3: [require('~assets/badges/f_3_0.png'), require('~assets/badges/f_3_1.png')],
  F4: [require('~assets/badges/f_4_0.png'), require('~assets/badges/f_4_1.png')],
  G1: [require('~assets/badges/g_1_0.png')],
  G2: [require('~assets/badges/g_2_0.png')],
  G3: [require('~assets/badges/g_3_0.png')],
  G4: [require('~assets/badges/g_4_0.png')],
  G5: [require('~assets/badges/g_5_0.png')],
};
