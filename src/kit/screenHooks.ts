/** What a screen written as a function has besides its frame, `BasePage`. Any part of a screen may use them. */
import { useFocusEffect, useNavigation, useRoute } from '@react-navigation/native';
import { useCallback, useEffect, useRef, useState } from 'react';

import { backKey } from '@/platform/backKey';
import { navigationHandle } from '@/services/navigation/NavigationHandle';
import { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';

/** The screen's way to other screens. */
export function useNavigator(): Navigator {
  const handle = navigationHandle(useNavigation());
  const [navigator] = useState(() => new Navigator(handle));
  useEffect(() => {
    navigator.setComponentUnmount(false);
    return () => navigator.setComponentUnmount();
  }, [navigator]);
  return navigator;
}

/** Closes this very screen, whatever lies over it by then: for what doesn't come by a tap on it, such as an answer. */
export function useClose(): () => void {
  const navigator = useNavigator();
  const { key } = useRoute();
  return useCallback(() => {
    if (!navigator.componentUnmount) navigator.goBack(key);
  }, [navigator, key]);
}

/** The function of the newest drawing, for listeners that outlive it. */
function useLatest<Value>(value: Value) {
  const latest = useRef(value);
  useEffect(() => {
    latest.current = value;
  });
  return latest;
}

/** Runs each time the screen comes to the front; what it answers runs when the screen is covered or left. */
export function useFocus(onFocus: () => void | (() => void)): void {
  const latest = useLatest(onFocus);
  useFocusEffect(useCallback(() => latest.current(), [latest]));
}

/** Runs when the screen comes to the front again, after it was covered. */
export function useReturn(onReturn: () => void): void {
  const hasBeenCovered = useRef(false);
  useFocus(() => {
    if (hasBeenCovered.current) onReturn();
    return () => void (hasBeenCovered.current = true);
  });
}

/** Hears the back key while the screen is in front and nothing lies over it. True: the screen stays. Otherwise it closes. */
export function useBack(onBack: () => boolean | void): void {
  const latest = useLatest(onBack);
  useFocus(() => backKey.addListener(() => !Siblings.hasSiblings() && latest.current() === true));
}

/** From then on fingers don't swipe the screen away either: phones wouldn't ask before. */
export function useNoSwipe(isWanted: boolean): void {
  const navigation = useNavigation();
  useEffect(() => {
    if (isWanted) navigation.setOptions({ gestureEnabled: false });
  }, [navigation, isWanted]);
}
