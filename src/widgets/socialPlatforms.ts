import type { ImageSourcePropType } from 'react-native';

import type { SocialAccount } from '@/api/people';
import douyin from '~assets/images/icon_douyin.png';
import kuaishou from '~assets/images/icon_ks.png';
import weibo from '~assets/images/icon_weibo.png';
import wechat from '~assets/images/icon_weixin.png';
import xiaohongshu from '~assets/images/icon_xhs.png';

interface Platform {
  word: string;
  icon: ImageSourcePropType;
  /** Whether this platform has searchable ids or numbers in addition to display names. */
  hasNumber: boolean;
}

/** The social platforms that users can add to their profile, in the order in which screens show them. */
export const platforms: Record<SocialAccount['type'], Platform> = {
  wechat: { word: '微信', icon: wechat, hasNumber: true },
  tiktok: { word: '抖音', icon: douyin, hasNumber: true },
  sina: { word: '微博', icon: weibo, hasNumber: false },
  kwai: { word: '快手', icon: kuaishou, hasNumber: true },
  xiaohongshu: { word: '小红书', icon: xiaohongshu, hasNumber: true },
};

export const platformTypes = Object.keys(platforms) as SocialAccount['type'][];

/**
 * Returns a user's accounts on other platforms for profile pages and cards. If there are several for one platform, the
 * last one with a name counts.
 */
export function namedAccounts(list: SocialAccount[] = []) {
  return platformTypes.flatMap((type) => {
    const account = list.findLast((entry) => entry.type === type && entry.account);
    if (!account) return [];
    const { word, icon, hasNumber } = platforms[type];
    return { ...account, icon, line: hasNumber && account.digital_id ? `${word}号: ${account.digital_id}` : '' };
  });
}
