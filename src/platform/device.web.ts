import { expo } from '../../app.json';
import type { Device } from './contracts';
import { keyValue } from './keyValue';

const idKey = 'device-id';

/** A browser that keeps nothing is another one each time. */
async function uniqueId() {
  const known = await keyValue.getItem(idKey).catch(() => null);
  if (known) return known;
  const id = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join(
    '',
  );
  await keyValue.setItem(idKey, id).catch(() => undefined);
  return id;
}

/** A browser says little about its machine, and nothing of it is needed: only the id and the version are real. */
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
