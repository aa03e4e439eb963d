/**
 * Generates the catalogue's markup templates, and renders their previews in the editor. Build the app first:
 *
 *     node --import tsx scripts/buildBrowserApp.ts
 *     node --import tsx scripts/templates/makeMarkup.ts
 *
 * With names of templates, such as `竖笺`, it only renders these.
 */
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

import sharp from 'sharp';

import photos from '../../assets/samples/photos/index.json';
import type { OpenApp } from '../../e2e/openApp';
import { withApp } from '../../e2e/withApp';
import type { DrawnTemplate } from '../../server/features/templates/catalogue';
import { markupDesigns } from './markup/designs';
import { takeMarkup } from './takeMarkup';

const folder = join(__dirname, '../../assets/samples/templates');

const list = join(folder, 'markup.json');
/** A template keeps its id as long as it keeps its name. */
const before: DrawnTemplate[] = existsSync(list) ? JSON.parse(readFileSync(list, 'utf8')) : [];
const ids = new Map(before.map(({ name, id }) => [name, id]));
/** The ids start after those of the photo editor's templates. */
let lastId = Math.max(500, ...ids.values());

const verses = [
  { content: '溪云初起日沉阁，\n山雨欲来风满楼。', author: '许浑', source: '咸阳城东楼' },
  { content: '海上生明月，\n天涯共此时。', author: '张九龄', source: '望月怀远' },
  { content: '人闲桂花落，\n夜静春山空。', author: '王维', source: '鸟鸣涧' },
];

async function make(app: OpenApp) {
  const templates = markupDesigns.map(({ name, tags, photo, content }): DrawnTemplate => {
    const { file, width, height } = photos.find(({ file: known }) => known === `${photo}.jpg`)!;
    const defaultImage = { uri: `/samples/photos/${file}`, width, height };
    const { viewbox } = content;
    return { id: ids.get(name) ?? ++lastId, name, tags: tags.split(' '), width: viewbox!.width * 3, height: viewbox!.height * 3, content: { ...content, defaultImage } };
  });

  const names = process.argv.slice(2);
  for (const [index, { id, name, content }] of templates.entries()) {
    const picture = join(folder, `${id}.jpg`);
    if (names.length > 0 && !names.includes(name) && existsSync(picture)) continue;
    const { defaultImage, ...template } = content as { defaultImage: { uri: string } };
    const image = { ...defaultImage, uri: app.address + defaultImage.uri };
    const taken = await takeMarkup(app, { template, image, sentences: [verses[index % verses.length]] });
    await sharp(taken).resize({ width: 1080, height: 1440, fit: 'inside', withoutEnlargement: true }).jpeg({ quality: 80, mozjpeg: true }).toFile(picture);
  }

  writeFileSync(list, `[\n${templates.map((template) => JSON.stringify(template)).join(',\n')}\n]\n`);
}

void withApp(make).then(() => process.exit(0));
