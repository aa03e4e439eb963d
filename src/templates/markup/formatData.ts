/** What a component is drawn from: its values, those around it, and the rules of its data entries. */
import type { DataField, TemplatePicture } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';
import { Sentence } from '@/models/Sentence';
import { charactersOf } from '@/services/characters';
import type { WaterMarkSettings } from '@/services/Config';
import { toTraditional } from '@/services/traditionalChinese';

import { type Placeholders, replaceBaseData } from './baseData';

export type Fields = Record<string, DataField>;

export interface ComponentValues {
  /** Asks for traditional characters. */
  isTraditionalChinese?: boolean;
  /** By data entry: the pieces of those that are split. */
  array?: Record<string, string[]>;
  [field: string]: any;
}

export interface Surroundings {
  location?: { city?: string; district?: string; location?: string } | null;
  watermark?: WaterMarkSettings | null;
  image?: TemplatePicture | null;
  sentence?: SentenceRecord | null;
}

/** The component's own values with those around it. */
export const valuesInUse = (values: ComponentValues, around: Surroundings): ComponentValues => ({
  ...values,
  ...inUse(around),
  ...placeOf(values, around),
  ...markOf(around),
});

/**
 * These values, and the defaults of those that are absent, as they are drawn. Defaults with today's date in
 * them are filled once and kept in the given entries, and the user's QR code and logo are added there: give
 * it a copy of a shared kind.
 */
export function formatData(values: ComponentValues, fields: Fields, base: Placeholders): ComponentValues {
  const formatted = { ...values };
  addUserPictures(fields);

  const array: Record<string, string[]> = {};
  for (const [key, field] of Object.entries(fields)) {
    const given = formatted[key];
    if (given === undefined) field.default = replaceBaseData(field.default, base);
    const value = given === undefined ? field.default : given || '';
    formatted[key] = value ? applyRules(value, field, formatted.isTraditionalChinese) : value;
    if (field.split && value) array[key] = piecesOf(formatted[key], field.split);
  }
  return { ...formatted, array };
}

/** The sentence and the picture that the editor works with go before the component's own. */
function inUse({ sentence, image }: Surroundings): ComponentValues {
  return {
    ...(sentence && {
      sentenceContent: sentence.content,
      sentenceAuthor: new Sentence(sentence).getAuthorSource() ?? '',
      sentenceCountry: sentence.country,
      sentenceAuthor2: sentence.author,
      sentenceSource: sentence.source,
    }),
    ...(image && { image }),
  };
}

function placeOf(values: ComponentValues, { location }: Surroundings): ComponentValues {
  if (!location) return {};
  return {
    city: values.city || location.city,
    city2: values.city2 || location.city,
    district: values.district || location.district,
    location: values.location || location.location,
  };
}

function markOf({ watermark }: Surroundings): ComponentValues {
  if (!watermark) return {};
  return {
    watermarkEnabled: watermark.enabled,
    watermarkType: watermark.type,
    watermarkUsername: watermark.username,
    watermarkSignature: watermark.signature,
  };
}

function addUserPictures(fields: Fields) {
  if (User.qr && !fields.userQR?.default) fields.userQR = { default: User.qr, type: 'image' };
  if (User.logo && !fields.userLogo?.default) fields.userLogo = { default: User.logo, type: 'image' };
}

const numberAtStart = (value: unknown, read: (text: string) => number) => read(String(value)) || 0;

function applyRules(value: unknown, field: DataField, isTraditional?: boolean): unknown {
  if (field.type === 'int') return numberAtStart(value, parseInt);
  if (field.type === 'float') return numberAtStart(value, parseFloat);
  if (typeof value !== 'string') return value;

  let text = value;
  if (field.noPunctuation) text = text.replace(/[,.，。!！]/g, ' ').trim();
  if (field.punctuation2Lines)
    text = piecesOf(text, /[，。]/)
      .filter(Boolean)
      .join('\n');
  const isWritten = field.type === 'string' || (!field.type && field.split);
  if (isWritten && isTraditional) text = toTraditional(text);
  if (field.maxLines) text = text.split('\n').slice(0, field.maxLines).join('\n');
  if (field.maxLength) text = charactersOf(text).slice(0, field.maxLength).join('');
  return text;
}

const piecesOf = (text: unknown, separator: string | RegExp) =>
  String(text)
    .split(separator)
    .map((piece) => piece.trim());
