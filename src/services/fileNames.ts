/**
 * A file name that came from outside, before it is joined to a folder: null unless it is a plain name,
 * which can't lead out of that folder.
 */
export function plainFileName(name: unknown): string | null {
  return typeof name === 'string' && /^[^/\\\0]+$/.test(name) && name !== '.' && name !== '..' ? name : null;
}
