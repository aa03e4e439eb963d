import { cloneElement, useId } from 'react';
import { Defs, FeDropShadow, Filter } from 'react-native-svg';

import type { SoftShadowProps } from './SoftShadow.types';

/** Browsers draw it with the letters. */
export const ShadowBelow = () => null;

/** A soft shadow below a part of a drawing. */
export function SoftShadow({ children, softness, unit = 1, x = 0, y = 0, color, opacity, times = 1 }: SoftShadowProps) {
  const id = useId().replace(/\W/g, '');
  return (
    <>
      <Defs>
        {/* Room for the outline and the shadow of a single letter. */}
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
