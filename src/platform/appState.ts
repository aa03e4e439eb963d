import { AppState } from 'react-native';

import type { AppStateName, AppStates } from './contracts';

/** Before its first change the system may not know yet; the app has just been opened then. */
function named(state: string | null): AppStateName {
  return state === 'background' || state === 'inactive' ? state : 'active';
}

export const appState: AppStates = {
  current: () => named(AppState.currentState),
  onChange(listener) {
    const subscription = AppState.addEventListener('change', (state) => listener(named(state)));
    return () => subscription.remove();
  },
};
