const types: Record<string, string> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  webp: 'image/webp',
  heic: 'image/heic',
  avif: 'image/avif',
  bmp: 'image/bmp',
  svg: 'image/svg+xml',
  mp4: 'video/mp4',
  mov: 'video/quicktime',
  webm: 'video/webm',
  mp3: 'audio/mpeg',
  m4a: 'audio/mp4',
  ttf: 'font/ttf',
  otf: 'font/otf',
  json: 'application/json',
  txt: 'text/plain',
  zip: 'application/zip',
};

/** The type of a file by the ending of its name or address, or an empty text. */
export function typeOf(address: string): string {
  const ending = /\.(\w+)(?:[?#].*)?$/.exec(address)?.[1].toLowerCase();
  return (ending && types[ending]) || '';
}

/** The ending, with its dot, that belongs to a type; an empty text for a type that the app doesn't know. */
export function endingOf(type: string): string {
  const ending = Object.keys(types).find((name) => types[name] === type.split(';')[0].trim().toLowerCase());
  return ending ? `.${ending}` : '';
}

let names = 0;

/** A name that no other file of this app has, also not one of the runs before or of another window. */
export function uniqueName(): string {
  return `${Date.now().toString(36)}-${(++names).toString(36)}${Math.random().toString(36).slice(2, 10)}`;
}

/** Phones take "%2F" in a path for a slash, and who reads a path twice "%252F", too. A lone "%" is itself. */
const withoutEscapes = (path: string) =>
  path.replace(/%(?:25)*([0-7][\da-f])/gi, (_, code: string) => String.fromCharCode(parseInt(code, 16)));

/** Whether a path climbs out of a folder, or can't be one. */
export const isClimbing = (path: string) => /(^|[/\\])\.\.([/\\]|$)|\0/.test(withoutEscapes(path));

/** Paths are often joined from names that came from outside. */
export function checkPath(path: string): string {
  if (isClimbing(path)) throw new Error(`Not a usable path: ${path}`);
  return path;
}

/**
 * A file name that came from outside, before it is joined to a folder: null unless it is a plain name,
 * which can't lead out of that folder.
 */
export function plainFileName(name: unknown): string | null {
  return typeof name === 'string' && /^(?!\.\.?$)[^/\\\0]+$/.test(withoutEscapes(name)) ? name : null;
}
