/*
 * Renders a text whose phrases can't be loaded at first, and checks that the capture doesn't wait
 * for them and that a later attempt corrects the text.
 */
import { act, render, screen } from '@testing-library/react-native';

import { nothingToCome, ToCome } from '@/platform/ComingPicture';

import { SealText } from './SealText';

let mockIsOnline = false;
// A factory that throws leaves no module behind, so the next import runs it again.
jest.mock('@/services/traditionalPhrases', () => {
  if (!mockIsOnline) throw new Error('Failed to fetch dynamically imported module');
  return jest.requireActual('@/services/traditionalPhrases');
});

test('corrects the visible characters once the phrases have been downloaded', async () => {
  jest.useFakeTimers();
  const toCome = nothingToCome();
  render(
    <ToCome value={toCome}>
      <SealText text="饼干" family="宋体" size={100} />
    </ToCome>,
  );
  // Covers the attempts at 0 and 5 seconds, which both fail. The next one, at 10 seconds, falls
  // into the second advance.
  await act(() => jest.advanceTimersByTimeAsync(6000));
  expect(toCome.drawingsToCome.size).toBe(0);
  expect(JSON.stringify(screen.toJSON())).not.toContain('乾');
  mockIsOnline = true;
  await act(() => jest.advanceTimersByTimeAsync(5000));
  expect(JSON.stringify(screen.toJSON())).toContain('乾');
  jest.useRealTimers();
});
