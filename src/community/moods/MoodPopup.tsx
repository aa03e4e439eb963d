import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { ask } from '@/models/ask';
import { PlainImage } from '@/platform/PlainImage';
import { API } from '@/services/endpoints';
import type { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';

import { moodIcon, paper, writing } from './look';
import { MoodAvatar } from './MoodAvatar';
import { MoodButtons } from './MoodButtons';
import { authorName, showAuthor, showMood, takeMood, useMood } from './moods';

/** A mood that was caught in its flight: the whole of it, over everything else. */
export function MoodPopup({ id, navigator }: { id: number; navigator: Navigator }) {
  const mood = useMood(id);
  useEffect(() => {
    // What is known shows meanwhile, and stays when this fails.
    ask(API.moodWall.info, { id }).then(({ result }) => takeMood(result), () => undefined);
  }, [id]);
  if (!mood) return null;

  function leaveFor(open: typeof showMood) {
    Siblings.destroy();
    open(navigator, mood!);
  }
  return (
    <View style={styles.layer} pointerEvents="box-none">
      <View style={styles.card}>
        <View style={styles.header}>
          <Touchable style={styles.author} onPress={mood.is_anonymous ? undefined : () => leaveFor(showAuthor)}>
            <MoodAvatar of={mood} size={32} />
            <Text style={styles.name} numberOfLines={1}>
              {authorName(mood)}
            </Text>
            <PlainImage source={moodIcon(mood.current_mood)} style={styles.icon} />
          </Touchable>
          <Touchable aria-label="关闭" hitSlop={10} onPress={() => Siblings.destroy()}>
            <Icons.Ionicons name="md-close" size={26} color={writing} />
          </Touchable>
        </View>
        <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
          <Text selectable style={styles.text}>
            {mood.content}
          </Text>
        </ScrollView>
        <MoodButtons mood={mood} onComments={() => leaveFor(showMood)} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  card: { width: 300, paddingBottom: 20, borderRadius: 8, backgroundColor: paper },
  header: {
    height: 50,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 15,
    borderBottomWidth: 1,
    borderBottomColor: '#0000001a',
  },
  author: { flexDirection: 'row', alignItems: 'center' },
  name: { maxWidth: 140, marginHorizontal: 10, fontSize: 18, color: writing },
  icon: { width: 32, height: 32 },
  scroll: { minHeight: 120, maxHeight: 316, marginBottom: 20 },
  content: { padding: 15 },
  text: { fontSize: 18, lineHeight: 25, textAlign: 'justify', color: writing },
});
