/**
 * Reads the fields of a request, which may hold anything: a field of the wrong kind counts as absent.
 */
import { visibleText } from '@/services/characters';

/** A whole number from 0 up, as a number or as its digits; else 0. */
export function whole(value: unknown): number {
  const number = typeof value === 'string' && /^\d{1,15}$/.test(value) ? Number(value) : value;
  return Number.isSafeInteger(number) && (number as number) >= 0 ? (number as number) : 0;
}

/** A text without the blanks around it. It is empty if the value isn't a string or if nothing of it can be seen. */
export function text(value: unknown): string {
  return typeof value === 'string' ? visibleText(value) : '';
}

/** Characters without a look of their own; the joiner of emoji is one only elsewhere. */
const unseen =
  /[\p{Cc}\u115f\u1160\u2800\u3164\uffa0]|(?!\u200d)\p{Cf}|(?<![\p{Extended_Pictographic}\p{Emoji_Modifier}\ufe0f])\u200d/gu;

/** A name as people see it, on one line: two that look the same are the same. */
export function visibleName(value: unknown): string {
  return text(
    text(value)
      .replace(/[\r\n\t\u2028\u2029]/g, ' ')
      .normalize('NFC')
      .replace(unseen, ''),
  );
}

/** Ids of a list, without repeats; a single id counts as a list of one. */
export function ids(value: unknown, most = 1000): number[] {
  const list = Array.isArray(value) ? value : [value];
  return [...new Set(list.slice(0, most).map(whole))].filter((id) => id > 0);
}

export function degrees(value: unknown, limit: 90 | 180): number | null {
  const number = typeof value === 'string' && value.trim() !== '' ? Number(value) : value;
  return typeof number === 'number' && Math.abs(number) <= limit ? number : null;
}

/**
 * Where something was made, to about a kilometre: enough for what is nearby, and nobody learns where somebody lives.
 */
export function roughPlace(place: { longitude?: unknown; latitude?: unknown }) {
  const [longitude, latitude] = [degrees(place.longitude, 180), degrees(place.latitude, 90)];
  if (longitude === null || latitude === null) return { longitude: null, latitude: null };
  return { longitude: Math.round(100 * longitude) / 100, latitude: Math.round(100 * latitude) / 100 };
}

export const pageSize = 20;

/** The rows of the page that a request asks for, as parameters of LIMIT and OFFSET. */
export function page(data: { page?: unknown }) {
  const number = Math.min(Math.max(whole(data.page), 1), 100_000);
  return { limit: pageSize, offset: (number - 1) * pageSize };
}

/** For lists of works: the app names all that it has shown. */
export const feedLimits = { list: 20_000 };
/** For a picture in the request itself, as Base64. */
export const pictureLimits = { bytes: 12_000_000, text: 8_000_000 };
