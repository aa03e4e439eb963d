/**
 * A photo with a sentence and badges as a plain record, and the positions of its parts. All lengths are in points on
 * the screen.
 */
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
  /** The id in the photo library of the service, if `type` is "library". */
  id?: number | string;
  type?: string;
}

export interface WrittenText {
  /** The upper left corner of the text on the photo. By default it depends on the arrangement, see `usualPlaces`. */
  at?: Point;
  zoom: number;
  /** The length of the lines, or the height of the columns of vertical text. By default as long as the text needs. */
  length?: number;
  align: 'left' | 'center' | 'right';
  color?: string;
  font?: FontRecord;
}

export type TextName = 'content' | 'author';

/** The positions and sizes of the texts in an earlier composition. */
export type TextLayout = Record<TextName, Pick<WrittenText, 'at' | 'zoom' | 'length'>>;

export interface Composition {
  /**
   * The arrangement of photo and sentence. From 0 to 3 the sentence is on the photo, which keeps its proportions (0) or
   * is cropped to a square (1), to portrait (2) or to landscape format (3). With 4 the sentence is on white paper below
   * the photo, with 5 it is vertical text on white paper beside the photo.
   */
  imageStyle: number;
  photo: ComposedPhoto;
  sentence?: SentenceRecord;
  content: WrittenText;
  author: WrittenText;
  /** For vertical text, the side on which the first column is. Undefined for horizontal text. */
  upright?: 'left' | 'right';
  /** By how much the photo is darkened, from 0 to 1. */
  shade: number;
  /** The brightness of the photo's parts. Undefined until the photo has been analysed. */
  shades?: Shades;
  /** The badges by their names in the catalogue. `slot` is the initial position at the edge of the photo. */
  badges: Record<string, StampLook & { slot: number }>;
  watermark: StampLook;
}

/** The maximum brightness of a background, from 0 to 255, on which white text with a shadow is readable. */
const darkest = 170;

const isLight = (lightness: number, { shade }: Composition) => lightness * (1 - shade) > darkest;

const needsBlack = (composition: Composition) =>
  composition.shades !== undefined && isLight(meanShade(composition.shades), composition);

/** The approximate size of a stamp, in points. */
const stampSize = { width: 60, height: 40 };

/**
 * Returns a function that tells whether a stamp at a given position must be black, because the photo is too light there
 * for white.
 */
export const isLightAt =
  (composition: Composition, box: Size) =>
  (corner: Point): boolean => {
    const { shades, photo } = composition;
    const place = { x: 0, y: 0, ...box };
    return shades !== undefined && isLight(shadeUnder({ ...corner, ...stampSize }, shades, place, photo), composition);
  };

export const usualColor = (composition: Composition) =>
  composition.imageStyle > 3 || needsBlack(composition) ? Constants.color.black5 : '#ffffff';

/**
 * Returns the sentence with the characters that are shown on the photo. Some fonts have only traditional characters.
 */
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

/** Returns the size of the photo within the available space. */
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
  // If the sentence is on paper, the picture scrolls, so the photo doesn't have to fit.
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

/** Returns the default positions of the texts, which apply until the user moves them. */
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

/** A text snaps to the centre of the photo within this distance, in points. */
const magnet = 5;

export function snapped(place: Point, size: Size, photo: Size): Point {
  const middle = { x: (photo.width - size.width) / 2, y: (photo.height - size.height) / 2 };
  return {
    x: Math.abs(place.x - middle.x) < magnet ? middle.x : place.x,
    y: Math.abs(place.y - middle.y) < magnet ? middle.y : place.y,
  };
}

export const zooms = { least: 0.5, most: 4 };
/** The longest side of the finished picture, in pixels. */
export const longestFinished = 1400;

export const shortest = 40;

export const within = (value: number, { least, most }: typeof zooms) => Math.min(Math.max(value, least), most);
