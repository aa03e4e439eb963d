import type { ImageSourcePropType } from 'react-native';

import type { SocialAccount } from '@/models/records';
import kwai from '~assets/images/social_kwai.png';
import sina from '~assets/images/social_sina.png';
import tiktok from '~assets/images/social_tiktok.png';
import wechat from '~assets/images/social_wechat.png';
import xiaohongshu from '~assets/images/social_xiaohongshu.png';

interface Place {
  type: NonNullable<SocialAccount['type']>;
  icon: ImageSourcePropType;
  /** Stands before the account's number there; absent where accounts have none. */
  number?: string;
}

const places: Place[] = [
  { type: 'wechat', icon: wechat, number: '微信号' },
  { type: 'tiktok', icon: tiktok, number: '抖音号' },
  { type: 'sina', icon: sina },
  { type: 'kwai', icon: kwai, number: '快手号' },
  { type: 'xiaohongshu', icon: xiaohongshu, number: '小红书号' },
];

/** A person's accounts on other apps as pages and cards show them: of each app the last one that has a name. */
export function namedAccounts(list: SocialAccount[] = []) {
  return places.flatMap(({ type, icon, number }) => {
    const account = list.findLast((entry) => entry.type === type && entry.account);
    if (!account) return [];
    return { ...account, type, icon, line: number && account.digital_id ? `${number}: ${account.digital_id}` : '' };
  });
}
