import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { useCloseOverlay } from '@/kit/overlayHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Siblings } from '@/services/Siblings';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import type { DateMode } from './dateSelect/columns';
import { DateWheels } from './dateSelect/DateWheels';

/** The date that the wheels showed last. Calls without `start` begin with this date. */
let selectedDate = new Date();

export const DateSelect = {
  /**
   * Lets the user select a day, a week (returned as its Monday), a month (returned as its first day) or a day with a
   * time. `onSelect` isn't called if the user cancels. If the user confirms without a change, it is called with
   * `start`. `maximumDate` only applies to days.
   */
  selectDate(onSelect: (date: Date) => void, mode: DateMode = 'date', maximumDate?: Date, start = selectedDate): void {
    selectedDate = start;
    const change = (date: Date) => (selectedDate = date);
    Siblings.show(
      <DateSelectSheet
        mode={mode}
        start={start}
        latest={maximumDate ?? new Date(new Date().getFullYear() + 100, 11, 31)}
        onChange={change}
        onSelect={() => onSelect(selectedDate)}
      />,
    );
  },
};

const SLIDE = 200;
const HEIGHT = 260 + (Screen.isIPhoneX ? 30 : 0);

interface Props {
  mode: DateMode;
  start: Date;
  /** The last selectable day. */
  latest: Date;
  /** Called when the user has turned a wheel. */
  onChange: (date: Date) => void;
  onSelect: () => void;
}

/** A sheet with the wheels for one kind of date, which slides up from the bottom of the screen. */
function DateSelectSheet({ mode, start, latest, onChange, onSelect }: Props) {
  const close = useCloseOverlay();
  const [chosen, setChosen] = useState(start);
  const [position] = useState(() => new Animated.Value(HEIGHT));
  const slide = (toValue: number, onEnd?: () => void) =>
    Animated.timing(position, { toValue, duration: SLIDE, useNativeDriver: true }).start(onEnd);

  useEffect(() => {
    Animated.timing(position, { toValue: 0, duration: SLIDE, useNativeDriver: true }).start();
  }, [position]);

  function choose(date: Date) {
    setChosen(date);
    onChange(date);
  }
  const dismiss = () => slide(HEIGHT, close);
  const confirm = () => {
    onSelect();
    dismiss();
  };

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
          <DateWheels mode={mode} chosen={chosen} latest={latest} onChoose={choose} />
        </Touchable>
      </Animated.View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  layer: { width: Screen.width, height: '100%' },
  panel: { position: 'absolute', left: 0, right: 0, bottom: 0, height: HEIGHT, backgroundColor: Theme.backgroundLight },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    height: 50,
  },
  button: { paddingHorizontal: 20, fontSize: 18, lineHeight: 50, color: Colors.blue },
});
