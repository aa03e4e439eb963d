import { useId } from 'react';
import { processColor } from 'react-native';
import { Defs, FeComposite, FeFlood, FeGaussianBlur, Filter, G } from 'react-native-svg';

import { filterUnits } from './filterUnits';
import { LetterDrawing } from './LetterDrawing';
import type { ShadowBelowProps, SoftShadowProps } from './SoftShadow.types';
import { system } from './system';

/** Here `ShadowBelow` draws it. */
export const SoftShadow = ({ children }: SoftShadowProps) => children;

/** In pixels. A shadow that is softer needs no more of them: it is drawn smaller, and enlarged. */
const sharpest = 3;

/** What the drawing package is told for a blur of so many points. Android makes 0.8 × + 0.6 pixels of it. */
const told = (softness: number) =>
  system.os === 'ios' ? softness : Math.max((softness * system.pixelRatio - 0.6) / 0.8, 0);

/**
 * The soft shadow of a drawing, a drawing of its own to lie below it. Filters keep several pictures as large as the
 * drawing that they stand in: among the letters of a photo they would take all of a phone's memory.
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

/** Only the shadow: what casts it once more, in one colour and blurred. */
function Cast({ children, times = 1, ...shadow }: Omit<ShadowBelowProps, 'size' | 'reach'>) {
  const id = useId().replace(/\W/g, '');
  const { softness, x = 0, y = 0, color, opacity } = shadow;
  // A word that is no colour, as somebody else's text may have it, would end the app on Android.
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
      {/* Moved as a whole: Android moves what a filter moves to the right and down alone. */}
      <G transform={`translate(${x}, ${y})`} filter={`url(#${id})`}>
        {first}
        {children}
      </G>
      {first}
    </>
  );
}
