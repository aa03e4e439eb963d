import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import add from '~assets/images/btn_add.png';
import minus from '~assets/images/btn_minus.png';

import type { EditCallback } from '../component';
import { ControlRow } from './ControlRow';

interface Props {
  subject: string;
  /** The bounds of both the letter spacing and the line height. */
  minValue?: number;
  maxValue?: number;
  letterSpacing: number;
  lineHeight: number;
  /** By how much one press changes the letter spacing. */
  letterStep?: number;
  onChange?: EditCallback;
}

/** Changes letter spacing and line height with plus and minus buttons. */
export function SpacingStepper({ subject, minValue = 0, maxValue = 1, letterStep = 0.5, onChange, ...values }: Props) {
  return (
    <ControlRow subject={subject} moreStyle={styles.noMore}>
      <View style={styles.steppers}>
        <Stepper
          label="字间距"
          value={values.letterSpacing}
          step={letterStep}
          lowest={minValue}
          highest={maxValue}
          onChange={(letterSpacing) => onChange?.({ letterSpacing }, true)}
        />
        <Stepper
          label="行间距"
          value={values.lineHeight}
          step={0.1}
          // A line height of 0 means the default height, so it can't be the next value below 0.1.
          lowest={Math.max(minValue, 0.1)}
          highest={maxValue}
          onChange={(lineHeight) => onChange?.({ lineHeight }, true)}
        />
      </View>
    </ControlRow>
  );
}

interface StepperProps {
  label: string;
  value: number;
  step: number;
  lowest: number;
  highest: number;
  onChange: (value: number) => void;
}

function Stepper({ label, value, step, lowest, highest, onChange }: StepperProps) {
  /** If a value is already out of bounds, a press doesn't move it to the nearest bound. */
  function press(change: number) {
    const next = Math.min(Math.max(value + change, Math.min(lowest, value)), Math.max(highest, value));
    onChange(Number(next.toFixed(1)));
  }

  const button = (name: string, picture: ImageSourcePropType, change: number) => (
    <Touchable everyTap aria-label={name + label} style={styles.button} onPress={() => press(change)}>
      <Image source={picture} style={styles.picture} />
    </Touchable>
  );
  return (
    <View style={[styles.stepper, Screen.isZoomed && styles.wide]}>
      <Text maxScale={1} style={styles.text}>
        {label}
      </Text>
      {button('减小', minus, -step)}
      <Text maxScale={1} style={[styles.text, styles.value]}>
        {value.toFixed(1)}
      </Text>
      {button('增大', add, step)}
    </View>
  );
}

const styles = StyleSheet.create({
  noMore: { display: 'none' },
  steppers: { flex: 1, flexDirection: 'row', flexWrap: 'wrap' },
  stepper: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  wide: { minWidth: 126 },
  text: { fontSize: 12, color: Theme.common.fontColor },
  button: { height: 40, paddingHorizontal: 5, justifyContent: 'center' },
  picture: { width: 22, height: 22, opacity: 0.75 },
  value: { width: 26, textAlign: 'center', fontVariant: ['tabular-nums'] },
});
