import type { ViewProps } from 'react-native';

import { system } from '@/platform/system';

/**
 * Props of a box that screen readers know by these words, whatever is in it: letters that are drawn, several times over
 * each other, or a number in a disc. VoiceOver finds a box only when it is one thing, and phones keep in it what it holds
 * only when they are told to.
 */
export const spokenAs = (words: string): ViewProps => ({
  role: 'img',
  'aria-label': words,
  accessible: system.os === 'ios',
  collapsable: false,
});
