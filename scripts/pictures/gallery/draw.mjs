/**
 * Draws wallpapers and small jokes into `assets/samples/illustrations/`, which sample people publish, and backgrounds
 * for text into the photo library. You only need this after changing one:
 *
 *     node scripts/pictures/gallery/draw.mjs [part of a name …]
 */
import { Buffer } from 'node:buffer';
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

import { sharp } from '../fonts.mjs';
import { grounds } from './grounds.mjs';
import { jokes } from './jokes.mjs';
import { width } from './scene.mjs';
import { wallpapers } from './wallpapers.mjs';

/**
 * Resolved from this module's own location, so the script works from any current directory.
 */
const samples = fileURLToPath(new URL('../../../assets/samples', import.meta.url));
const wanted = process.argv.slice(2);
/**
 * Without arguments everything is drawn. A part may match anywhere in the file name: "cat-"
 * selects cat-roof.jpg and joke-cat-peek.gif alike.
 */
const isWanted = (file) => wanted.length === 0 || wanted.some((part) => file.includes(part));

/**
 * A buffer is needed because sharp takes a string for a file path.
 */
const picture = (drawing, across, height) =>
  Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" width="${across}" height="${height}">${drawing}</svg>`);

/**
 * Pictures are rendered one after another. The folder is created even if the filter leaves nothing
 * to draw.
 */
async function drawAll(folder, list) {
  mkdirSync(join(samples, folder), { recursive: true });
  for (const { file, height, drawing } of list.filter((entry) => isWanted(entry.file))) {
    const { size } = await sharp(picture(drawing, width, height), { unlimited: true })
      .jpeg({ quality: 82, mozjpeg: true })
      .toFile(join(samples, folder, file));
    console.log(`${file} ${(size / 1024).toFixed(0)} KB`);
  }
}

/**
 * Promise.all keeps the frames in order, whichever finishes first. Each lasts 80 ms, so 16 frames
 * take 1.28 seconds, and loop 0 repeats them endlessly.
 */
async function drawJoke(file, { frames, side }) {
  const drawn = await Promise.all(frames.map((frame) => sharp(picture(frame, side, side)).png().toBuffer()));
  const { size } = await sharp(drawn, { join: { animated: true } })
    .gif({ loop: 0, delay: frames.map(() => 80), colours: 32, dither: 0 })
    .toFile(join(samples, 'illustrations', file));
  console.log(`${file} ${(size / 1024).toFixed(0)} KB`);
}

const write = (file, list) => writeFileSync(join(samples, file), `[\n${list.map((entry) => JSON.stringify(entry)).join(',\n')}\n]\n`);

// This has to come before the jokes, which are written into the same folder without creating it.
await drawAll('illustrations', wallpapers);
await drawAll('photos', grounds);
const jokeFile = (name) => `joke-${name}.gif`;
for (const [name, joke] of Object.entries(jokes)) if (isWanted(jokeFile(name))) await drawJoke(jokeFile(name), joke);

// The index covers the full lists even when arguments limit the drawing, so a partial run doesn't
// drop the other entries.
write('illustrations/index.json', [
  ...wallpapers.map(({ file, title, tags, height }) => ({ file, title, width, height, tags })),
  ...Object.entries(jokes).map(([name, { title, side }]) => ({ file: jokeFile(name), title, width: side, height: side, tags: ['趣图', '搞笑gif图'] })),
]);
// The fields are picked one by one to keep the SVG text out of the JSON.
write('photos/grounds.json', grounds.map(({ file, title, height, category, shows }) => ({
  file, title, width, height, tags: [], categories: [category], shows, mood: '',
})));
