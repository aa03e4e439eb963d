/**
 * Renders the previews of the app's own elements for the list of elements. Each is rendered in the editor on black and
 * on white, from which the opacity is calculated. Build the app first:
 *
 *     node --import tsx scripts/buildBrowserApp.ts
 *     node --import tsx scripts/pictures/kindPreviews.ts [Date1 …]
 */
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';

import sharp from 'sharp';

import type { OpenApp } from '../../e2e/openApp';
import { withApp } from '../../e2e/withApp';
import { appKinds, previewOf } from '../../server/features/elements/appKinds';
import { Dialogues } from '../../src/templates/elements/dialogues';
import { takeMarkup } from '../templates/takeMarkup';

const assets = join(__dirname, '../../assets');
const [width, height] = [360, 360];

/** Elements that the user fills with content have an icon instead, which `kinds.mjs` draws. */
const drawn = new Set(['Text', 'VerticalText', 'Image', 'Sticker', 'Avatar', 'Basics', 'Rectangle', 'Location']);

/** Replaces the placeholder text of the speech bubble for the preview. */
const bubble = { ...Dialogues, data: { ...Dialogues.data, text: { ...Dialogues.data!.text, default: '写点\n什么' } } };

const pageOf = (name: string, ground: string) => ({
  name: 'preview',
  components: { Dialogues: bubble },
  viewbox: { width, height },
  html: `<div style="width:${width};height:${height};align-items:center;justify-content:center;background-color:${ground}"><component name="${name}" type="html" default-color="#fff"></component></div>`,
});

/** Calculates the picture with a transparent background from its versions on black and on white. */
async function cutOut(onBlack: Buffer, onWhite: Buffer): Promise<Buffer> {
  const raw = (picture: Buffer) => sharp(picture).resize(width * 2, height * 2).removeAlpha().raw().toBuffer();
  const [dark, light] = await Promise.all([raw(onBlack), raw(onWhite)]);
  const pixels = Buffer.alloc((dark.length / 3) * 4);
  for (let from = 0, to = 0; from < dark.length; from += 3, to += 4) {
    const through = (light[from] + light[from + 1] + light[from + 2] - dark[from] - dark[from + 1] - dark[from + 2]) / 765;
    const cover = through > 0.94 ? 0 : Math.min(1 - through, 1);
    for (let colour = 0; colour < 3; colour++) pixels[to + colour] = cover && Math.min(dark[from + colour] / cover, 255);
    pixels[to + 3] = cover * 255;
  }
  return sharp(pixels, { raw: { width: width * 2, height: height * 2, channels: 4 } }).png().toBuffer();
}

async function make(app: OpenApp) {
  const wanted = process.argv.slice(2);
  for (const kind of Object.values(appKinds).flat()) {
    const path = previewOf(kind);
    if (!path || drawn.has(kind.name) || (wanted.length > 0 && !wanted.includes(kind.name))) continue;
    const file = join(assets, path);
    mkdirSync(join(file, '..'), { recursive: true });
    const [onBlack, onWhite] = await Promise.all(['#000000', '#ffffff'].map((ground) => takeMarkup(app, { template: pageOf(kind.name, ground) })));
    const trimmed = await sharp(await cutOut(onBlack, onWhite)).trim({ background: '#00000000', threshold: 12 }).toBuffer();
    await sharp(trimmed).resize(240, 240, { fit: 'inside', withoutEnlargement: true }).png({ palette: true, colours: 64, effort: 10 }).toFile(file);
    console.log(kind.name);
  }
}

void withApp(make).then(() => process.exit(0));
