import { system } from '@/platform/system';

/**
 * A file name that came from outside, before it is joined to a folder: null unless it is a plain name,
 * which can't lead out of that folder.
 */
export function plainFileName(name: unknown): string | null {
  return typeof name === 'string' && /^[^/\\\0]+$/.test(name) && name !== '.' && name !== '..' ? name : null;
}

/** Android hands out bare paths, which players and uploads don't take. */
export function fileAddress(uri: string): string {
  return system.os === 'android' && !uri.includes('file://') ? `file://${uri}` : uri;
}
