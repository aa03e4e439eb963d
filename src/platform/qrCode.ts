import { scanFromURLAsync } from 'expo-camera';

import type { QrReader } from './contracts';

export const qrCode: QrReader = {
  read: async (uri) => (await scanFromURLAsync(uri, ['qr']))[0]?.data ?? null,
};
