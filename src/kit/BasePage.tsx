import { type ReactNode, useEffect } from 'react';

import { orientation } from '@/platform/orientation';

import type { NavItems } from './navItems';
import { LoadingBar, ScreenFrame, topPadding } from './ScreenFrame';
import { useFocus, useNavigator } from './screenHooks';
import { applyStatusBar, type StatusBarLook } from './statusBarLook';

interface Props extends StatusBarLook {
  navItems?: NavItems;
  /** Hides the navigation bar and removes the space for it. */
  navBarHidden?: boolean;
  isLoading?: boolean;
  isRefreshing?: boolean;
  isInfiniting?: boolean;
  hideLoadingOnReload?: boolean;
  children?: ReactNode;
}

/**
 * The frame of screens that are written as functions. Its children are the screen's body. The hooks `useNavigator`,
 * `useFocus`, `useBack` and `useLoad` provide what class screens inherit from `Base`.
 */
export function BasePage(props: Props) {
  const { navItems, navBarHidden, statusBarHidden, statusBarStyle, children } = props;
  const navigator = useNavigator();

  useFocus(() => applyStatusBar({ statusBarHidden, statusBarStyle }));
  useEffect(() => orientation.lockToPortrait(), []);

  const isLoading = props.isLoading && !props.isRefreshing && !props.isInfiniting && !props.hideLoadingOnReload;
  return (
    <ScreenFrame
      owner={{ navigator, navItems, statusBarHidden }}
      navBarHidden={navBarHidden}
      statusBarHidden={statusBarHidden}
      isFullHeight
      loading={<LoadingBar isLoading={isLoading === true} top={topPadding(props)} />}
    >
      {children}
    </ScreenFrame>
  );
}
