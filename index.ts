import { registerRootComponent } from 'expo';

import { AppRoot } from '@/app/AppRoot';
import { startWithFiles } from '@/platform/fileServer';

/** Release builds write nothing to the console. */
if (!__DEV__) {
  for (const operation of ['info', 'log', 'warn', 'error', 'assert'] as const) console[operation] = () => {};
}

startWithFiles(() => registerRootComponent(AppRoot));

/**
 * After an uncaught error in an event handler or a timer, React Native closes the app unless `isFatal` is false.
 * Browsers have no such handler and continue anyway.
 */
if (!__DEV__ && typeof ErrorUtils === 'object') {
  const tell = ErrorUtils.getGlobalHandler();
  ErrorUtils.setGlobalHandler((error) => tell(error, false));
}
