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

/** Returns the MIME type for the extension of a file name or address, or an empty string. */
export function typeOf(address: string): string {
  const ending = /\.(\w+)(?:[?#].*)?$/.exec(address)?.[1].toLowerCase();
  return (ending && types[ending]) || '';
}

/**
 * Returns the file extension for a MIME type, including the dot, or an empty string for a type that the app doesn't
 * know.
 */
export function endingOf(type: string): string {
  const ending = Object.keys(types).find((name) => types[name] === type.split(';')[0].trim().toLowerCase());
  return ending ? `.${ending}` : '';
}

let names = 0;

/** Returns a name that no other file of this app has, including files of earlier runs and of other windows. */
export function uniqueName(): string {
  return `${Date.now().toString(36)}-${(++names).toString(36)}${Math.random().toString(36).slice(2, 10)}`;
}

/**
 * Decodes escape sequences in a path. Phones treat "%2F" in a path as a slash, and code that decodes a path twice does
 * the same with "%252F". A single "%" stays unchanged.
 */
const withoutEscapes = (path: string) =>
  path.replace(/%(?:25)*([0-7][\da-f])/gi, (_, code: string) => String.fromCharCode(parseInt(code, 16)));

/** Whether a path leads out of its folder or contains a null character. */
export const isClimbing = (path: string) => /(^|[/\\])\.\.([/\\]|$)|\0/.test(withoutEscapes(path));

/**
 * Throws if a path leads out of its folder. Paths often contain names that come from other users or from the service.
 */
export function checkPath(path: string): string {
  if (isClimbing(path)) throw new Error(`Not a usable path: ${path}`);
  return path;
}

/**
 * Checks a file name that comes from outside the app before it is appended to the path of a folder. Returns null unless
 * it is a plain name, which can't lead out of the folder.
 */
export function plainFileName(name: unknown): string | null {
  return typeof name === 'string' && /^(?!\.\.?$)[^/\\\0]+$/.test(withoutEscapes(name)) ? name : null;
}
