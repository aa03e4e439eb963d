import { AppState } from 'react-native';

import type { AppStateName, AppStates } from './contracts';

/** Returns "active" if React Native doesn't know the state yet, because the app has just been opened then. */
function named(state: string | null): AppStateName {
  return state === 'background' || state === 'inactive' ? state : 'active';
}

const listeners = new Set<(state: string) => void>();

/** Reports the state "background" before the app restarts itself, so that all listeners save unsaved input. */
export const announceEnd = () => listeners.forEach((hear) => hear('background'));

export const appState: AppStates = {
  current: () => named(AppState.currentState),
  onChange(listener) {
    const hear = (state: string) => listener(named(state));
    const subscription = AppState.addEventListener('change', hear);
    listeners.add(hear);
    return () => {
      subscription.remove();
      listeners.delete(hear);
    };
  },
};
