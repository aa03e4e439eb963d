import { unzipSync } from 'fflate';

import { checkPath } from './fileNames';

/** The files of an archive by their paths in it. One path that leads out of the folder spoils the whole. */
export function unpack(archive: Uint8Array): [path: string, content: Uint8Array][] {
  const entries = Object.entries(unzipSync(archive));
  for (const [path] of entries) {
    if (/^([/\\]|[A-Za-z]:)/.test(path)) throw new Error(`Not a usable path: ${path}`);
    checkPath(path);
  }
  return entries.filter(([path]) => !path.endsWith('/'));
}
