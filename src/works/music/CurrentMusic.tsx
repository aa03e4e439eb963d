import { Image, StyleSheet, View } from 'react-native';

import type { Media } from '@/api/music';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import musicIcon from '~assets/images/music_icon.png';

/** The bar at the bottom of the music library that shows which music is in use. */
export function CurrentMusic({ music, onCancel }: { music: Media; onCancel: () => void }) {
  return (
    <View style={styles.bar}>
      <Image source={musicIcon} style={styles.icon} />
      <Text numberOfLines={1} style={styles.title}>{`使用中：${music.title}`}</Text>
      <Touchable style={styles.button} onPress={onCancel}>
        <Text style={styles.buttonText}>取消使用</Text>
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: Screen.isIPhoneX ? 90 : 70,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 15,
    paddingBottom: Screen.isIPhoneX ? 20 : 0,
    backgroundColor: Theme.worksItem.musicBackground,
  },
  icon: { width: 24, height: 24 },
  title: { flex: 1, marginHorizontal: 10, fontSize: 15, color: Theme.common.fontColor },
  button: { paddingVertical: 10, paddingLeft: 10 },
  buttonText: { fontSize: 14, color: Colors.goldenYellow },
});
