/*
 * Renders an art text on a bench, reports a measured line width through a layout event, then
 * pinches the text larger and back. The position and font size in the record show whether the
 * characters kept their relative place on the page and returned to their first width.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { renderOnBench } from '../../../../../test/renderOnBench';
import { ArtTextComponent } from './ArtTextComponent';
import type { ArtTextRecord, ArtTextStyle } from './record';

const page = { width: 1080, height: 1440 };

it.each<[string, string, number, ArtTextRecord['position'], ArtTextStyle]>([
  ['at the lower left', '落霞与孤鹜齐飞，\n秋水共长天一色。', 8, { x: 30, y: 1200 }, { fontSize: 36, width: 540 }],
  // An estimate from its letters would be a quarter wider.
  ['in the middle', 'MERRY CHRISTMAS', 9.3, { x: 231, y: 650 }, { fontSize: 60, textAlign: 'center' }],
])('a pinch keeps a text on the photo %s, and the opposite pinch returns it', (_, text, lineWidth, position, style) => {
  const record: ArtTextRecord = { id: 'a', type: 'art-text', data: { text }, position, style };
  const bench = renderOnBench(record, (props) => <ArtTextComponent {...props} />, page);
  const layOut = (width: number, height: number) => ({ nativeEvent: { layout: { x: 0, y: 0, width, height } } });
  // This has to precede the pinches: until a width is measured, the pinch centre is calculated
  // from the estimated width.
  act(
    () => void fireEvent(screen.getByText(text, { includeHiddenElements: true }), 'layout', layOut(400 * lineWidth, 0)),
  );
  act(() => bench.select('a'));

  /** The characters' distance from the left edge, as a fraction of the space on both sides, and their width. */
  function read() {
    const { position: corner, style: now } = bench.find('a')! as ArtTextRecord;
    const width = lineWidth * now.fontSize;
    // The 0.6 is the space beside the characters in font sizes. In the first case they start at 30
    // + 0.6 × 36 = 51.6 and are 8 × 36 = 288 wide, so the share is 51.6 / 792, about 0.065.
    return { share: (corner!.x + 0.6 * now.fontSize) / (page.width - width), width };
  }
  function pinch(...scales: number[]) {
    for (const scale of scales) act(() => bench.pinched!.onPinch(scale));
    act(() => bench.pinched!.onPinchEnd());
  }
  const before = read();
  // Both scales count from the start of the pinch, so 0.7 leaves no trace in the result. The width
  // changes by twice the distance of the last scale from 1: 1 + 2 × 0.3 = 1.6.
  pinch(0.7, 1.3);
  expect(read()).toMatchObject({ share: expect.closeTo(before.share), width: expect.closeTo(1.6 * before.width) });
  // The opposite factor is 1 − 2 × 0.1875 = 0.625, and 1.6 × 0.625 = 1.
  pinch(1 - 0.3 / 1.6);
  expect(read()).toMatchObject({ share: expect.closeTo(before.share), width: expect.closeTo(before.width) });
  expect(bench.state.steps).toHaveLength(3);
});
