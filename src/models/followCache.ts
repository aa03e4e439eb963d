/**
 * Which users the signed-in user follows, from the latest responses. Views read it with `useFollowed`; views connected
 * to the store read it again when the `user` slice changes.
 */
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

import { lateSignal } from './lateSignal';
import { ownChanges } from './ownChanges';
import { SharedRecords } from './SharedRecords';

const { updateFollowUser } = StoreActions.userActions;
const signal = lateSignal((followUserId) => AppStore.dispatch(updateFollowUser({ followUserId })));

export const follows = new SharedRecords<boolean>();

export const followCache = {
  /** Returns whether the signed-in user follows this user, or undefined if it isn't known. */
  get: follows.get,

  /**
   * Stores whether a user is followed, as a response says. `delay` is how long to wait before connected views are
   * notified, in milliseconds.
   */
  set({ user_id: userId }: { user_id?: number }, followed: boolean, delay?: number): void {
    const isFollowed = ownChanges.get(`follow ${userId}`) ?? followed;
    if (!userId || follows.get(userId) === isFollowed) return;
    follows.set(userId, isFollowed);
    signal(userId, delay || undefined);
  },

  /** Stores that the signed-in user has just followed or unfollowed a user. */
  change(userId: number, followed: boolean): void {
    ownChanges.note(`follow ${userId}`, followed);
    followCache.set({ user_id: userId }, followed);
  },

  clear(): void {
    ownChanges.clear();
    const known = follows.ids();
    if (known.length === 0) return;
    for (const userId of known) follows.set(userId, undefined);
    signal(0);
  },

  signal,
};
