/**
 * Converts inline CSS styles into React Native styles. Templates can come from other users, so only the properties in
 * this list are accepted.
 */
import type { ImageStyle, TextStyle, ViewStyle } from 'react-native';

import { textShadowRadius } from '@/platform/textShadow';

export type MarkupStyle = ViewStyle & TextStyle & Pick<ImageStyle, 'tintColor'>;

type Reader = (value: string) => unknown;

const number: Reader = (value) => {
  const match = /^(-?(?:\d*\.)?\d+)(px)?$/.exec(value);
  return match ? Number(match[1]) : undefined;
};
const length: Reader = (value) => (/^(auto|-?(?:\d*\.)?\d+%)$/.test(value) ? value : number(value));
const color: Reader = (value) => value;
const shadowRadius: Reader = (value) => {
  const points = number(value);
  return points && textShadowRadius(points as number);
};
const family: Reader = (value) => value.replace(/['"]/g, '');
const oneOf =
  (...words: string[]): Reader =>
  (value) =>
    words.includes(value) ? value : undefined;

/** Parses the value of `transform`, such as "rotate(5deg) scale(1.2)". */
const turns: Reader = (value) =>
  [...value.matchAll(/(rotate)\((-?(?:\d*\.)?\d+)deg\)|(scale)\(((?:\d*\.)?\d+)\)/g)].map(
    ([, rotate, angle, , scale]) => (rotate ? { rotate: `${Number(angle)}deg` } : { scale: Number(scale) }),
  );

const sides = ['Top', 'Right', 'Bottom', 'Left'];
const corners = ['TopLeft', 'TopRight', 'BottomLeft', 'BottomRight'];
const ends = ['flex-start', 'center', 'flex-end'];

const each = (reader: Reader, names: string[]) => Object.fromEntries(names.map((name) => [name, reader]));

const readers = new Map<string, Reader>(
  Object.entries({
    ...each(length, ['width', 'height', 'minWidth', 'minHeight', 'maxWidth', 'maxHeight', 'flexBasis']),
    ...each(length, ['top', 'right', 'bottom', 'left']),
    ...each(
      length,
      sides.flatMap((side) => [`margin${side}`, `padding${side}`]),
    ),
    ...each(length, ['marginHorizontal', 'marginVertical', 'paddingHorizontal', 'paddingVertical']),
    ...each(number, ['borderWidth', ...sides.map((side) => `border${side}Width`)]),
    // If `border-radius` has several values, only the first one is used.
    borderRadius: (value) => number(value.split(/\s/)[0]),
    ...each(
      number,
      corners.map((corner) => `border${corner}Radius`),
    ),
    ...each(number, ['flex', 'flexGrow', 'flexShrink', 'opacity', 'zIndex', 'elevation', 'aspectRatio']),
    ...each(number, ['shadowRadius', 'shadowOpacity', 'shadowOffsetWidth', 'shadowOffsetHeight']),
    ...each(number, ['fontSize', 'lineHeight', 'lineHeightScale', 'letterSpacing']),
    ...each(color, ['backgroundColor', 'borderColor', ...sides.map((side) => `border${side}Color`)]),
    ...each(color, ['color', 'shadowColor', 'textShadowColor', 'tintColor']),
    textShadowRadius: shadowRadius,
    fontFamily: family,
    fontWeight: oneOf('normal', 'bold', '100', '200', '300', '400', '500', '600', '700', '800', '900'),
    fontStyle: oneOf('normal', 'italic'),
    textAlign: oneOf('left', 'center', 'right', 'justify'),
    textDecorationLine: oneOf('none', 'underline', 'line-through'),
    transform: turns,
    position: oneOf('absolute', 'relative'),
    overflow: oneOf('hidden', 'visible'),
    display: oneOf('none', 'flex'),
    flexDirection: oneOf('row', 'column', 'row-reverse', 'column-reverse'),
    flexWrap: oneOf('wrap', 'nowrap'),
    justifyContent: oneOf(...ends, 'space-between', 'space-around', 'space-evenly'),
    alignContent: oneOf(...ends, 'stretch', 'space-between', 'space-around'),
    alignItems: oneOf(...ends, 'stretch', 'baseline'),
    alignSelf: oneOf('auto', ...ends, 'stretch', 'baseline'),
    borderStyle: oneOf('solid', 'dotted', 'dashed'),
  }),
);

/**
 * Parses the one to four values of `margin` or `padding` as CSS does: all sides; vertical and horizontal; top,
 * horizontal and bottom; or top, right, bottom and left.
 */
function readSides(name: string, value: string): Record<string, unknown> {
  const [top, right = top, bottom = top, left = right] = value.split(/\s+/).map(length);
  return Object.fromEntries([top, right, bottom, left].map((side, at) => [`${name}${sides[at]}`, side]));
}

/**
 * Parses a border such as "1px solid #ccc", in any order. A single number isn't a border: the tag `shadow` uses it for
 * the size of the shadow.
 */
function readBorder(name: string, value: string): Record<string, unknown> {
  const [line] = /\b(solid|dashed|dotted)\b/.exec(value) ?? [];
  const [width = ''] = /(^|\s)(?:\d*\.)?\d+(px)?(?=\s|$)/.exec(value) ?? [];
  if (!line || !width) return {};
  const shade = value.replace(line, '').replace(width, '').trim();
  return { [`${name}Width`]: number(width.trim()), [`${name}Color`]: shade || undefined, borderStyle: line };
}

/** CSS shorthands that stand for several properties, of which markup supports only one. */
const shorter = new Map([
  ['background', 'backgroundColor'],
  ['textDecoration', 'textDecorationLine'],
]);

const camelCase = (name: string) => name.replace(/-([a-z])/g, (_, letter: string) => letter.toUpperCase());

export function parseCssStyle(text = ''): MarkupStyle {
  const declared: Record<string, any> = {};
  for (const declaration of text.split(';')) {
    const colon = declaration.indexOf(':');
    const given = camelCase(declaration.slice(0, Math.max(colon, 0)).trim());
    const name = shorter.get(given) ?? given;
    const value = declaration.slice(colon + 1).trim();
    if (name === 'margin' || name === 'padding') Object.assign(declared, readSides(name, value));
    else if (/^border(Top|Right|Bottom|Left)?$/.test(name)) Object.assign(declared, readBorder(name, value));
    else declared[name] = readers.get(name)?.(value);
  }
  const { shadowOffsetWidth: width = 0, shadowOffsetHeight: height = 0, ...style } = declared;
  // iOS draws no text shadow if its offset is missing (`RCTAttributedTextUtils.mm`).
  if (style.textShadowRadius) style.textShadowOffset = { width: 0, height: 0 };
  const given = Object.entries(style).filter(([, value]) => value !== undefined);
  return { ...Object.fromEntries(given), ...((width || height) && { shadowOffset: { width, height } }) } as MarkupStyle;
}

/**
 * Returns a copy of a style from another user without any strings that may contain a URL, which a browser would
 * request. Valid colours, fonts and the like don't contain these characters.
 */
export const withoutAddresses = <Style>(style: Style): Style =>
  style &&
  JSON.parse(JSON.stringify(style), (_, value) =>
    typeof value === 'string' && /[:\\\t]|\/\//.test(value) ? undefined : value,
  );

const textNames = [
  'color',
  'fontFamily',
  'fontSize',
  'fontWeight',
  'fontStyle',
  'lineHeight',
  'letterSpacing',
  'textAlign',
  'textDecorationLine',
  'textShadowColor',
  'textShadowRadius',
  'textShadowOffset',
];

/** Separates a style into the properties that the texts in a box inherit, and those of the box itself. */
export function splitStyle(style: MarkupStyle): { text: TextStyle; box: ViewStyle } {
  const [text, box] = [true, false].map((isText) =>
    Object.fromEntries(Object.entries(style).filter(([name]) => textNames.includes(name) === isText)),
  );
  return { text, box };
}
