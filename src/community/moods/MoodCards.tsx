import { useEffect, useRef, useState } from 'react';
import { Animated, ScrollView, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { PlainImage } from '@/platform/PlainImage';
import type { Navigator } from '@/services/navigation/Navigator';
import { Screen } from '@/theme/Screen';
import { Pager, type PagerHandle } from '@/widgets/Pager';

import { moodColor, moodIcon, paper, writing } from './look';
import { MoodAvatar } from './MoodAvatar';
import { MoodButtons } from './MoodButtons';
import { authorName, showAuthor, showMood, useMood } from './moods';

/** The visible width of the neighbouring cards on each side, in points. */
const PEEK = 39;
const TOP = Screen.isIPhoneX ? 95 : 105;
/** The number of cards that are repeated at each end, so that the user can swipe from the last card to the first. */
const COPIES = 2;

interface Props {
  ids: number[];
  navigator: Navigator;
}

/** The moods as cards in an endless carousel. */
export function MoodCards({ ids, navigator }: Props) {
  const pager = useRef<PagerHandle>(null);
  const isRound = ids.length > COPIES;
  const lead = isRound ? COPIES : 0;
  const cards = isRound ? [...ids.slice(-COPIES), ...ids, ...ids.slice(0, COPIES)] : ids;
  const [page, setPage] = useState(lead);

  function settle(to: number) {
    setPage(to);
    if (!isRound) return;
    const home = ((to - lead + ids.length) % ids.length) + lead;
    if (home !== to) pager.current?.turnTo(home, false);
  }
  if (ids.length === 0) return null;
  return (
    <Pager
      ref={pager}
      startPage={lead}
      width={Screen.width - 2 * PEEK}
      peek={PEEK}
      // All cards are rendered in advance, because a card that is first rendered while it slides in would flicker.
      neighbours={cards.length}
      style={{ top: TOP, height: cardHeight() }}
      onPageChange={settle}
    >
      {cards.map((id, index) => (
        <MoodCard key={`${id} ${index}`} id={id} isCentred={id === cards[page]} navigator={navigator} />
      ))}
    </Pager>
  );
}

const cardHeight = () => Screen.bodyHeight - 200 - (Screen.isIPhoneX ? 20 : 0);

function MoodCard({ id, isCentred, navigator }: { id: number; isCentred: boolean; navigator: Navigator }) {
  const mood = useMood(id);
  const [scale] = useState(() => new Animated.Value(isCentred ? 1 : 0.95));
  useEffect(() => {
    Animated.timing(scale, { toValue: isCentred ? 1 : 0.95, duration: 150, useNativeDriver: true }).start();
  }, [isCentred, scale]);
  if (!mood) return null;
  return (
    <Animated.View style={[styles.place, { transform: [{ scale }] }]}>
      <View style={[styles.card, { backgroundColor: moodColor(mood.current_mood) ?? paper }]}>
        <View style={styles.header}>
          <Touchable style={styles.author} onPress={mood.is_anonymous ? undefined : () => showAuthor(navigator, mood)}>
            <MoodAvatar of={mood} size={44} />
            <Text style={styles.name} numberOfLines={1}>
              {authorName(mood)}
            </Text>
          </Touchable>
          <PlainImage source={moodIcon(mood.current_mood)} style={styles.icon} />
        </View>
        <ScrollView style={styles.scroll}>
          <Text style={styles.text}>{mood.content}</Text>
        </ScrollView>
        <MoodButtons mood={mood} onComments={() => showMood(navigator, mood)} />
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  place: { flex: 1, padding: 10 },
  card: { flex: 1, padding: 16, borderRadius: 16, boxShadow: '0 4px 14px rgba(0,0,0,.25)' },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  author: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  name: { flexShrink: 1, marginHorizontal: 10, fontSize: 18, color: writing },
  icon: { width: 32, height: 32 },
  scroll: { flex: 1, marginVertical: 10 },
  text: { fontSize: 18, lineHeight: 25, textAlign: 'justify', color: writing },
});
