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

/** Android: the first one is on the screen. iPhones: they came while the app wasn't in front. */
const waiting: Question[] = [];

const ask = ({ title, message, buttons }: Question) => Alert.alert(title, message, buttons, { cancelable: false });

/**
 * Android has room for one alert. Another one takes its place, unanswered, and one that comes while the app isn't in front
 * is lost, so they wait for each other, and the first shows again whenever somebody comes back.
 */
function showFirst(): void {
  const [question] = waiting;
  if (!question) return;
  const answer = ({ text, onPress }: AlertButton) => ({
    text,
    onPress() {
      if (waiting[0] !== question) return;
      waiting.shift();
      showFirst();
      onPress?.();
    },
  });
  ask({ ...question, buttons: question.buttons.map(answer) });
}

/** iPhones have room for all, but an alert needs the scene that is in front (`RCTAlertController`). */
function showAll(): void {
  if (appState.current() !== 'background') waiting.splice(0).forEach(ask);
}

const showWaiting = () => (system.os === 'ios' ? showAll() : showFirst());

appState.onChange((state) => state === 'active' && showWaiting());

export const alerts: Alerts = {
  show(title, message, buttons = told) {
    const isSame = (other: Question) => other.title === title && other.message === message;
    // Several requests may fail for one reason.
    if (buttons === told && waiting.some(isSame)) return;
    waiting.push({ title, message, buttons });
    if (waiting.length === 1) showWaiting();
  },
};
