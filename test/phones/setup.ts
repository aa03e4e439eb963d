import 'react-native-gesture-handler/jestSetup';

import { format } from 'node:util';

import { fail } from './failures';
import './fields';
import './network';
import './packages';
import './pictures';
import './players';

const globals = globalThis as Record<string, any>;

// Node.js has these globals, phones don't.
for (const name of ['crypto', 'WebAssembly']) delete globals[name];
globals.navigator = { product: 'ReactNative' };

/**
 * Replaces the getters of React Native's exports with their values. Each getter calls `require`, and Jest accesses the
 * file system for each call.
 */
const native = jest.requireActual('react-native');
for (const [name, { get }] of Object.entries(Object.getOwnPropertyDescriptors(native))) {
  const keep = (value: unknown) => Object.defineProperty(native, name, { value, configurable: true });
  if (get) Object.defineProperty(native, name, { get: () => keep(get.call(native))[name], configurable: true });
}
/** Native animations report their final value when they end. Here they end in the next frame. */
native.NativeModules.NativeAnimatedModule.startAnimatingNode.mockImplementation(
  (_animation: number, _node: number, { toValue, iterations }: any, answer: (end: object) => void) => {
    if (iterations !== -1) setTimeout(() => answer({ finished: true, value: toValue }), 16);
  },
);

// A mock stores each of its calls, and React calls this function for every view.
globals.performance.now = Date.now;

// React decides itself when it renders, as on a phone.
globals.IS_REACT_ACT_ENVIRONMENT = false;

/** Timers that are still waiting when the app has closed are stopped. */
const timers = new Set<ReturnType<typeof setTimeout>>();
for (const name of ['setTimeout', 'setInterval', 'setImmediate']) {
  const start = globals[name];
  globals[name] = (...given: unknown[]) => {
    const timer = start(...given);
    timers.add(timer);
    return timer;
  };
}
globals.stopTimers = () => timers.forEach((timer) => clearTimeout(timer));

jest.spyOn(console, 'warn').mockImplementation(() => undefined);
jest.spyOn(console, 'error').mockImplementation((...said) => {
  const text = format(...said);
  // A message for developers who read the phone's log.
  if (text.includes('development-only warning')) return;
  fail(
    text
      .split('\n')
      .filter((line) => !line.includes('node_modules'))
      .join('\n'),
  );
});
jest.spyOn(native.Alert, 'alert').mockImplementation((title, text) => fail(`The app shows an alert: ${title} ${text}`));
/** An uncaught error during a render crashes the app. */
process.on('uncaughtException', (error) => console.error('The app crashes:', error));
