/*
 * Lets the user pick a day in a panel that slides over the screen. The wheels report indexes,
 * which become a change of year, month or day; the fitted result is kept in state and determines
 * both the positions and the lengths of the wheels. Confirming hands over the date and then closes
 * the sheet in the same way as cancelling: it slides out, and only then is the overlay removed.
 */
import { useEffect, useState } from 'react';
import { Animated, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Siblings } from '@/services/Siblings';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { StyleSheet } from '@/theme/StyleSheet';

import { Wheel } from './Wheel';
import { type Day, dateOf, dayOf, fitDay, limitsOf } from './days';

/**
 * Entry 0 of the year wheel, so 2026 is entry 126.
 */
const earliestYear = 1900;
const SLIDE = 200;
/**
 * The header takes 50 and the wheels take 200. This is also the distance that the panel slides.
 */
const HEIGHT = 260 + (Screen.isIPhoneX ? 30 : 0);

const numbered = (count: number, unit: string, first = 1) =>
  Array.from({ length: count }, (_, place) => `${first + place}${unit}`);

interface Props {
  start: Date;
  latest: Date;
  /**
   * Called only on confirmation, with the beginning of the selected day.
   */
  onSelect: (date: Date) => void;
}

/** Slides up from the bottom edge with a wheel each for year, month and day. */
export function DateSelectSheet({ start, latest, onSelect }: Props) {
  const lastDay = dayOf(latest);
  // `start` is read only once. Its year must lie between earliestYear and the year of `latest`,
  // because fitDay adjusts just the month and the day.
  const [chosen, setChosen] = useState(() => fitDay(dayOf(start), lastDay));
  // Starts shifted down by its full height, so the panel is out of sight until the effect runs.
  const [position] = useState(() => new Animated.Value(HEIGHT));
  const slide = (toValue: number, onEnd?: () => void) =>
    Animated.timing(position, { toValue, duration: SLIDE, useNativeDriver: true }).start(onEnd);

  useEffect(() => {
    Animated.timing(position, { toValue: 0, duration: SLIDE, useNativeDriver: true }).start();
  }, [position]);

  // Works on the newest state, so changes from two wheels in quick succession both count. Going
  // from 31 March 2025 to February gives 28 February.
  const choose = (change: Partial<Day>) => setChosen((day) => fitDay({ ...day, ...change }, lastDay));
  // Removing the overlay before the animation ends would make the panel vanish at once.
  const dismiss = () => slide(HEIGHT, () => Siblings.destroy());
  const confirm = () => {
    onSelect(dateOf(chosen));
    dismiss();
  };

  const { months, days } = limitsOf(chosen, lastDay);
  // A tap outside the panel dismisses the sheet. The inner Touchable with its empty handler
  // catches taps on the panel itself, which would otherwise dismiss it too. `accessible={false}`
  // keeps the buttons and wheels separately reachable for screen readers.
  return (
    <Touchable accessible={false} style={styles.layer} onPress={dismiss}>
      <Animated.View style={[styles.panel, { transform: [{ translateY: position }] }]}>
        <Touchable accessible={false} onPress={() => undefined}>
          <View style={styles.header}>
            <Touchable onPress={dismiss}>
              <Text style={styles.button}>取 消</Text>
            </Touchable>
            <Touchable onPress={confirm}>
              <Text style={styles.button}>确 定</Text>
            </Touchable>
          </View>
          <View style={styles.wheels}>
            <Wheel
              label="年"
              entries={numbered(lastDay.year - earliestYear + 1, '年', earliestYear)}
              chosen={chosen.year - earliestYear}
              onChoose={(place) => choose({ year: earliestYear + place })}
            />
            <Wheel
              label="月"
              entries={numbered(months, '月')}
              chosen={chosen.month - 1}
              onChoose={(place) => choose({ month: place + 1 })}
            />
            <Wheel
              label="日"
              entries={numbered(days, '日')}
              chosen={chosen.day - 1}
              onChoose={(place) => choose({ day: place + 1 })}
            />
          </View>
        </Touchable>
      </Animated.View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  layer: { width: Screen.width, height: '100%' },
  panel: { position: 'absolute', left: 0, right: 0, bottom: 0, height: HEIGHT, backgroundColor: Colors.white },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    height: 50,
  },
  button: { paddingHorizontal: 20, fontSize: 18, lineHeight: 50, color: Colors.blue },
  wheels: { flexDirection: 'row', paddingHorizontal: 20 },
});
