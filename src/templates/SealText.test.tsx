import { render, screen, waitFor } from '@testing-library/react-native';

import { nothingToCome, ToCome } from '@/platform/ComingPicture';

import { SealText } from './SealText';

it('shows the right characters once the phrases have come, for which a finished picture waits', async () => {
  const toCome = nothingToCome();
  const seal = (family: string) => (
    <ToCome value={toCome}>
      <SealText text="饼干" family={family} size={100} />
    </ToCome>
  );
  const { rerender } = render(seal(''));
  expect(toCome.drawingsToCome.size).toBe(0);
  rerender(seal('宋体'));
  expect(toCome.drawingsToCome.size).toBe(1);
  await waitFor(() => expect(toCome.drawingsToCome.size).toBe(0));
  expect(JSON.stringify(screen.toJSON())).toContain('乾');
});
