/**
 * Draws the stickers of the service into `assets/service/elements/`, and writes their list there. You only need this
 * after changing a sticker:
 *
 *     node scripts/pictures/stickers/draw.mjs [category … | kind | lettering | colour]
 */
import { Buffer } from 'node:buffer';
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

import { sharp } from '../fonts.mjs';
import { categories } from './categories.mjs';
import { colorBadges } from './colorBadges.mjs';
import { kindPictures } from './kinds.mjs';
import { letteringPicture, letterings } from './letterings.mjs';

const folder = fileURLToPath(new URL('../../../assets/service/elements', import.meta.url));
const listFile = join(folder, 'stickers.json');
/**
 * Pixels per unit of the drawing: a sticker of 100 units with its margins is rendered at 140 × 5 =
 * 700 pixels, then reduced to the longest side allowed.
 */
const pixels = 5;

/** Draws a sticker and removes the empty margin around it, unless text will be placed on it. */
async function draw(file, { drawing, width = 100, height = 100, trim = true, tint = false, colours = tint ? 16 : 64, longest = 520 }) {
  // Parts may reach up to 20 units outside the box; anything further is cut off. The viewBox
  // starts at minus the margin, so the coordinates of the drawing stay as they are.
  const margin = trim ? 20 : 0;
  const [w, h] = [width + 2 * margin, height + 2 * margin];
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${w * pixels}" height="${h * pixels}" viewBox="${-margin} ${-margin} ${w} ${h}">${drawing}</svg>`;
  const whole = await sharp(Buffer.from(svg), { unlimited: true }).png().toBuffer();
  return sharp(trim ? await sharp(whole).trim({ background: '#00000000', threshold: 4 }).toBuffer() : whole)
    .resize(longest, longest, { fit: 'inside', withoutEnlargement: true })
    .png({ palette: true, colours, dither: colours > 64 ? 0.8 : 0.3, effort: 10, compressionLevel: 9 })
    .toFile(join(folder, file));
}

mkdirSync(folder, { recursive: true });
const wanted = process.argv.slice(2);
/**
 * The list of the last run supplies the ids, and the entries of categories that are skipped this
 * time.
 */
const known = existsSync(listFile) ? JSON.parse(readFileSync(listFile, 'utf8')) : [];
/** Pictures made by users refer to stickers by id, so a sticker must keep its id. */
let lastId = Math.max(1000, ...known.map(({ id }) => id ?? 0));
/**
 * The counter only moves on when the file is not yet in the list. With no list at all, the first
 * sticker gets 1001.
 */
const idOf = (file) => known.find((sticker) => sticker.file === file)?.id ?? ++lastId;
const list = [];
for (const { key, name, stickers } of categories) {
  if (wanted.length > 0 && !wanted.includes(key)) {
    // Keeps the old entries in their place, so a partial run still writes a complete list.
    list.push(...known.filter(({ category }) => category === name));
    continue;
  }
  let bytes = 0;
  for (const sticker of stickers) {
    const file = `${key}-${sticker.name}.png`;
    const { width, height, size } = await draw(file, sticker);
    bytes += size;
    list.push({ id: idOf(file), file, category: name, title: sticker.title, words: sticker.words ?? '', width, height, tint: sticker.tint ?? false });
  }
  console.log(`${name}: ${stickers.length}, ${Math.round(bytes / 1024)} KB`);
}
const kindFile = ({ name }) => `kind-${name}.png`;
if (wanted.length === 0 || wanted.includes('kind')) {
  // The picture's own settings come last and override these two.
  for (const picture of kindPictures) await draw(kindFile(picture), { trim: false, tint: true, ...picture });
}
/**
 * Takes the item and its index so that it can also be passed to map below. The number is the
 * position, so inserting a lettering renames all that follow.
 */
const letteringFile = (_, index) => `lettering-${index + 1}.png`;
if (wanted.length === 0 || wanted.includes('lettering')) {
  for (const [index, lettering] of letterings.entries()) await draw(letteringFile(lettering, index), letteringPicture(lettering));
  writeFileSync(join(folder, 'letterings.json'), `[\n${letterings.map((lettering) => `  ${JSON.stringify(lettering)}`).join(',\n')}\n]\n`);
}
const badgeFile = (_, index) => `color-badge-${index}.png`;
if (wanted.length === 0 || wanted.includes('colour')) {
  for (const [index, badge] of colorBadges.entries()) await draw(badgeFile(badge, index), badge);
}
/**
 * Includes the pictures that were not drawn in this run; otherwise the next line would delete
 * them.
 */
const files = new Set([...list.map(({ file }) => file), ...kindPictures.map(kindFile), ...letterings.map(letteringFile), ...colorBadges.map(badgeFile)]);
for (const file of readdirSync(folder)) if (file.endsWith('.png') && !files.has(file)) rmSync(join(folder, file));
// Written last, so a drawing that fails leaves the old list and its ids untouched.
writeFileSync(listFile, `[\n${list.map((sticker) => `  ${JSON.stringify(sticker)}`).join(',\n')}\n]\n`);
