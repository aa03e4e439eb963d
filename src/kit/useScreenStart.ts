import { NavigationContext } from '@react-navigation/native';
import { useContext } from 'react';

import { useArrival } from '@/platform/focus';

/**
 * Returns the props of a screen's title, or of the whole screen if it has no title. In browsers, this view gets the
 * keyboard focus when the screen opens. On a tab it doesn't, because the focus stays on the tab's button.
 */
export function useScreenStart(): object {
  const navigation = useContext(NavigationContext);
  // The user may have left the screen before its code was downloaded.
  return useArrival(() => navigation?.getState().type === 'stack' && navigation.isFocused());
}
