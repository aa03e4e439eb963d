import type { ViewProps } from 'react-native';

import { system } from '@/platform/system';

/**
 * Props of the box around words that are drawn. Screen readers know them by its name, and hear them once, however many
 * times the letters are laid over each other. VoiceOver finds a box only when it is one thing.
 */
export const drawnWords = (words: string): ViewProps => ({
  role: 'img',
  'aria-label': words,
  accessible: system.os === 'ios',
});
