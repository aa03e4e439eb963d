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
  /** 0 when absent. */
  minValue?: number;
  /** 1 when absent. */
  maxValue?: number;
  /** Step of the track; it moves smoothly when absent. */
  sliderStep?: number;
  /** Values are multiples of it, such as whole numbers. */
  step?: number;
  /** What plus and minus change it by; one step when absent. */
  leap?: number;
  disabled?: boolean;
  subjectStyle?: StyleProp<ViewStyle>;
  moreStyle?: StyleProp<ViewStyle>;
}

/** After this rest a burst of presses on plus and minus counts as finished. */
const REST = 300;

/**
 * A number on a labelled slider with a minus and a plus button. It reports previews while it moves and
 * the value to keep once it is released.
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
  /** A value beyond the bounds widens them for as long as the slider is there. */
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

/** A fraction, shown in percent. */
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
