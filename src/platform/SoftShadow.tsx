import { useId } from 'react';
import { Defs, FeComposite, FeFlood, FeGaussianBlur, Filter, G } from 'react-native-svg';

import type { SoftShadowProps } from './SoftShadow.types';
import { system } from './system';

/** In pixels: Android blurs no wider at a time. */
const widest = 10.6;

/** Each one takes Android some milliseconds. */
const mostBlurs = 6;

/** What the drawing package is told, one blur after the other, for one of so many points. */
function blursFor(softness: number): number[] {
  if (system.os === 'ios') return [softness];
  const pixels = softness * system.pixelRatio;
  const count = Math.min(Math.max(Math.ceil((pixels / widest) ** 2), 1), mostBlurs);
  // Android makes 0.8 × + 0.6 pixels of what it is told.
  const told = (Math.min(pixels / Math.sqrt(count), widest) - 0.6) / 0.8;
  return Array<number>(count).fill(Math.max(told, 0));
}

/**
 * A soft shadow below a part of a drawing: that part once more, in one colour and blurred. It is drawn in its place,
 * since Android moves what a filter moves to the right and down alone.
 */
export function SoftShadow({ times = 1, children, ...shadow }: SoftShadowProps) {
  const id = useId().replace(/\W/g, '');
  const { softness, x = 0, y = 0, color, opacity } = shadow;
  const caster =
    times > 1 ? (
      <SoftShadow {...shadow} times={times - 1}>
        {children}
      </SoftShadow>
    ) : (
      children
    );
  return (
    <>
      <Defs>
        <Filter id={id} x="-50%" y="-50%" width="200%" height="200%">
          {blursFor(softness).map((deviation, place) => (
            <FeGaussianBlur key={place} stdDeviation={deviation} result="soft" />
          ))}
          <FeFlood floodColor={color} floodOpacity={opacity} />
          <FeComposite in2="soft" operator="in" />
        </Filter>
      </Defs>
      <G transform={`translate(${x}, ${y})`} filter={`url(#${id})`}>
        {caster}
      </G>
      {caster}
    </>
  );
}
