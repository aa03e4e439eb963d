import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import type { FingerAreaProps } from './FingerArea.types';
import { followFingers } from './followFingers.web';

/**
 * Whether the pager around a zoomable picture may scroll by itself. In browsers, trackpads and wheels scroll the pager
 * horizontally, while touch and mouse move the picture.
 */
export const letsPagerScroll = true;

export function FingerArea({ listener, style, children }: FingerAreaProps) {
  const area = useRef<View>(null);
  useEffect(() => followFingers(area.current as unknown as HTMLElement, listener), [listener]);
  return (
    <View ref={area} style={[style, styles.area]}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  /** Prevents the browser from scrolling or zooming the page when this area is touched. */
  area: { touchAction: 'none', userSelect: 'none' } as object,
});
