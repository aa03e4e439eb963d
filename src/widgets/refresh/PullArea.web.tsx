/*
 * Connects the list's container to `watchPulls` after mounting, and again if `motion` changes. In
 * browsers, the ref holds a DOM element.
 */
import { useEffect, useRef } from 'react';
import { View } from 'react-native';

import type { PullAreaProps } from './PullArea.types';
import { watchPulls } from './pulls.web';

export function PullArea({ motion, ...view }: PullAreaProps) {
  const area = useRef<View>(null);
  useEffect(() => watchPulls(area.current as unknown as HTMLElement, motion), [motion]);
  return <View ref={area} {...view} />;
}
