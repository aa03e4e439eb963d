import { system } from '@/platform/system';

/** Adds "file://" to the plain paths that Android returns, because video players and uploads require URLs. */
export function fileAddress(uri: string): string {
  return system.os === 'android' && !uri.includes('file://') ? `file://${uri}` : uri;
}
