import { useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';

import { Siblings } from '@/services/Siblings';

import { MaskLayer } from './MaskLayer';
import { Touchable } from './Touchable';

function subscribe(redraw: () => void) {
  EventEmitter.addListener('on-modal-shown', redraw);
  return () => EventEmitter.removeListener('on-modal-shown', redraw);
}

const overlays = () => Siblings.siblings;

/** Draws the overlays above every screen, the newest on top. A tap that none of them takes closes them all. */
export function ModalHost() {
  const shown = useSyncExternalStore(subscribe, overlays);
  if (shown.length === 0) return null;
  return (
    <Touchable accessible={false} aria-modal style={styles.layer} onPress={() => Siblings.destroy()}>
      {shown.map((overlay) => (
        <View key={overlay.id} style={styles.layer} pointerEvents="box-none">
          <MaskLayer {...overlay} />
        </View>
      ))}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
});
