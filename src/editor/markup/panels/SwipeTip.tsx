import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { jsonStore } from '@/services/jsonStore';
import { SwipingHand } from '@/widgets/SwipingHand';

interface Props {
  /** Under which it is kept that somebody has closed it. */
  name: string;
  /** What is found by swiping. */
  text: string;
}

/** Time to look at it before it can be closed. */
const closeDelay = 3000;

/** Shows once that a row goes on sideways. It lies over the row until it is closed, and lets fingers through. */
export function SwipeTip({ name, text }: Props) {
  const [isShown, setShown] = useState(false);
  const [canClose, setCanClose] = useState(false);

  useEffect(() => {
    let isHere = true;
    jsonStore.get(name).then(
      (closed) => isHere && !closed && setShown(true),
      () => undefined,
    );
    return () => void (isHere = false);
  }, [name]);

  useEffect(() => {
    if (!isShown) return;
    const timer = setTimeout(() => setCanClose(true), closeDelay);
    return () => clearTimeout(timer);
  }, [isShown]);

  if (!isShown) return null;

  function close() {
    setShown(false);
    jsonStore.set(name, String(Date.now())).catch(() => undefined);
  }
  return (
    <View pointerEvents="box-none" style={styles.layer}>
      <View pointerEvents="none">
        <SwipingHand style={styles.hand} />
      </View>
      <Text maxScale={1.1} style={[styles.text, styles.through]}>
        {text}
      </Text>
      {canClose && (
        <Touchable aria-label="关闭提示" style={styles.close} onPress={close}>
          <Icons.Ionicons name="ios-close-circle-outline" size={30} color="#fff" />
        </Touchable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  layer: {
    ...StyleSheet.absoluteFill,
    justifyContent: 'center',
    gap: 4,
    overflow: 'hidden',
    backgroundColor: '#000000ec',
  },
  hand: { width: 40, height: 40 },
  text: { fontSize: 14, fontWeight: 'bold', textAlign: 'center', color: '#fff' },
  through: { pointerEvents: 'none' },
  close: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    right: 8,
    width: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
