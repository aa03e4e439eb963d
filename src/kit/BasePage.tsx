import { useFocusEffect, useNavigation } from '@react-navigation/native';
import { type ReactNode, useCallback, useEffect, useState } from 'react';

import { navigationHandle } from '@/services/navigation/NavigationHandle';
import { Navigator } from '@/services/navigation/Navigator';
import { deviceTools } from '@/services/tools/device';

import type { NavItems } from './navItems';
import { LoadingStrip, ScreenFrame, topPadding } from './ScreenFrame';

interface Props {
  navItems?: NavItems;
  /** No navigation bar, and no room for one. */
  navBarHidden?: boolean;
  /** Moves the body up by the height of a status bar. */
  statusBarHidden?: boolean;
  /** Taken once, after the page has come in. */
  statusBarStyle?: 'default' | 'light' | 'dark';
  isLoading?: boolean;
  isRefreshing?: boolean;
  isInfiniting?: boolean;
  hideLoadingOnReload?: boolean;
  children?: ReactNode;
}

/** The frame of screens that are written as functions: the body is its children. */
export function BasePage(props: Props) {
  const { navItems, navBarHidden, statusBarHidden, statusBarStyle, children } = props;
  const navigation = navigationHandle(useNavigation());
  const [navigator] = useState(() => new Navigator());
  useFocusEffect(useCallback(() => navigator.setNavigator(navigation), [navigator, navigation]));

  useEffect(() => {
    if (!statusBarStyle) return;
    const timer = setTimeout(() => deviceTools.setStatusBarStyle(statusBarStyle), 300);
    return () => clearTimeout(timer);
    // Once, with the style of the first drawing.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, []);

  const isLoading =
    props.isLoading && !props.isRefreshing && !props.isInfiniting && !props.hideLoadingOnReload;
  return (
    <ScreenFrame
      owner={{ navigator, navItems }}
      navBarHidden={navBarHidden}
      statusBarHidden={statusBarHidden}
      isFullHeight
      loading={isLoading && <LoadingStrip top={topPadding(props)} />}
    >
      {children}
    </ScreenFrame>
  );
}
