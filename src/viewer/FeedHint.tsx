/*
 * Shows a box of tips over the feed two seconds after the screen comes into focus, unless it was
 * shown before. The stored mark is checked only when the timer fires, and the button closes the
 * box by destroying the overlay.
 */
import { StyleSheet, View } from 'react-native';

import { useFocus } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Config } from '@/services/Config';
import { Siblings } from '@/services/Siblings';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

const lines = [
  '左滑可快速进入用户主页。',
  '图片类型单击可进入纯净模式，再单击一次可退出。进入纯净模式可左右滑动查看多图。',
  '视频类型长按可进入纯净模式，再长按一次可退出。',
];

const FeedHint = () => (
  <View style={styles.layer}>
    <View style={styles.box}>
      <Text style={styles.title}>温馨提示</Text>
      {lines.map((line) => (
        <Text key={line} style={styles.line}>
          ➻ {line}
        </Text>
      ))}
      <Touchable style={styles.button} onPress={() => Siblings.destroy()}>
        <Text style={styles.buttonText}>我知道了</Text>
      </Touchable>
    </View>
  </View>
);

/** Milliseconds until the hint appears. */
const DELAY = 2000;

/** Shows a hint about the gestures of the video feed, once per device. */
export function useFeedHint() {
  useFocus(() => {
    // Clearing the timer can't stop a callback that is already waiting for the stored mark. This
    // flag keeps it from showing the hint on a screen the user has left.
    let isInFront = true;
    const timer = setTimeout(async () => {
      // If the mark can't be read, the hint counts as seen and stays away.
      const hasSeen = await Config.getItem('full-screen-hint').catch(() => true);
      // The hint would close any overlay that the user has opened meanwhile, so it waits for the next visit.
      if (hasSeen || !isInFront || Siblings.hasSiblings()) return;
      // The time serves as the mark, as any truthy value would. If saving fails, the hint still
      // appears now and may come again on a later visit.
      void Config.setItem('full-screen-hint', Date.now()).catch(() => undefined);
      Siblings.show(<FeedHint />);
    }, DELAY);
    return () => {
      isInFront = false;
      clearTimeout(timer);
    };
  });
}

const styles = StyleSheet.create({
  layer: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#00000080' },
  box: { width: 300, padding: 20, borderRadius: 12, backgroundColor: Theme.backgroundLight },
  title: { marginBottom: 14, textAlign: 'center', fontSize: 17, fontWeight: 'bold', color: Theme.common.fontColor },
  line: { marginBottom: 10, fontSize: 14, lineHeight: 21, color: '#ffffffc0' },
  button: {
    height: 42,
    marginTop: 8,
    borderRadius: 21,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.goldenYellow,
  },
  buttonText: { fontSize: 15, color: Theme.editor.button.fontColor },
});
