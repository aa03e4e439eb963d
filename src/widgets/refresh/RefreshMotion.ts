import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated } from 'react-native';

/** Pulled farther than this, a release refreshes. */
const ARMED = -80;
/** Where the indicator stands while the refresh runs. */
const REFRESHING = -100;
/** A refresh whose end nobody reports is over after this time. */
const LONGEST = 10000;

/**
 * The course of a pull past a list's top: the indicator follows the finger, stays while the refresh
 * runs, and returns.
 */
export class RefreshMotion {
  /** Negative while pulled, as the offset of a list that scrolls past its top. */
  readonly offset = new Animated.Value(0);
  /** The ring's turn, from 0 to 1, over and over. */
  readonly turn = new Animated.Value(0);
  /** The ring's size. In festival weeks it makes room for the banner. */
  readonly size = new Animated.Value(1);
  readonly isFestival = isFestival(new Date());

  isAtTop = true;
  isRefreshing = false;

  private pulled = 0;
  /** From the release until the indicator is back, further pulls do nothing. */
  private isBusy = false;
  private limit?: ReturnType<typeof setTimeout>;
  private watchers = new Set<() => void>();

  private onRefresh = () => {};

  /** Answers how to stop it. */
  start(onRefresh: () => void) {
    this.onRefresh = onRefresh;
    return this.stop;
  }

  /** Tells of changes of `isAtTop` and `isRefreshing`. */
  subscribe = (watcher: () => void) => {
    this.watchers.add(watcher);
    return () => void this.watchers.delete(watcher);
  };

  private set(change: Partial<Pick<RefreshMotion, 'isAtTop' | 'isRefreshing'>>) {
    Object.assign(this, change);
    for (const watcher of this.watchers) watcher();
  }

  /** Takes where the list stands; a finger past the top gives an offset below 0. */
  follow = (offset: number) => {
    const isAtTop = offset <= 0;
    if (isAtTop !== this.isAtTop) this.set({ isAtTop });
    const pulled = Math.min(offset, 0);
    if (this.isBusy || pulled === this.pulled) return;
    this.pulled = pulled;
    this.offset.setValue(pulled);
  };

  /** The finger has left the list. */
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

/** The weeks round the Spring Festival in which lists refresh under its banner. */
const isFestival = (time: Date) => time > festival.start && time < festival.end;

/**
 * The motion of one list. Lists tell each other when a screen's refresh ends, so that whoever loads
 * rows for several of them stops them all.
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
