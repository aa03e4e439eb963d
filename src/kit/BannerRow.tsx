import { StyleSheet, View } from 'react-native';

import { avatarCopy } from '@/platform/pictureCopies';
import { RetriedImage } from '@/platform/RetriedImage';
import type { Banner } from '@/services/toasts';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { Icons } from './Icons';
import { Text } from './Text';
import { Touchable } from './Touchable';

/** The banner at the top of the screen that announces a chat message or a notice. */
export function BannerRow({ avatar, title, line, onPress }: Banner) {
  return (
    <View style={[styles.row, { width: Screen.width, minHeight: Screen.navBarHeight }]}>
      {avatar && (
        <Touchable accessible={false} onPress={onPress}>
          <RetriedImage source={{ uri: avatarCopy(avatar) }} style={styles.avatar} />
        </Touchable>
      )}
      <Touchable style={styles.texts} onPress={onPress}>
        <Text style={styles.title} numberOfLines={1}>
          {title}
        </Text>
        <Text style={styles.line} numberOfLines={1}>
          {line}
        </Text>
      </Touchable>
      <Icons.Ionicons name="ios-close-circle-outline" size={22} color={Theme.common.fontColorLight} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingTop: Screen.statusBarHeight,
    paddingBottom: 3,
    paddingHorizontal: 14,
    backgroundColor: Theme.searchBox.background,
  },
  avatar: { width: 30, height: 30, borderRadius: 15 },
  texts: { flex: 1 },
  title: { fontSize: 14, fontWeight: 'bold', color: Theme.common.fontColor },
  line: { fontSize: 12, color: Theme.common.fontColor, opacity: 0.75 },
});
