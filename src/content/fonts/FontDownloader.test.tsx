/*
 * Checks that the delayed font dialogue depends on the editor's focus when the timer fires.
 */
import { NavigationStack } from '@/services/navigation/NavigationStack';
import { Siblings } from '@/services/Siblings';

import { showFontDownloader } from './FontDownloader';

const font = { id: 1, name: '楷体' };

it('offers the missing fonts of an editor, unless the user has left it meanwhile', () => {
  jest.useFakeTimers();
  let isFocused = true;
  NavigationStack.navigator = { isFocused: () => isFocused } as never;
  const offers = () => {
    jest.runAllTimers();
    return Siblings.siblings.length;
  };
  showFontDownloader([font]);
  // The focus is lost after the call but before the timers run, so the check inside the timeout
  // decides.
  isFocused = false;
  expect(offers()).toBe(0);
  isFocused = true;
  showFontDownloader([font]);
  expect(offers()).toBe(1);
});
