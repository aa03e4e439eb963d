import { colorsOf, noTones, type Tones } from '@/editor/retouch/tones';

import { lightColors } from './lightColors';

const greys = [0, 0.2, 0.4, 0.6, 0.8, 1];
const shown = (value: number) => Math.min(Math.max(value, 0), 1);
/** Applies one row of a colour matrix to a grey. */
const change = ([red, green, blue, added]: number[], value: number) => shown((red + green + blue) * value + added);

it('keeps the colours of an unedited picture', () => {
  const changed = lightColors(colorsOf(noTones)).map((value) => Math.round(value * 1e6) / 1e6 + 0);
  expect(changed).toEqual(colorsOf(noTones));
});

it.each<Partial<Tones>>([
  { contrast: 100 },
  { contrast: 50 },
  { contrast: -100 },
  { brightness: 100 },
  { brightness: -100 },
  { warmth: 100 },
  { saturation: -100, contrast: 60 },
])('makes greys look the same on iPhones as on other devices with %j', (tones) => {
  const colors = colorsOf({ ...noTones, ...tones });
  const light = lightColors(colors);
  for (const row of [0, 4, 8]) {
    for (const grey of greys) {
      const wanted = change(colors.slice(row, row + 4), grey);
      const seen = change(light.slice(row, row + 4), grey ** 2.2) ** (1 / 2.2);
      expect(Math.abs(seen - wanted)).toBeLessThan(0.13);
    }
  }
});

it.each<Partial<Tones>>([
  { saturation: -100 },
  { saturation: -50 },
  { saturation: 100 },
  { saturation: -50, contrast: 60 },
])('does not tint white and greys with %j', (tones) => {
  const light = lightColors(colorsOf({ ...noTones, ...tones }));
  for (const grey of greys) {
    const [red, ...others] = [0, 4, 8].map((row) => change(light.slice(row, row + 4), grey ** 2.2) ** (1 / 2.2));
    for (const other of others) expect(Math.abs(other - red)).toBeLessThan(1 / 255);
    if (!tones.contrast) expect(Math.abs(red - grey)).toBeLessThan(0.01);
  }
});
