/** A sentence with a photo, as a plain record, and where its parts lie. All lengths are points on the screen. */
import type { FontRecord } from '@/api/fonts';
import type { SentenceRecord } from '@/api/sentences';
import { textInFont } from '@/editor/workbench/documentFonts';
import type { Shades } from '@/platform/pictureShades.types';
import { Constants } from '@/services/Constants';

import type { Size } from '../../component';
import type { Point } from '../../layout/rotation';
import { meanShade, shadeUnder } from '../../layout/shades';
import { newLook, type StampLook } from '../look';

export interface ComposedPhoto {
  uri: string;
  width: number;
  height: number;
  /** Of the picture library, when the type is "library". */
  id?: number | string;
  type?: string;
}

export interface WrittenText {
  /** Its left upper corner on the photo. Absent: where such a text usually stands. */
  at?: Point;
  zoom: number;
  /** Absent: as wide as its lines; upright: as high. */
  length?: number;
  align: 'left' | 'center' | 'right';
  color?: string;
  font?: FontRecord;
}

export type TextName = 'content' | 'author';

/** How the texts of an earlier composition lay. */
export type TextLayout = Record<TextName, Pick<WrittenText, 'at' | 'zoom' | 'length'>>;

export interface Composition {
  /**
   * 0 to 3: the sentence stands on the photo, which is 0 whole, 1 square, 2 upright or 3 lying.
   * 4 and 5: it stands on paper below the photo, or upright beside it.
   */
  imageStyle: number;
  photo: ComposedPhoto;
  sentence?: SentenceRecord;
  content: WrittenText;
  author: WrittenText;
  /** Columns from the left, or from the right. */
  upright?: 'left' | 'right';
  /** Of 1: how much darker the photo is. */
  shade: number;
  /** Of the photo. Absent until it has been looked at. */
  shades?: Shades;
  /** By the names of the catalogue. Each has a place at the photo's edge. */
  badges: Record<string, StampLook & { slot: number }>;
  watermark: StampLook;
}

/** White words with their shadow can be read up to here. */
const darkest = 170;

const isLight = (lightness: number, { shade }: Composition) => lightness * (1 - shade) > darkest;

const needsBlack = (composition: Composition) =>
  composition.shades !== undefined && isLight(meanShade(composition.shades), composition);

/** About as much room as a stamp takes, in points. */
const stampSize = { width: 60, height: 40 };

/** Whether a stamp at such a corner of the photo, which fills its box, needs black. */
export const isLightAt =
  (composition: Composition, box: Size) =>
  (corner: Point): boolean => {
    const { shades, photo } = composition;
    const place = { x: 0, y: 0, ...box };
    return shades !== undefined && isLight(shadeUnder({ ...corner, ...stampSize }, shades, place, photo), composition);
  };

export const usualColor = (composition: Composition) =>
  composition.imageStyle > 3 || needsBlack(composition) ? Constants.color.black5 : '#ffffff';

/** The sentence as it stands on the photo: some fonts have only traditional characters. */
export function writtenSentence({ sentence = {}, content, author }: Composition): SentenceRecord {
  const inFont = (words: string | undefined, { font }: WrittenText) => words && textInFont(words, font);
  return {
    ...sentence,
    content: inFont(sentence.content, content),
    author: inFont(sentence.author, author),
    source: inFont(sentence.source, author),
  };
}

const ratio = 1.34;

/** The photo in the room that the screen has for it. */
export function photoBox({ imageStyle, photo }: Pick<Composition, 'imageStyle' | 'photo'>, room: Size): Size {
  const { width } = room;
  const shapes = [
    { width, height: (width * photo.height) / photo.width || width },
    { width, height: width },
    { width, height: width * ratio },
    { width, height: width / ratio },
    { width, height: width },
    { width: width / ratio, height: width / ratio },
  ];
  const shape = shapes[imageStyle] ?? shapes[0];
  // With paper beside it, it can be scrolled.
  const shrink = imageStyle < 4 ? Math.min(1, room.height / shape.height) : 1;
  return { width: Math.floor(shape.width * shrink), height: Math.floor(shape.height * shrink) };
}

type Given = Pick<Composition, 'imageStyle' | 'photo' | 'sentence'>;

export function newComposition(given: Given, room: Size, layout?: TextLayout): Composition {
  const isNarrow = given.imageStyle < 4 && photoBox(given, room).width < room.width;
  const text: WrittenText = { zoom: isNarrow ? 0.8 : 1, align: 'left' };
  const texts = { content: { ...text, ...layout?.content }, author: { ...text, ...layout?.author } };
  return { ...given, ...texts, shade: 0, badges: {}, watermark: newLook };
}

/** Where texts stand that nobody has moved. */
export function usualPlaces(
  { imageStyle, upright }: Composition,
  photo: Size,
  sizes: Record<TextName, Size>,
): Record<TextName, Point> {
  const { content, author } = sizes;
  if (upright === 'left') return { content: { x: 10, y: 10 }, author: { x: photo.width - author.width - 10, y: 100 } };
  if (upright === 'right')
    return { content: { x: photo.width - content.width - 10, y: 10 }, author: { x: 10, y: 100 } };
  if (imageStyle === 3) {
    const top = (photo.height - content.height) / 2 - 30;
    return {
      content: { x: (photo.width - content.width) / 2, y: top },
      author: { x: (photo.width - author.width) / 2, y: top + content.height },
    };
  }
  return { content: { x: 0, y: photo.height - content.height - 80 }, author: { x: 0, y: photo.height - 80 } };
}

/** So near to the middle of the photo a text jumps there. */
const magnet = 5;

export function snapped(place: Point, size: Size, photo: Size): Point {
  const middle = { x: (photo.width - size.width) / 2, y: (photo.height - size.height) / 2 };
  return {
    x: Math.abs(place.x - middle.x) < magnet ? middle.x : place.x,
    y: Math.abs(place.y - middle.y) < magnet ? middle.y : place.y,
  };
}

export const zooms = { least: 0.5, most: 4 };
/** In pixels: the longest side of the finished picture. */
export const longestFinished = 1400;

export const shortest = 40;

export const within = (value: number, { least, most }: typeof zooms) => Math.min(Math.max(value, least), most);
