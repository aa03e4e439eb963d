/** The stickers. `scripts/pictures/stickers` generates their pictures and `stickers.json`. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import type { EditorField } from '@/api/catalogue';

export interface Element {
  id: number;
  category: string;
  name: string;
  /** Additional search terms for the element, separated by spaces. */
  words: string;
  /** A path on this service, or the name of a picture that is built into the app. */
  picture: string;
  /** The file name of the preview picture in `folder`. */
  preview: string;
  width: number;
  height: number;
  /** The picture is white, and the user can choose its colour. */
  tint: boolean;
  fields?: EditorField[];
}

interface Sticker {
  id: number;
  file: string;
  category: string;
  title: string;
  words: string;
  /** The size of the sticker's picture file, in pixels. */
  width: number;
  height: number;
  tint: boolean;
}

export const folder = join(__dirname, '../../../assets/service/elements');

const drawn: Sticker[] = JSON.parse(readFileSync(join(folder, 'stickers.json'), 'utf8'));

/** In a template, a sticker is a quarter of the size of its picture file. */
const unit = 4;

export const stickers = drawn.map(({ file, title, width, height, ...sticker }): Element => ({
  ...sticker,
  name: title,
  picture: `/stickers/${file}`,
  preview: file,
  width: Math.round(width / unit),
  height: Math.round(height / unit),
}));
