import { expo } from '../../app.json';
import type { Device } from './contracts';
import { keyValue } from './keyValue';

const idKey = 'device-id';

/**
 * Returns a random id, which is stored in the browser. If the browser can't store it, the id is a new one each time.
 */
async function uniqueId() {
  const known = await keyValue.getItem(idKey).catch(() => null);
  if (known) return known;
  const id = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join(
    '',
  );
  await keyValue.setItem(idKey, id).catch(() => undefined);
  return id;
}

/** Only the id and the version are real. Browsers reveal little about the device, and the app doesn't need it. */
export const device: Device = {
  needsConsent: true,
  async describe() {
    return {
      appVersion: expo.version,
      buildNumber: '1',
      bundleId: expo.slug,
      uniqueId: await uniqueId(),
      model: 'Browser',
      systemName: 'Web',
      systemVersion: '1',
    };
  },
  manufacturer: async () => 'Browser',
};
