import Constants from 'expo-constants';

import type { Deployment } from './contracts';

/** A phone build carries its settings in `extra.settings` of the app's configuration. */
const settings: Record<string, string> = Constants.expoConfig?.extra?.settings ?? {};

export const deployment: Deployment = {
  get: (name) => settings[name] ?? '',
};
