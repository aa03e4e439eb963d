/**
 * How views read what they share. Each hook draws its view again when that very record changes, and
 * at no other time, so a row of a list reads its own work by its id:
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

/** Undefined while the app doesn't know the work, and once it is deleted. */
export const useWorks = (id: number | string) => useShared(sharedWorks, id);

/** Whether the signed-in user follows this one. */
export const useFollowed = (userId: number) => useShared(follows, userId) === true;

function signedInUser(): LoginRecord | undefined {
  const { user } = AppStore.getState().user;
  return 'token' in user && user.token ? user : undefined;
}

/** The signed-in user's record; undefined while nobody is signed in. */
export const useUser = () => useSyncExternalStore(AppStore.subscribe, signedInUser);

/** For views that only ask who it is: 0 while nobody is signed in. */
export const useUserId = () => useSyncExternalStore(AppStore.subscribe, () => idOf(signedInUser() ?? {}));
