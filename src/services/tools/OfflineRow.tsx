/*
 * Draws the yellow row that tells the user the network is unavailable. It spans the screen's width
 * and holds no state.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Screen } from '@/theme/Screen';
import { Constants } from '../Constants';

const largestScale = 1.1;

export function OfflineRow() {
  // System scaling is off for the text, so the user's font scale is applied here, up to the limit:
  // with a `fontScale` of 1.3 and a `sizeScale` of 1, 13 * 1.1 = 14.3 gives 15.
  const fontSize = Math.ceil(13 * Math.min(fontScale, largestScale) * Screen.sizeScale);
  return (
    <View style={[styles.row, { width: Screen.width }]}>
      <Text allowFontScaling={false} style={styles.information}>
        ⓘ
      </Text>
      <Text allowFontScaling={false} style={[styles.text, { fontSize }]}>
        当前网络不可用，请检查你的网络设置
      </Text>
      <Text allowFontScaling={false} style={styles.close}>
        ✕
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 25 + Screen.statusBarHeight,
    paddingTop: Screen.statusBarHeight,
    backgroundColor: Constants.color.yellow,
  },
  information: { marginHorizontal: 10, fontSize: 18, color: '#000' },
  text: { color: '#555' },
  close: { position: 'absolute', right: 20, top: Screen.statusBarHeight + 3, fontSize: 18, color: '#555' },
});
