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

/** The props that the navigator passes to a screen, besides the parameters of its route. */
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
  /** A counter that screens increment to re-render themselves. */
  idx: number;
}

/** The type of the prop `Key` that `StoreConnect` passes, or an empty record for components that aren't connected. */
type Connected<Props, Key extends string> = Props extends Record<Key, infer Value> ? Value : Record<string, never>;

type Update<State, Key extends keyof State> = Pick<State, Key> | State | null;

/**
 * The base class of screens, and of widgets that behave like one. A screen returns its body from `getView` and
 * describes its navigation bar in `navItems`:
 *
 *     export default class About extends Base<{ version: string }, { isOpen: boolean }> {
 *       override navItems = { title: { text: '关于' } };
 *       constructor(props: AboutProps) {
 *         super(props, { isOpen: false });
 *       }
 *       override getView() { … }
 *     }
 *
 * Without the prop `navigation`, the component is a widget and has no navigation bar.
 */
export class Base<Props = object, State = object> extends Component<Props & SceneProps, State & BaseState> {
  navItems?: NavItems;
  /** Hides the navigation bar and removes the space for it. */
  navBarHidden?: boolean;
  /** Hides the status bar, except on phones with a notch. */
  statusBarHidden?: boolean;
  /** The status bar style, applied each time the screen gets the focus. */
  statusBarStyle?: 'default' | 'light' | 'dark' | 'hide';
  /** Makes the screen only as high as its body, instead of as high as its parent. */
  isTabbar?: boolean;
  /** Never shows the screen's loading indicator. */
  hideLoadingOnReload?: boolean;

  onFocus?(): void;
  onBlur?(): void;
  /** Called for the back key. Returns true if the screen has handled it. */
  onBack?(): boolean | void;
  /** Called when the user taps the text button at the right of the navigation bar. */
  onRight?(): void;

  lang = Lang.getLang();
  navigator = new Navigator();
  isScene: boolean;
  unmounted = false;
  /** The height in points that the navigation bar leaves for the screen's body. */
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

  /** The slices and actions of the store that a connected screen has selected. */
  get slices(): Connected<Props, 'slices'> {
    return (this.props as any).slices ?? {};
  }
  get actions(): Connected<Props, 'actions'> {
    return (this.props as any).actions ?? {};
  }

  // ---------------------------------------------------------------- lifecycle

  /** `keepOrientationFree` lets the user rotate the screen, which is locked to portrait otherwise. */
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
    // A screen whose code is downloaded on demand is mounted too late for the focus event of its route.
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

  /**
   * Called for Android's back key and the browser's back button. Unless `onBack` handles the event, the navigation root
   * closes the overlay on top or the screen.
   */
  handleAndroidBackPressed = (): boolean => !this.unmounted && !Siblings.hasSiblings() && this.onBack?.() === true;

  /** Like the global `setTimeout`, but the timer is cancelled when the screen unmounts. */
  setTimeout(action: () => void, delay: number) {
    const timer = setTimeout(() => {
      this.timers.delete(timer);
      action();
    }, delay);
    this.timers.add(timer);
    return timer;
  }

  // ---------------------------------------------------------------- state

  /**
   * Does nothing after the screen has unmounted. With `isLoading: false`, the progress bar finishes before it
   * disappears.
   */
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

  /** If a load begins while the progress bar of the previous one still finishes, the new load gets its own bar. */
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

  // ---------------------------------------------------------------- rendering

  /** Returns the screen's body. Each screen overrides this method. */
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
