import { useEffect, useRef } from 'react';
import { type NativeScrollEvent, type NativeSyntheticEvent, ScrollView, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Theme } from '@/theme/Theme';

const ROW = 40;
const ROWS_IN_SIGHT = 5;

/** The wheel rests when it hasn't moved for this time. */
const REST = 120;

/** Rows above the first entry and below the last, so that each can come to the middle. */
const blanks = Math.floor(ROWS_IN_SIGHT / 2);

interface Props {
  /** For screen readers: what is chosen here. */
  label: string;
  entries: string[];
  /** The place of the chosen entry. */
  chosen: number;
  onChoose: (place: number) => void;
}

/** A column of entries that turns under the finger; the one in the middle is chosen. A tap brings an entry there. */
export function Wheel({ label, entries, chosen, onChoose }: Props) {
  const scroll = useRef<ScrollView>(null);
  const place = useRef(chosen);
  const resting = useRef<ReturnType<typeof setTimeout>>(undefined);

  const turnTo = (target: number, animated: boolean) => scroll.current?.scrollTo({ y: target * ROW, animated });

  useEffect(() => {
    if (place.current !== chosen) turnTo((place.current = chosen), false);
  }, [chosen, entries.length]);
  useEffect(() => () => clearTimeout(resting.current), []);

  /** Chosen at once: whoever confirms before the wheel rests has this entry. */
  function tap(row: number) {
    turnTo((place.current = row), true);
    onChoose(row);
  }

  function follow({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
    clearTimeout(resting.current);
    // One that is hidden while it turns jumps to its start in browsers. What was chosen stays.
    if (nativeEvent.layoutMeasurement.height === 0) return;
    const reached = Math.round(nativeEvent.contentOffset.y / ROW);
    resting.current = setTimeout(() => {
      if (reached === place.current) return;
      place.current = reached;
      onChoose(reached);
    }, REST);
  }

  const blankRows = Array.from({ length: blanks }, (_, row) => row);
  return (
    <View style={styles.wheel}>
      <ScrollView
        ref={scroll}
        role="radiogroup"
        aria-label={label}
        pagingEnabled
        // Not an interval, which Android cuts to whole pixels: the hundredth year would be the one before.
        snapToOffsets={entries.map((_, row) => row * ROW)}
        decelerationRate="fast"
        showsVerticalScrollIndicator={false}
        scrollEventThrottle={16}
        onLayout={() => turnTo(place.current, false)}
        onScroll={follow}
      >
        {blankRows.map((row) => (
          <View key={`above${row}`} style={styles.row} />
        ))}
        {entries.map((entry, row) => (
          <Touchable key={entry} role="radio" aria-checked={row === chosen} style={styles.row} onPress={() => tap(row)}>
            <Text style={[styles.text, row === chosen && styles.chosenText]}>{entry}</Text>
          </Touchable>
        ))}
        {blankRows.map((row) => (
          <View key={`below${row}`} style={styles.row} />
        ))}
      </ScrollView>
      <View pointerEvents="none" style={styles.middle} />
    </View>
  );
}

const styles = StyleSheet.create({
  wheel: { height: ROW * ROWS_IN_SIGHT },
  row: { height: ROW, alignItems: 'center', justifyContent: 'center' },
  text: { fontSize: 18, color: Theme.common.fontColorLight },
  chosenText: { fontSize: 20, color: Theme.common.fontColor },
  middle: {
    position: 'absolute',
    top: ROW * blanks,
    left: 0,
    right: 0,
    height: ROW,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: Theme.actionSheet.borderColor,
  },
});
