import { useEffect, useRef } from 'react';
import { View, type ViewStyle } from 'react-native';

import type { FingerAreaProps } from './FingerArea.types';
import { followFingers } from './followFingers.web';

/** Trackpads and wheels turn the pages sideways, fingers and mouse belong to the area. */
export const letsPagerScroll = true;

export function FingerArea({ listener, style, children }: FingerAreaProps) {
  const area = useRef<View>(null);
  useEffect(() => followFingers(area.current as unknown as HTMLElement, listener), [listener]);
  return (
    <View ref={area} style={[style, ownFingers]}>
      {children}
    </View>
  );
}

/** The browser neither scrolls nor zooms by the fingers on the area. */
const ownFingers = { touchAction: 'none', userSelect: 'none' } as ViewStyle;
