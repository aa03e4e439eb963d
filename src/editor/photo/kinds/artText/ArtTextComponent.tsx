import { StyleSheet, type TextStyle, View } from 'react-native';

import { ArtTextRenderer } from '@/templates/artText/ArtTextRenderer';
import { Screen } from '@/theme/Screen';

import { type BoxStyle, newText, type RendererProps, type Size } from '../../../component';
import { inPoints } from '../../../layout/lengths';
import { useBench } from '../../../workbench/bench';
import type { ComponentBench } from '../../../workbench/ComponentBench';
import { ComponentFrame } from '../../../workbench/ComponentFrame';
import { useFont } from '../../../workbench/documentFonts';
import { type FieldEdits, useComponentEdits } from '../../../workbench/useComponentEdits';
import {
  columnLayout,
  columnsOf,
  displayText,
  enlarged,
  fittedWhenTurned,
  isVertical,
  linesLayout,
  linesWidth,
  lookOf,
  placeChanged,
  textSize,
  withSameLines,
} from './artText';
import { colored, noPreset } from './artTextLooks';
import { ArtTextStylePanel } from './ArtTextStylePanel';
import type { ArtTextRecord, ArtTextStyle } from './record';

/** Renders decorated text, horizontally in lines or vertically in columns. */
export function ArtTextComponent(props: RendererProps<ArtTextRecord>) {
  const { component } = props;
  const bench = useBench<ComponentBench>();
  const { frame, style, containerStyle, onStyleUpdate } = useComponentEdits(
    props,
    (panel, edit) => (
      <ArtTextStylePanel
        {...panel}
        onStyleUpdate={(partial, final) =>
          edit((record, page) => {
            const change = colored(record.style, partial);
            return final ? restyled(record, change, page) : { style: withSameLines(record.style, change, page) };
          }, final)
        }
        onLook={(look) => edit((record) => look ?? noPreset(bench.plainLook(record)), true)}
      />
    ),
    { keyboardOffset: Screen.isIPhoneX ? 430 : 420, sizeOf: textSize },
  );

  const font = useFont(component.data.font);
  const text = displayText(component.data.text, style, font);

  const onScale = (factor: number, final: boolean) => onStyleUpdate(enlarged(component.style, factor), final);

  const Text = isVertical(style.textAlign) ? Columns : Lines;
  return (
    <ComponentFrame {...frame} onScale={onScale} isNew={component.data.text === newText}>
      <Text
        text={text}
        style={inPoints(style)}
        box={inPoints(containerStyle)}
        font={{ fontFamily: font.family?.split(';')[0], fontWeight: font.fontWeight as TextStyle['fontWeight'] }}
      />
    </ComponentFrame>
  );
}

/**
 * Changes a text's style, and with it the text's position and font size, because larger or vertical text needs a
 * different space.
 */
function restyled(record: ArtTextRecord, change: Partial<ArtTextStyle>, canvas: Size): FieldEdits<ArtTextRecord> {
  const changed = { ...record.style, ...withSameLines(record.style, change, canvas) };
  const style = { ...changed, ...fittedWhenTurned(record, { ...record, style: changed }, canvas) };
  const position = placeChanged(record, { ...record, style }, canvas);
  return { style, ...(position && { position }) };
}

interface TextProps {
  text: string;
  /** The styles of the text and of the box around it, with lengths in points. */
  style: ArtTextStyle;
  box: BoxStyle;
  font: { fontFamily?: string; fontWeight?: TextStyle['fontWeight'] };
}

function Lines({ text, style, box, font }: TextProps) {
  const place = {
    minWidth: linesWidth(style),
    alignItems: sides[style.textAlign as keyof typeof sides] ?? 'flex-start',
  };
  return (
    <View style={[box.width ? undefined : place, box]}>
      <ArtTextRenderer text={text} look={lookOf(style)} fontSize={style.fontSize} {...font} {...linesLayout(style)} />
    </View>
  );
}

const sides = { center: 'center', right: 'flex-end' } as const;

function Columns({ text, style, box, font }: TextProps) {
  const { fontSize, textAlign } = style;
  return (
    <View style={[textAlign?.endsWith('left') ? styles.fromLeft : styles.fromRight, box]}>
      {columnsOf(text, style).map(({ letters, width }, at) => (
        <View key={at} style={[styles.column, { width }]}>
          <ArtTextRenderer
            text={letters}
            isColumn
            look={lookOf(style)}
            fontSize={fontSize}
            {...font}
            {...columnLayout(style)}
          />
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  fromLeft: { flexDirection: 'row' },
  fromRight: { flexDirection: 'row-reverse' },
  column: { alignItems: 'center' },
});
