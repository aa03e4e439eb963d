/**
 * Hooks for screens that are written as functions. All components inside a screen can use them. The screen's frame is
 * `BasePage`.
 */
import { useFocusEffect, useNavigation, useRoute } from '@react-navigation/native';
import { useCallback, useEffect, useRef, useState } from 'react';

import { backKey } from '@/platform/backKey';
import { navigationHandle } from '@/services/navigation/NavigationHandle';
import { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';

/** Returns the screen's navigator, which opens and closes screens. */
export function useNavigator(): Navigator {
  const handle = navigationHandle(useNavigation());
  const [navigator] = useState(() => new Navigator(handle));
  useEffect(() => {
    navigator.setComponentUnmount(false);
    return () => navigator.setComponentUnmount();
  }, [navigator]);
  return navigator;
}

/**
 * Returns a function that closes the calling screen, even if other screens have been opened on top of it. Needed when
 * the screen closes after an event other than a tap, such as a response.
 */
export function useClose(): () => void {
  const navigator = useNavigator();
  const { key } = useRoute();
  return useCallback(() => {
    if (!navigator.componentUnmount) navigator.goBack(key);
  }, [navigator, key]);
}

/** Returns a ref to the value of the latest render, for listeners that live longer than one render. */
export function useLatest<Value>(value: Value) {
  const latest = useRef(value);
  useEffect(() => {
    latest.current = value;
  });
  return latest;
}

/**
 * Calls `onFocus` each time the screen becomes visible. The function that `onFocus` returns is called when the screen
 * is covered or closed.
 */
export function useFocus(onFocus: () => void | (() => void)): void {
  const latest = useLatest(onFocus);
  useFocusEffect(useCallback(() => latest.current(), [latest]));
}

/** Calls `onReturn` when the screen becomes visible again after another screen has covered it. */
export function useReturn(onReturn: () => void): void {
  const hasBeenCovered = useRef(false);
  useFocus(() => {
    if (hasBeenCovered.current) onReturn();
    return () => void (hasBeenCovered.current = true);
  });
}

/**
 * Calls `onBack` for the back key while the screen is visible and no overlay is open. If `onBack` returns true, the
 * screen stays open; otherwise it closes.
 */
export function useBack(onBack: () => boolean | void): void {
  const latest = useLatest(onBack);
  useFocus(() => backKey.addListener(() => !Siblings.hasSiblings() && latest.current() === true));
}

/**
 * Once `isWanted` is true, the user can no longer close the screen by swiping. Phones close a swiped screen without
 * calling `useBack` first.
 */
export function useNoSwipe(isWanted: boolean): void {
  const navigation = useNavigation();
  useEffect(() => {
    if (isWanted) navigation.setOptions({ gestureEnabled: false });
  }, [navigation, isWanted]);
}
