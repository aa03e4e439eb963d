/*
 * Draws one almanac line as a stamp. `across` and `downwards` turn the line into the same kind of
 * badge, a box with placed texts and rules in unscaled units, and the component enlarges it
 * through the width alone. The line and the direction are kept in the look, and nothing is drawn
 * until the look has a line.
 */
import { column, PlacedTexts } from '@/editor/photo/kinds/PlacedTexts';
import { type AlmanacLine, useAlmanacLine } from '@/editor/stamps/almanac';
import { brush, type DrawnBadge } from '@/editor/stamps/badges/dayBadges';
import { growthOf } from '@/editor/stamps/look';
import { StampFrame, type StampProps, useLook } from '@/editor/stamps/StampFrame';
import { charactersOf } from '@/services/characters';

/**
 * A stamp with a line of the almanac: what to do today (宜) or to avoid (忌). A double tap switches between horizontal
 * and vertical text.
 */
export function Taboo(props: StampProps) {
  const [look, onChange] = useLook(props);
  const { taboo, isVertical } = look;
  // Must stay above the early return, because React needs the same hooks in each render.
  useAlmanacLine(!taboo, onChange);
  if (!taboo) return null;

  const { photo, scale = 1 } = props;
  const writing = (isVertical ? downwards : across)(taboo);
  return (
    <StampFrame
      {...props}
      look={look}
      onChange={onChange}
      usualPlace={photo ? { x: photo.width - (photo.imageStyle === 5 ? 180 : 200), y: 20 } : { x: 0, y: 0 }}
      tip="elementTaboo"
      onDoubleTap={() => onChange({ isVertical: !isVertical })}
    >
      {({ color }) => (
        <PlacedTexts {...writing} width={writing.box.width * growthOf(look) * scale} color={color} hasGlow />
      )}
    </StampFrame>
  );
}

const markOf = ({ type }: AlmanacLine) => (type === 1 ? '忌' : '宜');

/**
 * Four characters give a width of 41 + 52 = 93. The content runs from 35 to 87, which leaves 6 on
 * the right, as before the mark.
 */
export function across(line: AlmanacLine): DrawnBadge {
  const width = 41 + 13 * charactersOf(line.content).length;
  return {
    box: { width, height: 28 },
    texts: [
      { text: `${markOf(line)}／`, x: 6, y: 14, size: 15, anchor: 'start', lettering: brush },
      { text: line.content, x: 35, y: 14, size: 13, anchor: 'start', lettering: brush },
    ],
    rules: [
      [0, 0.5, width, 0.5],
      [0, 27.5, width, 27.5],
    ],
  };
}

/**
 * Four characters give a height of 37 + 64 = 101. The content takes up 33 to 97, with its middle
 * at 65, below the rule at 27 that separates it from the mark.
 */
export function downwards(line: AlmanacLine): DrawnBadge {
  const { length } = charactersOf(line.content);
  const step = 16;
  const height = 37 + length * step;
  const content = column(line.content, 16, 33 + (length * step) / 2, 13, step);
  return {
    box: { width: 32, height },
    texts: [{ text: markOf(line), x: 16, y: 14, size: 15 }, ...content].map((text) => ({ ...text, lettering: brush })),
    rules: [
      [6, 27, 26, 27],
      [0.5, 0, 0.5, height],
      [31.5, 0, 31.5, height],
    ],
  };
}
