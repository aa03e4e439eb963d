/*
 * Renders the preset strip, presses a tile by its label and checks which look is passed on. The
 * results collect in a shared array that `choose` empties before it renders, so a test can press
 * further tiles and compare the whole sequence.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import type { FieldEdits } from '../../../workbench/useComponentEdits';
import { presets } from './artTextLooks';
import { ArtTextPresets } from './ArtTextPresets';

const changes: (FieldEdits | undefined)[] = [];

function choose(name: string, index?: number) {
  changes.length = 0;
  render(<ArtTextPresets style={{ fontSize: 20, index }} onSelect={(look) => void changes.push(look)} />);
  fireEvent.press(screen.getByLabelText(name));
}

/**
 * Labels count positions in the strip from 1, whereas a preset's `index` is its own number, so the
 * position has to be looked up.
 */
const tile = (index: number) => `样式${presets.findIndex((preset) => preset.index === index) + 1}`;

it.each([
  [
    0,
    { color: '#FFFFFF', stroke: '#000000', strokeWidth: 20, overlayOffsetX: 0, index: 0 },
    { backgroundColor: 'transparent' },
  ],
  [20, { strokeWidth: 10 / 1.5, overlayOffsetX: 5 / 1.5, overlayOffsetY: 5 / 1.5, overlayColor: '#000000' }, {}],
  [43, { strokeWidth: 0, skewX: -12 }, {}],
  [30, { color: '#000000', strokeWidth: 0 }, { backgroundColor: '#FFFFFF', borderRadius: 20 }],
])('preset %d sets the style of the text and its label', (index, style, containerStyle) => {
  choose(tile(index));
  expect(changes).toEqual([
    expect.objectContaining({
      style: expect.objectContaining(style),
      containerStyle: expect.objectContaining(containerStyle),
    }),
  ]);
});

it('marks the preset of a text and removes it again', () => {
  const isMarked = (index: number) => screen.getByLabelText(tile(index)).props['aria-checked'];
  // The text has preset 0 and the tile of preset 30 is pressed. The style prop stays the same, so
  // the mark stays on preset 0.
  choose(tile(30), 0);
  expect([isMarked(0), isMarked(30)]).toEqual([true, false]);
  fireEvent.press(screen.getByLabelText('无样式'));
  expect(changes).toEqual([expect.anything(), undefined]);
  // Without an index the text has no preset to remove, so the press isn't passed on.
  choose('无样式');
  expect(changes).toEqual([]);
});
