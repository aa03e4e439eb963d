import { useState } from 'react';

import type { EditCallback, Size } from '../component';
import { keepsAspect, sizeForWidth } from './aspect';
import { ValueSlider } from './ValueSlider';

interface Props {
  /** "大小" when absent. */
  subject?: string;
  /** The component's drawing, whose proportions are kept unless the component has others already. */
  viewbox?: Size;
  /** The component's present size. */
  value?: Partial<Size>;
  /** 10 when absent. */
  minValue?: number;
  maxWidth?: number;
  onChange?: EditCallback;
}

/** The size of a component, by its width. */
export function SizeSlider({ subject = '大小', viewbox, value, minValue, maxWidth, onChange }: Props) {
  const [linked] = useState(() => (keepsAspect(value, viewbox) ? viewbox : null));
  return (
    <ValueSlider
      name="width"
      subject={subject}
      minValue={minValue || 10}
      maxValue={maxWidth}
      value={value?.width || 10}
      onChange={({ width }, final) => onChange?.(linked ? { ...sizeForWidth(width, linked) } : { width }, final)}
    />
  );
}
