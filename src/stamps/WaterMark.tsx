/*
 * Draws the user's signature as a stamp. `WaterMark` loads the settings, `SignatureMark` turns
 * them into a drawing, and `StampFrame` handles taps and dragging. The drawing reports its size
 * after layout, which in turn corrects the usual place in a corner of the photo.
 */
import { useCallback, useEffect, useState } from 'react';
import { View } from 'react-native';

import { behind, SignatureStyles } from '@/editor/photo/kinds/watermark/SignatureStyles';
import { IconFonts } from '@/kit/IconFonts';
import { useNavigator } from '@/kit/screenHooks';
import { Config, type WaterMarkSettings } from '@/services/Config';

import type { Point, StampedPhoto } from './look';
import { StampFrame, type StampProps, useLook } from './StampFrame';

const { Watermark0, Watermark1, Watermark2, Watermark3, Watermark4, Watermark5, Watermark6 } = SignatureStyles;
const Mountain = behind(({ scale, color }) => <IconFonts name="mountain" size={13 * scale} color={color} />);

/** By their numbers in the settings, from 1 on. */
const styles = [Watermark0, Watermark2, Watermark3, Mountain, Watermark1, Watermark4, Watermark5, Watermark6];

interface MarkProps extends Omit<WaterMarkSettings, 'enabled'> {
  color?: string;
  /** Times as large as on the screen. */
  scale?: number;
}

/** A name under a picture, in one of eight ways. */
export function SignatureMark({ type, username, signature, color, scale = 1 }: MarkProps) {
  // Type 5, for example, takes `styles[4]`, which is Watermark1. A number outside 1 to 8 falls
  // back to Watermark2.
  const Signature = styles[type - 1] ?? Watermark2;
  // These two show the name alone; the others put the signature on a second line. The filter drops
  // an empty name or signature, so no blank line remains.
  const isShort = Signature === Watermark1 || Signature === Watermark2;
  return (
    <Signature scale={1.1 * scale} style={{ color }}>
      {[username, !isShort && signature].filter(Boolean).join('\n')}
    </Signature>
  );
}

/**
 * `settings` is undefined until the first load ends. `reload` keeps its identity, so the effect
 * loads just once, and the settings screen can call it after a change.
 */
function useSettings() {
  const [settings, setSettings] = useState<WaterMarkSettings>();
  const reload = useCallback(() => void Config.getWaterMark().then(setSettings), []);
  useEffect(reload, [reload]);
  return { settings, reload };
}

const edge = 20;

/**
 * A place is the top left corner of the mark, so its size is subtracted. On a photo of 300 x 400,
 * a mark of 44 x 11 lies at (236, 369), with style 5 at (20, 369) and with style 4 at (236, 20).
 */
function placeOf({ imageStyle, width, height }: StampedPhoto, mark: { width: number; height: number }): Point {
  if (imageStyle === 5) return { x: edge, y: height - mark.height - edge };
  return { x: width - mark.width - edge, y: imageStyle === 4 ? edge : height - mark.height - edge };
}

/** How the user signs pictures. A double tap leads to the settings. */
export function WaterMark(props: StampProps) {
  const [look, onChange] = useLook(props);
  const { settings, reload } = useSettings();
  const navigator = useNavigator();
  // An estimate that places the mark until its first layout.
  const [size, setSize] = useState({ width: 44, height: 11 });
  // Has to come after the hooks, because the settings arrive later and each render must call the
  // same hooks.
  if (!settings?.enabled) return null;

  // The mark is drawn `scale` times larger but measured back to the unscaled size: at scale 3, a
  // width of 132 is stored as 44.
  const { photo, scale = 1 } = props;
  return (
    <StampFrame
      {...props}
      look={look}
      onChange={onChange}
      usualPlace={photo ? placeOf(photo, size) : { x: 0, y: 0 }}
      onDoubleTap={() => navigator.push('waterMark', { _parent: { reload } })}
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
