import { newText, type StylePanelProps } from '../../../component';
import { AlignPicker } from '../../../controls/AlignPicker';
import { ColorRow } from '../../../controls/ColorRow';
import { SpacingStepper } from '../../../controls/SpacingStepper';
import { TextPanel } from '../../../controls/TextPanel';
import { ValueSlider } from '../../../controls/ValueSlider';
import type { FieldEdits } from '../../../workbench/useComponentEdits';
import { isVertical, usualAdvance, widthOf } from './artText';
import { ArtTextPresets } from './ArtTextPresets';
import type { ArtTextRecord, ArtTextStyle } from './record';

interface Props extends StylePanelProps<ArtTextRecord> {
  /**
   * Called with the style values of a preset for the text and its box, or with undefined when the user removes the
   * preset.
   */
  onLook: (look?: FieldEdits<ArtTextRecord>) => void;
}

export function ArtTextStylePanel(props: Props) {
  const { component, page, onStyleUpdate, onDataUpdate, onLook } = props;
  const { style, data } = component;
  const vertical = isVertical(style.textAlign);

  function onAlign({ textAlign }: Partial<ArtTextStyle>, final?: boolean) {
    // Letter spacing is in points for horizontal text and in font sizes for vertical text, so it is reset to the
    // default when the direction changes.
    const usual = isVertical(textAlign) !== vertical && { letterSpacing: 0, lineHeight: 0 };
    onStyleUpdate?.({ textAlign, ...usual }, final);
  }

  /** The default spacing of vertical text is shown with one decimal, so it can't be set again exactly. */
  function onSpacing({ letterSpacing, ...change }: Partial<ArtTextStyle>, final?: boolean) {
    const isUsual = vertical && letterSpacing === Number(usualAdvance.character.toFixed(1));
    onStyleUpdate?.(
      { ...change, ...(letterSpacing !== undefined && { letterSpacing: isUsual ? 0 : letterSpacing }) },
      final,
    );
  }

  return (
    <TextPanel
      component={component}
      startsWithWords={data.text === newText}
      onSentence={({ content, author, source }) => onDataUpdate?.({ sentence: { content, author, source } })}
      onDataUpdate={onDataUpdate}
    >
      <ArtTextPresets style={style} onSelect={onLook} />
      <ColorRow name="color" subject="颜色" value={style.color} includeOpacity={false} onChange={onStyleUpdate} />
      <ValueSlider
        name="fontSize"
        subject="字号"
        minValue={10}
        maxValue={600}
        value={style.fontSize || 12}
        onChange={onStyleUpdate}
      />
      <ValueSlider
        name="width"
        subject={vertical ? '高度' : '宽度'}
        maxValue={page.width || 600}
        value={widthOf(component)}
        onChange={onStyleUpdate}
      />
      <AlignPicker name="textAlign" subject="对齐" value={style.textAlign ?? 'left'} onChange={onAlign} />
      <SpacingStepper
        subject="间距"
        minValue={vertical ? 0.5 : 0}
        maxValue={30}
        letterSpacing={style.letterSpacing || (vertical ? usualAdvance.character : 0)}
        letterStep={vertical ? 0.1 : 0.5}
        lineHeight={style.lineHeight || (vertical ? usualAdvance.column : usualAdvance.line)}
        onChange={onSpacing}
      />
    </TextPanel>
  );
}
