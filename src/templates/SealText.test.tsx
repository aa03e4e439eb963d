/*
 * Checks that a seal counts as a drawing to come from the moment its font family needs converted
 * characters until the phrases are there.
 */
import { render, screen, waitFor } from '@testing-library/react-native';

import { nothingToCome, ToCome } from '@/platform/ComingPicture';

import { SealText } from './SealText';

it('shows the correct characters once the phrases are loaded, and delays the capture until then', async () => {
  const toCome = nothingToCome();
  const seal = (family: string) => (
    <ToCome value={toCome}>
      <SealText text="饼干" family={family} size={100} />
    </ToCome>
  );
  // Without a family the system font is used and the text isn't converted, so there is nothing to
  // wait for.
  const { rerender } = render(seal(''));
  expect(toCome.drawingsToCome.size).toBe(0);
  rerender(seal('宋体'));
  expect(toCome.drawingsToCome.size).toBe(1);
  await waitFor(() => expect(toCome.drawingsToCome.size).toBe(0));
  expect(JSON.stringify(screen.toJSON())).toContain('乾');
});
