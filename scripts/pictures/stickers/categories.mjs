/** The stickers by category, in the order in which they are offered. */
import { stickers as animals } from './animals.mjs';
import { stickers as faces } from './faces.mjs';
import { stickers as flowers } from './flowers.mjs';
import { stickers as food } from './food.mjs';
import { stickers as frames } from './frames.mjs';
import { moodStickers, wishStickers } from './lettering.mjs';
import { stickers as lights } from './lights.mjs';
import { stickers as ornaments } from './ornaments.mjs';
import { stickers as pointers } from './pointers.mjs';
import { stickers as seals } from './seals.mjs';
import { stickers as sky } from './sky.mjs';
import { stickers as solarTerms } from './solarTerms.mjs';
import { stickers as strokes } from './strokes.mjs';
import { stickers as tapes } from './tapes.mjs';
import { stickers as travel } from './travel.mjs';

/**
 * The key starts the file name of each sticker and selects the category on the command line of
 * draw.mjs, so it must differ from kind, lettering and colour. Ids are found by file name, so
 * changing a key gives all stickers of the category new ids. The name is stored with each sticker
 * and used to find the entries of a category that is not redrawn. After changing a name, redraw
 * that category, or its entries drop out of the list and its pictures are deleted.
 */
export const categories = [
  { key: 'wish', name: '祝福', stickers: wishStickers },
  { key: 'mood', name: '心情', stickers: moodStickers },
  { key: 'seal', name: '印章', stickers: seals },
  { key: 'term', name: '节气', stickers: solarTerms },
  { key: 'flower', name: '花卉', stickers: flowers },
  { key: 'face', name: '表情', stickers: faces },
  { key: 'animal', name: '动物', stickers: animals },
  { key: 'food', name: '美食', stickers: food },
  { key: 'travel', name: '旅行', stickers: travel },
  { key: 'sky', name: '天气', stickers: sky },
  { key: 'pointer', name: '标注', stickers: pointers },
  { key: 'frame', name: '相框', stickers: frames },
  { key: 'tape', name: '胶带', stickers: tapes },
  { key: 'stroke', name: '笔触', stickers: strokes },
  { key: 'ornament', name: '祥纹', stickers: ornaments },
  { key: 'light', name: '光影', stickers: lights },
];
