import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { system } from '@/platform/system';
import type { Overlay } from '@/services/Siblings';
import { Screen } from '@/theme/Screen';

import { FrontView } from './FrontView';
import { Touchable } from './Touchable';

/**
 * Returns the size of the app. The size changes when the phone is rotated while a video player or a full-screen picture
 * allows landscape orientation.
 */
function useLayerSize() {
  const [size, setSize] = useState(() => ({ width: Screen.width, height: Screen.getHeight() }));
  // In browsers, the user can resize the window at any time.
  useEffect(() => system.onWindowSize(setSize), []);
  useEffect(() => {
    function turn(orientation: 'LANDSCAPE' | 'PORTRAIT') {
      const { width, height } = system.windowSize();
      const [short, long] = [Math.min(width, height), Math.max(width, height)];
      setSize(orientation === 'LANDSCAPE' ? { width: long, height: short } : { width: short, height: long });
    }
    EventEmitter.addListener('orientation-changed', turn);
    return () => EventEmitter.removeListener('orientation-changed', turn);
  }, []);
  return size;
}

/** An overlay: its mask, and its content on top. A tap that the content doesn't handle counts as a tap on the mask. */
export function MaskLayer({ element, maskStyle, onPress, containerStyle, keepsKeyboard }: Overlay) {
  const size = useLayerSize();
  const height = containerStyle?.height ?? size.height;
  const width = containerStyle?.width ?? size.width;
  const content = (
    <View style={{ width, height }}>
      <View style={[styles.mask, { width: size.width, height }, maskStyle]} />
      {element}
    </View>
  );
  return (
    <FrontView
      isOpen
      keepsKeyboard={keepsKeyboard}
      style={[styles.layer, { width: size.width, height }, containerStyle]}
    >
      {onPress === false ? (
        content
      ) : (
        // A mask without a callback handles taps too, so that they don't reach the views behind it.
        <Touchable accessible={false} onPress={() => onPress?.()}>
          {content}
        </Touchable>
      )}
    </FrontView>
  );
}

const styles = StyleSheet.create({
  layer: { position: 'absolute', top: 0, left: 0 },
  mask: { position: 'absolute', backgroundColor: 'rgba(0,0,0,.3)' },
});
