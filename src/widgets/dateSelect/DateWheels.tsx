import { useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { columnsOf, type DateMode } from './columns';
import { Wheel } from './Wheel';

interface Props {
  mode?: DateMode;
  chosen: Date;
  /** The last selectable day. */
  latest: Date;
  onChoose: (date: Date) => void;
}

/** The wheels with which the user selects a date. */
export function DateWheels({ mode = 'date', chosen, latest, onChoose }: Props) {
  const [now] = useState(() => new Date());
  /** The latest selected date, which may not have been rendered yet. Two wheels can stop at nearly the same time. */
  const newest = useRef(chosen);
  useLayoutEffect(() => void (newest.current = chosen));

  function choose(column: number, index: number) {
    const date = columnsOf[mode](newest.current, latest, now)[column].choose(index);
    newest.current = date > latest ? latest : date;
    onChoose(newest.current);
  }

  return (
    <View style={styles.wheels}>
      {columnsOf[mode](chosen, latest, now).map(({ label, entries, chosen: index, share = 1 }, column) => (
        <View key={label} style={{ flex: share }}>
          <Wheel label={label} entries={entries} chosen={index} onChoose={(other) => choose(column, other)} />
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ wheels: { flexDirection: 'row', paddingHorizontal: 20 } });
