/**
 * Hooks with which views read shared records. A view re-renders only when its own record changes, so a row of a list
 * reads its work by id:
 *
 *     const works = useWorks(id);
 */
import { useSyncExternalStore } from 'react';

import type { LoginRecord } from '@/api/people';
import { AppStore } from '@/store/AppStore';

import { follows } from './followCache';
import { idOf } from './loginStore';
import { useShared } from './SharedRecords';
import { sharedWorks } from './worksCache';

/** Returns a work from the cache, or undefined if the work isn't in the cache or was deleted. */
export const useWorks = (id: number | string) => useShared(sharedWorks, id);

/** Whether the signed-in user follows this user. */
export const useFollowed = (userId: number) => useShared(follows, userId) === true;

function signedInUser(): LoginRecord | undefined {
  const { user } = AppStore.getState().user;
  return 'token' in user && user.token ? user : undefined;
}

/** The signed-in user's record; undefined if nobody is signed in. */
export const useUser = () => useSyncExternalStore(AppStore.subscribe, signedInUser);

/** The signed-in user's id, or 0, for views that need nothing else. */
export const useUserId = () => useSyncExternalStore(AppStore.subscribe, () => idOf(signedInUser() ?? {}));
