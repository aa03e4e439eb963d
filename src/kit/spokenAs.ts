import type { ViewProps } from 'react-native';

import { system } from '@/platform/system';

/**
 * Returns the props of a view that screen readers read as `words`, whatever it contains, such as text that is drawn
 * several times for an effect, or a number in a circle. VoiceOver only finds views that are `accessible`. Without
 * `collapsable: false`, React Native would omit the native view (`ViewShadowNode.cpp`), and its children would be read
 * on their own.
 */
export const spokenAs = (words: string): ViewProps => ({
  role: 'img',
  'aria-label': words,
  accessible: system.os === 'ios',
  collapsable: false,
});
