import Constants from 'expo-constants';

import type { Deployment } from './contracts';

/** The deployment settings of a phone app are stored in `extra.settings` of its Expo configuration when it is built. */
const settings: Record<string, string> = Constants.expoConfig?.extra?.settings ?? {};

export const deployment: Deployment = {
  get: (name) => settings[name] ?? '',
};
