import { cloneElement, useId } from 'react';
import { Defs, FeDropShadow, Filter } from 'react-native-svg';

import type { SoftShadowProps } from './SoftShadow.types';

/** Renders nothing: in browsers `SoftShadow` draws the shadow together with the text. */
export const ShadowBelow = () => null;

/** Draws a soft shadow below an element of a drawing. */
export function SoftShadow({ children, softness, unit = 1, x = 0, y = 0, color, opacity, times = 1 }: SoftShadowProps) {
  const id = useId().replace(/\W/g, '');
  return (
    <>
      <Defs>
        {/* Enlarges the filter region so that it includes the outline and the shadow even of a single character. */}
        <Filter id={id} x="-50%" y="-50%" width="200%" height="200%">
          {Array.from({ length: times }, (_, time) => (
            <FeDropShadow
              key={time}
              stdDeviation={softness / unit}
              dx={x}
              dy={y}
              floodColor={color}
              floodOpacity={opacity}
            />
          ))}
        </Filter>
      </Defs>
      {cloneElement(children, { filter: `url(#${id})` })}
    </>
  );
}
