/*
 * Follows an update from the service's reply to the message shown or the bundle installed. Files,
 * alerts and links are mocks, but the signature check is real: a key pair is generated for the
 * run, its public half is supplied by the `deployment` mock, and its private half signs the test
 * archive. `check` goes through `checkVersion`, while the tests of the installation call
 * `updateBundle` directly and await it. The flags on `VersionUpdate` outlive a test, so they are
 * reset before each one.
 */
import { createHash, generateKeyPairSync, sign } from 'node:crypto';

import { waitFor } from '@testing-library/react-native';

import { alerts } from '@/platform/alerts';
import { files } from '@/platform/files';
import { links } from '@/platform/links';
import { nativeTools } from '@/platform/nativeTools';

import { Constants } from './Constants';
import { Post } from './Post';
import { Settings } from './Settings';
import { VersionUpdate, type VersionEntry } from './VersionUpdate';

const mockMaker = generateKeyPairSync('ed25519');

jest.mock('@/platform/alerts', () => ({ alerts: { show: jest.fn() } }));
jest.mock('@/platform/links', () => ({ links: { open: jest.fn() } }));
jest.mock('@/platform/nativeTools', () => ({ nativeTools: { startsFetchedScript: true } }));
// `setItem` must return a promise, because `offer` chains a `catch` to its result.
jest.mock('./Settings', () => ({ Settings: { setItem: jest.fn(async () => {}) } }));
jest.mock('./Post', () => ({ Post: { post: jest.fn() } }));
// Node's own Web Crypto computes the digest in place of the native module.
jest.mock('expo-crypto', () => ({
  CryptoDigestAlgorithm: { SHA256: 'SHA-256' },
  digest: (name: string, bytes: Uint8Array) => crypto.subtle.digest(name, bytes as BufferSource),
}));
jest.mock('@/platform/deployment', () => ({
  deployment: {
    // The key is read only inside `get`, because the factory can run before `mockMaker` has its
    // value. The last 32 bytes of an exported Ed25519 key are the raw public key.
    get: (name: string) =>
      name === 'bundlePublicKey'
        ? mockMaker.publicKey.export({ format: 'der', type: 'spki' }).subarray(-32).toString('base64')
        : '',
  },
}));
jest.mock('@/platform/files', () => ({
  files: {
    documentPath: '/documents',
    privatePath: '/private',
    makeFolder: jest.fn(),
    remove: jest.fn(),
    download: jest.fn(() => ({ done: Promise.resolve() })),
    md5: jest.fn(),
    readBase64: jest.fn(),
    unzip: jest.fn(),
    move: jest.fn(),
  },
}));

const archive = Buffer.from('a zip archive');
/**
 * The signature covers the SHA-256 digest of the archive, not the archive itself.
 */
const digest = createHash('sha256').update(archive).digest();
/**
 * `version` equals the installed one, so the app store isn't offered, and 3031 is one above the
 * current bundle. The MD5 hash is in capitals while the mocked file hash is 'a1b2', so the
 * comparison must ignore case.
 */
const bundle: VersionEntry = {
  version: '2.5.0',
  bundleVersion: '3031',
  url: 'https://x/bundle.zip',
  md5: 'A1B2',
  signature: sign(null, digest, mockMaker.privateKey).toString('base64'),
  bundle: 'main.bundle',
  description: '修复问题',
};

const notices = () => jest.mocked(alerts.show).mock.calls.map(([, text]) => text);
/**
 * Works only if the latest alert has buttons. The plain messages about success or failure have
 * none.
 */
const buttons = () => jest.mocked(alerts.show).mock.lastCall![2]!.map(({ text }) => text);
const press = (text: string) =>
  jest
    .mocked(alerts.show)
    .mock.lastCall![2]!.find((button) => button.text === text)!
    .onPress?.();

async function check(entry: VersionEntry, platform = 'ios') {
  jest.mocked(Post.post).mockResolvedValue({ [platform]: entry });
  VersionUpdate.checkVersion();
  // `checkVersion` returns nothing to await, so this pause lets the reply be handled.
  await new Promise((resolve) => setTimeout(resolve, 50));
}

beforeEach(() => {
  jest.clearAllMocks();
  jest.mocked(files.md5).mockResolvedValue('a1b2');
  jest.mocked(files.readBase64).mockResolvedValue(archive.toString('base64'));
  jest.mocked(files.move).mockResolvedValue();
  Object.assign(VersionUpdate, { hasNewMainVersion: false, hasDownloadBundle: false });
  // The version code 77 becomes part of the installed bundle's file name.
  Object.assign(Constants, { app_version: '2.5.0', deviceInfo: { ...Constants.deviceInfo, versionCode: '77' } });
});

test('offers the app store for a newer version, where 2.10 is newer than 2.5', async () => {
  // As text, '2.10.0' would sort before '2.5.0'. Compared by parts, 10 is greater than 5.
  await check({ ...bundle, version: '2.10.0' });
  expect(VersionUpdate.hasNewMainVersion).toBe(true);
  press('去应用商店');
  expect(links.open).toHaveBeenCalledWith(bundle.url);
  // The entry also has a newer bundle, but an app store update ends the check before bundles are
  // considered.
  expect(files.download).not.toHaveBeenCalled();
});

test('offers neither the current bundle nor updates for another platform', async () => {
  // An equal number isn't newer, so `offer` returns before it notes anything in the settings.
  await check({ ...bundle, bundleVersion: 3030 });
  await check(bundle, 'android');
  expect(notices()).toEqual([]);
  expect(Settings.setItem).not.toHaveBeenCalled();
});

test("offers no newer bundle on devices that can't run downloaded bundles", async () => {
  const tools = jest.replaceProperty(nativeTools, 'startsFetchedScript', undefined);
  await check(bundle);
  await check({ ...bundle, silent: true });
  expect(notices()).toEqual([]);
  expect(files.download).not.toHaveBeenCalled();
  // The app store check comes before the check for bundle support, so these devices still learn of
  // new versions.
  await check({ ...bundle, version: '2.10.0' });
  expect(buttons()).toContain('去应用商店');
  tools.restore();
});

test('the user can postpone an update unless it is required', async () => {
  await check(bundle);
  expect([notices(), buttons()]).toEqual([['修复问题'], ['取消', '立即升级']]);
  expect(Settings.setItem).toHaveBeenCalledWith('new_version', expect.objectContaining({ bundleVersion: '3031' }));
  // Without an MD5 hash, `url` is a web page, so the button opens it instead of downloading.
  await check({ ...bundle, required: true, md5: undefined });
  expect(buttons()).toEqual(['立即升级']);
  press('立即升级');
  expect(links.open).toHaveBeenCalledWith(bundle.url);
});

test('offers an update even if the disk is too full to note it', async () => {
  // `offer` catches this rejection and goes on to show the update.
  jest.mocked(Settings.setItem).mockRejectedValueOnce(new Error('disk full'));
  await check(bundle);
  expect(notices()).toEqual(['修复问题']);
});

test('a silent update installs a signed bundle without showing a message', async () => {
  await check({ ...bundle, silent: true });
  // The installation goes on after `check` returns, so the test polls for the flag.
  await waitFor(() => expect(VersionUpdate.hasDownloadBundle).toBe(true), { timeout: 5000 });
  // The bundle is unpacked into a temporary folder first and moved to its final name as the last
  // step.
  expect(files.move).toHaveBeenCalledWith('/private/cache/tmp/main.bundle', '/private/cache/77.main.bundle');
  expect(notices()).toEqual([]);
});

test('reports success only after the bundle has been moved into place', async () => {
  jest.mocked(files.move).mockRejectedValueOnce(new Error('disk full'));
  await VersionUpdate.updateBundle(bundle);
  // `updateBundle` resolves even after a failure, so only the flag and the message tell the
  // outcome.
  expect([VersionUpdate.hasDownloadBundle, notices()]).toEqual([false, ['升级文件下载失败，请重新下载']]);
  // The finished update has cleared `running`, so this call starts anew instead of returning the
  // old promise.
  await VersionUpdate.updateBundle(bundle);
  expect([VersionUpdate.hasDownloadBundle, notices()[1]]).toEqual([true, '新版本已经下载，请重新启动App']);
});

// Each row spoils one field of a valid entry. The third signature comes from the right key but
// covers other bytes.
test.each<[string, Partial<VersionEntry>]>([
  ['a different MD5 hash', { md5: 'ffff' }],
  ['no signature', { signature: undefined }],
  ['a signature of other data', { signature: sign(null, Buffer.from('x'), mockMaker.privateKey).toString('base64') }],
  ['a file name that leads out of the folder', { bundle: '../../main.bundle' }],
])('refuses an archive with %s', async (_name, change) => {
  await VersionUpdate.updateBundle({ ...bundle, ...change });
  expect(notices()).toEqual(['文件校验失败，请重新下载']);
  expect(files.unzip).not.toHaveBeenCalled();
  // Cleaning up after a refusal must not use the given file name, or it could remove files outside
  // the folder.
  expect(
    jest
      .mocked(files.remove)
      .mock.calls.flat()
      .filter((path) => path.includes('..')),
  ).toEqual([]);
});

test('starts only one download for two simultaneous updates', async () => {
  // The second call comes while the first is running and gets the same promise.
  await Promise.all([VersionUpdate.updateBundle(bundle), VersionUpdate.updateBundle(bundle)]);
  expect(files.download).toHaveBeenCalledTimes(1);
});
