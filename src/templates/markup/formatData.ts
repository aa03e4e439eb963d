/**
 * Prepares the values from which a component is rendered: adds the current sentence, photo, place and signature, and
 * applies the formatting rules of the data entries.
 */
import type { DataField, TemplatePicture } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';
import { Sentence } from '@/models/Sentence';
import { charactersOf, withoutUnseen } from '@/services/characters';
import type { WaterMarkSettings } from '@/services/Config';

export type Fields = Record<string, DataField>;

export interface ComponentValues {
  /** Whether text is converted to traditional characters. */
  isTraditionalChinese?: boolean;
  /** The parts of split texts, by data entry. */
  array?: Record<string, string[]>;
  [field: string]: any;
}

export interface Surroundings {
  location?: { city?: string; district?: string; location?: string } | null;
  watermark?: WaterMarkSettings | null;
  image?: TemplatePicture | null;
  sentence?: SentenceRecord | null;
}

/** Returns the component's own values together with the current sentence, photo, place and signature. */
export const valuesInUse = (values: ComponentValues, around: Surroundings): ComponentValues => ({
  ...values,
  ...inUse(around),
  ...placeOf(values, around),
  ...markOf(around),
});

/** The sentence and photo that are open in the editor take precedence over the component's own. */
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

/** Adds the user's QR code and logo, which the markup of every component can show. */
export function addUserPictures(fields: Fields) {
  if (User.qr && !fields.userQR?.default) fields.userQR = { default: User.qr, type: 'image' };
  if (User.logo && !fields.userLogo?.default) fields.userLogo = { default: User.logo, type: 'image' };
}

const numberAtStart = (value: unknown, read: (text: string) => number) => read(String(value)) || 0;

/**
 * Formats a value according to the rules of its data entry. `convert` converts text to the characters of the
 * component's font.
 */
export function applyRules(value: unknown, field: DataField, convert: (text: string) => string): unknown {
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
  if (isWritten) text = convert(text);
  if (field.maxLines) text = text.split('\n').slice(0, field.maxLines).join('\n');
  if (field.maxLength) {
    const characters = charactersOf(withoutUnseen(text));
    if (characters.length > field.maxLength) text = characters.slice(0, field.maxLength).join('');
  }
  return text;
}

export const piecesOf = (text: unknown, separator: string | RegExp) =>
  String(text)
    .split(separator)
    .map((piece) => piece.trim());
