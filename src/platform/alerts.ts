import { Alert } from 'react-native';

import { appState } from './appState';
import type { AlertButton, Alerts } from './contracts';
import { startReading, wasRead } from './readingTime';
import { system } from './system';

interface Question {
  title: string;
  message?: string;
  buttons: AlertButton[];
}

const told: AlertButton[] = [{ text: '确定' }];

/**
 * The queue of alerts. On Android its first alert is on the screen. On iOS it contains the alerts that were requested
 * in the background.
 */
const waiting: Question[] = [];

function ask(question: Question): void {
  const { title, message, buttons } = question;
  const answer = ({ text, onPress, isFinal }: AlertButton) => ({
    text,
    onPress() {
      if (isFinal && !wasRead()) return ask(question);
      // On iOS, this alert may have covered another one.
      startReading();
      onPress?.();
    },
  });
  Alert.alert(title, message, buttons.map(answer), { cancelable: false });
  startReading();
}

/**
 * Shows the first alert of the queue. Android can only show one: another one would replace it (`DialogModule.kt`), and
 * an alert that is requested in the background is lost. So alerts wait for each other, and the first is shown again
 * whenever the app returns to the foreground.
 */
function showFirst(): void {
  const [question] = waiting;
  if (!question) return;
  const answer = ({ onPress, ...button }: AlertButton) => ({
    ...button,
    onPress() {
      if (waiting[0] !== question) return;
      waiting.shift();
      showFirst();
      onPress?.();
    },
  });
  ask({ ...question, buttons: question.buttons.map(answer) });
}

/**
 * Shows all alerts of the queue. iOS can show several at a time, but none in the background, because
 * `RCTAlertController` requires an active scene.
 */
function showAll(): void {
  if (appState.current() !== 'background') waiting.splice(0).forEach(ask);
}

const showWaiting = () => (system.os === 'ios' ? showAll() : showFirst());

appState.onChange((state) => {
  if (state !== 'active') return;
  // On iOS, alerts stay open in the background and below the system's own dialogs, for example about permissions.
  startReading();
  showWaiting();
});

export const alerts: Alerts = {
  show(title, message, buttons = told) {
    const isSame = (other: Question) => other.title === title && other.message === message;
    // Several requests may fail for the same reason, which is reported only once.
    if (buttons === told && waiting.some(isSame)) return;
    waiting.push({ title, message, buttons });
    if (waiting.length === 1) showWaiting();
  },
};
