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
  /** `paddingBottom` keeps the text above the bubble's tail. In hundredths of the bubble's width. */
  style: Style & { paddingBottom?: number };
  containerStyle?: BoxStyle & { tintColor?: string };
  /** The bubbles that the user can choose from. */
  candidates?: ShapeChoice[];
}

const usualFontSize = 12;

const paddingOf = ({ paddingBottom = 0 }: ShapeChoice) => 100 * paddingBottom;

/** Creates a speech bubble with the first of the given shapes. */
export const createDialogue = (candidates: ShapeChoice[]): DialogueRecord => ({
  id: `dialogue-${Date.now()}`,
  name: '对话框',
  type: 'dialogue',
  viewbox: { width: 100, height: 100 },
  candidates,
  data: { text: newText, backgroundImage: candidates[0].image },
  style: { fontSize: usualFontSize, color: '#fff', paddingBottom: paddingOf(candidates[0]) },
});

/** Makes a new bubble black for a light background. A filled bubble stays white, because its text is already black. */
export function darkBubble(record: DialogueRecord): DialogueRecord {
  if (record.candidates?.[0].checkColor) return record;
  const dark = '#000000';
  return {
    ...record,
    style: { ...record.style, color: dark },
    containerStyle: { ...record.containerStyle, tintColor: dark },
  };
}

/**
 * Changes the shape of the bubble. A filled bubble and its text can have the same colour: the text then becomes black
 * or white, and gets the bubble's colour again in an outlined bubble.
 */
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

/** The largest and smallest font sizes, in hundredths of the bubble's width. */
const [largest, smallest] = [13.5, 5];
/** If the lines of a verse only fit at a smaller font size than this, they are wrapped instead. */
const smallestWhole = 7;
const lineHeight = 1.45;
/**
 * The width that a character may have in addition to its font size, because Android rounds font sizes up to whole
 * pixels. In hundredths of the bubble's width.
 */
const rounding = 0.5;

/**
 * The largest font size at which a text fits into a bubble above its tail, and the padding on both sides of the text.
 * Many bubbles are round, so a single line has more space than several.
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

/**
 * The style of the text in a bubble of this width, in points. The font size depends only on the bubble, the text and
 * the user's choice, not on the screen.
 */
export function layOutWords(text: string, { fontSize, paddingBottom = 0 }: DialogueRecord['style'], width: number) {
  const unit = width / 100;
  const { size, aside } = fit(text, paddingBottom);
  const chosen = (fontSize || usualFontSize) / usualFontSize;
  return { fontSize: size * chosen * unit, paddingBottom: paddingBottom * unit, paddingHorizontal: aside * unit };
}
