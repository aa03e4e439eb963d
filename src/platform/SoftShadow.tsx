import { useId } from 'react';
import { processColor } from 'react-native';
import { Defs, FeComposite, FeFlood, FeGaussianBlur, Filter, G } from 'react-native-svg';

import { filterUnits } from './filterUnits';
import { LetterDrawing } from './LetterDrawing';
import type { ShadowBelowProps, SoftShadowProps } from './SoftShadow.types';
import { system } from './system';

/** Renders the drawing without a shadow: on phones `ShadowBelow` draws the shadow. */
export const SoftShadow = ({ children }: SoftShadowProps) => children;

/** The largest blur that is drawn at full resolution, in pixels. Softer shadows are rendered smaller and scaled up. */
const sharpest = 3;

/**
 * Returns the `stdDeviation` for react-native-svg that results in a blur of so many points. Android draws a blur of 0.8
 * × `stdDeviation` + 0.6 pixels: react-native-svg passes twice the value as the radius (`FeGaussianBlurView.java`), and
 * RenderScript blurs by 0.4 × radius + 0.6 pixels.
 */
const told = (softness: number) =>
  system.os === 'ios' ? softness : Math.max((softness * system.pixelRatio - 0.6) / 0.8, 0);

/**
 * Draws the soft shadow of a drawing, as a separate drawing to be placed below it. SVG filters allocate several bitmaps
 * as large as the drawing that contains them. In the drawing of the text on a photo, they would use up a phone's
 * memory.
 */
export function ShadowBelow({ children, size, reach, softness, ...shadow }: ShadowBelowProps) {
  const growth = Math.max((softness * system.pixelRatio) / sharpest, 1);
  return (
    <LetterDrawing size={size} reach={reach} growth={growth}>
      <Cast {...shadow} softness={softness / growth}>
        {children}
      </Cast>
    </LetterDrawing>
  );
}

/** Draws only the shadow: the drawing that casts it, in one colour and blurred. */
function Cast({ children, times = 1, ...shadow }: Omit<ShadowBelowProps, 'size' | 'reach'>) {
  const id = useId().replace(/\W/g, '');
  const { softness, x = 0, y = 0, color, opacity } = shadow;
  // A string that isn't a colour, as documents of other users may contain it, would crash the app on Android.
  const isColor = typeof processColor(color) === 'number';
  const first = times > 1 && (
    <Cast {...shadow} times={times - 1}>
      {children}
    </Cast>
  );
  return (
    <>
      <Defs>
        <Filter id={id} x="-50%" y="-50%" width="200%" height="200%" filterUnits={filterUnits}>
          <FeGaussianBlur stdDeviation={told(softness)} result="soft" />
          <FeFlood floodColor={isColor ? color : 'black'} floodOpacity={opacity} />
          <FeComposite in2="soft" operator="in" />
        </Filter>
      </Defs>
      {/* The whole group is translated. If the filter itself moved the shadow, Android could only move it to the right and down (`FeOffsetView.java`). */}
      <G transform={`translate(${x}, ${y})`} filter={`url(#${id})`}>
        {first}
        {children}
      </G>
      {first}
    </>
  );
}
