/**
 * How large the tile of a work is. Lists of two columns ask before the tile is drawn, and the tile keeps
 * to it, so that nothing overlaps or jumps.
 */
import type { WorksRecord } from '@/api/works';
import { shapeOf } from '@/kit/pictureShape';
import { effectiveScale, scaled } from '@/kit/textScale';
import { showMentions } from '@/models/mentionMarkup';
import { Works } from '@/models/Works';
import { AppStore } from '@/store/AppStore';
import { Screen } from '@/theme/Screen';

/** Between the tiles, half of it on each side of one. */
export const GAP = 5;
const TALLEST_PICTURE = 400;
/** Has room for the marks at its top and at its foot. */
const LOWEST_PICTURE = 60;
const AUTHOR_ROW = 36;

export const text = { size: 13, lineHeight: 17, padding: 6 };

export const tileWidth = () => (Screen.width - 15) / 2;

const textScale = () => effectiveScale(AppStore.getState().text.fontScale || globalThis.fontScale || 1, {});

/** Of the first picture; a taller one is cut, and so is a panorama. */
export function pictureHeight({ images }: WorksRecord): number {
  const { width, height } = shapeOf(images![0]);
  return Math.min(Math.max((height / width) * tileWidth(), LOWEST_PICTURE), TALLEST_PICTURE);
}

/** In one line, with room in front for the marks that lie over its beginning. */
export function tileText({ title, description, isNFT, forwardWorks }: WorksRecord): string {
  const words = (title || description || '').replace(/[\r\n]/g, '').trim();
  const marks = (isNFT ? 1 : 0) + (forwardWorks && words ? 1 : 0);
  return '\u3000'.repeat(3 * marks) + words;
}

/** 0, 1 or 2. */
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

/** With the gap. A work without a picture, such as a repost of a deleted one, has no tile and takes no room. */
export function tileHeight(works: WorksRecord): number {
  if (!works.images?.length) return 0;
  return pictureHeight(works) + textHeight(works) + (hasAuthorRow(works) ? AUTHOR_ROW : 0) + GAP;
}

/** Keeps a work where every view reads it, and answers its row in a list of two columns. */
export function worksRow(works: WorksRecord, withFollow = false) {
  Works.setWorksList(works, false, withFollow);
  return { id: works.id, height: tileHeight(works) };
}
