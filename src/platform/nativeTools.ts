import { Appearance, BackHandler, Platform, StatusBar, type StatusBarStyle } from 'react-native';

import type { NativeTools } from './contracts';
import { recordedTools } from './recordedTools';
import { system } from './system';

/** The largest height of Android's status bar on a display without a notch, in points. */
const plainStatusBarHeight = 28;
const grantReadPermission = 1;

// expo-intent-launcher and `content:` addresses only exist on Android, so their packages are imported when one of these
// functions is called.
async function contentUri(address: string) {
  const { getContentUriAsync } = await import('expo-file-system/legacy');
  return getContentUriAsync(address);
}

async function openApp(packageName: unknown) {
  const { openApplication } = await import('expo-intent-launcher');
  openApplication(String(packageName));
}

async function installApk(path: string) {
  const { startActivityAsync } = await import('expo-intent-launcher');
  await startActivityAsync('android.intent.action.VIEW', {
    data: await contentUri(path),
    type: 'application/vnd.android.package-archive',
    flags: grantReadPermission,
  });
}

const androidTools: Partial<NativeTools> = {
  isNotch: system.androidStatusBarHeight > plainStatusBarHeight,
  changeStatusBarStyle: (style) => StatusBar.setBarStyle(style as StatusBarStyle),
  exitApp: () => BackHandler.exitApp(),
  openApp,
  installApk,
  getFileUri: (path) => contentUri(`file://${path}`),
};

export const nativeTools: NativeTools = {
  isDebug: String(__DEV__),
  ...recordedTools,
  saveToCameraRoll: async (path) => (await import('./album')).album.save(path),
  getUserInterfaceStyle: async () => Appearance.getColorScheme() ?? 'light',
  ...(Platform.OS === 'android' && androidTools),
};
