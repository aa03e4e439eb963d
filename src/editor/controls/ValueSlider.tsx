import { useLayoutEffect, useRef, useState } from 'react';
import { Image, type ImageSourcePropType, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Theme } from '@/theme/Theme';
import { SliderTrack } from '@/widgets/slider/SliderTrack';
import add from '~assets/images/btn_add.png';
import minus from '~assets/images/btn_minus.png';

import { useDelayedEdit } from '../workbench/bench';
import { type ControlProps, ControlRow, useShownValue } from './ControlRow';
import { showValue, sliderScale } from './sliderScale';

export interface ValueSliderProps extends ControlProps<number> {
  /** The lower end of the slider. 0 by default. */
  minValue?: number;
  /** The upper end of the slider. 1 by default. */
  maxValue?: number;
  /**
   * The distance between the positions of the slider, in units of the value. By default the slider moves continuously.
   */
  sliderStep?: number;
  /** All values are rounded to multiples of `step`. */
  step?: number;
  /** By how much the plus and minus buttons change the value. By default by one step. */
  leap?: number;
  disabled?: boolean;
  subjectStyle?: StyleProp<ViewStyle>;
  moreStyle?: StyleProp<ViewStyle>;
}

/**
 * Quick presses of the plus and minus buttons are reported as one change once the user has paused for this time, in
 * milliseconds.
 */
const REST = 300;

/**
 * Edits a number with a labelled slider and with plus and minus buttons. Reports previews while the slider moves, and
 * the final value when it is released.
 */
export function ValueSlider(props: ValueSliderProps) {
  const {
    name,
    subject,
    value = 0,
    minValue = 0,
    maxValue = 1,
    onChange,
    sliderStep,
    step,
    leap,
    disabled,
    subjectStyle,
    moreStyle,
  } = props;
  const [displayValue, setDisplayValue] = useShownValue(value);
  /** If the value has been out of bounds since the slider was mounted, the bounds are extended to include it. */
  const [seen, setSeen] = useState({ least: value, most: value });
  if (value < seen.least || value > seen.most)
    setSeen({ least: Math.min(seen.least, value), most: Math.max(seen.most, value) });
  const scale = sliderScale({
    minValue: Math.min(minValue, seen.least),
    maxValue: Math.max(maxValue, seen.most),
    step,
    leap,
  });
  const latest = useRef(displayValue);
  useLayoutEffect(() => void (latest.current = displayValue));
  const finish = useDelayedEdit((changed: number) => onChange?.({ [name]: changed }, true), REST);

  function preview(changed: number) {
    latest.current = changed;
    setDisplayValue(changed);
    onChange?.({ [name]: changed });
  }

  function setSliderValue(place: number) {
    finish.drop();
    const position = scale.start + place * (scale.end - scale.start);
    const stepped = sliderStep
      ? scale.start + Math.round((position - scale.start) / sliderStep) * sliderStep
      : position;
    preview(scale.displayValueToValue(stepped));
  }

  const onSlidingComplete = () => onChange?.({ [name]: latest.current }, true);

  function press(direction: 1 | -1) {
    if (disabled) return;
    preview(scale.next(latest.current, direction));
    finish.set(latest.current);
  }

  const shown = showValue(displayValue, step);
  return (
    <ControlRow
      subject={subject}
      style={disabled && styles.disabled}
      subjectStyle={subjectStyle}
      moreStyle={moreStyle}
      more={
        <Text maxScale={1} numberOfLines={1} style={styles.value}>
          {shown}
        </Text>
      }
    >
      <StepButton label={`减小${subject ?? ''}`} picture={minus} onPress={() => press(-1)} />
      <SliderTrack
        place={(scale.valueToPosition(displayValue) - scale.start) / (scale.end - scale.start)}
        label={subject}
        value={shown}
        disabled={disabled}
        onMove={setSliderValue}
        onRelease={onSlidingComplete}
        onStep={press}
      />
      <StepButton label={`增大${subject ?? ''}`} picture={add} onPress={() => press(1)} />
    </ControlRow>
  );
}

type PercentProps = Pick<
  ValueSliderProps,
  'name' | 'subject' | 'subjectStyle' | 'minValue' | 'maxValue' | 'value' | 'onChange'
>;

/** Edits a fraction between 0 and 1, which is shown as a percentage. */
export function PercentSlider({ name, minValue = 0, maxValue = 1, value = 1, onChange, ...props }: PercentProps) {
  return (
    <ValueSlider
      {...props}
      name={name}
      minValue={minValue * 100}
      maxValue={maxValue * 100}
      value={value * 100}
      onChange={(change, final) => onChange?.({ [name]: change[name] / 100 }, final)}
    />
  );
}

function StepButton({ label, picture, onPress }: { label: string; picture: ImageSourcePropType; onPress: () => void }) {
  return (
    <Touchable everyTap aria-label={label} style={styles.button} onPress={onPress}>
      <Image source={picture} style={styles.picture} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  disabled: { opacity: 0.3 },
  button: { height: 40, paddingHorizontal: 6, justifyContent: 'center' },
  picture: { width: 22, height: 22, opacity: 0.75 },
  value: { fontSize: 12, color: Theme.common.fontColor, fontVariant: ['tabular-nums'] },
});
