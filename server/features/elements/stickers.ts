/** The stickers, which `scripts/pictures/stickers` draws and lists. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import type { EditorField } from '@/api/catalogue';

export interface Element {
  id: number;
  category: string;
  name: string;
  /** What it is also looked for by, between blanks. */
  words: string;
  /** A path here, or the name of a picture that ships with the app. */
  picture: string;
  /** A file of the folder. */
  preview: string;
  width: number;
  height: number;
  /** It is white and takes any colour. */
  tint: boolean;
  fields?: EditorField[];
}

interface Sticker {
  id: number;
  file: string;
  category: string;
  title: string;
  words: string;
  /** Pixels. */
  width: number;
  height: number;
  tint: boolean;
}

export const folder = join(__dirname, '../../../assets/service/elements');

const drawn: Sticker[] = JSON.parse(readFileSync(join(folder, 'stickers.json'), 'utf8'));

/** On a template a sticker is a quarter as large as its picture. */
const unit = 4;

export const stickers = drawn.map(({ file, title, width, height, ...sticker }): Element => ({
  ...sticker,
  name: title,
  picture: `/stickers/${file}`,
  preview: file,
  width: Math.round(width / unit),
  height: Math.round(height / unit),
}));
