/*
 * Changes the proportions of pages and checks where components land, how their styles scale and
 * whether the first layout can be restored. Pages are built from small records or taken from the
 * sample templates; `inProportion` lays them out anew, and `boxesOf` and `placeOf` turn the result
 * into numbers. The hand-made pages measure 1000 by 1500, so a square page of 1000 by 1000 gives
 * the factor 2/3 behind many expected values. Several tests match components by index, so their
 * order in a page matters.
 */
import templates from '../../../../assets/samples/templates/templates.json';
import { CanvasEditor } from '../canvas/CanvasEditor';
import { ratioPresets } from '../tools/canvasRatios';
import { boxOf, overlap, seenOf } from './boxes';
import { changeCanvas, firstSize } from './documentEdits';
import { readDocument } from './readDocument';
import type { DocumentComponent, PhotoDocument } from './types';

const part = (id: string, type: string, more: object) =>
  ({ id, type, data: {}, style: {}, ...more }) as DocumentComponent;
/**
 * A `style` in `more` replaces the one built here as a whole, so the caller has to repeat the
 * width and height.
 */
const photo = (id: string, x: number, y: number, width: number, height: number, more = {}) =>
  part(id, 'image', { position: { x, y }, style: { width, height }, ...more });
/**
 * Unlike in `photo`, `more` goes into the style. The box has no `position`, so boxOf falls back on
 * `left` and `top`.
 */
const box = (id: string, left: number, top: number, width: number, height: number, more = {}) =>
  part(id, 'view', { style: { position: 'absolute', left, top, width, height, ...more } });
const page = (...components: DocumentComponent[]): PhotoDocument => ({ width: 1000, height: 1500, components });

const inProportion = (document: PhotoDocument, label: string) => {
  // The presets are calculated from the first size, not the current one, so that '原图' still means
  // the original proportions on a page that is already square.
  const { width, height } = firstSize(document);
  const { id: canvasId, ...preset } = ratioPresets(width, height).find((each) => each.label === label)!;
  return changeCanvas(document, { canvasId, width: preset.width, height: preset.height });
};
/**
 * Copies a document as saving and loading it as JSON would. Undefined values and shared references
 * are lost, so a restored layout can't depend on them.
 */
const reopened = (document: PhotoDocument): PhotoDocument => JSON.parse(JSON.stringify(document));
/**
 * Measures a text by its letters, without padding. An empty text has no box, so the tests need
 * texts with words.
 */
const boxesOf = (document: PhotoDocument) => document.components.map((component) => seenOf(component, document)!);
const near = (boxes: object[]) =>
  boxes.map((each) => Object.fromEntries(Object.entries(each).map(([key, value]) => [key, expect.closeTo(value, 3)])));
/** The position of a component and the size of its visible part, rounded to whole pixels. */
const placeOf = (document: PhotoDocument, id: string) => {
  const { x, y, width, height } = boxOf(
    document.components.find((component) => component.id === id)!,
    document,
  );
  // Cuts off what lies beyond the right and lower edges, but not the left and upper ones: a photo
  // 1500 wide at x = -250 on a page of 1000 gives the width 1000 + 250 = 1250.
  return [x, y, Math.min(width, document.width - x), Math.min(height, document.height - y)].map(Math.round);
};

describe('the templates of the catalogue', () => {
  const documents = templates.map(({ content }) => content as unknown as PhotoDocument);

  it('stay completely visible in other proportions, and are restored in the original ones', () => {
    for (const document of documents) {
      const shown = boxesOf(document);
      for (const label of ['1:1', '16:9', '9:16']) {
        const changed = inProportion(document, label);
        const texts = document.components.flatMap(({ type }, at) => (type === 'art-text' ? [at] : []));
        const now = boxesOf(changed);
        for (const at of texts) {
          const { x, y, width, height } = now[at];
          const isWhole = x > -1 && y > -1 && x + width < changed.width + 1 && y + height < changed.height + 1;
          expect([document.name, label, isWhole]).toEqual([document.name, label, true]);
          // Texts that were apart have to stay apart, and texts that cover each other must do so
          // to the same degree as before.
          for (const other of texts)
            expect(overlap(now[at], now[other])).toBeCloseTo(overlap(shown[at], shown[other]), 3);
        }
        expect(boxesOf(inProportion(reopened(changed), '原图'))).toEqual(near(shown));
      }
    }
  });
});

// Scaled by 2/3, the page is 667 wide, which leaves (1000 - 667) / 2 = 167 on either side. A logo
// at x = 800 therefore lands at 800 * 2/3 + 167 = 700. A plain photo at the right edge starts at
// 567 and still has to reach 1000, while a logo, a sticker, and a rotated or round photo at the
// edge keep their proportions.
it.each([
  ['a photo over the whole page', photo('a', 0, 0, 1000, 1500), [0, 0, 1000, 1000]],
  ['a photo over its upper half', photo('a', 0, 0, 1000, 700), [0, 0, 1000, 467]],
  ['a photo at its right edge', photo('a', 600, 300, 400, 450), [567, 200, 433, 300]],
  ['a line from edge to edge', box('a', 0, 750, 1000, 2), [0, 500, 1000, 1]],
  ['a border around the page', box('a', 60, 60, 880, 1380, { borderWidth: 6 }), [40, 40, 920, 920]],
  [
    'a box positioned by its margins',
    part('a', 'view', { style: { width: 300, height: 90, margin: 60 } }),
    [207, 40, 200, 60],
  ],
  [
    'a box at the bottom',
    part('a', 'view', { style: { width: 1000, height: 90, marginTop: 'auto' } }),
    [0, 940, 1000, 60],
  ],
  ['a sheet of paper', box('a', 60, 60, 880, 1380, { backgroundColor: '#fff' }), [207, 40, 587, 920]],
  ['a rotated photo at the edge', photo('a', 600, 300, 400, 300, { rotate: 10 }), [567, 200, 267, 200]],
  ['a rotated photo that covers the page', photo('a', -250, 250, 1500, 1000, { rotate: 90 }), [-250, 0, 1250, 1000]],
  ['a logo at the edge', photo('a', 800, 300, 200, 100), [700, 200, 133, 67]],
  [
    'a round photo at the edge',
    photo('a', 600, 300, 400, 400, { style: { width: 400, height: 400, borderRadius: 200 } }),
    [567, 200, 267, 267],
  ],
  ['a sticker at the edge', photo('a', 600, 300, 400, 300, { elementId: 7 }), [567, 200, 267, 200]],
  [
    'a photo attached to the lower edge',
    photo('a', 500, 0, 300, 300, { position: { x: 500, y: 0, bottom: 150 } }),
    [500, 700, 200, 200],
  ],
])('places %s when the page becomes square', (_, component, place) => {
  const corners = [box('b', 100, 0, 10, 10)];
  const square = inProportion(page(...corners, component), '1:1');
  expect(placeOf(square, 'a')).toEqual(place);
});

const verse = part('verse', 'art-text', {
  data: { text: '日日是好日' },
  style: { fontSize: 60, letterSpacing: 4 },
  position: { x: 100, y: 1200 },
});
/**
 * Later tests pick these by index: the photo is 0, the seal 1 and the verse 2.
 */
const template = page(photo('photo', 0, 0, 1000, 1100, { isDefault: true }), photo('seal', 800, 1250, 90, 90), verse);

// Guards against calculating a change from the result of the one before, where the shrinking of
// several steps could add up.
it('has the same size after several changes of proportions as after one', () => {
  const way = ['1:1', '9:16', '16:9', '4:3'].reduce(
    (document, label) => inProportion(reopened(document), label),
    template,
  );
  expect(boxesOf(way)).toEqual(near(boxesOf(inProportion(template, '4:3'))));
});

it('restores the original positions although components were recoloured, deleted or added in between', () => {
  const wide = inProportion(template, '16:9');
  // Skips the seal, which thereby counts as deleted. So the verse is at index 1 of the restored
  // page, but at index 2 of the template.
  const [slot, , words] = wide.components;
  const coloured = { ...words, style: { ...words.style, color: '#123456' } } as DocumentComponent;
  const added = photo('added', wide.width - 60, 100, 50, 50, { elementId: 7 });
  const back = inProportion(reopened({ ...wide, components: [slot, coloured, added] }), '原图');
  expect(back.components[1].style).toEqual({
    fontSize: expect.closeTo(60),
    letterSpacing: expect.closeTo(4),
    color: '#123456',
  });
  expect(boxesOf(back).slice(0, 2)).toEqual(near([boxesOf(template)[0], boxesOf(template)[2]]));
  const [x, , width] = placeOf(back, 'added');
  expect(x + width).toBeLessThanOrEqual(1000);
});

it('does not shrink because of empty space that a text has outside the page', () => {
  // The box of this text runs from 100 to 1100, beyond the page, but its letters don't. They have
  // to shrink by the plain 2/3, as if the empty part weren't there.
  const wide = { ...verse, style: { ...verse.style, width: 1000 } } as DocumentComponent;
  const [, , { width }] = boxesOf(
    inProportion({ ...template, components: [...template.components.slice(0, 2), wide] }, '1:1'),
  );
  expect(width).toBeCloseTo((boxesOf(template)[2].width * 2) / 3);
});

it('keeps a sticker visible that was added beside the designed page', () => {
  const wide = inProportion(template, '16:9');
  const added = photo('added', wide.width - 60, 100, 50, 50, { elementId: 7 });
  const square = inProportion({ ...wide, components: [...wide.components, added] }, '1:1');
  const [seal, sticker] = [placeOf(square, 'seal'), placeOf(square, 'added')];
  expect(sticker[0]).toBeGreaterThan(seal[0]);
  expect(sticker[0] + sticker[2]).toBeLessThanOrEqual(1000);
});

// With the factor 2/3, lengths in pixels shrink, such as 60 to 40 and 6 to 4, while values
// relative to another size, such as a line height of 1.5, stay.
it.each([
  ['not the font size of a bubble, which is relative to its size', 'dialogue', { fontSize: 12 }, { fontSize: 12 }],
  ['not the font size of a signature', 'signature', { fontSize: 32, width: 300 }, { fontSize: 32, width: 200 }],
  [
    'the letter spacing of horizontal text',
    'art-text',
    { fontSize: 60, letterSpacing: 6 },
    { fontSize: 40, letterSpacing: 4 },
  ],
  [
    'not the letter spacing of vertical text, which is relative to the font size',
    'art-text',
    { fontSize: 60, letterSpacing: 1.2, textAlign: 'vertical_right' },
    { fontSize: 40, letterSpacing: 1.2 },
  ],
  [
    'the shadow of a plain text',
    'text',
    { fontSize: 60, textShadowRadius: 6, lineHeight: 1.5 },
    { fontSize: 40, textShadowRadius: 4, lineHeight: 1.5 },
  ],
])('scales styles with the page: %s', (_, type, style, scaled) => {
  const given = page(
    photo('photo', 0, 0, 1000, 1400),
    part('a', type, { style, data: { text: '茶' }, position: { x: 400, y: 600 } }),
  );
  const { components } = inProportion(given, '1:1');
  expect(components[1].style).toMatchObject(
    Object.fromEntries(
      Object.entries(scaled).map(([name, value]) => [name, typeof value === 'number' ? expect.closeTo(value) : value]),
    ),
  );
});

it('scales the signature by the same factor as the other components', () => {
  // The signature has no width in its style, so its size has to come from `sizeOf` of its kind. A
  // width of 0 would make the quotient below NaN.
  const signed = page(photo('photo', 0, 0, 1000, 1400), part('name', 'watermark', { position: { x: 400, y: 1000 } }));
  const square = inProportion(signed, '1:1');
  expect(boxesOf(square)[1].width / boxesOf(signed)[1].width).toBeCloseTo(2 / 3);
  expect(boxesOf(inProportion(square, '原图'))).toEqual(near(boxesOf(signed)));
});

it('restores a page that the oldest versions of the app have cut to a square', () => {
  // The cut took (1500 - 1000) / 2 = 250 from the top. The seal moves from 1250 to 1000, just
  // below the cut page, and still has to come back.
  const cut = (component: DocumentComponent) =>
    ({ ...component, position: { x: component.position!.x, y: component.position!.y - 250 } }) as DocumentComponent;
  const draft = {
    ...template,
    height: 1000,
    originWidth: 1000,
    originHeight: 1500,
    canvasId: 2,
    components: template.components.map(cut),
  };
  expect(boxesOf(inProportion(draft, '原图'))).toEqual(near(boxesOf(template)));
  expect(boxesOf(inProportion(draft, '16:9'))).toEqual(near(boxesOf(inProportion(template, '16:9'))));
});

// The page is 1000 by 1500 although its origin says 500 by 750. The larger size has to win, and
// the origin is raised to it.
it('keeps the pixels of a small template that was doubled', () => {
  const doubled = { ...template, originWidth: 500, originHeight: 750 };
  expect(inProportion(doubled, '1:1')).toMatchObject({ width: 1000, originHeight: 1500 });
});

it.each([
  ['a template', {}],
  ['a photo', { isDefaultTemplate: true }],
])('restores the chosen font size for shorter words on %s after changes of proportions', (_, kind) => {
  const canvas = new CanvasEditor({ ...template, ...kind, originWidth: 1000, originHeight: 1500 });
  const write = (text: string) => {
    const words = canvas.find('verse')!;
    canvas.update({ ...words, data: { ...words.data, text } } as DocumentComponent);
    return canvas.find('verse')!.style.fontSize;
  };
  const change = (canvasId: number, width: number, height: number) =>
    canvas.onCanvasChange({ canvasId, width, height }, true);
  // The long words shrink the font below the chosen 60. If the two changes of proportions took
  // that smaller size for the user's choice, the short words at the end would stay small.
  expect(write('一杯加了很多很多肉桂粉的热拿铁和刚出炉的面包')).toBeLessThan(60);
  change(5, 250, 444);
  change(1, 1000, 1500);
  expect(write('日日是好日')).toBeCloseTo(60);
});

it('keeps a plain box where it is drawn, also if its record contains the position that other components have', () => {
  const style = { width: 1000, height: 300, backgroundColor: '#123456' };
  // boxOf prefers `position` to `left` and `top`, so the restored box would be at 200, 900 if
  // reading the document kept this position.
  const given = readDocument(page(part('a', 'view', { style, position: { x: 200, y: 900 } })));
  const square = inProportion(given, '1:1');
  expect(placeOf(square, 'a')).toEqual([0, 0, 1000, 200]);
  expect(placeOf(inProportion(square, '原图'), 'a')).toEqual([0, 0, 1000, 300]);
});
