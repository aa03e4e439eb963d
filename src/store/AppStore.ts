/**
 * The central store. Apart from the signed-in user's record, its slices contain ids, counters and flags: the slice
 * `works` has the id of the work that has changed in the cache, and the views that show it read the cache again. The
 * store isn't saved between runs of the app.
 */
import { applyMiddleware, combineReducers, createStore, type Middleware, type Reducer } from 'redux';
import { thunk, type ThunkDispatch } from 'redux-thunk';

import type { LoginRecord, PhotoCounts } from '@/api/people';

/** An action consists of its type and the fields of its payload. */
export interface StoreAction {
  type: string;
  [field: string]: any;
}

export interface UserSlice {
  user: LoginRecord | { userid: number; token: null } | { user: { userid: number; token: null }; isLogin: boolean };
  /** Whether a user is signed in. Undefined after `saveUser`; the global `User` always knows. */
  isLogin?: boolean;
  /** The id of the user who was followed or unfollowed last. */
  followUserId: number;
}

export interface PhotoEditorSlice {
  selectedComponents: Record<string, unknown>;
  templateHistory: { histories: number; currentIndex: number };
}

const signedOut = { userid: 0, token: null };

const copy = <T>(value: T): T => JSON.parse(JSON.stringify(value));

type Updates<Slice> = Record<string, (action: StoreAction) => Partial<Slice>>;

/** Creates a slice from its initial value and from functions that return the changed fields, by action type. */
const slice =
  <Slice extends object>(initial: Slice, updates: Updates<Slice>): Reducer<Slice, StoreAction> =>
  (current = initial, action) => {
    const update = updates[action.type];
    return update ? { ...current, ...update(action) } : current;
  };

const setUser = ({ user, isLogin }: StoreAction) => ({ user, isLogin });
const clearUser = () => ({ user: signedOut, isLogin: false });
const setElements = ({ elements }: StoreAction) => ({ elements: copy(elements) });

const slices = {
  user: slice<UserSlice>(
    { user: { user: signedOut, isLogin: false }, followUserId: 0 },
    {
      setUser,
      saveUser: setUser,
      logout: clearUser,
      checkLogin: clearUser,
      updateFollowUser: ({ followUserId }) => ({ followUserId }),
    },
  ),
  message: slice<{ message: Record<string, unknown> }>({ message: {} }, { setMessage: ({ message }) => ({ message }) }),
  element: slice<{ elements: Record<string, unknown>; defaultElements: Record<string, { specialType?: string }> }>(
    {
      elements: {},
      defaultElements: { B5: {}, B4: {}, B1: {}, C2: { specialType: 'logo' }, C1: { specialType: 'qr' } },
    },
    { setElement: setElements, removeElement: setElements },
  ),
  photo: slice<{ counts: PhotoCounts }>(
    { counts: { views: 10, usable: 3 } },
    { setCounts: ({ counts }) => ({ counts: copy(counts) }) },
  ),
  follow: slice<Record<`user${number}`, { followed: boolean }>>(
    {},
    { setFollow: ({ user, followed }) => ({ [`user${user.user_id}`]: { followed } }) },
  ),
  text: slice({ fontScale: 0 }, { setFontScale: ({ fontScale }) => ({ fontScale }) }),
  works: slice({ worksId: 0 }, { updateWorks: ({ worksId }) => ({ worksId }) }),
  pe: slice<PhotoEditorSlice>(
    { selectedComponents: {}, templateHistory: { histories: 1, currentIndex: 1 } },
    {
      selectedComponents: ({ selectedComponents }) => ({ selectedComponents }),
      updateTemplateHistory: ({ templateHistory }) => ({ templateHistory }),
    },
  ),
};

/**
 * "saveUser" first stores the login record. The global `User` rejects the record of somebody who has signed out
 * meanwhile, and then the slice doesn't change either.
 */
const saveLoginRecord: Middleware = () => (next) => (action) => {
  const { type, user } = action as StoreAction;
  const refused = type === 'saveUser' && globalThis.User?.saveToken(user) === false;
  return refused ? action : next(action);
};

const reducer = combineReducers(slices);

export type StoreState = ReturnType<typeof reducer>;
export type SliceName = keyof StoreState;

export const AppStore = createStore(
  reducer,
  applyMiddleware<ThunkDispatch<StoreState, undefined, StoreAction>>(thunk, saveLoginRecord),
);
