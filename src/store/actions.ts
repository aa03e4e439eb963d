/** The action creators of the store, in groups. Each copies the fields of its payload into the action. */
import type { LoginRecord, PhotoCounts, UserRecord } from '@/api/people';

import type { PhotoEditorSlice, StoreAction } from './AppStore';

const creator =
  <Payload extends object>(type: string) =>
  (payload: Payload): StoreAction => ({ type, ...payload });

const plain = (type: string) => (): StoreAction => ({ type });

export const StoreActions = {
  userActions: {
    setUser: creator<{ user: LoginRecord; isLogin?: boolean }>('setUser'),
    /** Updates the signed-in user's record, and stores it for the next start of the app. */
    saveUser: creator<{ user: LoginRecord; isLogin?: boolean }>('saveUser'),
    /** Only clears the `user` slice. To sign the user out, call `logout` of the global `User`. */
    logout: plain('logout'),
    checkLogin: plain('checkLogin'),
    updateFollowUser: creator<{ followUserId: number }>('updateFollowUser'),
  },
  messageActions: {
    setMessage: creator<{ message: Record<string, unknown> }>('setMessage'),
  },
  elementActions: {
    setElement: creator<{ elements: Record<string, unknown> }>('setElement'),
    removeElement: creator<{ elements: Record<string, unknown> }>('removeElement'),
  },
  photoActions: {
    setCounts: creator<{ counts: PhotoCounts }>('setCounts'),
  },
  followActions: {
    setFollow: creator<{ user: Pick<UserRecord, 'user_id'>; followed: boolean }>('setFollow'),
  },
  textActions: {
    setFontScale: creator<{ fontScale: number }>('setFontScale'),
  },
  worksActions: {
    updateWorks: creator<{ worksId: number }>('updateWorks'),
  },
  peActions: {
    selectedComponents: creator<Pick<PhotoEditorSlice, 'selectedComponents'>>('selectedComponents'),
    updateTemplateHistory: creator<Pick<PhotoEditorSlice, 'templateHistory'>>('updateTemplateHistory'),
  },
};

export type ActionGroups = typeof StoreActions;
export type GroupName = keyof ActionGroups;
