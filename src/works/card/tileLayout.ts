/**
 * Calculates the size of a work's tile. Lists with two columns need the height before the tile is rendered, and the
 * tile must have exactly that height. Otherwise tiles would overlap or jump.
 */
import type { WorksRecord } from '@/api/works';
import { shapeOf } from '@/kit/pictureShape';
import { effectiveScale, scaled } from '@/kit/textScale';
import { showMentions } from '@/models/mentionMarkup';
import { Works } from '@/models/Works';
import { AppStore } from '@/store/AppStore';
import { Screen } from '@/theme/Screen';

/** The space between two tiles, in points. Each tile has half of it as a margin. */
export const GAP = 5;
const TALLEST_PICTURE = 400;
/** The minimum height of a picture, in points, which leaves enough space for the badges at its top and bottom. */
const LOWEST_PICTURE = 60;
const AUTHOR_ROW = 36;

export const text = { size: 13, lineHeight: 17, padding: 6 };

export const tileWidth = () => (Screen.width - 15) / 2;

const textScale = () => effectiveScale(AppStore.getState().text.fontScale || globalThis.fontScale || 1, {});

/** Returns the height of the first picture in a tile. Very high pictures and panoramas are cropped. */
export function pictureHeight({ images }: WorksRecord): number {
  const { width, height } = shapeOf(images![0]);
  return Math.min(Math.max((height / width) * tileWidth(), LOWEST_PICTURE), TALLEST_PICTURE);
}

/**
 * Returns the text of a tile without line breaks. Wide spaces at its beginning leave room for the badges that cover it.
 */
export function tileText({ title, description, isNFT, forwardWorks }: WorksRecord): string {
  const words = (title || description || '').replace(/[\r\n]/g, '').trim();
  const marks = (isNFT ? 1 : 0) + (forwardWorks && words ? 1 : 0);
  return '\u3000'.repeat(3 * marks) + words;
}

/** Returns how many lines of text a tile has: 0, 1 or 2. */
export function textLines(works: WorksRecord): number {
  const { length } = showMentions(tileText(works));
  const perLine = (Screen.width - 27) / 2 / scaled(text.size, textScale());
  return length > perLine ? 2 : Math.min(length, 1);
}

export function textHeight(works: WorksRecord): number {
  const lines = textLines(works);
  return lines && lines * scaled(text.lineHeight, textScale()) + 2 * text.padding;
}

export const hasAuthorRow = ({ user }: WorksRecord) => user !== undefined && !globalThis.isAppPro;

/**
 * Returns the height of a tile, including the gap. A work without pictures, such as the repost of a deleted work, has
 * no tile and a height of 0.
 */
export function tileHeight(works: WorksRecord): number {
  if (!works.images?.length) return 0;
  return pictureHeight(works) + textHeight(works) + (hasAuthorRow(works) ? AUTHOR_ROW : 0) + GAP;
}

/** Stores a work in the cache and returns its row for a list with two columns. */
export function worksRow(works: WorksRecord, withFollow = false) {
  Works.setWorksList(works, false, withFollow);
  return { id: works.id, height: tileHeight(works) };
}
