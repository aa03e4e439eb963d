import { type ReactNode, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';

import { Siblings } from '@/services/Siblings';

import { Guard } from './Guard';
import { MaskLayer } from './MaskLayer';
import { outOfReach } from './outOfReach';
import { OverlayContext } from './overlayHooks';
import { Touchable } from './Touchable';

function subscribe(redraw: () => void) {
  EventEmitter.addListener('on-modal-shown', redraw);
  return () => EventEmitter.removeListener('on-modal-shown', redraw);
}

const overlays = () => Siblings.siblings;

/**
 * Renders the overlays above the app, the newest on top. Only the newest can be reached by keyboard and screen readers.
 * A tap that no overlay handles closes all of them. An overlay that crashes is closed.
 */
export function ModalHost({ children }: { children?: ReactNode }) {
  const shown = useSyncExternalStore(subscribe, overlays);
  return (
    <>
      <View style={styles.app} {...outOfReach(shown.length > 0)}>
        {children}
      </View>
      {shown.length > 0 && (
        <Touchable accessible={false} style={styles.layer} onPress={() => Siblings.destroy()}>
          {shown.map((overlay, index) => (
            <View
              key={overlay.id}
              style={styles.layer}
              pointerEvents="box-none"
              {...outOfReach(index < shown.length - 1)}
            >
              <Guard onBreak={() => Siblings.close(overlay.id)}>
                <OverlayContext value={overlay.id}>
                  <MaskLayer {...overlay} />
                </OverlayContext>
              </Guard>
            </View>
          ))}
        </Touchable>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  app: { flex: 1 },
  layer: { ...StyleSheet.absoluteFill, overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
});
