/** The projects that Xcode and Gradle get to build, with what the app and its packages ask for in them. */
import { spawnSync } from 'node:child_process';
import { copyFileSync, mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

const root = join(__dirname, '..');
const mended: { fault: string; file: string; shows: RegExp }[] = jest.requireActual('../scripts/phones/mends');
const folder = mkdtempSync(join(tmpdir(), 'quillet-native-'));
const read = (file: string) => readFileSync(join(folder, file), 'utf8');
const all = (text: string, pattern: RegExp) => Array.from(text.matchAll(pattern), ([, found]) => found);

/** Makes the projects, or brings those that are there up to date with other settings. */
function prepare(settings: string, ...options: string[]) {
  const env = { ...process.env, CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', QUILLET_SETTINGS: settings };
  const expo = [join(root, 'node_modules/expo/bin/cli'), 'prebuild', '--no-install', ...options];
  const { status, stderr } = spawnSync(process.execPath, expo, { cwd: folder, env, encoding: 'utf8' });
  if (status !== 0) throw new Error(stderr);
}

beforeAll(() => {
  for (const file of ['app.json', 'app.config.js', 'package.json']) copyFileSync(join(root, file), join(folder, file));
  for (const name of ['assets', 'node_modules', 'scripts'])
    symlinkSync(join(root, name), join(folder, name), 'junction');
  prepare('');
});
afterAll(() => rmSync(folder, { recursive: true, force: true }));

/** Whether these are installed is asked where something is shared. */
const otherApps = ['mqq', 'weixin', 'sinaweibo'];

it('asks on Android for what the app needs and for nothing else', () => {
  const manifest = read('android/app/src/main/AndroidManifest.xml');
  const permissions = all(manifest, /<uses-permission android:name="android\.permission\.(\w+)"(?![^>]*"remove")/g);
  expect(permissions.sort()).toEqual([
    'ACCESS_COARSE_LOCATION',
    'ACCESS_FINE_LOCATION',
    'CAMERA',
    'INTERNET',
    'READ_CONTACTS',
    'READ_EXTERNAL_STORAGE',
    'READ_MEDIA_IMAGES',
    'READ_MEDIA_VIDEO',
    'READ_MEDIA_VISUAL_USER_SELECTED',
    'VIBRATE',
    'WRITE_EXTERNAL_STORAGE',
  ]);
  const [queries, application] = manifest.split('</queries>');
  expect(all(queries, /android:scheme="(\w+)"/g)).toEqual(expect.arrayContaining([...otherApps, 'tel', 'mailto']));
  expect(all(application, /android:scheme="(\w+)"/g)).toContain('quillet');
});

it('has no package tell Google on Android how it is used', () => {
  const manifest = read('android/app/src/main/AndroidManifest.xml');
  expect(manifest).toMatch(/<service android:name="[\w.]+\.TransportBackendDiscovery" tools:node="remove"\/>/);
});

it('keeps its screens on Android when somebody wants larger letters or another language', () => {
  const [, changes] = /android:configChanges="(.*?)"/.exec(read('android/app/src/main/AndroidManifest.xml'))!;
  expect(changes.split('|')).toEqual(
    expect.arrayContaining(['uiMode', 'screenSize', 'fontScale', 'density', 'locale']),
  );
});

it('says on iOS in Chinese what the app needs things for', () => {
  const info = read('ios/Quillet/Info.plist');
  const reasons = Array.from(info.matchAll(/<key>NS(\w+)UsageDescription<\/key>\s*<string>(.*)<\/string>/g));
  expect(reasons.map(([, need]) => need).sort()).toEqual([
    'Camera',
    'Contacts',
    'LocationWhenInUse',
    'Microphone',
    // Nobody is asked for it. Apple refuses apps that name it without a reason, and the location package does.
    'Motion',
    'PhotoLibrary',
    'PhotoLibraryAdd',
  ]);
  for (const [, , reason] of reasons) expect(reason).toMatch(/^用于\p{Script=Han}/u);

  const listOf = (key: string) =>
    all(info.split(`<key>${key}</key>`)[1].split('</array>')[0], /<string>(.*)<\/string>/g);
  expect(listOf('LSApplicationQueriesSchemes')).toEqual(otherApps);
  expect(listOf('CFBundleURLSchemes')).toContain('quillet');
});

it.each(mended)('mends only what its package still gets wrong: $fault', ({ file, shows }) => {
  expect(readFileSync(join(root, 'node_modules', file), 'utf8')).toMatch(shows);
});

it('opens its window in a scene on iOS, and tells packages that ask for it in the old way', () => {
  expect(read('ios/Quillet/Info.plist')).toContain('<string>EXExpoAppSceneDelegate</string>');
  const start = read('ios/Quillet/AppDelegate.swift').split('didFinishLaunchingWithOptions')[1];
  expect(start).not.toContain('UIWindow(');
  expect(start).toContain('#selector(getter: UIApplication.appWindow)');
});

it('asks a chosen picture on iOS whether it is a Live Photo only where somebody wants those', () => {
  const source = read('node_modules/expo-image-picker/ios/MediaHandler.swift');
  const [condition] = /if .*PHLivePhoto\.self.*/.exec(source)!;
  expect(condition.indexOf('.livePhotos')).toBeLessThan(condition.indexOf('PHLivePhoto'));
});

it('never deletes what is stored on Android, nor closes the store while something is written', () => {
  const folder =
    'node_modules/@react-native-async-storage/async-storage/android/src/main/java/com/reactnativecommunity';
  const bodyOf = (file: string, method: string) =>
    read(`${folder}/asyncstorage/${file}.java`).split(`${method}() {`)[1].split('\n  }')[0];
  expect(bodyOf('ReactDatabaseSupplier', 'boolean ensureDatabase')).not.toMatch(/deleteDatabase|throw last/);
  expect(bodyOf('AsyncStorageModule', 'void invalidate')).not.toContain('closeDatabase');
});

it('has drafts come along to a new iPhone', () => {
  expect(read('ios/Quillet/Info.plist')).toMatch(/<key>RCTAsyncStorageExcludeFromBackup<\/key>\s*<false\/>/);
});

it('lets an app that is built again for another service reach it on Android, and changes nothing else', () => {
  const sources = ['MainActivity', 'MainApplication'].map((name) => `java/app/quillet/${name}.kt`);
  const inApp = ['AndroidManifest.xml', 'res/values/styles.xml', ...sources];
  const files = ['android/gradle.properties', ...inApp.map((file) => `android/app/src/main/${file}`)];
  const before = files.map(read);
  const settings = join(folder, 'settings.json');
  writeFileSync(settings, JSON.stringify({ apiHost: 'http://192.168.1.20:8686' }));
  prepare(settings, '--platform', 'android', '--no-clean');
  expect(read('android/app/src/main/res/xml/network_security_config.xml')).toContain('<domain>192.168.1.20</domain>');
  const named = ' android:networkSecurityConfig="@xml/network_security_config"';
  expect(files.map((file) => read(file).replace(named, ''))).toEqual(before);
});
