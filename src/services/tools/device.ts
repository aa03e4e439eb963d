import { UIManager } from 'react-native';

import { links } from '@/platform/links';
import { nativeTools } from '@/platform/nativeTools';
import { statusBar } from '@/platform/statusBar';
import { system } from '@/platform/system';
import { Theme } from '@/theme/Theme';

const isAndroid = () => system.os === 'android';

const appSchemes: Record<string, string> = { qq: 'mqq://', wechat: 'weixin://', weibo: 'sinaweibo://' };

/**
 * Native functions of the device. If the device lacks a function, the call does nothing, or rejects if the caller needs
 * a result.
 */
export const deviceTools = {
  isDebug: () => nativeTools.isDebug === 'true',

  exitApp: () => nativeTools.exitApp?.(),

  isInstalled: (name: string): Promise<boolean> => links.canOpen(appSchemes[name] ?? ''),

  openApp: (a: unknown, b?: unknown, c?: unknown) => nativeTools.openApp?.(a, b, c),

  installApk: (path: string) => nativeTools.installApk?.(path),

  getVideoThumbnail: (a: unknown, b?: unknown, c?: unknown, d?: unknown) => nativeTools.getVideoThumbnail?.(a, b, c, d),

  /** Shows the status bar. With a dark theme, the styles are inverted: "light" gives dark content. */
  setStatusBarStyle(style: string): void {
    statusBar.setHidden(false);
    let isLight = style === 'light' || style === 'light-content';
    if (Theme.statusBar === 'dark') isLight = !isLight;
    const content = isLight ? 'light-content' : 'dark-content';
    if (isAndroid()) nativeTools.changeStatusBarStyle?.(content);
    else statusBar.setStyle(content);
  },

  async isStatusBarHidden(): Promise<true> {
    if ((await nativeTools.isStatusBarHidden?.()) === 'hidden') return true;
    throw false;
  },

  getIntentExtras: async () => nativeTools.getIntentExtras?.(),

  getNotificationExtras: () =>
    new Promise<unknown>((resolve, reject) => {
      const answer = (extras?: unknown) => (extras ? resolve(extras) : reject('No extras'));
      if (nativeTools.getNotificationExtras) nativeTools.getNotificationExtras(answer);
      else answer();
    }),

  async turnOnPushService(): Promise<void> {
    if (isAndroid()) await nativeTools.turnOnPushService?.();
  },

  async turnOffPushService(): Promise<void> {
    if (isAndroid()) await nativeTools.turnOffPushService?.();
  },

  getPushServiceDeviceId: () =>
    new Promise<string>((resolve, reject) => {
      const answer = (id?: string | void) => (id ? resolve(id) : reject('error'));
      // iOS passes the device's id for push notifications to the callback, Android returns it in a promise.
      const promise = nativeTools.getPushServiceDeviceId?.(answer);
      if (isAndroid()) Promise.resolve(promise).then(answer, () => answer());
      else if (!nativeTools.getPushServiceDeviceId) answer();
    }),

  startAPNS: () => nativeTools.startAPNS?.(),

  async saveToCameraRoll(path: string): Promise<unknown> {
    if (!nativeTools.saveToCameraRoll) throw 'no function';
    return nativeTools.saveToCameraRoll(path);
  },

  getMimeType: async (_value?: unknown) => ({ mimeType: null }),

  showDevMenu: () => nativeTools.showDevMenu?.(),

  /** Returns a URL through which other apps can read the file. */
  async getFileUri(path: string): Promise<{ uri: string }> {
    if (!nativeTools.getFileUri) throw '当前版本不支持该操作';
    return { uri: await nativeTools.getFileUri(path.replace('file://', '')) };
  },

  removeImageContentUri: (address: string) => nativeTools.removeImageContentUri?.(address),

  /** Returns the configuration of a native view, or undefined if this build has no such view. */
  getViewManagerConfig: (name: string) => UIManager.getViewManagerConfig?.(name),

  requestAudioFocus: (take: boolean) => nativeTools.requestAudioFocus?.(take),

  getUserInterfaceStyle: async () => nativeTools.getUserInterfaceStyle?.() ?? 'light',

  /** Returns the app store from which the app was installed. */
  async getChannel(): Promise<string> {
    if (!isAndroid()) return 'ios';
    try {
      return (await nativeTools.getAppMetaData?.('UMENG_CHANNEL')) ?? 'android';
    } catch {
      return 'android';
    }
  },

  /** Starts the native SDKs that must wait until the user has accepted the privacy policy. */
  onPrivacyAccept(): void {
    nativeTools.onPrivacyAccept?.();
    globalThis.privacyAccepted = true;
  },
};
