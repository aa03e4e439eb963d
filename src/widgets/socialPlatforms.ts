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
  /** People are found there by a number or name of its own, beside the one that is shown. */
  hasNumber: boolean;
}

/** Where else people can be found, in the order of the screens. */
export const platforms: Record<SocialAccount['type'], Platform> = {
  wechat: { word: '微信', icon: wechat, hasNumber: true },
  tiktok: { word: '抖音', icon: douyin, hasNumber: true },
  sina: { word: '微博', icon: weibo, hasNumber: false },
  kwai: { word: '快手', icon: kuaishou, hasNumber: true },
  xiaohongshu: { word: '小红书', icon: xiaohongshu, hasNumber: true },
};

export const platformTypes = Object.keys(platforms) as SocialAccount['type'][];

/** A person's accounts on other apps as pages and cards show them: of each app the last one that has a name. */
export function namedAccounts(list: SocialAccount[] = []) {
  return platformTypes.flatMap((type) => {
    const account = list.findLast((entry) => entry.type === type && entry.account);
    if (!account) return [];
    const { word, icon, hasNumber } = platforms[type];
    return { ...account, icon, line: hasNumber && account.digital_id ? `${word}号: ${account.digital_id}` : '' };
  });
}
