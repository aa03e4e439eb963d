/*
 * Puts a screen inside hand-made React Navigation contexts instead of a real navigator, so code
 * that reads those contexts gets an object whose calls end in the test's own callbacks. Actions
 * sent through `dispatch` are translated back into plain calls, and a callback that the test
 * leaves out is skipped.
 */
import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { render } from '@testing-library/react-native';
import type { ReactElement } from 'react';

import type { NavigationHandle } from '@/services/navigation/NavigationHandle';

interface Told extends Partial<NavigationHandle> {
  setOptions?: (options: object) => void;
}

/** Renders a screen as the visible one. Its navigation calls are passed to `navigation`. */
export function renderScreen(screen: ReactElement, navigation: Told) {
  const container: any = {
    setOptions: (options: object) => navigation.setOptions?.(options),
    isFocused: () => true,
    getState: () => ({ key: 'stack', routes: [] }),
    addListener: () => () => undefined,
    navigateDeprecated: (...move: Parameters<NavigationHandle['navigate']>) => navigation.navigate?.(...move),
    dispatch({ type, payload = {} }: { type: string; payload?: any }) {
      if (type === 'POP') navigation.pop?.(payload.count);
      // Going back arrives as `pop()` without a count, while a POP action with a count of 2
      // arrives as `pop(2)`.
      if (type === 'GO_BACK') navigation.pop?.();
      if (type === 'PUSH') navigation.push?.(payload.name, payload.params);
      if (type === 'REPLACE') navigation.replace?.(payload.name, payload.params);
    },
  };
  return render(
    <NavigationContext value={container}>
      <NavigationRouteContext value={{ key: 'screen', name: 'screen' }}>{screen}</NavigationRouteContext>
    </NavigationContext>,
  );
}
