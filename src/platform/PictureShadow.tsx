import { useContext, useEffect, useId, useLayoutEffect, useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { capture } from './capture';
import { ComingPicture, ToCome } from './ComingPicture';
import type { PictureShadowProps } from './PictureShadow.types';
import { scaledSource } from './ScaledPicture';

/** The transparent margin around the picture, in points, which the blur needs. */
const room = 100;

/** How long the picture must stay unchanged before a snapshot of it is taken, in milliseconds. */
const restTime = 100;

/**
 * A soft shadow in the shape of a picture, which takes transparent parts and rounded corners into account. Phones can
 * blur pictures but not views, and never beyond a picture's edge. Therefore this component blurs a snapshot of the
 * picture with a transparent margin.
 */
export function PictureShadow({ picture, shadow: { radius, offsetX, offsetY, color } }: PictureShadowProps) {
  const sheet = useRef<View>(null);
  const { drawingsToCome } = useContext(ToCome);
  const id = useId();
  const [snapshot, setSnapshot] = useState<{ uri: string; of: string }>();
  const [loads, setLoads] = useState(0);
  const { pixels: _, ...seen } = picture;
  const { style } = picture;
  const wanted = JSON.stringify([loads, picture]);
  const [done, setDone] = useState<string>();

  const isComing = loads > 0 && done !== wanted;
  useLayoutEffect(() => {
    if (!isComing) return undefined;
    drawingsToCome.add(id);
    return () => void drawingsToCome.delete(id);
  }, [isComing, drawingsToCome, id]);

  useEffect(() => {
    if (loads === 0) return undefined;
    let isWanted = true;
    const timer = setTimeout(async () => {
      // If no new snapshot can be taken, the previous one stays.
      const taken = await capture.view(sheet.current).catch(() => undefined);
      if (!isWanted) return;
      if (taken) setSnapshot({ uri: taken.uri, of: wanted });
      else setDone(wanted);
    }, restTime);
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [loads, wanted]);

  const place = {
    left: offsetX - room,
    top: offsetY - room,
    width: style.width + 2 * room,
    height: style.height + 2 * room,
  };
  return (
    <>
      <View ref={sheet} collapsable={false} style={styles.sheet}>
        {/* Not a `LargePicture`: a blurred shadow doesn't need full resolution, even when the canvas is captured. */}
        <ComingPicture
          {...seen}
          source={scaledSource(picture)}
          resizeMethod="resize"
          onLoadEnd={() => setLoads((count) => count + 1)}
        />
      </View>
      {snapshot && (
        <Image
          source={{ uri: snapshot.uri }}
          tintColor={color ?? undefined}
          blurRadius={radius}
          fadeDuration={0}
          style={[styles.shadow, place]}
          onLoad={() => setDone(snapshot.of)}
          onError={() => setDone(snapshot.of)}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  sheet: { position: 'absolute', left: -10000, padding: room },
  shadow: { position: 'absolute' },
});
