/**
 * Checks the generated Xcode and Gradle projects, with the permissions and settings that the app and its packages need.
 */
import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import {
  copyFileSync,
  cpSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

const root = join(__dirname, '..');
const mended: { fault: string; file: string; shows: RegExp; mends: { name: string }[] }[] =
  jest.requireActual('../scripts/phones/mends');
const folder = mkdtempSync(join(tmpdir(), 'quillet-native-'));
const read = (file: string) => readFileSync(join(folder, file), 'utf8');
const all = (text: string, pattern: RegExp) => Array.from(text.matchAll(pattern), ([, found]) => found);

/** Generates the native projects, or updates existing ones with other settings. */
function prepare(settings: string, ...options: string[]) {
  const env = { ...process.env, CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', QUILLET_SETTINGS: settings };
  const expo = [join(root, 'node_modules/expo/bin/cli'), 'prebuild', '--no-install', ...options];
  const { status, stderr } = spawnSync(process.execPath, expo, { cwd: folder, env, encoding: 'utf8' });
  if (status !== 0) throw new Error(stderr);
}

const projectFiles = ['app.json', 'app.config.js', 'package.json'];

beforeAll(() => {
  for (const file of projectFiles) copyFileSync(join(root, file), join(folder, file));
  for (const name of ['assets', 'node_modules', 'scripts'])
    symlinkSync(join(root, name), join(folder, name), 'junction');
  prepare('');
});
afterAll(() => rmSync(folder, { recursive: true, force: true }));

/** For tests of the Xcode project, which Expo doesn't generate on Windows. */
const itForXcode = process.platform === 'win32' ? it.skip : it;

/** The sharing sheet checks whether these apps are installed. */
const otherApps = ['mqq', 'weixin', 'sinaweibo'];

it('requests only the permissions on Android that the app needs', () => {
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

it('prevents packages on Android from sending usage data to Google', () => {
  const manifest = read('android/app/src/main/AndroidManifest.xml');
  expect(manifest).toMatch(/<service android:name="[\w.]+\.TransportBackendDiscovery" tools:node="remove"\/>/);
});

it('keeps the open screens on Android when the font size or the language changes', () => {
  const [, changes] = /android:configChanges="(.*?)"/.exec(read('android/app/src/main/AndroidManifest.xml'))!;
  expect(changes.split('|')).toEqual(
    expect.arrayContaining(['uiMode', 'screenSize', 'fontScale', 'density', 'locale']),
  );
});

itForXcode('explains each permission on iOS in Chinese', () => {
  const info = read('ios/Quillet/Info.plist');
  const reasons = Array.from(info.matchAll(/<key>NS(\w+)UsageDescription<\/key>\s*<string>(.*)<\/string>/g));
  expect(reasons.map(([, need]) => need).sort()).toEqual([
    'Camera',
    'Contacts',
    'LocationWhenInUse',
    'Microphone',
    // The app never requests this permission. But the location package contains a reference to it, and Apple rejects
    // such apps if they don't state a reason.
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

it.each(mended)('patches only bugs that the installed package still has: $fault', ({ file, shows }) => {
  expect(readFileSync(join(root, 'node_modules', file), 'utf8')).toMatch(shows);
});

it('patches packages whenever Expo reads the settings, also if several processes do so at the same time', async () => {
  const copy = join(folder, 'fresh packages');
  cpSync(join(root, 'scripts/phones'), join(copy, 'scripts/phones'), { recursive: true });
  for (const file of projectFiles) copyFileSync(join(root, file), join(copy, file));
  const java = join(copy, 'node_modules/react-native-view-shot/android/src/main/java/fr/greweb/reactnativeviewshot');
  mkdirSync(java, { recursive: true });
  writeFileSync(join(java, 'ViewShot.java'), '    bitmap.compress(format, 90, output);\n');
  for (const name of readdirSync(join(root, 'node_modules')))
    if (!/^\.|^react-native-view-shot$/.test(name))
      symlinkSync(join(root, 'node_modules', name), join(copy, 'node_modules', name), 'junction');

  const read = ['-e', "require('expo/config').getConfig('.')"];
  const processes = Array.from({ length: 4 }, () => spawn(process.execPath, read, { cwd: copy, stdio: 'inherit' }));
  expect(await Promise.all(processes.map((each) => once(each, 'exit')))).toEqual(Array(4).fill([0, null]));
  expect(readFileSync(join(java, 'ViewShot.java'), 'utf8').split('if (!bitmap.compress(')).toHaveLength(2);
  expect(readdirSync(java)).toEqual(['ViewShot.java']);
});

/** Returns the packages that are precompiled for this platform, and whose source is patched. */
const patchedBinaries = (platform: 'ios' | 'android') =>
  mended
    .filter(({ file, mends }) => file.includes(`/${platform}/`) && mends.some(({ name }) => name === 'patchSource'))
    .map(({ file }) => file.split(`/${platform}/`)[0])
    .filter((name) =>
      existsSync(join(root, 'node_modules', name, platform === 'ios' ? 'prebuilds' : 'local-maven-repo')),
    );

it.each(['ios', 'android'] as const)('compiles patched packages on %s, instead of using their binaries', (platform) => {
  const { buildFromSource } = JSON.parse(read('package.json')).expo.autolinking[platform];
  expect(buildFromSource).toEqual(expect.arrayContaining(patchedBinaries(platform)));
});

it('publishes videos from iPhones as the user has edited them, and in full quality', () => {
  const source = read('node_modules/expo-media-library/ios/next/objects/asset/UriExtractor.swift');
  expect(source).toMatch(/options\.version = \.current\s+options\.deliveryMode = \.highQualityFormat/);
});

it('lets only one thread create the listener of react-native-screens on Android', () => {
  const source = read('node_modules/react-native-screens/android/src/main/cpp/NativeProxy.cpp');
  expect(source).toMatch(/lock\(coordinatorsMutex_\);\s+if \(!screenRemovalListener_\)/);
});

itForXcode('opens its window in a scene on iOS, and provides it to packages that use the old API', () => {
  expect(read('ios/Quillet/Info.plist')).toContain('<string>EXExpoAppSceneDelegate</string>');
  const start = read('ios/Quillet/AppDelegate.swift').split('didFinishLaunchingWithOptions')[1];
  expect(start).not.toContain('UIWindow(');
  expect(start).toContain('#selector(getter: UIApplication.appWindow)');
});

it('checks on iOS whether a chosen picture is a Live Photo only if Live Photos are requested', () => {
  const source = read('node_modules/expo-image-picker/ios/MediaHandler.swift');
  const [condition] = /if .*PHLivePhoto\.self.*/.exec(source)!;
  expect(condition.indexOf('.livePhotos')).toBeLessThan(condition.indexOf('PHLivePhoto'));
});

it('never deletes the local storage on Android, nor closes it during a write', () => {
  const folder =
    'node_modules/@react-native-async-storage/async-storage/android/src/main/java/com/reactnativecommunity';
  const bodyOf = (file: string, method: string) =>
    read(`${folder}/asyncstorage/${file}.java`).split(`${method}() {`)[1].split('\n  }')[0];
  expect(bodyOf('ReactDatabaseSupplier', 'boolean ensureDatabase')).not.toMatch(/deleteDatabase|throw last/);
  expect(bodyOf('AsyncStorageModule', 'void invalidate')).not.toContain('closeDatabase');
});

itForXcode('includes drafts in the backup of an iPhone', () => {
  expect(read('ios/Quillet/Info.plist')).toMatch(/<key>RCTAsyncStorageExcludeFromBackup<\/key>\s*<false\/>/);
});

it('allows the host of another service in a rebuilt Android app, and changes nothing else', () => {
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
