/** How the signed-in user signs pictures: all of them alike. */
import { useMemo } from 'react';

import { changeSetting, useSetting } from '@/kit/useSetting';
import { owner } from '@/services/Config';

import { type SignatureStyle, SignatureStyles } from './SignatureStyles';

export interface WatermarkSettings {
  /** Kept for others; signatures are drawn all the same. */
  enableWatermark: boolean;
  watermarkType: SignatureStyle;
  /** Empty: the name of the account. */
  username: string;
  /** A line below the name. */
  signature: string;
}

const usual: WatermarkSettings = { enableWatermark: true, watermarkType: 'Watermark0', username: '', signature: '' };

const settingsKey = () => `watermark-v2-${owner().userid}`;

/** They are stored as a text. One that can't be read counts as none. */
function read(stored: unknown): WatermarkSettings {
  try {
    const settings = { ...usual, ...JSON.parse(String(stored)) };
    return Object.hasOwn(SignatureStyles, settings.watermarkType)
      ? settings
      : { ...settings, watermarkType: usual.watermarkType };
  } catch {
    return usual;
  }
}

/** Undefined until they have been read. */
export function useWatermarkSettings(): WatermarkSettings | undefined {
  const stored = useSetting(settingsKey(), '');
  return useMemo(() => (stored === undefined ? undefined : read(stored)), [stored]);
}

/** Lays a change over what is stored. */
export const changeWatermarkSettings = (change: Partial<WatermarkSettings>): Promise<void> =>
  changeSetting<string>(settingsKey(), (before) => JSON.stringify({ ...read(before), ...change }));

/** The name and what stands below it. */
export const signatureOf = ({ username, signature }: WatermarkSettings): string =>
  [username || owner().username || '你的名字', signature].filter(Boolean).join('\n');
