/**
 * Paints the gallery: the works of `works/` as JPEG files in `assets/service/gallery/`, and their list, which the
 * service reads. You only need this after changing a picture:
 *
 *     node scenery/ink/make.mjs [id …] [--together 2] [--look folder]
 *
 * `--banners` paints only the wide pictures above the lists. `--look` writes the pictures to another folder and doesn't
 * change the list. The characters come from free brush fonts:
 *
 *     apt-get install fonts-aoyagi-kouzan-t fonts-aoyagi-soseki fonts-kouzan-mouhitsu fonts-arphic-ukai
 */
import { Buffer } from 'node:buffer';
import { fork } from 'node:child_process';
import { existsSync, mkdirSync, readdirSync, readFileSync, statSync, unlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { parseArgs } from 'node:util';
import sharp from 'sharp';
import { cut, mount } from './mount.mjs';
import { develop } from './paper.mjs';
import { Sheet } from './sheet.mjs';
import { banners, bannerSize, withoutNotch } from './works/banners.mjs';
import { categories, works } from './works/index.mjs';

/**
 * Resolved from this module's own address, so the gallery is found whatever directory the command
 * is started in.
 */
const gallery = fileURLToPath(new URL('../../assets/service/gallery/', import.meta.url));
/**
 * Option values arrive as strings, so `together` is turned into a number further down. Unknown
 * options make `parseArgs` throw before anything is painted.
 */
const { values, positionals: ids } = parseArgs({
  allowPositionals: true,
  options: { together: { type: 'string', default: '2' }, look: { type: 'string' }, alone: { type: 'boolean' }, banners: { type: 'boolean' } },
});
const folder = values.look ?? gallery;
/**
 * In bytes. It binds every quality above 60, while the last attempt in `print` is kept whatever
 * its size.
 */
const largest = 180_000;

/**
 * A work with one leaf gets `id.jpg`, one with three gets `id-1.jpg` to `id-3.jpg`. `paint` and
 * `writeList` must agree on these names, because `writeList` looks for the files by name and
 * deletes each JPEG it can't match.
 */
const fileOf = (work, index) => `${work.id}${work.leaves.length > 1 ? `-${index + 1}` : ''}.jpg`;

function image({ pixels, width, height }) {
  const raw = Buffer.alloc(pixels.length);
  // The buffer drops fractions, so adding 0.5 rounds: 0.5 becomes 128. Bytes also wrap round, so
  // without the limits a value of 1.02 would give 260 and be stored as 4, a dark dot in a bright
  // area.
  for (let index = 0; index < pixels.length; index++) raw[index] = Math.max(0, Math.min(255, pixels[index] * 255 + 0.5));
  return sharp(raw, { raw: { width, height, channels: 3 } });
}

async function print(picture, file) {
  const { width, height } = picture;
  const finished = image(picture);
  // Goes down in quality until the file fits. If 84 gives 200,000 bytes and 78 gives 170,000, the
  // second is written. Each attempt encodes a clone of the same raw pixels, so losses don't add
  // up.
  for (const quality of [84, 78, 72, 66, 60]) {
    const jpeg = await finished.clone().jpeg({ quality, mozjpeg: true }).toBuffer();
    if (jpeg.length > largest && quality > 60) continue;
    writeFileSync(join(folder, file), jpeg);
    return `${file} ${width} × ${height}, ${Math.round(jpeg.length / 1024)} KB`;
  }
}

async function paint(work) {
  for (const [index, leaf] of work.leaves.entries()) {
    const started = Date.now();
    const [width, height] = leaf.size;
    const sheet = new Sheet(width, height, leaf.seed);
    leaf.paint(sheet);
    let picture = { pixels: develop(sheet, leaf.paper), width, height };
    // The cut comes before the mount, because it works at the size of the sheet, while the silk
    // makes the picture larger. From here on the size is read from `picture`, not from the leaf.
    if (leaf.shape) picture = cut(picture.pixels, width, height, leaf.shape);
    if (leaf.mount) picture = mount(picture, ...leaf.mount);
    console.log(await print(picture, fileOf(work, index)), `${((Date.now() - started) / 1000).toFixed(0)} s`);
  }
}

/** Each banner has two files, one for phones with a notch. Those of the gallery's home are PNG files. */
async function paintBanners() {
  const [width, height] = bannerSize;
  mkdirSync(join(folder, 'banners'), { recursive: true });
  for (const { name, paper, seed, paint: draw } of banners) {
    const sheet = new Sheet(width, height, seed);
    draw(sheet);
    const whole = image({ pixels: develop(sheet, paper), width, height });
    // Keeps the bottom `withoutNotch` rows. The crop is made on a clone, so `whole` still has its
    // full height for the `-notch` file.
    const lower = whole.clone().extract({ left: 0, top: height - withoutNotch, width, height: withoutNotch });
    for (const [picture, ending] of [[whole, '-notch'], [lower, '']]) {
      const home = name === 'index-header';
      const file = join(folder, 'banners', `${name}${ending}.${home ? 'png' : 'jpg'}`);
      await (home ? picture.png({ palette: true, quality: 60, effort: 10 }) : picture.jpeg({ quality: 80, mozjpeg: true })).toFile(file);
    }
    console.log(`banners/${name}`);
  }
}

async function writeList() {
  const listed = [];
  // The old list must exist and be valid JSON, since the retired works are known only from it.
  // Otherwise this throws before any file is deleted or overwritten.
  const listFile = join(gallery, 'works.json');
  // Retired works are no longer listed, but they stay available because users may have made pictures from them.
  const retired = JSON.parse(readFileSync(listFile, 'utf8')).works.filter(({ isRetired }) => isRetired);
  // Goes by the files on disk, not by what this run has painted, so painting a single work keeps
  // the others listed. `leaves` is taken out so that it doesn't end up in the JSON.
  for (const { leaves, ...work } of works) {
    const pictures = [];
    for (const index of leaves.keys()) {
      const file = fileOf({ leaves, ...work }, index);
      if (!existsSync(join(gallery, file))) break;
      const { width, height } = await sharp(join(gallery, file)).metadata();
      pictures.push({ file, width, height, size: statSync(join(gallery, file)).size });
    }
    // A work with even one picture missing is left out, and its remaining JPEGs are then deleted
    // below.
    if (pictures.length === leaves.length) listed.push({ ...work, pictures });
  }
  // Must happen before `files` is collected, or the pictures of retired works would be deleted.
  listed.push(...retired);
  const files = new Set(listed.flatMap(({ pictures }) => pictures.map(({ file }) => file)));
  // Looks only at the top level of the folder, so the banners in their subfolder are untouched.
  for (const file of readdirSync(gallery)) if (file.endsWith('.jpg') && !files.has(file)) unlinkSync(join(gallery, file));
  const shown = categories.map(({ cid, cname }) => ({ cid, cname, bann: `banners/${cid}.jpg`, banns: `banners/${cid}-notch.jpg` }));
  const lines = (list) => list.map((one) => `    ${JSON.stringify(one)}`).join(',\n');
  writeFileSync(listFile, `{\n  "categories": [\n${lines(shown)}\n  ],\n  "works": [\n${lines(listed)}\n  ]\n}\n`);
  const size = listed.flatMap(({ pictures }) => pictures).reduce((sum, picture) => sum + picture.size, 0);
  console.log(`${listed.length} works, ${files.size} pictures, ${(size / 1e6).toFixed(1)} MB`);
}

mkdirSync(folder, { recursive: true });
if (values.banners) {
  await paintBanners();
  if (!values.look) await writeList();
} else if (values.alone) {
  // The child process's part. A failing or unknown id is logged and the next one is still painted;
  // the exit code tells the parent. The list is left to the parent, so that several children don't
  // write it at once.
  for (const id of ids) {
    try {
      await paint(works.find((work) => work.id === id));
    } catch (failure) {
      console.error(id, failure);
      process.exitCode = 1;
    }
  }
} else {
  // Without ids all works are chosen. An id ending in `*` matches by its beginning.
  const chosen = works.filter(({ id }) => !ids.length || ids.some((wanted) => (wanted.endsWith('*') ? id.startsWith(wanted.slice(0, -1)) : id === wanted)));
  const hands = Number(values.together);
  const options = ['--alone', ...(values.look ? ['--look', values.look] : [])];
  const paintShare = (_, hand) => {
    // Deals the works out in turn: with five works and two processes, the first gets numbers 0, 2
    // and 4, the second 1 and 3.
    const share = chosen.filter((__, index) => index % hands === hand).map(({ id }) => id);
    // An empty share counts as success without starting a process, which matters because a child
    // without ids would have nothing to do. A child killed by a signal reports `null`, which
    // counts as a failure below.
    return new Promise((resolve) => (share.length ? fork(fileURLToPath(import.meta.url), [...share, ...options]).on('exit', resolve) : resolve(0)));
  };
  const failed = (await Promise.all(Array.from({ length: hands }, paintShare))).some((code) => code !== 0);
  if (failed) process.exitCode = 1;
  if (!values.look) await writeList();
}
