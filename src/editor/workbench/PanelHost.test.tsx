/*
 * Opens style panels on a workbench and changes the document behind them, to check that a panel
 * shows the new values without losing its selected tab.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { renderOnBench } from '../../../test/renderOnBench';
import { newText, type Style } from '../component';
import { ArtTextStylePanel } from '../photo/kinds/artText/ArtTextStylePanel';
import type { ArtTextRecord } from '../photo/kinds/artText/record';
import type { TextRecord } from '../photo/kinds/text/record';
import { TextStylePanel } from '../photo/kinds/text/TextStylePanel';

jest.useFakeTimers();

it('shows restored values after undo and redo, on the same tab', () => {
  const text: TextRecord = { id: 'a', type: 'text', data: { text: '月' }, style: { letterSpacing: 4 } };
  const bench = renderOnBench(text, () => null);
  act(() => {
    bench.select('a');
    bench.openPanel({ draw: (page) => <TextStylePanel component={page.components[0]} page={page} /> });
  });
  // Leaves the initial tab. The values below are visible only if the panel keeps this choice while
  // the document changes.
  fireEvent.press(screen.getByText('对齐'));
  // Two separate changes, so that undo goes back from 30 to 20 and not to the initial 4.
  for (const letterSpacing of [20, 30]) act(() => bench.change('a', { style: { letterSpacing } as Style }));
  act(bench.undo);
  expect(screen.getByText('20.0')).toBeVisible();
  act(bench.redo);
  expect(screen.getByText('30.0')).toBeVisible();
});

it('keeps the text tab open while a new text is edited', () => {
  const text: ArtTextRecord = { id: 'a', type: 'art-text', data: { text: newText }, style: { fontSize: 30 } };
  const bench = renderOnBench(text, () => null);
  act(() =>
    bench.openPanel({
      draw: (page) => <ArtTextStylePanel component={page.components[0]} page={page} onLook={() => undefined} />,
    }),
  );
  // The text no longer equals `newText`. The input must stay visible, so the tab can't be chosen
  // afresh from the text at each render.
  act(() => bench.change('a', { data: { text: '春江' } }));
  expect(screen.getByDisplayValue('春江')).toBeVisible();
});
