/**
 * The values of documents, which come from other people, from designers and from older versions of the app. Each gets the
 * type that the editor reckons with and that phones draw: a text where a number belongs, or the other way round, ends an
 * app on Android. What can't be read is left out, as if nobody had set it.
 */
import type { Size } from '../../component';
import { dayText } from '../kinds/date/record';

export type Values = Record<string, any>;

export const isRecord = (value: unknown): value is Values =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** What percentages are parts of. */
export type Whole = Partial<Size & { radius: number }>;

function wholeOf(name: string, { width, height, radius }: Whole): number | undefined {
  if (name === 'opacity') return 1;
  if (name.endsWith('Radius')) return radius;
  return /^(y|top|bottom)$|height$/i.test(name) ? height : width;
}

/** Also "12", "12px", and "50%" of a whole. */
export function readNumber(value: unknown, whole?: number): number | undefined {
  if (typeof value === 'number') return Number.isFinite(value) ? value : undefined;
  const [, digits, unit] = /^([-+]?(?:\d+(?:\.\d*)?|\.\d+))\s*(px|%)?$/i.exec(readText(value)?.trim() ?? '') ?? [];
  if (!digits) return undefined;
  return unit === '%' ? whole && (Number(digits) / 100) * whole : Number(digits);
}

const readText = (value: unknown) => (['string', 'number'].includes(typeof value) ? String(value) : undefined);

/** Of a few words, by which things are looked up. Objects have more than was put into them, such as "constructor". */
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

/** What no list names stays as it is, as long as it is a word or a number. */
const readPlain = (value: unknown) => (readText(value) === undefined ? undefined : value);

const readPart = (value: unknown) => (isRecord(value) ? readValues(value) : undefined);

const named = (...patterns: string[]) => new RegExp(`^(${patterns.join(' ').split(' ').join('|')})$`);

/** By the names of values, which mean the same in all kinds of components. The first that fits counts. */
const readers: [RegExp, Reader][] = [
  // Younger than any template, and Android ends the app for words in them that it doesn't know.
  [named('filter boxShadow mixBlendMode transformOrigin pointerEvents experimental_\\w+'), () => undefined],
  [
    named('[xy] opacity zIndex elevation flex flexGrow flexShrink aspectRatio fontSize \\w*Scale'),
    (value, name, whole) => readNumber(value, wholeOf(name, whole)),
  ],
  // It counts font sizes.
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
  // Older versions of the app have the time itself.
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

/** Large documents have tens of thousands of values, with a few dozen names. */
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

/** Of a record that also has values of which nobody here knows. */
export const readNamed = (record: Values, names: string[]): Values =>
  Object.fromEntries(names.map((name) => [name, readValue(name, record[name])]));
