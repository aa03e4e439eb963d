import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useBench } from '../workbench/bench';
import { WaitingRing } from './WaitingRing';

/** How often the loading state is checked, in milliseconds. Most photos have loaded at the first check. */
const glance = 400;

/** A loading indicator on the empty canvas, shown if the photo takes a while. */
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
