/**
 * Draws the app's own pictures into `assets/images/`, and those that the local service hands out into its
 * folder. Needed only when a picture changes:
 *
 *     node scripts/pictures/draw.mjs [name …]
 *
 * Lettering uses the app's brush font and "Noto Serif CJK" of the machine.
 */
import { Buffer } from 'node:buffer';
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { brotliDecompressSync } from 'node:zlib';

const here = fileURLToPath(new URL('.', import.meta.url));
const root = join(here, '../..');
const assets = join(root, 'assets');

// The font list is read when the drawing library loads, so it has to stand before that.
const fontList = join(tmpdir(), 'quillet-fonts.conf');
const unpacked = join(tmpdir(), 'quillet-unpacked-fonts');
mkdirSync(unpacked, { recursive: true });
const own = join(assets, 'service/fonts');
for (const file of readdirSync(own).filter((name) => name.endsWith('.br'))) {
  writeFileSync(join(unpacked, file.slice(0, -3)), brotliDecompressSync(readFileSync(join(own, file))));
}
writeFileSync(
  fontList,
  `<fontconfig><dir>${root}/node_modules/@expo-google-fonts</dir><dir>${assets}/fonts</dir><dir>${own}</dir><dir>${unpacked}</dir><dir>/usr/share/fonts</dir><cachedir>${tmpdir()}/quillet-fonts</cachedir></fontconfig>`,
);
process.env.FONTCONFIG_FILE = fontList;
const { default: sharp } = await import('sharp');
const { account } = await import('./account.mjs');
const { elements } = await import('./elements/elements.mjs');
const { fontPreviews } = await import('./fontPreviews.mjs');
const { introduction } = await import('./introduction.mjs');
const { controls } = await import('./controls.mjs');
const { handles } = await import('./handles.mjs');
const { masks } = await import('./masks.mjs');
const { music } = await import('./music.mjs');
const { panels } = await import('./panels.mjs');
const { pickers } = await import('./pickers.mjs');
const { publishing } = await import('./publishing.mjs');
const { served } = await import('./served.mjs');
const { sharing } = await import('./sharing.mjs');
const { toolbar } = await import('./toolbar.mjs');
const { works } = await import('./works.mjs');
const { lists } = await import('./lists.mjs');
const { festival } = await import('./festival.mjs');

const wanted = process.argv.slice(2);

for (const picture of [...introduction, ...account, ...controls, ...handles, ...masks, ...music, ...panels, ...pickers, ...publishing, ...served, ...sharing, ...toolbar, ...works, ...lists, ...festival, ...elements, ...fontPreviews]) {
  const { name, folder = 'images', width, height, scales = [1, 2, 3], colours = 256, dither = 0.6, drawing } = picture;
  if (wanted.length > 0 && !wanted.includes(name)) continue;
  mkdirSync(join(assets, folder), { recursive: true });
  for (const scale of scales) {
    const [w, h] = [width * scale, height * scale];
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${w}" height="${h}" viewBox="0 0 ${width} ${height}">${drawing}</svg>`;
    const file = `${name}${scale === 1 ? '' : `@${scale}x`}.png`;
    const { size } = await sharp(Buffer.from(svg))
      .png({ palette: true, colours, dither, effort: 10, compressionLevel: 9 })
      .toFile(join(assets, folder, file));
    console.log(`${file} ${w} × ${h}, ${(size / 1024).toFixed(1)} KB`);
  }
}
