import { NavigationContext } from '@react-navigation/native';
import { useContext } from 'react';

import { useArrival } from '@/platform/focus';

/**
 * Props of a screen's title, or of the whole screen where it has none: there the keyboard goes on when the screen opens.
 * A tab has been chosen by its button, which keeps the focus.
 */
export function useScreenStart(): object {
  const navigation = useContext(NavigationContext);
  // Somebody may have left again before the screen's file came.
  return useArrival(() => navigation?.getState().type === 'stack' && navigation.isFocused());
}
