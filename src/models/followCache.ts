/**
 * Whom the signed-in user follows, as last seen anywhere in the app. Views read it again when the store's
 * `user` slice says so.
 */
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

import { lateSignal } from './lateSignal';

const { updateFollowUser } = StoreActions.userActions;
const signal = lateSignal((followUserId) => AppStore.dispatch(updateFollowUser({ followUserId })));

/** By user id as text: an id out of a link is one, too. */
const follows = new Map<string, boolean>();

export const followCache = {
  /** Undefined for a user of whom nothing is known. */
  get: (userId: number | string) => follows.get(String(userId)),

  /** `delay` in milliseconds until views hear of it. */
  set({ user_id: userId }: { user_id?: number }, followed: boolean, delay?: number): void {
    if (!userId || followCache.get(userId) === followed) return;
    follows.set(String(userId), followed);
    signal(userId, delay || undefined);
  },

  clear(): void {
    if (follows.size === 0) return;
    follows.clear();
    signal(0);
  },

  signal,
};
