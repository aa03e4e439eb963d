import { Alert } from 'react-native';

import type { Alerts } from './contracts';

export const alerts: Alerts = {
  show(title, message, buttons = [{ text: '确定' }]) {
    Alert.alert(title, message, buttons, { cancelable: false });
  },
};
