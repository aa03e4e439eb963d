import { AppState } from 'react-native';

import type { AppStateName, AppStates } from './contracts';

/** Before its first change the system may not know yet; the app has just been opened then. */
function named(state: string | null): AppStateName {
  return state === 'background' || state === 'inactive' ? state : 'active';
}

const listeners = new Set<(state: string) => void>();

/** Before the script ends by itself: whoever keeps what is being written does so now. */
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
