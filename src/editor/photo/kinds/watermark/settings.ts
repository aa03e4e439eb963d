/** How the signed-in user signs pictures. The same settings apply to all pictures. */
import { useMemo } from 'react';

import { changeSetting, useSetting } from '@/kit/useSetting';
import { owner } from '@/services/Config';

import { type SignatureStyle, SignatureStyles } from './SignatureStyles';

export interface WatermarkSettings {
  /**
   * Not used here, but preserved because other versions of the app store it. Signatures are visible even if
   * `enableWatermark` is false.
   */
  enableWatermark: boolean;
  watermarkType: SignatureStyle;
  /** The name in the signature. If it is empty, the user name of the account is shown. */
  username: string;
  /** A second line of text below the name. */
  signature: string;
}

const usual: WatermarkSettings = { enableWatermark: true, watermarkType: 'Watermark0', username: '', signature: '' };

const settingsKey = () => `watermark-v2-${owner().userid}`;

/** Parses the stored JSON. Returns the default settings if it is invalid. */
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

/** The settings; undefined until they have been loaded. */
export function useWatermarkSettings(): WatermarkSettings | undefined {
  const stored = useSetting(settingsKey(), '');
  return useMemo(() => (stored === undefined ? undefined : read(stored)), [stored]);
}

/** Changes some of the stored settings. */
export const changeWatermarkSettings = (change: Partial<WatermarkSettings>): Promise<void> =>
  changeSetting<string>(settingsKey(), (before) => JSON.stringify({ ...read(before), ...change }));

/** The text of the signature: the name, and the second line if there is one. */
export const signatureOf = ({ username, signature }: WatermarkSettings): string =>
  [username || owner().username || '你的名字', signature].filter(Boolean).join('\n');
