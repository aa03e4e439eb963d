/**
 * Validates the values in documents, which may come from other users, template designers or older versions of the app.
 * Each value is converted to the type that the editor and React Native expect: Android crashes if a style has a string
 * where a number belongs, or the reverse. Invalid values are removed, as if they had never been set.
 */
import type { Size } from '../../component';
import { dayText } from '../kinds/date/record';

export type Values = Record<string, any>;

export const isRecord = (value: unknown): value is Values =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** The lengths to which percentages in a style refer, such as the width and height of the page. */
export type Whole = Partial<Size & { radius: number }>;

function wholeOf(name: string, { width, height, radius }: Whole): number | undefined {
  if (name === 'opacity') return 1;
  if (name.endsWith('Radius')) return radius;
  return /^(y|top|bottom)$|height$/i.test(name) ? height : width;
}

/** Parses a number. Also accepts strings such as "12", "12px" and "50%", which is a percentage of `whole`. */
export function readNumber(value: unknown, whole?: number): number | undefined {
  if (typeof value === 'number') return Number.isFinite(value) ? value : undefined;
  const [, digits, unit] = /^([-+]?(?:\d+(?:\.\d*)?|\.\d+))\s*(px|%)?$/i.exec(readText(value)?.trim() ?? '') ?? [];
  if (!digits) return undefined;
  return unit === '%' ? whole && (Number(digits) / 100) * whole : Number(digits);
}

const readText = (value: unknown) => (['string', 'number'].includes(typeof value) ? String(value) : undefined);

/**
 * Reads a string that is used as a key to look something up. Rejects names that every JavaScript object inherits, such
 * as "constructor".
 */
const readChoice = (value: unknown) => {
  const word = readText(value);
  return word !== undefined && word in Object.prototype ? undefined : word;
};

const isStep = (step: unknown) =>
  isRecord(step) &&
  Object.entries(step).every(([name, value]) =>
    /^(rotate|skew)/.test(name)
      ? /^-?[\d.]+(deg|rad)$/.test(value)
      : /^(scale|translate)[XY]?$/.test(name) && typeof value === 'number',
  );

const hasPlace = (value: unknown): value is Values =>
  isRecord(value) && isRecord(value.position) && isRecord(value.style);

type Reader = (value: unknown, name: string, whole: Whole) => unknown;

/** Reads a value whose name isn't in `readers`. Strings and numbers stay unchanged; everything else is removed. */
const readPlain = (value: unknown) => (readText(value) === undefined ? undefined : value);

const readPart = (value: unknown) => (isRecord(value) ? readValues(value) : undefined);

const named = (...patterns: string[]) => new RegExp(`^(${patterns.join(' ').split(' ').join('|')})$`);

/** How to read each value, by its name, which means the same in all kinds of components. The first match counts. */
const readers: [RegExp, Reader][] = [
  // No template uses these newer style properties, and Android crashes if their value is a string that it doesn't know.
  [named('filter boxShadow mixBlendMode transformOrigin pointerEvents experimental_\\w+'), () => undefined],
  [
    named('[xy] opacity zIndex elevation flex flexGrow flexShrink aspectRatio fontSize \\w*Scale'),
    (value, name, whole) => readNumber(value, wholeOf(name, whole)),
  ],
  // In documents, the line height is a multiple of the font size, so values in pixels are removed.
  [named('lineHeight'), (value) => (String(value).endsWith('px') ? undefined : readNumber(value, 1))],
  [
    named(
      'size weight bold skewX letterSpacing index shapeIndex canvasId isStretching strokeWidth',
      '\\w*[sS]hadow(Radius|Opacity|Offset[XY]) overlayOffset[XY]',
    ),
    (value) => readNumber(value),
  ],
  [
    named(
      '\\w*([wW]idth|[hH]eight|Radius) left top right bottom start end inset\\w*',
      'margin\\w* padding\\w* \\w*[gG]ap flexBasis',
    ),
    (value, name, whole) =>
      name.startsWith('margin') && value === 'auto' ? value : readNumber(value, wholeOf(name, whole)),
  ],
  [
    named('is[A-Z]\\w* can[A-Z]\\w* disable[A-Z]\\w* draggable traditionalChinese includeFontPadding'),
    (value) => [true, 1, '1', 'true'].includes(value as string),
  ],
  [named('transform'), (value) => (Array.isArray(value) && value.every(isStep) ? value : undefined)],
  // Older versions of the app stored a timestamp instead of a date string.
  [named('date'), (value) => (readNumber(value)! > 1e10 ? dayText(new Date(readNumber(value)!)) : readText(value))],
  [named('font position'), (value) => readPart(value) ?? readText(value)],
  [
    named('composition'),
    (value) => (isRecord(value) && isRecord(value.canvas) ? { beyond: [], ...readValues(value) } : undefined),
  ],
  [named('beyond'), (value) => (Array.isArray(value) ? value.map(String) : undefined)],
  [named('fitted'), (value) => (hasPlace(value) && hasPlace(value.before) ? readValues(value) : undefined)],
  [
    named(
      'viewbox defaultImage maskLayer watermark item sentence signs before canvas style shadowStyle textStyle \\w+Offset',
    ),
    readPart,
  ],
  [
    named(
      'text subject description taboo uri image parameter name preview publish_tags content author source dash',
      'family file url color stroke overflow \\w+(Color|Image|Style|Weight|Family|Visibility)',
    ),
    readText,
  ],
  [named('type \\w+(Mode|Type|Align)'), readChoice],
];

/**
 * Caches which reader belongs to which name: large documents have tens of thousands of values, but only a few dozen
 * different names.
 */
const known = new Map<string, Reader>();

function readerOf(name: string): Reader {
  const reader = known.get(name) ?? readers.find(([names]) => names.test(name))?.[1] ?? readPlain;
  known.set(name, reader);
  return reader;
}

const readValue = (name: string, value: unknown, whole: Whole = {}): unknown =>
  value == null ? undefined : readerOf(name)(value, name, whole);

export const withoutEmpty = (values: Values): Values =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => value !== undefined));

export const readValues = (values: Values, whole?: Whole): Values =>
  withoutEmpty(
    Object.fromEntries(Object.entries(values).map(([name, value]) => [name, readValue(name, value, whole)])),
  );

/** Reads only the named values of a record, which may also contain unknown values. */
export const readNamed = (record: Values, names: string[]): Values =>
  Object.fromEntries(names.map((name) => [name, readValue(name, record[name])]));
