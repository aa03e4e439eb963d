import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { ArtTextStylePanel } from './ArtTextStylePanel';
import type { ArtTextRecord, ArtTextStyle } from './record';

jest.useFakeTimers();
jest.mock('@/content/fonts/fontChoices', () => ({
  // The promise stays pending, so no fonts arrive and update the panel during a test.
  getRemoteFonts: () => new Promise(() => undefined),
  offeredFonts: () => [],
}));
jest.mock('../../../workbench/SheetHeader', () => ({ SheetHeader: () => null }));

/** The arguments of `onStyleUpdate`, in order. */
let changes: Partial<ArtTextStyle>[];

/** The style panel of a text. It applies its changes to the text, as the editor does. */
function Panel({ style: first, text }: { style: Partial<ArtTextStyle>; text: string }) {
  const [style, setStyle] = useState(first);
  return (
    <ArtTextStylePanel
      component={{ id: 'a', type: 'art-text', data: { text }, style } as ArtTextRecord}
      page={{ width: 1080, height: 1440 }}
      onStyleUpdate={(change) => {
        changes.push(change);
        // Without this, two presses from 1.4 would both report 1.5, not 1.5 and then 1.6.
        setStyle({ ...style, ...change });
      }}
      onLook={() => undefined}
    />
  );
}

/**
 * The default text differs from that of a new text, so the panel opens at the style controls and
 * not at the text field.
 */
function open(style: Partial<ArtTextStyle>, text = '月') {
  changes = [];
  render(<Panel style={style} text={text} />);
}

/**
 * Each button is looked up just before its press, after the previous press has rendered the panel
 * again.
 */
const press = (...labels: string[]) => labels.forEach((label) => fireEvent.press(screen.getByLabelText(label)));

it('opens the panel of a new text at the text field', () => {
  open({}, '单击修改文字');
  expect(screen.getByPlaceholderText('请输入内容')).toBeVisible();
  expect(screen.queryByText('字号')).toBeNull();
});

// The vertical case starts at the default of 1.14. A step up gives 1.2, and a step down gives 1.1,
// which is the default rounded to one decimal, so it is stored as 0.
it.each([
  [
    'in steps of 0.1 without rounding errors',
    { lineHeight: 1.4 },
    ['增大行间距', '增大行间距'],
    [{ lineHeight: 1.5 }, { lineHeight: 1.6 }],
  ],
  [
    'down to 0.1, because 0 stands for the default',
    { lineHeight: 0.2 },
    ['减小行间距', '减小行间距'],
    [{ lineHeight: 0.1 }, { lineHeight: 0.1 }],
  ],
  ['up to the maximum', { letterSpacing: 30 }, ['增大字间距'], [{ letterSpacing: 30 }]],
  [
    'down from a value above the maximum',
    { letterSpacing: 35 },
    ['增大字间距', '减小字间距'],
    [{ letterSpacing: 35 }, { letterSpacing: 34.5 }],
  ],
  [
    'of vertical text in font sizes, and back to the default',
    { textAlign: 'vertical_left' },
    ['增大字间距', '减小字间距'],
    [{ letterSpacing: 1.2 }, { letterSpacing: 0 }],
  ],
])('changes spacing %s', (_, style, presses, expected) => {
  open(style);
  press(...presses);
  expect(changes).toEqual(expected);
});

it('resets the spacing when horizontal text becomes vertical', () => {
  open({ textAlign: 'left', letterSpacing: 20 });
  press('居中', '竖排，从右到左');
  // Centring keeps the text horizontal, so it reports the alignment alone. Only the second press
  // changes the direction and resets both spacings.
  expect(changes).toEqual([{ textAlign: 'center' }, { textAlign: 'vertical_right', letterSpacing: 0, lineHeight: 0 }]);
  expect(screen.getByText('高度')).toBeTruthy();
  press('减小字间距');
  // The 0 from the reset counts as 1.14, so a step down gives 1 and not a negative value.
  expect(changes.at(-1)).toEqual({ letterSpacing: 1 });
});
