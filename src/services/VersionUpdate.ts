/**
 * Checks for updates: a newer version in the app store, or a newer JavaScript bundle, which the app downloads itself
 * and runs from the next start on.
 */
import { compareVersions } from 'compare-versions';

import { alerts } from '@/platform/alerts';
import type { AlertButton } from '@/platform/contracts';
import { links } from '@/platform/links';
import { nativeTools } from '@/platform/nativeTools';
import { system } from '@/platform/system';

import type { BundleArchive } from './bundleFiles';
import { Constants } from './Constants';
import { API } from './endpoints';
import { Post } from './Post';
import { Settings } from './Settings';

/** `url` is the address of the bundle's archive. Without an `md5` it is a web page to open instead. */
export interface VersionEntry extends BundleArchive {
  /** The newest version in the app store. */
  version: string;
  /** The newest JavaScript bundle: digits, which are compared as a number. */
  bundleVersion?: string | number;
  description?: string;
  /** If true, the update is installed without any question or message. */
  silent?: boolean;
  /** If true, the user can't postpone the update. */
  required?: boolean;
  /** If true, the update isn't noted in the app's local settings. */
  force?: boolean;
}

function showNewVersion(text: string, buttons: AlertButton[]) {
  alerts.show('发现新版本', text, buttons);
}

let running: Promise<void> | null = null;

export const VersionUpdate = {
  /** Whether the app store has a newer version of the app. */
  hasNewMainVersion: false,
  /** Whether a new bundle has been installed and will run from the next start on. */
  hasDownloadBundle: false,

  /** Whether a bundle is being downloaded and installed. */
  isDownloading: () => running !== null,

  /**
   * Asks the service for newer versions. Must not be called before the app version is known, which is after the user
   * has accepted the privacy policy.
   */
  checkVersion(): void {
    const data = { version: Constants.app_version, bundleVersion: Constants.bundle_version, platform: system.os };
    Post.post({ url: API.checkVersion, data, alertOnError: false })
      .then((reply) => offer(reply[system.os]))
      .catch(() => {});
  },

  /** Downloads and installs a bundle. While an update is running, further calls return its promise. */
  updateBundle(entry: VersionEntry): Promise<void> {
    running ??= update(entry).finally(() => {
      running = null;
    });
    return running;
  },

  updateVersion({ url = '' }: VersionEntry): void {
    showNewVersion('需要到应用商店更新版本，是否现在更新？', [
      { text: '取消' },
      { text: '去应用商店', onPress: () => links.open(url) },
    ]);
  },

  updatePackage({ url = '' }: VersionEntry): void {
    links.open(url);
  },
};

async function offer(entry?: VersionEntry) {
  if (!entry) return;
  if (compareVersions(Constants.app_version, entry.version) < 0) {
    VersionUpdate.hasNewMainVersion = true;
    VersionUpdate.updateVersion(entry);
    return;
  }
  if (!nativeTools.startsFetchedScript) return;
  if (!entry.bundleVersion || Number(Constants.bundle_version) >= Number(entry.bundleVersion)) return;
  if (!entry.force) await Settings.setItem('new_version', { ...entry, time: Date.now() }).catch(() => undefined);
  if (!entry.url) return;

  const install = () => (entry.md5 ? VersionUpdate.updateBundle(entry) : VersionUpdate.updatePackage(entry));
  if (entry.silent) {
    if (entry.md5) install();
    return;
  }
  const now = { text: '立即升级', onPress: install };
  showNewVersion(entry.description ?? '', entry.required ? [now] : [{ text: '取消' }, now]);
}

async function update(entry: VersionEntry) {
  const tell = (text: string) => {
    if (!entry.silent) alerts.show('提示信息', text);
  };
  const { installBundle, RejectedBundle } = await import('./bundleFiles');
  try {
    await installBundle(entry);
    VersionUpdate.hasDownloadBundle = true;
    tell('新版本已经下载，请重新启动App');
  } catch (failure) {
    tell(failure instanceof RejectedBundle ? '文件校验失败，请重新下载' : '升级文件下载失败，请重新下载');
  }
}
