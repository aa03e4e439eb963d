import { useContext, useEffect, useId, useLayoutEffect, useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { capture } from './capture';
import { ComingPicture, ToCome } from './ComingPicture';
import type { PictureShadowProps } from './PictureShadow.types';
import { scaledSource } from './ScaledPicture';

/** Room around the picture for the blur, in points. */
const room = 100;

/** While the picture's size changes, no snapshot is taken. */
const restTime = 100;

/**
 * A soft shadow of a picture's outline, with its holes and corners. Phones blur pictures but not views, and
 * never beyond a picture's edge: so this blurs a snapshot of the picture with empty room around it.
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
      // Without a new snapshot the last one stays.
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
        {/* Soft as it is, the finished picture needs no more pixels of it. */}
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
