/**
 * The building blocks of the photo editor's templates. Lengths are pixels of the finished picture. The position of a
 * text is that of its first character, not that of the box around it.
 */
import type { BoxStyle, ComponentRecord } from '@/editor/component';
import { widthOfLine } from '@/editor/layout/wrapText';
import type { DocumentComponent, PhotoDocument } from '@/editor/photo/document/types';
import { columnWidth, usualAdvance } from '@/editor/photo/kinds/artText/artText';
import type { ArtTextStyle } from '@/editor/photo/kinds/artText/record';
import { createDialogue } from '@/editor/photo/kinds/dialogue/record';
import type { ImageRecord, ImageStyle, ShadowStyle } from '@/editor/photo/kinds/image/record';
import { sealTextColor } from '@/editor/photo/kinds/yinzhang/record';
import { type SuppliedFontId, suppliedFonts } from '@/services/suppliedFonts';
import { Dialogues } from '@/templates/elements/dialogues';

import photos from '../../assets/samples/photos/index.json';
import stickers from '../../assets/service/elements/stickers.json';

/** A template with its catalogue entry. */
export interface Design {
  name: string;
  /** The section in the catalogue, and further search terms. */
  tags: string[];
  document: PhotoDocument;
}

interface Page {
  /** The section and the search terms, separated by spaces. The first one is the section. */
  tags: string;
  /** The file of a sample photo, which is replaced by the user's own photo. */
  photo: string;
  size?: [width: number, height: number];
  ground?: string;
}

const pictureOf = (name: string) => {
  const { file, width, height } = photos.find(({ file }) => file === `${name}.jpg`)!;
  return { uri: `/samples/photos/${file}`, width, height };
};

type Part = Omit<DocumentComponent, 'id'> & { id?: string };

const userPhoto = '{photo}';

/** Marks a text as the author line of the previous text. */
export const signing = (part: Part): Part => ({ ...part, signs: { id: '', dash: '' } }) as Part;

export function design(name: string, { tags, photo, size = [1080, 1440], ground = '#ffffff' }: Page, parts: Part[]): Design {
  const [width, height] = size;
  const defaultImage = pictureOf(photo);
  const idOf = (index: number) => `${parts[index].name}-${index + 1}`;
  const components = parts.map((part, index) => {
    const id = idOf(index);
    if ('signs' in part) return { ...part, id, signs: { id: idOf(parts.slice(0, index).findLastIndex(({ type }) => type === 'art-text')), dash: '' } };
    if (part.data.uri !== userPhoto) return { ...part, id };
    const { uri, ...viewbox } = defaultImage;
    return { ...part, id, data: { ...part.data, uri }, viewbox };
  }) as DocumentComponent[];
  return {
    name,
    tags: tags.split(' '),
    document: {
      name,
      version: 'v2',
      width,
      height,
      originWidth: width,
      originHeight: height,
      backgroundColor: ground,
      defaultImage,
      components,
    },
  };
}

interface PictureLook extends Omit<ImageStyle, 'width' | 'height'> {
  rotate?: number;
  border?: BoxStyle;
  shadow?: ShadowStyle;
  /** The name of one of the service's masks, which crops the picture to a shape on a plain background. */
  shape?: string;
}

function picture(uri: string, x: number, y: number, width: number, height: number, look: PictureLook = {}): Part {
  const { rotate = 0, border = {}, shadow = {}, shape, ...style } = look;
  const edge = border.borderWidth ?? 0;
  const record: Omit<ImageRecord, 'id'> = {
    type: 'image',
    name: 'image',
    data: {
      uri,
      resizeMode: 'cover',
      ...(shape && { maskImage: `/masks/${shape}.png`, maskTintColor: 'templateBackgroundColor', maskResizeMode: 'stretch' }),
    },
    viewbox: { width, height },
    position: { x, y },
    style: { width: width - 2 * edge, height: height - 2 * edge, ...style },
    containerStyle: border,
    shadowStyle: shadow,
    rotate,
  };
  return record as Part;
}

/** The slot for the user's own photo. */
export const photo = (x: number, y: number, width: number, height: number, look?: PictureLook): Part => ({
  ...picture(userPhoto, x, y, width, height, look),
  isDefault: true,
  draggable: false,
});

/** The colour of the mask `dusk`, and the background of pages with such a photo. */
export const dusk = '#15131c';

/**
 * The user's own photo on the whole page. Its lower part fades to dark, so that text is readable there on any photo.
 */
export function duskPhoto(width: number, height: number): Part[] {
  const whole = photo(0, 0, width, height);
  const data = { ...whole.data, maskImage: '/masks/dusk.png', maskResizeMode: 'stretch' };
  return [{ ...whole, data } as Part, box(0, 0.75 * height, width, 0.25 * height, dusk)];
}

/** Another photo, which the user can replace, too. */
export const another = (name: string, x: number, y: number, width: number, height: number, look?: PictureLook): Part => ({
  ...picture(pictureOf(name).uri, x, y, width, height, look),
  viewbox: { width: pictureOf(name).width, height: pictureOf(name).height },
});

/** A sticker of the service. `x` and `y` are its centre. */
export function sticker(name: string, x: number, y: number, width: number, { color, rotate = 0, opacity }: Tint = {}): Part {
  const { id, file, title, tint, ...size } = stickers.find(({ file }) => file === `${name}.png`)!;
  const height = (width * size.height) / size.width;
  return { ...drawn(`/stickers/${file}`, x - width / 2, y - height / 2, width, height, { color: tint ? (color ?? '#ffffff') : undefined, rotate, opacity }), name: title, elementId: id } as Part;
}

interface Tint {
  color?: string;
  rotate?: number;
  opacity?: number;
}

/** A picture of the service or of the app. `x` and `y` are its upper left corner. */
export function drawn(uri: string, x: number, y: number, width: number, height: number, { color, rotate = 0, opacity }: Tint = {}): Part {
  const record: Omit<ImageRecord, 'id'> = {
    type: 'image',
    name: 'shape',
    elementId: 103,
    data: { uri, resizeMode: 'stretch' },
    viewbox: { width, height },
    position: { x, y },
    style: { width, height, ...(color && { tintColor: color }), ...(opacity !== undefined && { opacity }) },
    containerStyle: {},
    shadowStyle: {},
    rotate,
    canChangeColor: color !== undefined,
    disableShadow: true,
  };
  return record as Part;
}

/** A plain rectangle, filled or as an outline. */
export const box = (x: number, y: number, width: number, height: number, backgroundColor?: string, look: object = {}): Part =>
  ({
    type: 'view',
    name: 'view',
    data: {},
    style: { position: 'absolute', left: x, top: y, width, height, backgroundColor, ...look },
  }) as unknown as Part;

/** A rectangle in one of the photo's colours. `color` is that of the template's sample photo. */
export const swatch = (x: number, y: number, width: number, height: number, color: string): Part =>
  ({ ...box(x, y, width, height, color), data: { isPhotoColor: true } }) as Part;

export const line = (kind: string, x: number, y: number, width: number, height: number, color: string, rotate = 0): Part =>
  ({
    type: 'line',
    name: '组件工具-线',
    elementId: 102,
    data: { uri: `line-${kind}` },
    viewbox: { width: 250, height: 50 },
    position: { x, y },
    style: { width, height, tintColor: color },
    containerStyle: { width, height },
    shadowStyle: {},
    rotate,
    disableShadow: true,
    disableBorder: true,
  }) as unknown as Part;

/** The app's own fonts by name, those of the service by id. */
type Font = 'default' | 'Shouji' | 'Shufa' | 'Zhushi' | 'Zhuanti' | SuppliedFontId;

const fontOf = (font: Font) => (typeof font === 'string' ? font : suppliedFonts((path) => path).find(({ id }) => id === font)!);

interface Letters extends Partial<Omit<ArtTextStyle, 'fontSize' | 'width' | 'height' | 'textAlign'>> {
  textAlign?: 'left' | 'center' | 'right';
  font: Font;
  size: number;
  /** The width at which longer lines wrap, or the height at which columns do. */
  room?: number;
  /** The rotation of the text, in degrees. */
  rotate?: number;
  /** The colour of a label behind the text. */
  label?: string;
}

const artText = (text: string, font: Font, style: ArtTextStyle, x: number, y: number, rotate = 0, label?: string): Part =>
  ({
    type: 'art-text',
    name: 'art-text',
    data: { text, font: fontOf(font) },
    position: { x, y },
    style,
    containerStyle: label ? { backgroundColor: label, borderRadius: 0 } : {},
    rotate,
  }) as Part;

/** The space above and beside a character within its box, in font sizes. */
const [aboveLetters, besideLetters] = [0.37, 0.6];

/** A shadow that keeps light text readable on any photo. */
export const shade = { shadowColor: '#00000088', shadowRadius: 14 };

/** Horizontal lines of text. `x` is their left edge, centre or right edge, depending on the alignment. */
export function words(text: string, x: number, y: number, { font, size, room, rotate, label, ...look }: Letters): Part {
  const { textAlign = 'left' } = look;
  const longest = Math.max(...text.split('\n').map((each) => widthOfLine([...each])));
  const width = Math.ceil((room ?? longest * size * 1.15 + 0.3 * size) + 2 * besideLetters * size);
  const left = { left: x - besideLetters * size, center: x - width / 2, right: x - width + besideLetters * size }[textAlign];
  const style = { color: '#23262b', ...look, textAlign, fontSize: size, ...((room || textAlign !== 'left') && { width }) };
  return artText(text, font, style, left, y - aboveLetters * size, rotate, label);
}

/** Vertical columns from the right. `x` is the centre of the first one. */
export function columns(text: string, x: number, y: number, { font, size, room, rotate, label, ...look }: Letters): Part {
  const style = { color: '#23262b', ...look, textAlign: 'vertical-right', fontSize: size };
  const step = columnWidth(style);
  const advance = size * (look.letterSpacing ?? usualAdvance.character);
  const left = x + step / 2 - step * text.split('\n').length;
  return artText(text, font, { ...style, ...(room && { width: Math.ceil(room + advance) }) }, left, y - aboveLetters * size, rotate, label);
}

/** A seal with neutral text instead of a poet's name, because users replace the verse with their own text. */
export const seal = (text: string, stone: number, x: number, y: number, side: number, color?: string): Part =>
  ({
    type: 'yinzhang',
    name: '印章',
    viewbox: { width: 100, height: 100 },
    data: { text, font: 'Zhuanti', shapeIndex: stone },
    position: { x: x - side / 2, y: y - side / 2 },
    style: { fontSize: 41, color: sealTextColor(stone) },
    containerStyle: { width: side, height: side, ...(color && { tintColor: color }) },
  }) as Part;

const dates = {
  Date2: [90, 130, ''],
  Date3: [90, 90, ''],
  Date5: [200, 200, 'date-moon'],
  Date6: [200, 200, 'date-corners'],
  Date7: [200, 200, 'date-letter'],
  Date8: [200, 130, 'date-scroll'],
  Date9: [125, 70, ''],
} as const;

/** The current date when the template is opened. */
export function today(dateType: keyof typeof dates, x: number, y: number, width: number, color: string, font?: Font): Part {
  const [across, down, uri] = dates[dateType];
  return {
    type: 'date',
    name: '日期',
    dateType,
    viewbox: { width: across, height: down },
    data: { uri, ...(dateType === 'Date3' && { taboo: '宜读诗' }), ...(font && { font: fontOf(font) }) },
    position: { x, y },
    style: { width, height: (width * down) / across, color },
    shadowStyle: {},
  } as Part;
}

/** A speech bubble: its fill, and its text. */
export function bubble(kind: string, text: string, x: number, y: number, side: number, tintColor: string, color: string, font: Font = 'default'): Part {
  const candidates = Dialogues.fields!.find(({ type }) => type === 'shape')!.list!;
  const item = candidates.find(({ image }) => image === `bubble-${kind}`)!;
  const { id: _id, ...record } = createDialogue([item, ...candidates.filter((each) => each !== item)]);
  return {
    ...record,
    candidates,
    data: { ...record.data, text, item, font: fontOf(font) },
    position: { x, y },
    style: { ...record.style, color },
    containerStyle: { width: side, height: side, tintColor },
  } as Part;
}

export type { ComponentRecord };
