/**
 * Crops the service's photos to wide pictures for events and talks, so that their subject stays visible. You only need
 * this after adding one:
 *
 *     node scripts/pictures/wide.mjs
 */
import { mkdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

import sharp from 'sharp';

/** The vertical centre of each crop, as a fraction of the photo's height. */
const middles = {
  lighthouse: 0.6, pier: 0.72, 'red-umbrella': 0.65, 'rainy-cup': 0.73, letter: 0.45, 'sea-window': 0.48,
  cabin: 0.73, wires: 0.32, 'paper-boat': 0.5, dandelion: 0.42,
  'cherry-dusk': 0.28, 'sea-dusk': 0.48, 'night-study': 0.73, 'night-alley': 0.52, 'star-lake': 0.68,
  'river-hills': 0.72, 'tea-above': 0.62, balloons: 0.45, 'moon-gate': 0.5,
};

const samples = fileURLToPath(new URL('../../assets/samples/', import.meta.url));
mkdirSync(`${samples}wide`, { recursive: true });
for (const [name, middle] of Object.entries(middles)) {
  const photo = sharp(`${samples}photos/${name}.jpg`);
  const { width, height: whole } = await photo.metadata();
  const height = Math.round(0.7 * width);
  const top = Math.round(Math.min(Math.max(middle * whole - height / 2, 0), whole - height));
  await photo.extract({ left: 0, top, width, height }).jpeg({ quality: 82, mozjpeg: true }).toFile(`${samples}wide/${name}.jpg`);
}
