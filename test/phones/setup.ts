import 'react-native-gesture-handler/jestSetup';

import { format } from 'node:util';

import { fail } from './failures';
import './fields';
import './network';
import './packages';
import './pictures';
import './players';

const globals = globalThis as Record<string, any>;

// Node.js has these, phones don't.
for (const name of ['crypto', 'WebAssembly']) delete globals[name];
globals.navigator = { product: 'ReactNative' };

/** Jest looks for a file at each `require`, and React Native has one behind every name. */
const native = jest.requireActual('react-native');
for (const [name, { get }] of Object.entries(Object.getOwnPropertyDescriptors(native))) {
  const keep = (value: unknown) => Object.defineProperty(native, name, { value, configurable: true });
  if (get) Object.defineProperty(native, name, { get: () => keep(get.call(native))[name], configurable: true });
}
/** Animations are the phone's, which then says where they came to. Here that is with the next frame. */
native.NativeModules.NativeAnimatedModule.startAnimatingNode.mockImplementation(
  (_animation: number, _node: number, { toValue, iterations }: any, answer: (end: object) => void) => {
    if (iterations !== -1) setTimeout(() => answer({ finished: true, value: toValue }), 16);
  },
);

// A mock keeps each of its calls, and React asks for the time with every view.
globals.performance.now = Date.now;

// React draws when it likes to, as it does on a phone.
globals.IS_REACT_ACT_ENVIRONMENT = false;

/** What still waits when the app has closed would go on without it. */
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
  // Meant for developers who look into the log of their phone.
  if (text.includes('development-only warning')) return;
  fail(
    text
      .split('\n')
      .filter((line) => !line.includes('node_modules'))
      .join('\n'),
  );
});
jest.spyOn(native.Alert, 'alert').mockImplementation((title, text) => fail(`The app says: ${title} ${text}`));
/** What React can't draw, and nobody catches, leaves nothing of the app. */
process.on('uncaughtException', (error) => console.error('The app ends:', error));
