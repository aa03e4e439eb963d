import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { ShareTarget } from '@/platform/contracts';
import { sharing } from '@/platform/sharing';
import { toast } from '@/services/tools/feedback';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import moments from '~assets/images/share_moments.png';
import qq from '~assets/images/share_qq.png';
import wechat from '~assets/images/share_wechat.png';
import weibo from '~assets/images/share_weibo.png';

import { messageFor, type ShareRecord } from './shareMessage';
import { useMissingApps } from './useMissingApps';

interface Target {
  name: ShareTarget;
  picture: ImageSourcePropType;
  caption: string;
  /** The app that must be installed for this share target to be shown. */
  app?: 'wechat' | 'qq';
}

const targets: Target[] = [
  { name: 'wechat', picture: wechat, caption: '微信', app: 'wechat' },
  { name: 'circle', picture: moments, caption: '朋友圈', app: 'wechat' },
  { name: 'weibo', picture: weibo, caption: '微博' },
  { name: 'qq', picture: qq, caption: 'QQ', app: 'qq' },
];

/**
 * Shares a record. Only sharing to WeChat Moments (朋友圈) shows a toast with the result, because the other apps show the
 * result themselves.
 */
async function share(target: ShareTarget, record: ShareRecord) {
  if (record.type !== 'news' && !record.image) return;
  try {
    const isSent = await sharing.send(target, await messageFor(target, record));
    if (isSent && target === 'circle') setTimeout(() => toast('分享已完成'), 1000);
  } catch {
    if (target === 'circle') toast('分享失败了');
  }
}

/** The row of apps to which the record can be shared. A non-empty `platforms` limits the row to those apps. */
export function ShareRow({ record, platforms }: { record: ShareRecord; platforms?: ShareTarget[] }) {
  return <AppRow platforms={platforms} onPress={(target) => void share(target, record)} />;
}

interface Props {
  platforms?: ShareTarget[];
  onPress: (target: ShareTarget) => void;
}

/** The row of apps to which the user can share something. Apps that aren't installed are left out. */
export function AppRow({ platforms = [], onPress }: Props) {
  const missing = useMissingApps();
  const isOffered = ({ name, app }: Target) =>
    (platforms.length === 0 || platforms.includes(name)) && !(app && missing.includes(app));
  return (
    <View style={[styles.row, { width: Screen.width }]}>
      {targets.filter(isOffered).map(({ name, picture, caption }) => (
        <Touchable key={name} style={styles.target} onPress={() => onPress(name)}>
          <Image source={picture} style={styles.picture} />
          <Text style={styles.caption}>{caption}</Text>
        </Touchable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-around', paddingHorizontal: 20 },
  target: { alignItems: 'center' },
  picture: { width: 56, height: 56 },
  caption: { marginTop: 10, fontSize: 12, lineHeight: 17, color: Colors.grey },
});
