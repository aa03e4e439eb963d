import { unzipSync } from 'fflate';

import { checkPath } from './fileNames';

/**
 * Returns the files in a ZIP archive with their paths. Throws if any path leads out of the folder into which the
 * archive is extracted.
 */
export function unpack(archive: Uint8Array): [path: string, content: Uint8Array][] {
  const entries = Object.entries(unzipSync(archive));
  for (const [path] of entries) {
    if (/^([/\\]|[A-Za-z]:)/.test(path)) throw new Error(`Not a usable path: ${path}`);
    checkPath(path);
  }
  return entries.filter(([path]) => !path.endsWith('/'));
}
