/*
 * Checks the consent flow by what it leaves behind: elements in `Siblings.siblings`, device values
 * in `Constants`, and calls to the mocked services. `Siblings` itself is real, but nothing here
 * renders its elements, so the tests answer the dialogue by calling the callbacks in its props.
 */
import { act, render } from '@testing-library/react-native';
import { createRef } from 'react';

import { Config } from '@/services/Config';
import { Constants } from '@/services/Constants';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';

import { PrivacyConsent, type PrivacyConsentHandle } from './PrivacyConsent';

jest.mock('@/services/Config', () => ({ Config: { getItem: jest.fn(), setItem: jest.fn(async () => undefined) } }));
jest.mock('@/services/Constants', () => ({ Constants: { app_version: '', deviceInfo: {}, wechatAppID: '' } }));
jest.mock('@/services/Tools', () => ({ Tools: { onPrivacyAccept: jest.fn(), exitApp: jest.fn() } }));
jest.mock('@/services/Permissions', () => ({ Permissions: { requestNotification: jest.fn(async () => 'granted') } }));
jest.mock('./ConsentDialogue', () => ({ ConsentDialogue: () => null }));
// `needsConsent` must be true, or the component would read the device information at once without
// looking at the stored consent.
jest.mock('@/platform/device', () => ({
  device: {
    needsConsent: true,
    describe: async () => ({ appVersion: '2.4.8', buildNumber: '9', bundleId: 'b', uniqueId: 'u', model: 'm' }),
    manufacturer: async () => 'maker',
  },
}));

const dialogue = () => Siblings.siblings.at(-1)?.element as any;

/**
 * The empty `act` lets the promises settle that the mount effect started, so the stored consent
 * has been read when this returns.
 */
async function open() {
  const consent = createRef<PrivacyConsentHandle>();
  render(<PrivacyConsent ref={consent} />);
  await act(async () => {});
  return consent.current!;
}

// `Siblings` and `Constants` are shared by all tests in the module. `clearAllMocks` forgets calls
// but keeps the mocks' implementations.
beforeEach(() => {
  jest.clearAllMocks();
  Siblings.destroy();
  Constants.app_version = '';
});

it.each([
  ['was never given', () => Promise.resolve(null)],
  ["can't be read", () => Promise.reject(new Error('The store is broken'))],
])('asks for consent when the stored consent %s, and reads no device information before', async (_case, read) => {
  jest.mocked(Config.getItem).mockImplementation(read);
  const consent = await open();
  expect(Siblings.siblings).toHaveLength(1);
  expect(Constants.app_version).toBe('');
  expect(Tools.onPrivacyAccept).not.toHaveBeenCalled();

  // Repeats what happens when the user reads a legal page: the dialogue is removed, and the next
  // focus brings it back.
  Siblings.destroy();
  consent.onFocus();
  expect(Siblings.siblings).toHaveLength(1);

  await act(async () => dialogue().props.onAccept());
  expect(Siblings.siblings).toHaveLength(0);
  // Thirteen digits are the current time in milliseconds.
  expect(Config.setItem).toHaveBeenCalledWith('privacy-popup2', expect.stringMatching(/^\d{13}$/));
  expect(Tools.onPrivacyAccept).toHaveBeenCalledTimes(1);
  expect(Constants).toMatchObject({
    app_version: '2.4.8',
    appVersionInt: 248,
    deviceInfo: { uniqueId: 'u', versionCode: '9', manufacturer: 'maker' },
  });
  // Once accepted, a further focus must not ask again.
  consent.onFocus();
  expect(Siblings.siblings).toHaveLength(0);
});

it('continues without a question if a consent is stored', async () => {
  jest.mocked(Config.getItem).mockResolvedValue('1700000000000');
  await open();
  expect(Siblings.siblings).toHaveLength(0);
  expect(Constants.app_version).toBe('2.4.8');
});
