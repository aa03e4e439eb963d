/** How the signed-in user signs pictures. The same settings apply to all pictures. */
import { createContext, useContext, useMemo } from 'react';

import { changeSetting, currentSetting, useSetting } from '@/kit/useSetting';
import { useUserId } from '@/models/useRecords';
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

/** Whether a guest has begun the open picture. It then keeps the guest's signature after the sign-in. */
export const BegunByGuest = createContext(false);

const keyOf = (userId: number) => `watermark-v2-${userId}`;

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
  // After the sign-in, a signature without a name shows the user name of the account.
  useUserId();
  const stored = useSetting(keyOf(useContext(BegunByGuest) ? 0 : owner().userid), '');
  return useMemo(() => (stored === undefined ? undefined : read(stored)), [stored]);
}

/** Changes some of the stored settings. */
export const changeWatermarkSettings = (change: Partial<WatermarkSettings>, userId = owner().userid): Promise<void> =>
  changeSetting<string>(keyOf(userId), (before) => JSON.stringify({ ...read(before), ...change }));

/**
 * Returns a function that changes some of the settings, for the open picture and for the user's later ones. These are
 * different settings if the user has signed in since beginning the picture.
 */
export function useWatermarkChange(): (change: Partial<WatermarkSettings>) => void {
  const isGuests = useContext(BegunByGuest);
  return (change) => {
    void changeWatermarkSettings(change);
    if (isGuests && User.isLogin) void changeWatermarkSettings(change, 0);
  };
}

/**
 * Returns a function that tells whether the signature contains a placeholder, which the sign-in replaces with the user
 * name of the account. The function also knows changes that haven't been rendered yet.
 */
export function useAwaitsName(): () => boolean {
  // Loads the settings, even if no signature has been rendered.
  useWatermarkSettings();
  return () => {
    const { watermarkType, username } = read(currentSetting(keyOf(0)));
    return !User.isLogin && !username && watermarkType !== 'Watermark0';
  };
}

/** The text of the signature: the name, and the second line if there is one. */
export const signatureOf = ({ username, signature }: WatermarkSettings): string =>
  [username || owner().username || '你的名字', signature].filter(Boolean).join('\n');
