/** Checks whether there is a new version of the app, and tells the user how to install it. */
import { compareVersions } from 'compare-versions';

import { ask } from '@/models/ask';
import { alerts } from '@/platform/alerts';
import { links } from '@/platform/links';
import { nativeTools } from '@/platform/nativeTools';
import { Constants } from '@/services/Constants';
import { API } from '@/services/endpoints';
import { VersionUpdate } from '@/services/VersionUpdate';

/** "shop" for a new version in the app store, "bundle" for a new JavaScript bundle, "none" if the app is up to date. */
export type VersionNews = 'shop' | 'bundle' | 'none';

/** Looks for a new version, and starts to download a new JavaScript bundle. Rejects if the service can't be reached. */
export async function findNews(): Promise<VersionNews> {
  if (VersionUpdate.hasDownloadBundle) return 'bundle';
  if (VersionUpdate.hasNewMainVersion) return 'shop';
  const data = { version: Constants.app_version, bundleVersion: Constants.bundle_version, platform: 'android' };
  const { android: newest } = await ask(API.checkVersion, data);
  if (!newest) return 'none';
  if (newest.version && compareVersions(Constants.app_version, newest.version) < 0) return 'shop';
  if (!nativeTools.startsFetchedScript) return 'none';
  if (!newest.bundleVersion || Number(Constants.bundle_version) >= Number(newest.bundleVersion)) return 'none';
  void VersionUpdate.updateBundle(newest);
  return 'bundle';
}

export function hintOf(news?: VersionNews): string {
  if (!news) return '';
  return news === 'none' ? '您的版本是最新的' : '发现新版本';
}

export function tellNews(news: VersionNews): void {
  if (news === 'none') return alerts.show('您目前的版本是最新的');
  if (news === 'shop') {
    const open = () => void links.open(`market://details?id=${Constants.deviceInfo.bundleId}`).catch(() => undefined);
    return alerts.show('发现新版本', '需要到应用商店更新版本，是否现在更新？', [
      { text: '取消' },
      { text: '去应用商店', onPress: open },
    ]);
  }
  if (VersionUpdate.hasDownloadBundle) return alerts.show('新版本已经下载', '请重启App以便升级到最新版');
  if (VersionUpdate.isDownloading()) return alerts.show('新版本正在下载中', '请稍候，下载完成之后重启App可以完成更新');
  alerts.show('新版本没有下载成功', '请检查网络，稍后再打开这个页面重试');
}
