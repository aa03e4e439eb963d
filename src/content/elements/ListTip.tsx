import { Image, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Config } from '@/services/Config';
import { Siblings } from '@/services/Siblings';
import { Theme } from '@/theme/Theme';
import { SwipingHand } from '@/widgets/SwipingHand';
import arrow from '~assets/images/swipe_arrow.png';

const key = 'elements-list-first2';

/** Shows a hint that the user can swipe through the elements, only once after the app was installed. */
export async function showListTip(): Promise<void> {
  // If local storage can't be read, the hint stays hidden. Otherwise it might appear every time.
  if (await Config.getItem(key).catch(() => 'unknown')) return;
  await Config.setItem(key, 'true').catch(() => undefined);
  Siblings.show(<ListTip />);
}

const ListTip = () => (
  <View style={styles.veil}>
    <SwipingHand style={styles.hand} />
    <Image source={arrow} style={styles.arrow} />
    <Text style={styles.text}>每组组件可以向右滑动查看更多内容</Text>
    <Touchable style={styles.button} onPress={() => Siblings.destroy()}>
      <Text style={styles.buttonText}>朕知道了</Text>
    </Touchable>
  </View>
);

const styles = StyleSheet.create({
  veil: { ...StyleSheet.absoluteFill, paddingTop: 180, backgroundColor: 'rgba(0, 0, 0, 0.6)' },
  hand: { width: 60, height: 60 },
  arrow: { alignSelf: 'center', width: 160, height: 20, marginTop: 12 },
  text: { marginTop: 24, fontSize: 16, fontWeight: 'bold', textAlign: 'center', color: Theme.common.fontColor },
  button: {
    alignSelf: 'center',
    marginTop: 24,
    paddingHorizontal: 24,
    paddingVertical: 10,
    borderWidth: 1,
    borderColor: '#fff',
    borderRadius: 4,
  },
  buttonText: { fontSize: 14, color: Theme.common.fontColor },
});
