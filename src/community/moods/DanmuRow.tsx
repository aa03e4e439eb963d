import { useRef, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useFocus } from '@/kit/screenHooks';
import { tapProps } from '@/kit/tapProps';
import { Text } from '@/kit/Text';
import { elapsed } from '@/platform/clock';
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

/**
 * Moods start this far from the left edge, outside of the screen, and fly until they have left it on the other side.
 */
export const START = Screen.width + 120;
export const WAY = 3 * Screen.width;
/** The number of moods that fly in a row at the same time. */
const TOGETHER = 3;
const LONGEST = 12_000;
/** The gap between two moods of a row, in points. */
const GAP = 16;
/** The height of a mood with two lines of text, in points. */
const HEIGHT = 58;

/**
 * Chooses the speed, size and position of a mood at random. `room` is the height of its row, which the mood doesn't
 * leave.
 */
function drawLook(room: number) {
  const height = HEIGHT * (globalThis.fontScale || 1);
  const scale = 1 + Math.random() * Math.max(0, Math.min(0.7, room / height - 1));
  return {
    duration: 7000 + Math.random() * (LONGEST - 7000),
    scale,
    top: Math.random() * Math.max(0, Math.min(60, room - scale * height)),
    /** Measured when the mood has been rendered. */
    width: 0,
  };
}

type Look = ReturnType<typeof drawLook>;

/**
 * Returns the milliseconds until the next mood starts. It must neither overlap the previous mood nor catch up with it
 * on the screen.
 */
export function waitBetween(
  { duration, width }: Pick<Look, 'duration' | 'width'>,
  next: Pick<Look, 'duration'>,
): number {
  const timeFor = (way: number, flight: number) => (way / WAY) * flight;
  return Math.max(
    duration / TOGETHER,
    timeFor(width + GAP, duration),
    timeFor(START + width + GAP, duration) - timeFor(START, next.duration),
  );
}

interface Props {
  /** The ids of the moods that fly in this row, one after the other in an endless loop. */
  ids: number[];
  top: number;
  /** The height of this row, in points. */
  room: number;
  navigator: Navigator;
}

export function DanmuRow({ ids, top, room, navigator }: Props) {
  const [looks] = useState(() => ids.map(() => drawLook(room)));
  const flights = useRef<(FlightHandle | null)[]>([]);
  /** The index of the mood that has started last, and its start time. */
  const last = useRef({ index: -1, time: -Infinity });

  // No mood starts while another screen covers the wall.
  useFocus(() => {
    if (looks.length === 0) return;
    function launch() {
      const index = (last.current.index + 1) % looks.length;
      // Computed again before each start, because the first moods are often measured after they have started. In a row
      // with few moods, a mood starts again only after it has left the screen.
      const wait = Math.max(waitBetween(looks.at(last.current.index)!, looks[index]), LONGEST / looks.length);
      const rest = last.current.time + wait - elapsed();
      if (rest <= 0) {
        flights.current[index]?.start(looks[index].duration);
        last.current = { index, time: elapsed() };
      }
      timer = setTimeout(launch, Math.max(100, rest));
    }
    let timer = setTimeout(launch, 100);
    return () => clearTimeout(timer);
  });

  return ids.map((id, index) => (
    <Flight
      key={id}
      ref={(flight) => void (flights.current[index] = flight)}
      distance={WAY}
      style={[styles.flight, { top: top + looks[index].top }]}
    >
      <View
        style={[styles.sized, { transform: [{ scale: looks[index].scale }] }]}
        onLayout={({ nativeEvent }) => void (looks[index].width = looks[index].scale * nativeEvent.layout.width)}
      >
        <FlyingMood id={id} navigator={navigator} />
      </View>
    </Flight>
  ));
}

/**
 * The native animation moves a mood without React Native's knowledge. React Native therefore believes that a touch on
 * the mood is far away from it, and would cancel the tap without this large offset.
 */
const anywhere = { left: WAY, right: WAY };

function FlyingMood({ id, navigator }: { id: number; navigator: Navigator }) {
  const mood = useMood(id);
  if (!mood) return null;
  const color = bubbleColor(mood.bubble);
  const show = () =>
    User.isLogin ? Siblings.show(<MoodPopup id={id} navigator={navigator} />) : navigator.push('preLogin');
  return (
    <Pressable role="button" style={styles.mood} pressRetentionOffset={anywhere} {...tapProps(show)}>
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
  /** A view beyond the right edge of its parent needs a fixed width, otherwise its width is 0. */
  flight: { position: 'absolute', left: START, width: 300, pointerEvents: 'box-none' },
  sized: { alignSelf: 'flex-start', transformOrigin: 'left top' },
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
