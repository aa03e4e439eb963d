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

/** Returns the space above a screen's body that its navigation bar takes up, in points. */
export function topPadding({ navBarHidden, statusBarHidden }: FrameLook): number {
  if (navBarHidden) return 0;
  return Screen.navBarHeight - (statusBarHidden ? 20 : 0);
}

interface Props extends FrameLook {
  /** The screen, or an object with the fields that the navigation bar needs from the screen. */
  owner: BarOwner;
  /** Whether the frame is as high as its parent. Otherwise it is as high as the screen's body. */
  isFullHeight: boolean;
  /** The loading indicator, which is rendered on top of the screen's body. */
  loading?: ReactNode;
  children: ReactNode;
}

/**
 * Renders a screen's navigation bar and its body. The bar comes before the body in the tree, so that keyboard users and
 * screen readers reach it before a list that may be endless.
 */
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

/** The thin progress bar along the lower edge of the navigation bar. */
export function LoadingStrip({ top, ref }: { top: number; ref?: Ref<Loading> }) {
  return (
    <View style={[styles.strip, { top: top - 1, width: Screen.width }]} pointerEvents="none">
      <Loading mode="progress-bar" ref={ref} />
    </View>
  );
}

/** How long a finished progress bar takes to fill and disappear, in milliseconds. */
export const LOADING_END = 500;

/**
 * The progress bar of a screen that is written as a function. If a load begins while the bar of the previous one still
 * finishes, the new load gets its own bar.
 */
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
