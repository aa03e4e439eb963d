import { useEffect, useRef } from 'react';
import { Image } from 'react-native';

import type { TurningImageProps } from './TurningImage.types';

/** An image that rotates. The browser runs the animation, without JavaScript for each frame. */
export function TurningImage({ source, isTurning, duration, style }: TurningImageProps) {
  const image = useRef<Image>(null);
  /** The angle at which the current rotation has started, as a fraction of a whole rotation. */
  const start = useRef(0);
  useEffect(() => {
    if (!isTurning) return;
    const element = image.current as unknown as HTMLElement;
    let turn: Animation;
    const run = () => {
      turn = element.animate({ transform: [`rotate(${start.current}turn)`, 'rotate(1turn)'] }, duration);
      turn.onfinish = () => {
        start.current = 0;
        run();
      };
    };
    run();
    return () => {
      start.current += (1 - start.current) * (turn.effect!.getComputedTiming().progress ?? 1);
      element.style.transform = `rotate(${start.current}turn)`;
      turn.cancel();
    };
  }, [isTurning, duration]);
  return <Image ref={image} source={source} style={style} />;
}
