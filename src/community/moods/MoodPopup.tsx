import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { ask } from '@/models/ask';
import { PlainImage } from '@/platform/PlainImage';
import { API } from '@/services/endpoints';
import type { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';

import { moodIcon, writing } from './look';
import { MoodAvatar } from './MoodAvatar';
import { MoodButtons } from './MoodButtons';
import { authorName, showAuthor, showMood, takeMood, useMood } from './moods';
import { MoodWindow } from './MoodWindow';

/** A pop-up with the full text of a mood, which opens when the user taps a flying mood. */
export function MoodPopup({ id, navigator }: { id: number; navigator: Navigator }) {
  const mood = useMood(id);
  useEffect(() => {
    // The cached mood is visible during the request, and stays if the request fails.
    ask(API.moodWall.info, { id }).then(
      ({ result }) => takeMood(result),
      () => undefined,
    );
  }, [id]);
  if (!mood) return null;

  function leaveFor(open: typeof showMood) {
    Siblings.destroy();
    open(navigator, mood!);
  }
  const header = (
    <Touchable style={styles.author} onPress={mood.is_anonymous ? undefined : () => leaveFor(showAuthor)}>
      <MoodAvatar of={mood} size={32} />
      <Text style={styles.name} numberOfLines={1}>
        {authorName(mood)}
      </Text>
      <PlainImage source={moodIcon(mood.current_mood)} style={styles.icon} />
    </Touchable>
  );
  return (
    <MoodWindow width={300} header={header}>
      <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
        <Text selectable style={styles.text}>
          {mood.content}
        </Text>
      </ScrollView>
      <View style={styles.foot}>
        <MoodButtons mood={mood} onComments={() => leaveFor(showMood)} />
      </View>
    </MoodWindow>
  );
}

const styles = StyleSheet.create({
  author: { flexDirection: 'row', alignItems: 'center' },
  name: { maxWidth: 140, marginHorizontal: 10, fontSize: 18, color: writing },
  icon: { width: 32, height: 32 },
  scroll: { minHeight: 120, maxHeight: 316, marginBottom: 20 },
  content: { padding: 15 },
  text: { fontSize: 18, lineHeight: 25, textAlign: 'justify', color: writing },
  foot: { marginBottom: 20 },
});
