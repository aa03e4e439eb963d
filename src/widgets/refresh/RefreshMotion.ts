import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated } from 'react-native';

/** If the user pulls the list beyond this offset and releases it, the list refreshes. In points. */
const ARMED = -80;
/** The offset at which the indicator stays during a refresh, in points. */
const REFRESHING = -100;
/** The maximum duration of a refresh in milliseconds, in case its end is never reported. */
const LONGEST = 10000;

/**
 * Controls the animation of a pull to refresh: the indicator follows the finger, stays visible during the refresh, and
 * then moves back.
 */
export class RefreshMotion {
  /** How far the list is pulled beyond its top, in points. Negative, like the scroll position of such a list. */
  readonly offset = new Animated.Value(0);
  /** The rotation of the indicator's ring from 0 to 1, which repeats during a refresh. */
  readonly turn = new Animated.Value(0);
  /** The scale of the indicator's ring. During the Spring Festival, the ring shrinks to make space for a banner. */
  readonly size = new Animated.Value(1);
  readonly isFestival = isFestival(new Date());

  isAtTop = true;
  isRefreshing = false;

  private pulled = 0;
  /** True from the release of the list until the indicator has moved back. Further pulls are ignored meanwhile. */
  private isBusy = false;
  private limit?: ReturnType<typeof setTimeout>;
  private watchers = new Set<() => void>();

  private onRefresh = () => {};

  /** Sets the callback that refreshes the list, and returns a function that stops the animation. */
  start(onRefresh: () => void) {
    this.onRefresh = onRefresh;
    return this.stop;
  }

  /** Notifies `watcher` when `isAtTop` or `isRefreshing` changes. */
  subscribe = (watcher: () => void) => {
    this.watchers.add(watcher);
    return () => void this.watchers.delete(watcher);
  };

  private set(change: Partial<Pick<RefreshMotion, 'isAtTop' | 'isRefreshing'>>) {
    Object.assign(this, change);
    for (const watcher of this.watchers) watcher();
  }

  /**
   * Must be called with each new scroll position of the list. The position is negative when the list is pulled beyond
   * its top.
   */
  follow = (offset: number) => {
    const isAtTop = offset <= 0;
    if (isAtTop !== this.isAtTop) this.set({ isAtTop });
    const pulled = Math.min(offset, 0);
    if (this.isBusy || pulled === this.pulled) return;
    this.pulled = pulled;
    this.offset.setValue(pulled);
  };

  /** Must be called when the user releases the list. */
  release = () => {
    if (this.isBusy || this.pulled === 0) return;
    const isArmed = this.pulled < ARMED;
    this.pulled = 0;
    if (!isArmed) {
      run(this.offset, 0, 200).start();
      return;
    }
    this.isBusy = true;
    this.set({ isRefreshing: true });
    run(this.offset, REFRESHING, 200).start();
    Animated.loop(run(this.turn, 1, 500)).start();
    if (this.isFestival) run(this.size, 0, 300).start();
    this.limit = setTimeout(this.finish, LONGEST);
    this.onRefresh();
  };

  finish = () => {
    if (!this.isRefreshing) return;
    clearTimeout(this.limit);
    this.set({ isRefreshing: false });
    this.turn.stopAnimation();
    this.turn.setValue(0);
    run(this.offset, 0, 400).start(() => {
      this.isBusy = false;
      this.size.setValue(1);
    });
  };

  private stop = () => {
    clearTimeout(this.limit);
    this.turn.stopAnimation();
  };
}

function run(value: Animated.Value, toValue: number, duration: number) {
  return Animated.timing(value, { toValue, duration, useNativeDriver: true });
}

const festival = { start: new Date(2021, 0, 20), end: new Date(2021, 1, 20) };

/**
 * Returns whether the date is in the weeks around the Spring Festival, in which lists show a festive banner while they
 * refresh.
 */
const isFestival = (time: Date) => time > festival.start && time < festival.end;

/**
 * Returns the pull-to-refresh animation of a list. When a refresh ends, the event bus notifies all lists, because one
 * request can load the rows of several lists.
 */
export function useRefreshMotion(isRefreshing: boolean, onRefresh?: () => void): RefreshMotion {
  const [motion] = useState(() => new RefreshMotion());
  const refresh = useEffectEvent(() => onRefresh?.());
  useEffect(() => motion.start(() => refresh()), [motion]);

  const seen = useRef(false);
  useEffect(() => {
    if (isRefreshing === seen.current) return;
    seen.current = isRefreshing;
    EventEmitter.emit('refreshable-view-event', 'refreshing-status', isRefreshing);
  }, [isRefreshing]);

  useEffect(() => {
    const hear = (name: 'refreshing-status', value: unknown) => value === false && motion.finish();
    EventEmitter.addListener('refreshable-view-event', hear);
    return () => EventEmitter.removeListener('refreshable-view-event', hear);
  }, [motion]);
  return motion;
}
