import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { jsonStore } from '@/services/jsonStore';
import { SwipingHand } from '@/widgets/SwipingHand';

interface Props {
  /** The key in local storage under which the app records that the user has closed this tip. */
  name: string;
  /** The text of the tip, which says what the user finds by swiping. */
  text: string;
}

/** The time before the user can close the tip, in milliseconds. */
const closeDelay = 3000;

/**
 * Shows once that a row can be scrolled sideways. The tip covers the row until the user closes it, but lets touches
 * through to the row.
 */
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
