import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import type { FingerAreaProps } from './FingerArea.types';
import { followFingers } from './followFingers.web';

/** Trackpads and wheels turn the pages sideways, fingers and mouse belong to the area. */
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
  /** The browser neither scrolls nor zooms by the fingers on the area. */
  area: { touchAction: 'none', userSelect: 'none' } as object,
});
