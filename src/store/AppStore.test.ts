/*
 * Tests the slices through the one shared `AppStore`. Nothing resets it, so each test starts from
 * the state that the earlier ones left, and their order matters. The global `User` is replaced by
 * a mock with just `saveToken`, which shows when a record leaves the store.
 */
import { StoreActions } from './actions';
import { AppStore } from './AppStore';

const { userActions, worksActions, elementActions, followActions } = StoreActions;
const record = { user_id: 7, username: '清和', avatar: '', token: 'secret' };

const saveToken = jest.fn();
beforeEach(() => {
  // `mockReset` also removes the return value that a test has set. `saveToken` then returns
  // undefined, which counts as accepted; the rejection is tested with `false`.
  saveToken.mockReset();
  globalThis.User = { saveToken } as any;
});

test('the user slice changes when the user signs in, changes the record and signs out', () => {
  const user = () => AppStore.getState().user;
  // Holds only for an untouched store, so this has to run before any other user action.
  expect(user()).toEqual({ user: { user: { userid: 0, token: null }, isLogin: false }, followUserId: 0 });

  AppStore.dispatch(userActions.setUser({ user: record, isLogin: true }));
  AppStore.dispatch(userActions.updateFollowUser({ followUserId: 9 }));
  expect(user()).toEqual({ user: record, isLogin: true, followUserId: 9 });
  // `setUser` only fills the slice, while `saveUser` below also passes the record to the global
  // `User`.
  expect(saveToken).not.toHaveBeenCalled();

  AppStore.dispatch(userActions.saveUser({ user: { ...record, username: '新名' } }));
  expect(saveToken).toHaveBeenCalledWith({ ...record, username: '新名' });
  expect(user()).toMatchObject({ user: { username: '新名' }, isLogin: undefined, followUserId: 9 });

  AppStore.dispatch(userActions.logout());
  // The followed user's id is kept apart from the record, so signing out leaves it at 9.
  expect(user()).toEqual({ user: { userid: 0, token: null }, isLogin: false, followUserId: 9 });
});

test('a record that the global User rejects is not stored in the slice', () => {
  const before = AppStore.getState();
  saveToken.mockReturnValue(false);
  AppStore.dispatch(userActions.saveUser({ user: record }));
  // `toBe` compares identity: a rejected record must not even produce a new state object.
  expect(AppStore.getState()).toBe(before);
});

test('an update replaces only its own slice, even with the same value', () => {
  AppStore.dispatch(worksActions.updateWorks({ worksId: 3 }));
  const before = AppStore.getState();
  AppStore.dispatch(worksActions.updateWorks({ worksId: 3 }));
  const after = AppStore.getState();
  expect(after.works).toEqual({ worksId: 3 });
  // The value is still 3, but the slice is a new object. Slices that the action doesn't concern
  // keep their identity, as does the whole state after an unknown action.
  expect(after.works).not.toBe(before.works);
  expect(after.text).toBe(before.text);

  AppStore.dispatch({ type: 'nobody knows this' });
  expect(AppStore.getState()).toBe(after);
});

test('elements are copied, and follows are stored by user', () => {
  const elements = { B5: { text: '一' } };
  AppStore.dispatch(elementActions.setElement({ elements }));
  // The text lies one level down, so a shallow copy of `elements` would let this change reach the
  // store.
  elements.B5.text = '二';
  expect(AppStore.getState().element.elements).toEqual({ B5: { text: '一' } });

  AppStore.dispatch(followActions.setFollow({ user: { user_id: 42 }, followed: true }));
  AppStore.dispatch(followActions.setFollow({ user: { user_id: 43 }, followed: false }));
  // The key is "user" followed by the id. The second follow is added beside the first and doesn't
  // replace it.
  expect(AppStore.getState().follow).toEqual({ user42: { followed: true }, user43: { followed: false } });
});

test('an action can be a function', () => {
  // The second argument is a function that returns the current state. It reads the 3 left by an
  // earlier test, hence the 4.
  AppStore.dispatch((dispatch, state) => dispatch(worksActions.updateWorks({ worksId: state().works.worksId + 1 })));
  expect(AppStore.getState().works.worksId).toBe(4);
});
