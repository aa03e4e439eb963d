/**
 * Which users the signed-in user follows, from the latest responses. Views read it with `useFollowed`; views connected
 * to the store read it again when the `user` slice changes.
 */
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

import { lateSignal } from './lateSignal';
import { SharedRecords } from './SharedRecords';

const { updateFollowUser } = StoreActions.userActions;
const signal = lateSignal((followUserId) => AppStore.dispatch(updateFollowUser({ followUserId })));

export const follows = new SharedRecords<boolean>();

export const followCache = {
  /** Returns whether the signed-in user follows this user, or undefined if it isn't known. */
  get: follows.get,

  /**
   * Stores whether a user is followed. `delay` is how long to wait before connected views are notified, in
   * milliseconds.
   */
  set({ user_id: userId }: { user_id?: number }, followed: boolean, delay?: number): void {
    if (!userId || follows.get(userId) === followed) return;
    follows.set(userId, followed);
    signal(userId, delay || undefined);
  },

  clear(): void {
    const known = follows.ids();
    if (known.length === 0) return;
    for (const userId of known) follows.set(userId, undefined);
    signal(0);
  },

  signal,
};
