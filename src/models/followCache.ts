/**
 * Whom the signed-in user follows, as last seen anywhere in the app. Views read it with `useFollowed`;
 * connected ones read it again when the store's `user` slice says so.
 */
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

import { lateSignal } from './lateSignal';
import { SharedRecords } from './SharedRecords';

const { updateFollowUser } = StoreActions.userActions;
const signal = lateSignal((followUserId) => AppStore.dispatch(updateFollowUser({ followUserId })));

export const follows = new SharedRecords<boolean>();

export const followCache = {
  /** Undefined for a user of whom nothing is known. */
  get: follows.get,

  /** `delay` in milliseconds until connected views hear of it. */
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
