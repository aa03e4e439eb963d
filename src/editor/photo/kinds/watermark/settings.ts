/** How the signed-in user signs pictures: all of them alike. */
import { useEffect, useSyncExternalStore } from 'react';

import { owner } from '@/services/Config';
import { Settings } from '@/services/Settings';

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

/** What was read or changed last, and whose it is. */
let known: { key: string; settings: WatermarkSettings } | undefined;
const listeners = new Set<() => void>();

function keep(key: string, settings: WatermarkSettings) {
  known = { key, settings };
  for (const listener of listeners) listener();
}

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

const current = () => (known?.key === settingsKey() ? known.settings : undefined);

/** Undefined until they have been read. */
export function useWatermarkSettings(): WatermarkSettings | undefined {
  const settings = useSyncExternalStore(subscribe, current);
  const isKnown = settings !== undefined;
  useEffect(() => {
    const key = settingsKey();
    if (!isKnown)
      Settings.getItem(key)
        .catch(() => null)
        .then((stored) => current() ?? keep(key, read(stored)));
  }, [isKnown]);
  return settings;
}

/** Lays a change over what is stored. Signatures take it also when it can't be stored. */
export async function changeWatermarkSettings(change: Partial<WatermarkSettings>): Promise<void> {
  const key = settingsKey();
  const shown = current();
  if (shown) keep(key, { ...shown, ...change });
  const stored = await Settings.updateItem<string>(key, (before) =>
    JSON.stringify({ ...read(before), ...change }),
  ).catch(() => JSON.stringify({ ...usual, ...current(), ...change }));
  // What was shown at once may have changed again.
  if (!shown) keep(key, read(stored));
}

/** The name and what stands below it. */
export const signatureOf = ({ username, signature }: WatermarkSettings): string =>
  [username || owner().username || '你的名字', signature].filter(Boolean).join('\n');
