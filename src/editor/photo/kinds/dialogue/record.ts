import type { ShapeChoice } from '@/api/catalogue';
import { charactersOf } from '@/services/characters';

import { type BoxStyle, type ComponentRecord, newText, type Style } from '../../../component';
import { contrastTo, plainColor } from '../../../controls/colorValue';
import { widthOfLine } from '../../../layout/wrapText';
import type { FieldEdits } from '../../../workbench/useComponentEdits';

/** A speech bubble. */
export interface DialogueRecord extends ComponentRecord {
  type: 'dialogue';
  data: ComponentRecord['data'] & {
    backgroundImage: string;
    /** The bubble that was chosen last. */
    item?: ShapeChoice;
  };
  /** The padding keeps the words off the bubble's tail: hundredths of its width. */
  style: Style & { paddingBottom?: number };
  containerStyle?: BoxStyle & { tintColor?: string };
  /** The bubbles to choose from. */
  candidates?: ShapeChoice[];
}

const usualFontSize = 12;

const paddingOf = ({ paddingBottom = 0 }: ShapeChoice) => 100 * paddingBottom;

/** With the first of the bubbles. */
export const createDialogue = (candidates: ShapeChoice[]): DialogueRecord => ({
  id: `dialogue-${Date.now()}`,
  name: '对话框',
  type: 'dialogue',
  viewbox: { width: 100, height: 100 },
  candidates,
  data: { text: newText, backgroundImage: candidates[0].image },
  style: { fontSize: usualFontSize, color: '#fff', paddingBottom: paddingOf(candidates[0]) },
});

/** For light ground. Filled bubbles have words of the other shade already. */
export function darkBubble(record: DialogueRecord): DialogueRecord {
  if (record.candidates?.[0].checkColor) return record;
  const dark = '#000000';
  return {
    ...record,
    style: { ...record.style, color: dark },
    containerStyle: { ...record.containerStyle, tintColor: dark },
  };
}

/** Another bubble. Words that would be lost on a filled one get the other shade, and their own back on a line. */
export function bubbleEdits(
  { style, containerStyle, data }: DialogueRecord,
  item: ShapeChoice,
): FieldEdits<DialogueRecord> {
  const bubble = plainColor(containerStyle?.tintColor ?? '#ffffff');
  const opposite = contrastTo(bubble);
  const words = plainColor(style.color ?? '');
  const isFilled = Boolean(item.checkColor);
  const isLost = isFilled ? words === bubble : Boolean(data.item?.checkColor) && words === opposite;
  return {
    data: { item, backgroundImage: item.image },
    style: { paddingBottom: paddingOf(item), ...(isLost && { color: isFilled ? opposite : bubble }) },
  };
}

/** Font sizes, in hundredths of the bubble's width. */
const [largest, smallest] = [13.5, 5];
/** Smaller ones aren't worth keeping the lines of a verse whole. */
const smallestWhole = 7;
const lineHeight = 1.45;
/** How much wider than its font size a character may be: Android rounds font sizes up to whole pixels. */
const rounding = 0.5;

/**
 * The largest font size at which a text fits a bubble above its tail, and the padding at both sides of the text. Many
 * bubbles are round: one line can be longer than several.
 */
function fit(text: string, paddingBottom: number) {
  const lines = text.split('\n').map((line) => widthOfLine(charactersOf(line)));
  if (lines.length === 1 && lines[0] * (largest + rounding) <= 84) return { size: largest, aside: 8 };
  const aside = 14;
  const linesIn = (size: number) => {
    const inLine = Math.floor((100 - 2 * aside) / (size + rounding));
    return lines.reduce((sum, length) => sum + Math.max(Math.ceil(length / inLine), 1), 0);
  };
  const isInside = (size: number) => linesIn(size) * lineHeight * size <= Math.min(72 - paddingBottom, 60);
  const sizes = Array.from({ length: 2 * (largest - smallest) + 1 }, (_, step) => largest - step / 2);
  const fitting = sizes.filter(isInside);
  const whole = fitting.find((size) => size >= smallestWhole && linesIn(size) === lines.length);
  const size = (lines.length > 1 && whole) || (fitting[0] ?? smallest);
  return { size, aside };
}

/** The style of the text in a bubble of this width: the font size grows with the bubble, and with nothing else. */
export function layOutWords(text: string, { fontSize, paddingBottom = 0 }: DialogueRecord['style'], width: number) {
  const unit = width / 100;
  const { size, aside } = fit(text, paddingBottom);
  const chosen = (fontSize || usualFontSize) / usualFontSize;
  return { fontSize: size * chosen * unit, paddingBottom: paddingBottom * unit, paddingHorizontal: aside * unit };
}
