/*
 * Shows a day on three wheels and reports each change as a complete day that fitDay has adjusted.
 * The selection belongs to the parent: a new day shows up only when it comes back as `chosen`.
 */
import { useLayoutEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { type Day, fitDay, limitsOf } from './days';
import { Wheel } from './Wheel';

const earliestYear = 1900;

const numbered = (count: number, unit: string, first = 1) =>
  Array.from({ length: count }, (_, place) => `${first + place}${unit}`);

interface Props {
  /**
   * The year must lie between earliestYear and the year of `latest`, since the index on the wheel
   * is counted from there.
   */
  chosen: Day;
  latest: Day;
  onChoose: (day: Day) => void;
}

/** A wheel each for year, month and day. */
export function DayWheels({ chosen, latest, onChoose }: Props) {
  /** Two wheels can come to rest at nearly the same time. */
  const newest = useRef(chosen);
  // Without a dependency list this runs after each render, so the ref follows the parent's value.
  // `void` keeps the assigned day from being returned as a cleanup function.
  useLayoutEffect(() => void (newest.current = chosen));
  const choose = (change: Partial<Day>) => onChoose(fitDay({ ...newest.current, ...change }, latest));
  const { months, days } = limitsOf(chosen, latest);
  return (
    <View style={styles.wheels}>
      <Wheel
        label="年"
        entries={numbered(latest.year - earliestYear + 1, '年', earliestYear)}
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
  );
}

const styles = StyleSheet.create({ wheels: { flexDirection: 'row', paddingHorizontal: 20 } });
