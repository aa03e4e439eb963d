import { useRef, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useFocus } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Flight } from '@/platform/Flight';
import type { FlightHandle } from '@/platform/Flight.types';
import { PlainImage } from '@/platform/PlainImage';
import type { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';
import { Screen } from '@/theme/Screen';
import tail from '~assets/images/chat_bubble_left.png';

import { bubbleColor, moodIcon, writing } from './look';
import { MoodAvatar } from './MoodAvatar';
import { MoodPopup } from './MoodPopup';
import { useMood } from './moods';

/** Moods wait this far behind the right edge. */
const AHEAD = 120;
/** So many of a row are on their way at a time. */
const TOGETHER = 3;

const drawLook = () => ({
  duration: 7000 + Math.random() * 5000,
  top: Math.random() * 60,
  transform: [{ scale: 1 + Math.random() * 0.7 }],
});

interface Props {
  /** Of the moods that fly here, one after another and without end. */
  ids: number[];
  top: number;
  navigator: Navigator;
}

export function DanmuRow({ ids, top, navigator }: Props) {
  const [looks] = useState(() => ids.map(drawLook));
  const flights = useRef<(FlightHandle | null)[]>([]);
  const next = useRef(0);

  // Nobody sets out while another screen covers the wall.
  useFocus(() => {
    if (looks.length === 0) return;
    function launch() {
      const { duration } = looks[next.current];
      flights.current[next.current]?.start(duration);
      next.current = (next.current + 1) % looks.length;
      // A short row waits until its first one is through.
      timer = setTimeout(launch, duration / Math.min(TOGETHER, looks.length));
    }
    let timer = setTimeout(launch, 100);
    return () => clearTimeout(timer);
  });

  return ids.map((id, place) => (
    <Flight
      key={id}
      ref={(flight) => void (flights.current[place] = flight)}
      distance={3 * Screen.width}
      style={[styles.flight, { left: Screen.width + AHEAD, top: top + looks[place].top }]}
    >
      <View style={{ transform: looks[place].transform }}>
        <FlyingMood id={id} navigator={navigator} />
      </View>
    </Flight>
  ));
}

function FlyingMood({ id, navigator }: { id: number; navigator: Navigator }) {
  const mood = useMood(id);
  if (!mood) return null;
  const color = bubbleColor(mood.bubble);
  const show = () =>
    User.isLogin ? Siblings.show(<MoodPopup id={id} navigator={navigator} />) : navigator.push('preLogin');
  return (
    <Pressable role="button" style={styles.mood} onPress={show}>
      <MoodAvatar of={mood} size={44} />
      <PlainImage source={moodIcon(mood.current_mood)} style={styles.icon} />
      <PlainImage source={tail} tintColor={color} style={styles.tail} />
      <View style={[styles.bubble, { backgroundColor: color }]}>
        <Text style={styles.text} numberOfLines={2}>
          {mood.content}
        </Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  flight: { position: 'absolute' },
  mood: { flexDirection: 'row', alignItems: 'flex-start' },
  icon: { position: 'absolute', left: 29, top: 29, width: 16, height: 16 },
  tail: { position: 'absolute', left: 48, top: 0, width: 16, height: 16 },
  bubble: {
    maxWidth: 220,
    marginLeft: 16,
    paddingHorizontal: 11,
    paddingVertical: 5,
    borderRadius: 4,
    borderTopLeftRadius: 0,
  },
  text: { fontSize: 16, lineHeight: 22, color: writing },
});
