import { ScrollView, StyleSheet, View } from 'react-native';

import type { TalkPeriod } from '@/api/talks';
import { BasePage } from '@/kit/BasePage';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { avatarCopy } from '@/platform/pictureCopies';
import { RetriedImage } from '@/platform/RetriedImage';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { showUser } from '@/widgets/UserAvatar';

interface Props {
  item: TalkPeriod;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    vellumoraStory: Props;
  }
}

/** The story behind the picture of a week, and its photographer. */
export default function VellumoraStory({ item }: Partial<Props>) {
  if (!item) return <BasePage />;
  const { inside_images_url, image_user: photographer, images_name, images_introduce, topic_maker } = item;
  return (
    <BasePage navItems={{ title: { text: '图片故事' } }}>
      <ScrollView style={styles.page} showsVerticalScrollIndicator={false}>
        <RetriedImage source={{ uri: inside_images_url }} style={styles.picture} />
        {photographer?.avatar ? (
          <Touchable style={styles.photographer} onPress={() => showUser(photographer)}>
            <RetriedImage source={{ uri: avatarCopy(photographer.avatar) }} style={styles.avatar} />
            <Text style={styles.name} numberOfLines={1}>
              {photographer.username}
            </Text>
            <Text style={styles.tag}>摄影人</Text>
          </Touchable>
        ) : null}
        <View style={styles.words}>
          <Text style={styles.text}>图片名称：{images_name}</Text>
          <Text style={[styles.text, styles.label]}>图片介绍：</Text>
          <Text style={styles.story}>{images_introduce}</Text>
          {topic_maker ? <Text style={[styles.text, styles.source]}>图片来源：{topic_maker}</Text> : null}
        </View>
      </ScrollView>
    </BasePage>
  );
}

const { fontColor } = Theme.common;

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.backgroundLight },
  picture: { width: Screen.width, height: 0.7 * Screen.width },
  photographer: { alignSelf: 'center', alignItems: 'center', marginTop: 36, marginBottom: 28 },
  avatar: { width: 48, height: 48, borderRadius: 24 },
  name: { maxWidth: 250, marginVertical: 8, fontSize: 14, color: fontColor },
  tag: {
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 3,
    overflow: 'hidden',
    fontSize: 12,
    color: '#191a1d',
    backgroundColor: Colors.goldenYellow,
  },
  words: { margin: 16 },
  text: { fontSize: 14, color: fontColor },
  label: { marginTop: 12 },
  story: { marginTop: 4, fontSize: 14, lineHeight: 24, textAlign: 'justify', color: fontColor },
  source: { marginTop: 24, textAlign: 'right' },
});
