/** Reads the fields of a request, which can contain anything. A field of the wrong type counts as missing. */
import { visibleText } from '@/services/characters';

/** Returns a non-negative integer, given as a number or as a string of digits; otherwise 0. */
export function whole(value: unknown): number {
  const number = typeof value === 'string' && /^\d{1,15}$/.test(value) ? Number(value) : value;
  return Number.isSafeInteger(number) && (number as number) >= 0 ? (number as number) : 0;
}

/**
 * Returns a string without surrounding whitespace. It is empty if the value isn't a string or contains only invisible
 * characters.
 */
export function text(value: unknown): string {
  return typeof value === 'string' ? visibleText(value) : '';
}

/** Invisible characters. The zero-width joiner is one of them except after an emoji, where it joins emojis. */
const unseen =
  /[\p{Cc}\u115f\u1160\u2800\u3164\uffa0]|(?!\u200d)\p{Cf}|(?<![\p{Extended_Pictographic}\p{Emoji_Modifier}\ufe0f])\u200d/gu;

/** Normalises a name to a single line without invisible characters, so that two names that look the same are equal. */
export function visibleName(value: unknown): string {
  return text(
    text(value)
      .replace(/[\r\n\t\u2028\u2029]/g, ' ')
      .normalize('NFC')
      .replace(unseen, ''),
  );
}

/**
 * Variation selectors and other invisible marks. They stay where they change what is visible: the colours of an emoji,
 * the keycap around a digit, or the form of a Mongolian letter.
 */
const marks =
  /(?<![\p{Extended_Pictographic}\p{Emoji_Modifier}])[\ufe0e\ufe0f](?!\u20e3)|[\u034f\ufe00-\ufe0d\u{e0100}-\u{e01ef}]|(?<!\p{Script=Mongolian})[\u180b-\u180d\u180f]/gu;

/** Radicals that look like characters, and those characters. Unicode's own normalisation leaves most of them. */
const radicals = '⺁⺒⺓⺟⺠⺩⺬⻁⻄⻅⻆⻉⻋⻑⻓⻔⻗⻘⻙⻚⻛⻜⻝⻢⻣⻤⻥⻦⻧⻨⻩⻪⻫⻬⻭⻮⻯⻰⻱⻲⻳';
const characters = '厂巳幺母民王示虎西见角贝车長长门雨青韦页风飞食马骨鬼鱼鸟卤麦黄黾斉齐歯齿竜龙龜亀龟';

/**
 * Normalises a new user name, so that it can't look the same as somebody else's. Existing user names, tags and places
 * can contain the marks and radicals that are replaced here.
 */
export const newUsername = (value: unknown): string =>
  visibleName(
    text(value)
      .replace(marks, '')
      // Spaces of other widths, except the ideographic one, and Kangxi radicals.
      .replace(/[\u00a0\u2000-\u200a\u202f\u205f\u2f00-\u2fd5]/g, (character) => character.normalize('NFKC'))
      .replace(/[\u2e80-\u2ef3]/g, (radical) => characters[radicals.indexOf(radical)] ?? radical),
  );

/** Returns the ids in a list, without duplicates. A single id counts as a list with one entry. */
export function ids(value: unknown, most = 1000): number[] {
  const list = Array.isArray(value) ? value : [value];
  return [...new Set(list.slice(0, most).map(whole))].filter((id) => id > 0);
}

export function degrees(value: unknown, limit: 90 | 180): number | null {
  const number = typeof value === 'string' && value.trim() !== '' ? Number(value) : value;
  return typeof number === 'number' && Math.abs(number) <= limit ? number : null;
}

/**
 * Rounds a position to about a kilometre. This is enough for lists of nearby works, and doesn't reveal where somebody
 * lives.
 */
export function roughPlace(place: { longitude?: unknown; latitude?: unknown }) {
  const [longitude, latitude] = [degrees(place.longitude, 180), degrees(place.latitude, 90)];
  if (longitude === null || latitude === null) return { longitude: null, latitude: null };
  return { longitude: Math.round(100 * longitude) / 100, latitude: Math.round(100 * latitude) / 100 };
}

export const pageSize = 20;

/** Returns the LIMIT and OFFSET for the page that a request asks for. */
export function page(data: { page?: unknown }) {
  const number = Math.min(Math.max(whole(data.page), 1), 100_000);
  return { limit: pageSize, offset: (number - 1) * pageSize };
}

/** Higher limits for endpoints that list works: the app sends the ids of all works that it has already shown. */
export const feedLimits = { list: 20_000 };
/** Higher limits for endpoints that receive a picture as Base64 within the request. */
export const pictureLimits = { bytes: 12_000_000, text: 8_000_000 };
