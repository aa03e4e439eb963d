/*
 * Wraps `ValueSlider` for values kept as fractions: bounds and value are multiplied by 100 on the
 * way in, and each change is divided by 100 on the way out, so 45 is reported as 0.45.
 */
import { ValueSlider, type ValueSliderProps } from './ValueSlider';

type Props = Pick<ValueSliderProps, 'name' | 'subject' | 'subjectStyle' | 'minValue' | 'maxValue' | 'value' | 'onChange'>;

/** A fraction, shown in percent. */
export function PercentSlider({ name, minValue = 0, maxValue = 1, value, onChange, ...props }: Props) {
  return (
    <ValueSlider
      {...props}
      name={name}
      minValue={minValue * 100}
      maxValue={maxValue * 100}
      value={(value || 1) * 100}
      onChange={(change, final) => onChange?.({ [name]: change[name] / 100 }, final)}
    />
  );
}
