import { Alert } from 'react-native';

import { appState } from './appState';
import type { AlertButton, Alerts } from './contracts';
import { system } from './system';

interface Question {
  title: string;
  message?: string;
  buttons: AlertButton[];
}

const told: AlertButton[] = [{ text: '确定' }];

/** The first one is on the screen. */
const waiting: Question[] = [];

/**
 * Android has room for one alert. Another one takes its place, unanswered, and one that comes while the app isn't in front
 * is lost, so they wait for each other, and the first shows again whenever somebody comes back.
 */
function showFirst(): void {
  const [question] = waiting;
  if (!question) return;
  const { title, message, buttons } = question;
  const answer = ({ text, onPress }: AlertButton) => ({
    text,
    onPress() {
      if (waiting[0] !== question) return;
      waiting.shift();
      showFirst();
      onPress?.();
    },
  });
  Alert.alert(title, message, buttons.map(answer), { cancelable: false });
}

if (system.os === 'android') appState.onChange((state) => state === 'active' && showFirst());

export const alerts: Alerts = {
  show(title, message, buttons = told) {
    if (system.os === 'ios') return Alert.alert(title, message, buttons, { cancelable: false });
    const isSame = (other: Question) => other.title === title && other.message === message;
    // Several requests may fail for one reason.
    if (buttons === told && waiting.some(isSame)) return;
    waiting.push({ title, message, buttons });
    if (waiting.length === 1) showFirst();
  },
};
