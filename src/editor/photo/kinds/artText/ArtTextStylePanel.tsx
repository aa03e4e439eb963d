import { useState } from 'react';

import { newText, type StylePanelProps } from '../../../component';
import { AlignPicker } from '../../../controls/AlignPicker';
import { ColorRow } from '../../../controls/ColorRow';
import { SpacingStepper } from '../../../controls/SpacingStepper';
import { TextPanel } from '../../../controls/TextPanel';
import { ValueSlider } from '../../../controls/ValueSlider';
import type { FieldEdits } from '../../../frame/useComponentEdits';
import { isVertical, usualAdvance } from './artText';
import { ArtTextPresets } from './ArtTextPresets';
import type { ArtTextRecord, ArtTextStyle } from './record';

interface Props extends StylePanelProps<ArtTextRecord> {
  /** Takes a preset's values of the text and of its box. */
  onLook: (look: FieldEdits<ArtTextRecord>) => void;
}

export function ArtTextStylePanel(props: Props) {
  const { component, page, onStyleUpdate, onDataUpdate, onLook } = props;
  const { style, data } = component;
  const [textAlign, setTextAlign] = useState<string | undefined>(style.textAlign);
  const vertical = isVertical(textAlign);
  /** A preset's colour; it stands for another row. */
  const [preset, setPreset] = useState({ count: 0, color: style.color });
  const [spacing, setSpacing] = useState<Partial<ArtTextStyle>>(style);

  function onAlign({ textAlign: chosen }: Partial<ArtTextStyle>, final?: boolean) {
    setTextAlign(chosen);
    if (isVertical(chosen) === vertical) return onStyleUpdate?.({ textAlign: chosen }, final);
    // Lines count their spacing in points, columns in font sizes: each begins with its usual one.
    const usual = { letterSpacing: 0, lineHeight: 0 };
    setSpacing(usual);
    onStyleUpdate?.({ textAlign: chosen, ...usual }, final);
  }

  function choosePreset(look: FieldEdits<ArtTextRecord>) {
    setPreset(({ count, color }) => ({ count: count + 1, color: look.style?.color ?? color }));
    onLook(look);
  }

  return (
    <TextPanel component={component} onDataUpdate={onDataUpdate} startsWithWords={data.text === newText}>
      <ArtTextPresets initStyle={style.index} onSelect={choosePreset} />
      <ColorRow
        key={preset.count}
        name="color"
        subject="颜色"
        initColor={preset.color}
        includeOpacity={false}
        onChange={onStyleUpdate}
      />
      <ValueSlider
        name="fontSize"
        subject="字号"
        minValue={10}
        maxValue={600}
        initValue={style.fontSize || 12}
        onChange={onStyleUpdate}
      />
      <ValueSlider
        name="width"
        subject={vertical ? '高度' : '宽度'}
        maxValue={page.width || 600}
        initValue={style.width ?? 0}
        onChange={onStyleUpdate}
      />
      <AlignPicker name="textAlign" subject="对齐" initValue={style.textAlign ?? 'left'} onChange={onAlign} />
      <SpacingStepper
        key={String(vertical)}
        subject="间距"
        minValue={vertical ? 0.5 : 0}
        maxValue={30}
        initLetterSpacing={spacing.letterSpacing || (vertical ? usualAdvance.character : 0)}
        letterStep={vertical ? 0.1 : 0.5}
        initLineHeight={spacing.lineHeight || (vertical ? usualAdvance.column : usualAdvance.line)}
        onChange={onStyleUpdate}
      />
    </TextPanel>
  );
}
