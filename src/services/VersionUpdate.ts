/**
 * News of the app: a newer build from the phone's shop, or a newer script bundle, which the app fetches
 * by itself and which runs from the next start on.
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

/** `url` leads to the bundle's archive, or without an `md5` to a page to open. */
export interface VersionEntry extends BundleArchive {
  /** Newest version in the shop. */
  version: string;
  /** Newest script bundle: digits, compared as a number. */
  bundleVersion?: string | number;
  description?: string;
  /** Neither asks nor tells. */
  silent?: boolean;
  /** The question can't be put off. */
  required?: boolean;
  /** Not remembered on the phone. */
  force?: boolean;
}

function showNewVersion(text: string, buttons: AlertButton[]) {
  alerts.show('发现新版本', text, buttons);
}

let running: Promise<void> | null = null;

export const VersionUpdate = {
  /** The shop has a newer app. */
  hasNewMainVersion: false,
  /** A new bundle waits for the next start. */
  hasDownloadBundle: false,

  /** A bundle is on its way. */
  isDownloading: () => running !== null,

  /** Not to be called before the version is known, which is after the user's consent. */
  checkVersion(): void {
    const data = { version: Constants.app_version, bundleVersion: Constants.bundle_version, platform: system.os };
    Post.post({ url: API.checkVersion, data, alertOnError: false })
      .then((reply) => offer(reply[system.os]))
      .catch(() => {});
  },

  /** Only one runs at a time: a second call gets the first one's end. */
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
