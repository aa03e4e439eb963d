import { type ReactNode, type Ref, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Screen } from '@/theme/Screen';

import { Loading } from './Loading';
import type { BarOwner } from './navItems';
import { SceneNavigationBar } from './SceneNavigationBar';
import { useScreenStart } from './useScreenStart';

interface FrameLook {
  navBarHidden?: boolean;
  statusBarHidden?: boolean;
}

/** The room above a screen's body, which its navigation bar takes. */
export function topPadding({ navBarHidden, statusBarHidden }: FrameLook): number {
  if (navBarHidden) return 0;
  return Screen.navBarHeight - (statusBarHidden ? 20 : 0);
}

interface Props extends FrameLook {
  /** The screen itself, or what its bar needs of it. */
  owner: BarOwner;
  /** As high as its parent; otherwise as high as the body. */
  isFullHeight: boolean;
  /** What shows that the screen is loading. */
  loading?: ReactNode;
  children: ReactNode;
}

/** A screen's body below its navigation bar, which lies over it and yet comes first: a list may have no end. */
export function ScreenFrame({ owner, isFullHeight, loading, children, ...look }: Props) {
  const start = useScreenStart();
  return (
    <View {...(isFullHeight && start)} style={[isFullHeight && styles.full, { paddingTop: topPadding(look) }]}>
      {!look.navBarHidden && <SceneNavigationBar component={owner} />}
      {children}
      {loading}
    </View>
  );
}

/** The thin bar along the lower edge of the navigation bar. */
export function LoadingStrip({ top, ref }: { top: number; ref?: Ref<Loading> }) {
  return (
    <View style={[styles.strip, { top: top - 1, width: Screen.width }]} pointerEvents="none">
      <Loading mode="progress-bar" ref={ref} />
    </View>
  );
}

/** Time in which a finished progress bar runs to its end before it goes. */
export const LOADING_END = 500;

/** The strip of a function screen. A load that begins while an earlier one ends gets a strip of its own. */
export function LoadingBar({ isLoading, top }: { isLoading: boolean; top: number }) {
  const strip = useRef<Loading>(null);
  const [shown, setShown] = useState({ isLoading, isVisible: isLoading, count: 0 });
  if (shown.isLoading !== isLoading) {
    setShown({ isLoading, isVisible: true, count: shown.count + Number(isLoading) });
  }

  useEffect(() => {
    if (isLoading) return;
    strip.current?.finish();
    const end = setTimeout(() => setShown((last) => ({ ...last, isVisible: false })), LOADING_END);
    return () => clearTimeout(end);
  }, [isLoading]);

  return shown.isVisible && <LoadingStrip key={shown.count} top={top} ref={strip} />;
}

const styles = StyleSheet.create({
  full: { flex: 1 },
  strip: { position: 'absolute', zIndex: 1, left: 0, height: 2, overflow: 'hidden' },
});
