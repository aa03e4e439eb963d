import { registerRootComponent } from 'expo';

import { AppRoot } from '@/app/AppRoot';
import { startWithFiles } from '@/platform/fileServer';

/** Users' phones keep no log of what the app does. */
if (!__DEV__) {
  for (const operation of ['info', 'log', 'warn', 'error', 'assert'] as const) console[operation] = () => {};
}

startWithFiles(() => registerRootComponent(AppRoot));
