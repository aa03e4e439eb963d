/*
 * Draws an art text inside a frame that can be pinched, and turns changes from the style panel
 * into edits of its record. Dates and line breaks are worked out in document pixels, and the
 * styles are converted to points only for drawing. Horizontal text is a single drawing, vertical
 * text has a drawing for each column. The horizontal drawing reports its measured line width,
 * which is kept in a ref and used to place the centre of a later pinch.
 */
import { useRef } from 'react';
import { StyleSheet, type TextStyle, View } from 'react-native';

import { ArtTextRenderer } from '@/templates/artText/ArtTextRenderer';
import { Screen } from '@/theme/Screen';

import { type BoxStyle, newText, type RendererProps } from '../../../component';
import { pinchCentre } from '../../../layout/boxGeometry';
import { inPoints } from '../../../layout/lengths';
import type { Point } from '../../../layout/rotation';
import { useBench } from '../../../workbench/bench';
import type { ComponentBench } from '../../../workbench/ComponentBench';
import { ComponentFrame } from '../../../workbench/ComponentFrame';
import { useFont } from '../../../workbench/documentFonts';
import { useComponentEdits } from '../../../workbench/useComponentEdits';
import {
  columnLayout,
  columnsOf,
  displayText,
  enlarged,
  isVertical,
  linesLayout,
  linesWidth,
  lookOf,
  measuredLetters,
  textSize,
} from './artText';
import { colored, noPreset } from './artTextLooks';
import { ArtTextStylePanel } from './ArtTextStylePanel';
import type { ArtTextRecord, ArtTextStyle } from './record';
import { restyled } from './resizedText';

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
            // `colored` runs first, so that `restyled` also receives the glow that goes with a new
            // colour. `data` is split off because the two kinds of change treat it differently.
            const { data, ...shown } = restyled(record, colored(record.style, partial), page, bench.leastInSight());
            // Intermediate changes leave out `data`, so only the final change of a gesture can
            // alter the record's data along with its style.
            return final ? { ...shown, data } : shown;
          }, final)
        }
        onLook={(look) => edit((record) => look ?? noPreset(bench.plainLook(record)), true)}
      />
    ),
    { keyboardOffset: Screen.isIPhoneX ? 430 : 420, sizeOf: textSize },
  );

  const font = useFont(component.data.font);
  const text = displayText(component.data.text, style, font);

  // The factor applies to the style in the record. Font size and width grow together, which keeps
  // the line breaks: at 1.5, a font size of 40 and a width of 600 become 60 and 900, and both
  // leave room for 14 characters.
  const onScale = (factor: number, final: boolean) => onStyleUpdate(enlarged(component.style, factor), final);

  /** The measured width of the longest line, in font sizes. */
  const lineWidth = useRef<number>(undefined);
  /** The box can be much wider than the characters, which would leave the canvas if the box grew around its middle. */
  function centreAt(position: Point): Point | undefined {
    // The box from `measuredLetters` is upright, so it doesn't describe where the characters of a
    // rotated text are.
    if (component.rotate) return undefined;
    // Uses the position passed in, not the one in the record. Before the first measurement the ref
    // is undefined, and `measuredLetters` falls back to the estimate.
    const letters = measuredLetters({ ...component, position }, lineWidth.current);
    return pinchCentre(letters, props.page, component.style.fontSize / 2);
  }

  const Text = isVertical(style.textAlign) ? Columns : Lines;
  return (
    <ComponentFrame {...frame} onScale={onScale} pinchCentre={centreAt} isNew={component.data.text === newText}>
      <Text
        text={text}
        style={inPoints(style)}
        box={inPoints(containerStyle)}
        font={{ fontFamily: font.family?.split(';')[0], fontWeight: font.fontWeight as TextStyle['fontWeight'] }}
        onMeasure={(width) => void (lineWidth.current = width)}
      />
    </ComponentFrame>
  );
}

interface TextProps {
  text: string;
  /** The styles of the text and of the box around it, with lengths in points. */
  style: ArtTextStyle;
  box: BoxStyle;
  font: { fontFamily?: string; fontWeight?: TextStyle['fontWeight'] };
  /** Receives the width of the longest line in font sizes. */
  onMeasure: (width: number) => void;
}

/**
 * Draws all lines at once. The drawing can be narrower than the box, so the box aligns it as a
 * whole, while `linesLayout` aligns the lines within the drawing.
 */
function Lines({ text, style, box, font, onMeasure }: TextProps) {
  // Applies only if the box has no width of its own. For text that isn't wrapped, `linesWidth` is
  // undefined and the box fits the drawing.
  const place = {
    minWidth: linesWidth(style),
    alignItems: sides[style.textAlign as keyof typeof sides] ?? 'flex-start',
  };
  return (
    <View style={[box.width ? undefined : place, box]}>
      <ArtTextRenderer
        text={text}
        look={lookOf(style)}
        fontSize={style.fontSize}
        onMeasure={onMeasure}
        {...font}
        {...linesLayout(style)}
      />
    </View>
  );
}

/**
 * The keys are the alignments that move the drawing away from the left. Any other value, or none,
 * falls back to `flex-start` in `Lines`.
 */
const sides = { center: 'center', right: 'flex-end' } as const;

/**
 * Draws each column separately, as `columnsOf` splits them. It doesn't use `onMeasure`, because
 * `measuredLetters` ignores the measured width for vertical text.
 */
function Columns({ text, style, box, font }: TextProps) {
  const { fontSize, textAlign } = style;
  // The columns come in reading order, so the row is reversed for "vertical_right" to put the
  // first one on the right.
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

/**
 * A column is usually wider than its characters (1.8 font sizes by default), so they are centred
 * in it.
 */
const styles = StyleSheet.create({
  fromLeft: { flexDirection: 'row' },
  fromRight: { flexDirection: 'row-reverse' },
  column: { alignItems: 'center' },
});
