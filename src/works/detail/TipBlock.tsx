import { Image, Platform, StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import { useLoad } from '@/kit/useLoad';
import { originalOf } from '@/models/originals';
import { Works } from '@/models/Works';
import { fetchPart } from '@/services/fetchPart';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { UserAvatar } from '@/widgets/UserAvatar';
import coin from '~assets/images/money.png';

/** Tips are hidden on iOS, where Apple only allows payments through its own in-app purchases. */
const canTip = () => Platform.OS !== 'ios' && User.enableTips;

/** The button to tip the author of a work (打赏), and the avatars of users who have done so. */
export function TipBlock({ works }: { works: WorksRecord }) {
  const { id, user } = works;
  // Tips for a repost would go to the wrong user. Some servers allow them all the same.
  const allowTip = works.allowTip && originalOf(works) === works;
  const { value, reload } = useLoad(async () => (allowTip ? new Works(works).getTipUsers() : undefined), id);
  useAppEvent('works-tip', (worksId) => worksId === id && allowTip && reload());
  if (!user || !allowTip || !canTip()) return null;

  const givers = value?.tipUsers ?? [];
  const tip = async () => (await fetchPart(() => import('@/payments/TipIndex')))?.showTip({ user, works });
  return (
    <View style={styles.block}>
      <UserAvatar user={user} width={48} style={styles.avatar} />
      <Text style={styles.username}>{user.username}</Text>
      <Touchable style={styles.button} onPress={tip}>
        <Image source={coin} style={styles.coin} />
        <Text style={styles.buttonText}>打赏作者</Text>
      </Touchable>
      <View style={styles.thanks}>
        {givers.length > 0 && <Text style={styles.count}>—— {givers.length}人打赏 ——</Text>}
        <View style={styles.givers}>
          {givers.map((giver) => (
            <UserAvatar key={giver.user_id} user={giver} width={24} hideVIcon style={styles.giver} />
          ))}
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { alignItems: 'center', marginBottom: 8, paddingTop: 20, backgroundColor: Theme.worksItem.background },
  avatar: { paddingLeft: 0 },
  username: { marginTop: 8, fontSize: 14, color: Theme.worksItem.fontColor },
  button: {
    height: 36,
    flexDirection: 'row',
    alignItems: 'center',
    marginTop: 14,
    paddingHorizontal: 18,
    borderRadius: 18,
    backgroundColor: Colors.goldenYellow,
  },
  coin: { width: 18, height: 18, marginRight: 6 },
  buttonText: { fontSize: 14, color: Theme.editor.button.fontColor },
  // Reserves space for a row of avatars, so that the content below doesn't move when they have loaded.
  thanks: { minHeight: 87, alignItems: 'center', paddingVertical: 12 },
  count: { fontSize: 12, color: Colors.grey },
  givers: { width: 250, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', marginTop: 6 },
  giver: { margin: 3 },
});
