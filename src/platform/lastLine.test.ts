import { StyleSheet } from 'react-native';
import { loadYoga } from 'yoga-layout/load';

import { withLastLine } from './lastLine';

it.each([1, 2, 4, 30, 150])(
  'gives a text of %d lines a box with room for all of them, as high as before',
  async (count) => {
    const yoga = await loadYoga();
    const config = yoga.Config.create();
    const pixels = 3;
    config.setPointScaleFactor(pixels);
    const height = count * StyleSheet.flatten(withLastLine({ lineHeight: 20 })).lineHeight!;
    const page = yoga.Node.create(config);
    const above = yoga.Node.create(config);
    const text = yoga.Node.create(config);
    // As in `RCTTextLayoutManager.mm`.
    text.setMeasureFunc(() => ({ width: 100, height: Math.ceil(height * pixels) / pixels }));
    page.insertChild(above, 0);
    page.insertChild(text, 1);

    const boxes = new Set<number>();
    for (let top = 0; top < 10_000; top += 5 / pixels) {
      above.setHeight(top);
      page.calculateLayout(390, undefined);
      boxes.add(text.getComputedHeight());
    }
    expect(Math.min(...boxes)).toBeGreaterThanOrEqual(height);
    for (const box of boxes) expect(box).toBeCloseTo(20 * count);
  },
);
