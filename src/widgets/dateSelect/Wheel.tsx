import { useEffect, useRef } from 'react';
import { type NativeScrollEvent, type NativeSyntheticEvent, ScrollView, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Theme } from '@/theme/Theme';

const ROW = 40;
const ROWS_IN_SIGHT = 5;

/** The wheel counts as stopped after this time without movement, in milliseconds. */
const REST = 120;

/**
 * The number of empty rows above the first entry and below the last one. They allow these entries to reach the centre.
 */
const blanks = Math.floor(ROWS_IN_SIGHT / 2);

interface Props {
  /** The accessibility label of the wheel, such as "月". */
  label: string;
  entries: string[];
  /** The index of the selected entry. */
  chosen: number;
  onChoose: (index: number) => void;
}

/** A scrolling column of entries. The entry in the centre is selected. A tap on an entry scrolls it to the centre. */
export function Wheel({ label, entries, chosen, onChoose }: Props) {
  const scroll = useRef<ScrollView>(null);
  const index = useRef(chosen);
  const resting = useRef<ReturnType<typeof setTimeout>>(undefined);

  const turnTo = (target: number, animated: boolean) => scroll.current?.scrollTo({ y: target * ROW, animated });

  useEffect(() => {
    if (index.current !== chosen) turnTo((index.current = chosen), false);
  }, [chosen, entries.length]);
  useEffect(() => () => clearTimeout(resting.current), []);

  /** Selects the tapped entry immediately, in case the user confirms before the wheel has stopped. */
  function tap(row: number) {
    turnTo((index.current = row), true);
    onChoose(row);
  }

  function follow({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
    clearTimeout(resting.current);
    // In browsers, a wheel that is hidden while it moves jumps to its first entry. This must not change the selection.
    if (nativeEvent.layoutMeasurement.height === 0) return;
    const reached = Math.round(nativeEvent.contentOffset.y / ROW);
    resting.current = setTimeout(() => {
      if (reached === index.current) return;
      index.current = reached;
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
        // Android rounds `snapToInterval` down to whole pixels (`ReactScrollViewManager.kt`). After a hundred entries,
        // the wheel would stop at the wrong one.
        snapToOffsets={entries.map((_, row) => row * ROW)}
        decelerationRate="fast"
        showsVerticalScrollIndicator={false}
        scrollEventThrottle={16}
        onLayout={() => turnTo(index.current, false)}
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
