/*
 * Tests how signature settings are loaded, merged, shown and kept apart by user, with JSON that is
 * written to and read from `Settings`. Each case signs in with a user id of its own, so that what
 * one case has stored doesn't reach the next. The last test also covers a guest, whose settings
 * stay with the open picture after the sign-in.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { createElement, type PropsWithChildren } from 'react';

import { User } from '@/models/User';
import { Settings } from '@/services/Settings';

import {
  BegunByGuest,
  changeWatermarkSettings,
  signatureOf,
  useWatermarkChange,
  useWatermarkSettings,
} from './settings';

const key = (id: number) => `watermark-v2-${id}`;
const signIn = (user_id: number, username: string) => {
  globalThis.User = Object.assign(new User({ user_id, username }), { isLogin: true });
};
const stored = async (id: number) => JSON.parse((await Settings.getItem(key(id)))!);
const shown = () => renderHook(useWatermarkSettings).result;

it('changes one setting and keeps the others, even before they have been loaded', async () => {
  signIn(7, '沈砚秋');
  await Settings.setItem(key(7), JSON.stringify({ enableWatermark: false, username: '砚秋', signature: '于江南' }));
  await changeWatermarkSettings({ watermarkType: 'Watermark3' });
  const settings = { enableWatermark: false, watermarkType: 'Watermark3', username: '砚秋', signature: '于江南' };
  expect(await stored(7)).toEqual(settings);
  expect(shown().current).toEqual(settings);
});

// `toString` is a property that every object inherits, so this row fails if `read` looks up styles
// without `Object.hasOwn`. The text `null` is valid JSON, but spreading it adds nothing to the
// defaults.
it.each([
  ['no stored settings', null],
  ['null', 'null'],
  ['invalid JSON', '{'],
  ['an unknown style', '{"watermarkType":"toString"}'],
])('uses the default settings for %s', async (_, text) => {
  // The length of the text gives each row its own user: 100, 104, 101 and 128.
  const id = 100 + (text ?? '').length;
  signIn(id, '李白');
  if (text) await Settings.setItem(key(id), text);
  const result = shown();
  await waitFor(() => expect(result.current).toMatchObject({ watermarkType: 'Watermark0' }));
  expect(signatureOf(result.current!)).toBe('李白');
});

it('updates all signatures immediately, and never shows those of another user', async () => {
  signIn(8, '杜甫');
  const result = shown();
  await waitFor(() => expect(result.current).toBeDefined());
  // `void` keeps `act` from waiting for the promise of the change, so the new name has to appear
  // without it.
  await act(async () => void changeWatermarkSettings({ username: '子美' }));
  expect(signatureOf(result.current!)).toBe('子美');
  signIn(9, '');
  const other = shown();
  await waitFor(() => expect(other.current).toBeDefined());
  // User 9 has neither a stored name nor a user name, so the placeholder is shown.
  expect(signatureOf(other.current!)).toBe('你的名字');
});

it("keeps a guest's signature on the open picture after the sign-in, and changes the account's only as the user does", async () => {
  globalThis.User = new User();
  await changeWatermarkSettings({ watermarkType: 'Watermark2', signature: '于江南' });
  signIn(10, '王维');
  // These differ from the guest's settings in style, name and second line, so a mix-up of the two
  // would show.
  const own = { enableWatermark: true, watermarkType: 'Watermark3', username: '摩诘', signature: '' };
  await Settings.setItem(key(10), JSON.stringify(own));

  const wrapper = ({ children }: PropsWithChildren) => createElement(BegunByGuest, { value: true }, children);
  const useBoth = () => ({ settings: useWatermarkSettings(), change: useWatermarkChange() });
  const { result } = renderHook(useBoth, { wrapper });
  await waitFor(() => expect(result.current.settings).toMatchObject({ watermarkType: 'Watermark2' }));
  // The guest left the name empty, so the first line is now the account's user name, while the
  // second line is still the guest's.
  expect(signatureOf(result.current.settings!)).toBe('王维\n于江南');

  await act(async () => result.current.change({ watermarkType: 'Watermark5' }));
  expect(result.current.settings).toMatchObject({ watermarkType: 'Watermark5', signature: '于江南' });
  // The account receives only the new style. Its empty `signature` stays, although the guest's
  // settings have a second line.
  await waitFor(async () => expect(await stored(10)).toEqual({ ...own, watermarkType: 'Watermark5' }));
});
