import { registerRootComponent } from 'expo';

import { AppRoot } from '@/app/AppRoot';

/** Users' phones keep no log of what the app does. */
if (!__DEV__) {
  for (const operation of ['info', 'log', 'warn', 'error', 'assert'] as const) console[operation] = () => {};
}

registerRootComponent(AppRoot);
