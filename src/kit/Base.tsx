import { Component, createRef, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { backKey } from '@/platform/backKey';
import type { Unsubscribe } from '@/platform/contracts';
import { orientation } from '@/platform/orientation';
import { Lang } from '@/services/Lang';
import type { NavigationHandle } from '@/services/navigation/NavigationHandle';
import { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';
import { Screen } from '@/theme/Screen';

import { Loading } from './Loading';
import type { NavItems } from './navItems';
import { LOADING_END, LoadingStrip, ScreenFrame, topPadding } from './ScreenFrame';
import { applyStatusBar } from './statusBarLook';
import { Text } from './Text';

/** What the navigation root gives to a screen besides the params of its route. */
export interface SceneProps {
  navigation?: NavigationHandle;
  isScene?: boolean;
  routeName?: string;
}

export interface BaseState {
  isLoading: boolean;
  isRefreshing: boolean;
  isInfiniting: boolean;
  /** Whether the screen's list may load further pages. */
  allowInfinite: boolean;
  /** Raised to draw the screen again. */
  idx: number;
}

/** What `StoreConnect` puts into the prop `Key`, or nothing for a view without it. */
type Connected<Props, Key extends string> = Props extends Record<Key, infer Value> ? Value : Record<string, never>;

type Update<State, Key extends keyof State> = Pick<State, Key> | State | null;

/**
 * The base class of screens, and of widgets that behave like one. A screen returns its body from
 * `getView` and describes its navigation bar in `navItems`:
 *
 *     export default class About extends Base<{ version: string }, { isOpen: boolean }> {
 *       override navItems = { title: { text: '关于' } };
 *       constructor(props: AboutProps) {
 *         super(props, { isOpen: false });
 *       }
 *       override getView() { … }
 *     }
 *
 * Without the prop `navigation` it is a widget, which has no bar.
 */
export class Base<Props = object, State = object> extends Component<Props & SceneProps, State & BaseState> {
  navItems?: NavItems;
  /** No navigation bar, and no room for one. */
  navBarHidden?: boolean;
  /** Hides the status bar where the phone has no notch. */
  statusBarHidden?: boolean;
  /** Taken at every focus. */
  statusBarStyle?: 'default' | 'light' | 'dark' | 'hide';
  /** The frame is only as high as its body. */
  isTabbar?: boolean;
  /** Never shows that the screen is loading. */
  hideLoadingOnReload?: boolean;

  onFocus?(): void;
  onBlur?(): void;
  /** The back key: true when the screen has dealt with it. */
  onBack?(): boolean | void;
  /** The text button at the right of the navigation bar. */
  onRight?(): void;

  lang = Lang.getLang();
  navigator = new Navigator();
  isScene: boolean;
  unmounted = false;
  /** The height that the bar leaves to the body. */
  _contentHeight = 0;

  private loadingRef = createRef<Loading>();
  private loadingEnd?: ReturnType<typeof setTimeout>;
  private loadCount = 0;
  private timers = new Set<ReturnType<typeof setTimeout>>();
  private navigateStateSubscriptions: Unsubscribe[] = [];
  private backKeySubscription?: Unsubscribe;
  private stopStatusBar?: () => void;
  private hasFocus = false;

  constructor(props: Props & SceneProps, initialState?: State & Partial<BaseState>) {
    super(props);
    this.state = {
      isLoading: false,
      isRefreshing: false,
      isInfiniting: false,
      allowInfinite: true,
      idx: 0,
      ...initialState,
    } as State & BaseState;
    if (props.navigation) this.navigator.setNavigator(props.navigation);
    this.isScene = props.isScene === true;
    if (!this.isScene) this.navBarHidden = true;
  }

  /** The store's slices and actions that a connected screen named. */
  get slices(): Connected<Props, 'slices'> {
    return (this.props as any).slices ?? {};
  }
  get actions(): Connected<Props, 'actions'> {
    return (this.props as any).actions ?? {};
  }

  // ---------------------------------------------------------------- life

  /** `keepOrientationFree` lets the phone turn the screen. */
  override componentDidMount(keepOrientationFree?: boolean) {
    this.onComponentDidMount();
    if (this.isScene && keepOrientationFree !== true) orientation.lockToPortrait();
  }

  onComponentDidMount() {
    const { navigation } = this.props;
    this.isScene = navigation !== undefined;
    if (!navigation) return;
    this.navigateStateSubscriptions = [
      navigation.addListener('focus', this.didFocus),
      navigation.addListener('blur', this.didBlur),
    ];
    // A screen whose file had to be fetched first comes too late for its route's event.
    this.setTimeout(() => navigation.isFocused() && this.didFocus(), 0);
  }

  override componentWillUnmount() {
    this.unmounted = true;
    this.timers.forEach(clearTimeout);
    this.navigator.setComponentUnmount();
    this.stopStatusBar?.();
    this.backKeySubscription?.();
    for (const unsubscribe of this.navigateStateSubscriptions) unsubscribe();
  }

  didFocus = () => {
    if (this.hasFocus) return;
    this.hasFocus = true;
    if (this.props.navigation) this.navigator.setNavigator(this.props.navigation);
    const { statusBarHidden, statusBarStyle } = this;
    this.stopStatusBar = applyStatusBar({ statusBarHidden, statusBarStyle });
    this.backKeySubscription = backKey.addListener(this.handleAndroidBackPressed);
    this.onFocus?.();
  };

  didBlur = () => {
    if (!this.hasFocus) return;
    this.hasFocus = false;
    this.backKeySubscription?.();
    this.onBlur?.();
  };

  /** Also a press of the browser's back button. The navigation root closes what lies over the screen, or the screen itself. */
  handleAndroidBackPressed = (): boolean => !this.unmounted && !Siblings.hasSiblings() && this.onBack?.() === true;

  /** A timer that ends with the screen. */
  setTimeout(action: () => void, delay: number) {
    const timer = setTimeout(() => {
      this.timers.delete(timer);
      action();
    }, delay);
    this.timers.add(timer);
    return timer;
  }

  // ---------------------------------------------------------------- state

  /** Does nothing once the screen has left. `isLoading` false lets the progress bar finish first. */
  override setState<Key extends keyof (State & BaseState)>(
    update:
      | Update<State & BaseState, Key>
      | ((state: Readonly<State & BaseState>, props: Readonly<Props & SceneProps>) => Update<State & BaseState, Key>),
    callback?: () => void,
  ) {
    if (this.unmounted) return;
    const { isLoading, ...rest } = (typeof update === 'function' ? {} : (update ?? {})) as Partial<BaseState>;
    if (isLoading !== undefined) this.forgetLoadingEnd(isLoading);
    if (isLoading !== false) {
      super.setState(update, callback);
      return;
    }
    super.setState(rest as State & BaseState, callback);
    this.loadingRef.current?.finish();
    this.loadingEnd = this.setTimeout(() => {
      this.loadingEnd = undefined;
      super.setState({ isLoading } as State & BaseState);
    }, LOADING_END);
  }

  /** A load that begins while an earlier one ends gets a progress bar of its own. */
  private forgetLoadingEnd(beginsAgain: boolean) {
    if (this.loadingEnd === undefined) return;
    clearTimeout(this.loadingEnd);
    this.loadingEnd = undefined;
    if (beginsAgain) this.loadCount++;
  }

  setLoading() {
    this.loading(true);
  }

  resetLoading() {
    this.loading(false);
  }

  loading(isLoading: boolean) {
    const others = isLoading ? {} : { isRefreshing: false, isInfiniting: false };
    this.setState({ isLoading, ...others } as State & BaseState);
  }

  // ---------------------------------------------------------------- drawing

  /** The screen's body. */
  getView(): ReactNode {
    return (
      <View style={styles.missing}>
        <Text>You should implement getView method</Text>
      </View>
    );
  }

  private renderLoading(): ReactNode {
    const { isLoading, isRefreshing, isInfiniting } = this.state;
    if (!isLoading || isRefreshing || isInfiniting || this.hideLoadingOnReload) return null;
    return this.isScene ? (
      <LoadingStrip key={this.loadCount} top={topPadding(this)} ref={this.loadingRef} />
    ) : (
      <Loading />
    );
  }

  override render(): ReactNode {
    this._contentHeight =
      Screen.height - (this.navBarHidden ? 0 : Screen.navBarHeight) + (this.statusBarHidden ? 20 : 0);
    return (
      <ScreenFrame
        owner={this}
        navBarHidden={this.navBarHidden}
        statusBarHidden={this.statusBarHidden}
        isFullHeight={this.isScene && !this.isTabbar}
        loading={this.renderLoading()}
      >
        {this.getView()}
      </ScreenFrame>
    );
  }
}

const styles = StyleSheet.create({ missing: { margin: 30 } });
