import { Linking } from 'react-native';

import type { Links } from './contracts';

export const links: Links = {
  canOpen: (address) => Linking.canOpenURL(address),
  async open(address) {
    await Linking.openURL(address);
  },
  async openSettings() {
    await Linking.openSettings();
    return true;
  },
};
