import { registerRootComponent } from 'expo';

import { AppRoot } from '@/app/AppRoot';
import { startWithFiles } from '@/platform/fileServer';

/** Users' phones keep no log of what the app does. */
if (!__DEV__) {
  for (const operation of ['info', 'log', 'warn', 'error', 'assert'] as const) console[operation] = () => {};
}

startWithFiles(() => registerRootComponent(AppRoot));

/** Phones would close the app for an error in a tap or a timer. Browsers, which have no such handler, go on. */
if (!__DEV__ && typeof ErrorUtils === 'object') {
  const tell = ErrorUtils.getGlobalHandler();
  ErrorUtils.setGlobalHandler((error) => tell(error, false));
}
