/*
 * Draws the user's signature inside a `StampFrame`, which handles taps and drags. The measured
 * size of the mark goes back into state and from there into its usual place, so the mark settles
 * in its corner after the first layout. Sizes are divided by `scale` because places are in the
 * photo's unscaled units.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { useNavigator } from '@/kit/screenHooks';

import type { Point } from '../layout/rotation';
import type { StampedPhoto } from './look';
import { SignatureMark } from './SignatureMark';
import { StampFrame, type StampProps, useLook } from './StampFrame';
import { useSignature } from './useSignature';

const edge = 20;

/**
 * For a photo of 300 × 400 and a mark of 44 × 11, style 5 gives (20, 369), style 4 gives (236, 20)
 * and other styles give (236, 369).
 */
function placeOf({ imageStyle, width, height }: StampedPhoto, mark: { width: number; height: number }): Point {
  if (imageStyle === 5) return { x: edge, y: height - mark.height - edge };
  return { x: width - mark.width - edge, y: imageStyle === 4 ? edge : height - mark.height - edge };
}

/** The user's signature on a picture. A double tap opens its settings. */
export function WaterMark(props: StampProps) {
  const [look, onChange] = useLook(props);
  const settings = useSignature();
  const navigator = useNavigator();
  const [size, setSize] = useState({ width: 44, height: 11 });
  // This return must stay below the hooks, which have to run on every render.
  if (!settings?.enabled) return null;

  const { photo, scale = 1 } = props;
  return (
    <StampFrame
      {...props}
      look={look}
      onChange={onChange}
      usualPlace={photo ? placeOf(photo, size) : { x: 0, y: 0 }}
      onDoubleTap={() => navigator.push('waterMark')}
      keepsSize
    >
      {({ color }) => (
        <View
          onLayout={({ nativeEvent: { layout } }) =>
            setSize({ width: layout.width / scale, height: layout.height / scale })
          }
        >
          <SignatureMark {...settings} color={color} scale={scale} />
        </View>
      )}
    </StampFrame>
  );
}
