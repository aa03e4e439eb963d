import { system } from '@/platform/system';

/** Android hands out bare paths, which players and uploads don't take. */
export function fileAddress(uri: string): string {
  return system.os === 'android' && !uri.includes('file://') ? `file://${uri}` : uri;
}
