import type { PhotoDocument } from '@/editor/photo/document/types';

import stickers from '../../assets/service/elements/stickers.json';
import { drawnWorks } from './drawnWorks';
import { wholeStickers } from './wholeStickers';

it('sample works show their stickers completely', () => {
  const components = drawnWorks().flatMap(({ template }) => (template as PhotoDocument).components);
  const shown = components.filter(({ data }) => data.uri?.startsWith('/stickers/'));
  expect(shown).not.toEqual([]);
  for (const { data, style } of shown) {
    const { width, height } = stickers.find(({ file }) => data.uri!.endsWith(`/${file}`))!;
    expect(style.width! / style.height!).toBeCloseTo(width / height);
  }
});

it('repairs a sticker in an older document around its centre, and leaves stickers that the user has changed', () => {
  const sticker = {
    id: 'a',
    type: 'image',
    data: { uri: 'http://a/stickers/mood-weekend.png' },
    viewbox: { width: 230, height: 230 },
    position: { x: 60, y: 70 },
  };
  const mended = (style: object) =>
    wholeStickers({ width: 9, height: 9, components: [{ ...sticker, style }] } as unknown as PhotoDocument)
      .components[0];
  const height = (230 * 216) / 520;
  expect(mended({ width: 230, height: 230 })).toMatchObject({
    style: { width: 230, height },
    position: { x: 60, y: 70 + 115 - height / 2 },
  });
  expect(mended({ width: 230, height: 100 })).toMatchObject({
    style: { width: 230, height: 100 },
    position: { y: 70 },
  });
});
