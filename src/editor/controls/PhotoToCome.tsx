import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useBench } from '../workbench/bench';
import { WaitingRing } from './WaitingRing';

/** Between two looks, in milliseconds: most photos are there at the first. */
const glance = 400;

/** A sign over the empty canvas, when its photo takes a while. */
export function PhotoToCome({ address }: { address?: string }) {
  const { picturesToCome } = useBench();
  const [isAwaited, setAwaited] = useState(false);
  useEffect(() => {
    const timer = setInterval(() => {
      const isToCome = [...picturesToCome].some(({ isLost }) => !isLost);
      setAwaited(isToCome);
      if (!isToCome) clearInterval(timer);
    }, glance);
    return () => clearInterval(timer);
  }, [picturesToCome, address]);
  if (!isAwaited) return null;
  return (
    <View style={styles.toCome}>
      <View style={styles.sign}>
        <WaitingRing />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  toCome: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  sign: { padding: 12, borderRadius: 10, backgroundColor: '#000000c0' },
});
