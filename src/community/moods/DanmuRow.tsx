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

/** Moods set out this far behind the right edge, and fly on until they are as far behind the left one. */
export const START = Screen.width + 120;
export const WAY = 3 * Screen.width;
/** So many of a row are on their way at a time. */
const TOGETHER = 3;
const LONGEST = 12_000;
/** Between two moods of a row. */
const GAP = 16;
/** Of a mood with two lines. */
const HEIGHT = 58;

/** How fast, how large and how high a mood flies. It stays within its row, which has this much room. */
function drawLook(room: number) {
  const height = HEIGHT * (globalThis.fontScale || 1);
  const scale = 1 + Math.random() * Math.max(0, Math.min(0.7, room / height - 1));
  return {
    duration: 7000 + Math.random() * (LONGEST - 7000),
    scale,
    top: Math.random() * Math.max(0, Math.min(60, room - scale * height)),
    /** Known once it is drawn. */
    width: 0,
  };
}

type Look = ReturnType<typeof drawLook>;

/** How long the next mood waits, in milliseconds: it neither sets out on this one nor catches up with it on the screen. */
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
  /** Of the moods that fly here, one after another and without end. */
  ids: number[];
  top: number;
  /** From here to the next row. */
  room: number;
  navigator: Navigator;
}

export function DanmuRow({ ids, top, room, navigator }: Props) {
  const [looks] = useState(() => ids.map(() => drawLook(room)));
  const flights = useRef<(FlightHandle | null)[]>([]);
  /** Which mood sets out next, and when. */
  const next = useRef({ place: 0, time: 0 });

  // Nobody sets out while another screen covers the wall.
  useFocus(() => {
    if (looks.length === 0) return;
    function launch() {
      const look = looks[next.current.place];
      flights.current[next.current.place]?.start(look.duration);
      const place = (next.current.place + 1) % looks.length;
      // In a short row each comes again when it is through.
      const wait = Math.max(waitBetween(look, looks[place]), LONGEST / looks.length);
      next.current = { place, time: elapsed() + wait };
      timer = setTimeout(launch, wait);
    }
    let timer = setTimeout(launch, Math.max(100, next.current.time - elapsed()));
    return () => clearTimeout(timer);
  });

  return ids.map((id, place) => (
    <Flight
      key={id}
      ref={(flight) => void (flights.current[place] = flight)}
      distance={WAY}
      style={[styles.flight, { top: top + looks[place].top }]}
    >
      <View
        style={[styles.sized, { transform: [{ scale: looks[place].scale }] }]}
        onLayout={({ nativeEvent }) => void (looks[place].width = looks[place].scale * nativeEvent.layout.width)}
      >
        <FlyingMood id={id} navigator={navigator} />
      </View>
    </Flight>
  ));
}

/** The phone moves a mood without React Native, for which a finger on it would be far beside it. */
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
  /** Beyond the edge there would be no width for it. */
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
