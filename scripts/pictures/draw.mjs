/**
 * Draws the app's pictures into `assets/images/`, and those of the local service into its folder. You only need this
 * after changing a picture:
 *
 *     node scripts/pictures/draw.mjs [name …]
 *
 * Lettering uses the app's brush font and the installed font "Noto Serif CJK".
 */
import { Buffer } from 'node:buffer';
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

import { account } from './account.mjs';
import { badges } from './badges.mjs';
import { cards } from './cards.mjs';
import { controls } from './controls.mjs';
import { creating } from './creating.mjs';
import { developer } from './developer.mjs';
import { editions } from './editions.mjs';
import { elements } from './elements/elements.mjs';
import { feed } from './feed.mjs';
import { festival } from './festival.mjs';
import { fontPreviews } from './fontPreviews.mjs';
import { sharp } from './fonts.mjs';
import { handles } from './handles.mjs';
import { introduction } from './introduction.mjs';
import { kinds } from './kinds.mjs';
import { lists } from './lists.mjs';
import { markupHelp } from './markupHelp.mjs';
import { masks } from './masks.mjs';
import { moods } from './moods.mjs';
import { music } from './music.mjs';
import { ownPictures } from './ownPictures.mjs';
import { panels } from './panels.mjs';
import { payments } from './payments.mjs';
import { people } from './people.mjs';
import { pickers } from './pickers.mjs';
import { publishing } from './publishing.mjs';
import { sentences } from './sentences.mjs';
import { served } from './served.mjs';
import { sharing } from './sharing.mjs';
import { toolbar } from './toolbar.mjs';
import { works } from './works.mjs';

/**
 * Resolved from the place of this script, so the command works from any folder.
 */
const assets = fileURLToPath(new URL('../../assets', import.meta.url));

/**
 * Plain names such as `heart2_on`, without scale or extension. With none given, everything is
 * drawn. A name that matches nothing is ignored without a message.
 */
const wanted = process.argv.slice(2);

// Pictures are drawn one after the other. Two with the same name and folder would write to the
// same files, and the later one would win. An error ends the run, but files written before it
// remain.
for (const picture of [...introduction, ...account, ...badges, ...cards, ...controls, ...creating, ...developer, ...editions, ...handles, ...kinds, ...masks, ...moods, ...music, ...ownPictures, ...panels, ...payments, ...people, ...pickers, ...publishing, ...sentences, ...served, ...sharing, ...toolbar, ...markupHelp, ...works, ...lists, ...festival, ...feed, ...elements, ...fontPreviews]) {
  // These defaults apply to each picture that leaves a property out, so changing one changes many
  // files.
  const { name, folder = 'images', width, height, scales = [1, 2, 3], colours = 256, dither = 0.6, webp, drawing } = picture;
  if (wanted.length > 0 && !wanted.includes(name)) continue;
  mkdirSync(join(assets, folder), { recursive: true });
  for (const scale of scales) {
    const [w, h] = [width * scale, height * scale];
    // The size grows with the scale but the view box does not, so the shapes are drawn anew at
    // each scale and stay sharp: 24 by 24 becomes 72 by 72 at 3.
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${w}" height="${h}" viewBox="0 0 ${width} ${height}">${drawing}</svg>`;
    const file = `${name}${scale === 1 ? '' : `@${scale}x`}.png`;
    // The palette limits the number of colours, which keeps the files small; `dither` softens the
    // steps this causes in gradients.
    const { size } = await sharp(Buffer.from(svg))
      .png({ palette: true, colours, dither, effort: 10, compressionLevel: 9 })
      .toFile(join(assets, folder, file));
    console.log(`${file} ${w} × ${h}, ${(size / 1024).toFixed(1)} KB`);
    // Browsers get this file instead, which is smaller (see `scripts/browserBundle.ts`).
    if (webp && scale === scales.at(-1)) {
      const options = { quality: 90, smartSubsample: true, effort: 6 };
      // Starts again from the SVG, so it does not inherit the reduced colours of the PNG. It is
      // written once, for the last scale in the list, and has no suffix; `scales` must therefore
      // end with the largest.
      await sharp(Buffer.from(svg)).webp(options).toFile(join(assets, folder, `${name}.webp`));
    }
  }
}
