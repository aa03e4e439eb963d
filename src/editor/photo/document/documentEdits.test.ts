/*
 * Checks that edits of a photo document give the right new document and lay out its components
 * again when the canvas or the photo changes size. The cases build small documents from shared
 * records, pass them through one or more edits, and compare the result with worked numbers or with
 * the starting document. Many go to another size and back, because a detour must not leave a
 * component moved or shrunk. Where the drawn size matters, they compare the boxes that `seenOf`
 * returns, not the stored positions. The shared records serve several cases, so an edit that
 * altered its argument would also disturb later ones.
 */
import type { MaskLayer } from '../../component';
import { appendComponent, duplicateComponent, moveLayer, updateComponent } from '../../workbench/componentEdits';
import { isApart, isOnPicture, seenOf } from './boxes';
import { applyTemplate, changeCanvas, changeMask, changePhoto, withoutUnwritten } from './documentEdits';
import type { DocumentComponent, PhotoDocument } from './types';

/**
 * `more` replaces whole fields: a caller that passes `style` or `position` gets none of the
 * default's values. The cast allows records that lack fields their type requires.
 */
const component = (id: string, more: Partial<DocumentComponent> = {}) =>
  ({
    id,
    type: 'text',
    data: {},
    style: {},
    position: { x: 100, y: 200 },
    ...more,
  }) as DocumentComponent;
/**
 * `type: 'image'` together with `isDefault: true` is what makes the edits treat this as the slot
 * of the user's photo.
 */
const photoSlot = component('image', {
  type: 'image',
  isDefault: true,
  data: { uri: 'file:///mine.jpg' },
  position: { x: 0, y: 0 },
});
/**
 * Without `isDefaultTemplate` this counts as a template, so a new photo doesn't change its size.
 * Cases that need the other behaviour spread it and set the flag.
 */
const document: PhotoDocument = {
  width: 1080,
  height: 1440,
  components: [photoSlot, component('a'), component('b')],
};
/**
 * The limits are exact, without a tolerance for rounding. A component for which `seenOf` finds no
 * box makes this throw.
 */
const isWhole = (each: DocumentComponent, picture: PhotoDocument) => {
  const { x, y, width, height } = seenOf(each, picture)!;
  return x >= 0 && y >= 0 && x + width <= picture.width && y + height <= picture.height;
};
const idsOf = ({ components }: PhotoDocument) => components.map(({ id }) => id);

it('changes one component and keeps the records of the others', () => {
  const given = component('a', { rotate: 5, data: { text: '一' } });
  const changed = updateComponent(document, given);
  // Changing the argument after the edit shows that the document holds its own copy of `data`: it
  // must still say '一' below.
  given.data.text = '二';
  expect(changed.components[1]).toMatchObject({ rotate: 5, data: { text: '一' } });
  expect([changed.components[0], changed.components[2]]).toEqual([document.components[0], document.components[2]]);
  // `toEqual` would also accept a copy. Undo steps share unchanged records, so the identity has to
  // be checked separately.
  expect(changed.components[0]).toBe(photoSlot);
});

// Code that reads the mask compares `isStretching === 1`, so a flag left as '1' would give a
// centred square instead of a mask over the whole canvas.
it('stretches a mask also if the server returns the flag as a string', () => {
  const mask = { parameter: 'oval.png', isStretching: '1' } as unknown as MaskLayer;
  expect(changeMask(document, mask).maskLayer).toEqual({ parameter: 'oval.png', isStretching: 1 });
});

// A step of 1 goes towards the end of the list. The last two rows start at an end already, so
// their order must stay as it is.
it.each([
  ['a', 1, ['image', 'b', 'a']],
  ['a', -1, ['a', 'image', 'b']],
  ['b', 1, ['image', 'a', 'b']],
  ['image', -1, ['image', 'a', 'b']],
] as const)('moves "%s" by %d layers', (id, step, order) => {
  expect(idsOf(moveLayer(document, id, step))).toEqual(order);
});

// The placeholder is compared as a whole string, so an empty text differs from it and stays. The
// photo, which has no text, stays too.
it('removes texts and bubbles that still show their placeholder, but not an emptied bubble', () => {
  const [text, bubble] = (['art-text', 'dialogue'] as const).map((type) =>
    component(type, { type, data: { text: '单击修改文字' } } as object),
  );
  const emptied = component('emptied', { type: 'dialogue', data: { text: '' } } as object);
  const written = withoutUnwritten({ ...document, components: [photoSlot, text, emptied, bubble] });
  expect(idsOf(written)).toEqual(['image', 'emptied']);
  // With nothing left to remove, the same object must come back, not an equal copy.
  expect(withoutUnwritten(written)).toBe(written);
});

it('never gives two components the same id', () => {
  // The first draw, 0.0417, would give 417, which is taken. The second, 0.9999, has to be used and
  // gives 9999.
  jest.spyOn(Math, 'random').mockReturnValueOnce(0.0417).mockReturnValueOnce(0.9999);
  const crowded = appendComponent({ ...document, components: [component('image--417')] }, component('image--417'));
  expect(idsOf(crowded)).toEqual(['image--417', 'image--9999']);

  // The clock stands still, so name and time alone would give both copies the same id. The second
  // copy therefore needs different digits after the name.
  jest.useFakeTimers({ now: 1700000000000 });
  const copied = component('a', { name: '印章' });
  const twice = duplicateComponent(duplicateComponent(document, copied, 40), copied, 40);
  const [first, second] = idsOf(twice).slice(-2);
  expect(first).toBe('印章1700000000000');
  expect(second).toMatch(/^印章\d+$/);
  expect(second).not.toBe(first);
  jest.useRealTimers();
});

// A change without a new width or height returns before any layout is calculated, so even the list
// itself is shared.
it('keeps the list of components when only the background colour changes', () => {
  expect(changeCanvas(document, { backgroundColor: '#000' }).components).toBe(document.components);
});

it("gives the default document the photo's size, at most 6000 pixels", () => {
  const picture = { uri: 'new.jpg', width: 7000, height: 9000 };
  // The longer side is reduced from 9000 to 6000, a factor of 2/3, which makes 7000 about 4666.67.
  const size = { width: expect.closeTo(4666.67), height: 6000 };
  const changed = changePhoto({ ...document, isDefaultTemplate: true }, picture);
  expect(changed).toMatchObject({
    ...size,
    components: [{ data: { uri: 'new.jpg' }, viewbox: size, style: size }, {}, {}],
  });
  // The same photo on a template: the canvas keeps its width of 1080, and the slot receives the
  // new `viewbox`. The `{}` entries match any component but still fix the length of the list.
  expect(changePhoto(document, picture)).toMatchObject({
    width: 1080,
    components: [{ viewbox: size, style: {} }, {}, {}],
  });
});

describe('a sentence near the lower edge', () => {
  // The top of the text is 140 above the lower edge of the 1440 high page. The expected positions
  // below follow from this distance.
  const text = component('words', {
    type: 'art-text',
    data: { text: '一二三' },
    style: { fontSize: 36 },
    position: { x: 30, y: 1300 },
  });
  // No `originWidth` or `originHeight` is given, so the first change of the canvas takes 1080 ×
  // 1440 as the original size.
  const page: PhotoDocument = {
    ...document,
    isDefaultTemplate: true,
    components: [{ ...photoSlot, viewbox: { width: 1080, height: 1440 } }, text],
  };
  // Relies on the order in `page`: the photo first, then the text.
  const sentence = ({ components }: PhotoDocument) => components[1];

  it('stays in the picture in all proportions, and returns to its place', () => {
    const square = changeCanvas(page, { width: 1080, height: 1080 });
    // Cutting 180 from the top and bottom alone would put the text at 1120, outside the new
    // canvas. Keeping its 140 from the lower edge gives 1080 - 140 = 940.
    expect(sentence(square).position).toEqual({ x: 30, y: expect.closeTo(940) });
    // A second, smaller canvas before the way back shows that the shifts of several steps don't
    // add up.
    const flat = changeCanvas(square, { width: 1080, height: 607.5 });
    const { x, y } = sentence(changeCanvas(flat, { width: 1080, height: 1440 })).position!;
    expect([x, y]).toEqual([expect.closeTo(30), expect.closeTo(1300)]);
  });

  it('shrinks on a canvas that is too narrow, and gets its size back on a wider one', () => {
    const wide = component('words', {
      type: 'art-text',
      data: { text: '一二三' },
      style: { fontSize: 40, width: 600 },
      position: { x: 30, y: 200 },
    });
    const whole = { ...page, height: 340, originWidth: 1080, originHeight: 340, components: [wide] };
    const cut = changeCanvas(whole, { width: 255, height: 340 });
    const { style, position } = cut.components[0];
    // The width becomes nine tenths of the canvas: 0.9 × 255 = 229.5. That is 0.3825 of the old
    // 600, and the same factor turns the font size of 40 into 15.3.
    expect(style).toEqual({ fontSize: expect.closeTo(15.3), width: expect.closeTo(229.5) });
    expect([position!.x >= 0, position!.x + Number(style.width) <= 255]).toEqual([true, true]);
    // A copy through JSON has new objects and no undefined values. The way back may therefore
    // depend only on what the document itself stores, as in a reopened draft.
    const opened: PhotoDocument = JSON.parse(JSON.stringify(cut));
    for (const draft of [cut, opened])
      expect(changeCanvas(changeCanvas(draft, { width: 340, height: 340 }), { width: 1080, height: 340 })).toEqual(
        whole,
      );

    // Components that were moved, recoloured or added on the smaller canvas keep these changes.
    const [words] = opened.components;
    // The record keeps its reduced font size and width while place and colour change, so enlarging
    // has to multiply these values and not restore the old record.
    const moved = { ...words, position: { x: 0, y: 0 }, style: { ...words.style, color: '#123456' } };
    const added = component('added', {
      type: 'art-text',
      style: { fontSize: 20 },
      position: { x: 10, y: 300 },
    } as object);
    // `added` was never shrunk. Its font size must stay 20 on the wide canvas, while the older
    // text grows from 15.3 to 40.
    const edited = { ...opened, components: [moved, added] as DocumentComponent[] };
    const back = changeCanvas(edited, { width: 1080, height: 340 });
    expect(back.components).toMatchObject([
      { style: { fontSize: expect.closeTo(40), width: expect.closeTo(600), color: '#123456' } },
      { style: { fontSize: 20 } },
    ]);
    expect(isWhole(back.components[0], back)).toBe(true);
    // The new photo is twice the original 1080 × 340, so the text gets 2 × 40 = 80. Starting from
    // the shrunk 15.3 would give a wrong size.
    const turned = changePhoto(opened, { uri: 'new.jpg', width: 2160, height: 680 });
    expect(turned.components[0].style.fontSize).toBeCloseTo(80);
  });

  it('is scaled with its distance from the edge on a photo with more pixels', () => {
    // The width grows from 1080 to 4320, a factor of 4. Font size, x and the distance of 140 from
    // the lower edge all follow it, though the height grows by only 2.25.
    const changed = changePhoto(page, { uri: 'new.jpg', width: 4320, height: 3240 });
    expect(sentence(changed)).toMatchObject({
      style: { fontSize: 144 },
      position: { x: 120, y: expect.closeTo(3240 - 4 * 140) },
    });
  });

  it('keeps the signature and stickers visible, and restores their places in the old proportions', () => {
    const marks = [
      component('signature', { type: 'watermark', position: { x: 850, y: 1350 } }),
      component('corner', { type: 'image', style: { width: 100, height: 100 }, position: { x: 20, y: 1300 } }),
      component('face', { type: 'image', style: { width: 100, height: 100 }, position: { x: 500, y: 600 } }),
    ];
    const size = { originWidth: 1080, originHeight: 1440 };
    const signed = { ...page, ...size, components: [...page.components, ...marks] };
    const turned = changePhoto(signed, { uri: 'new.jpg', width: 1440, height: 1080 });
    const flat = changeCanvas(changeCanvas(signed, { width: 1080, height: 1080 }), { width: 1080, height: 607.5 });
    // The first two components are the photo and the sentence; the marks come after them.
    for (const picture of [turned, flat])
      for (const mark of picture.components.slice(2)) expect(isWhole(mark, picture)).toBe(true);
    // The sticker near the middle has room on the low canvas, so it keeps its place on the photo:
    // half of the removed height, 416.25, is subtracted, which gives 183.75.
    expect(flat.components[4].position).toEqual({ x: 500, y: expect.closeTo(600 - (1440 - 607.5) / 2) });
    const places = changeCanvas(flat, { width: 1080, height: 1440 }).components.map(({ position }) => position);
    expect(places.slice(2)).toEqual(marks.map(({ position }) => ({ x: position!.x, y: expect.closeTo(position!.y) })));
  });

  const square = { width: 324, height: 324 };
  const words = (id: string, y: number) =>
    component(id, { type: 'art-text', data: { text: '一二三' }, style: { fontSize: 84 }, position: { x: 400, y } });
  // These groups compete with the sentence for space. In the first, a centred cut puts the seal
  // between 442 and 766, and the sentence, kept 140 from the lower edge, would start at 670.
  it.each([
    [
      'a name, its seal and a sticker',
      [
        component('name', { type: 'watermark', position: { x: 135, y: 683 } }),
        component('seal', { type: 'yinzhang', containerStyle: square, position: { x: 78, y: 757 } }),
        component('sticker', { type: 'image', style: square, position: { x: 78, y: 359 } }),
      ],
    ],
    ['lines of text', [words('first', 500), words('second', 656), words('third', 812)]],
    [
      'a sticker, the text below it and the date at the bottom',
      [
        component('sticker', { type: 'image', style: square, position: { x: 400, y: 850 } }),
        words('below', 1180),
        component('date', { type: 'date', style: { width: 300, height: 100 }, position: { x: 740, y: 1080 } }),
      ],
    ],
  ])('keeps %s beside each other', (_, beside) => {
    const cut = changeCanvas({ ...page, components: [...page.components, ...beside] }, { width: 1080, height: 810 });
    const boxes = cut.components.slice(1).map((each) => seenOf(each, cut)!);
    // A box is never apart from itself, so the filter must return exactly that box; a second entry
    // would be an overlap.
    for (const box of boxes) expect(boxes.filter((other) => !isApart(box, other))).toEqual([box]);

    const reopened: PhotoDocument = JSON.parse(JSON.stringify(cut));
    const whole = changeCanvas(reopened, { width: 1080, height: 1440 });
    expect(sentence(whole).position!.y).toBeGreaterThan(1299);
    expect(isWhole(sentence(whole), whole)).toBe(true);
  });

  it('keeps its distance from the author below it among stickers', () => {
    const verse = { type: 'art-text', data: { text: '落霞与孤鹜齐飞，\n秋水共长天一色。' }, style: { fontSize: 68 } };
    const author = { type: 'art-text', data: { text: '——王勃《滕王阁序》' }, style: { fontSize: 54 } };
    const crowded: PhotoDocument = {
      ...page,
      width: 1200,
      height: 1200,
      components: [
        component('high', { type: 'image', style: { width: 360, height: 660 }, position: { x: 420, y: 270 } }),
        component('higher', { type: 'image', style: { width: 360, height: 710 }, position: { x: 780, y: 245 } }),
        component('verse', { ...verse, position: { x: 0, y: 0 } } as object),
        component('author', { ...author, signs: { id: 'verse', dash: '——' }, position: { x: 8, y: 222 } } as object),
      ],
    };
    // The cut takes 150 from the top. The verse would start at -150 and has to move down, while
    // the author would still fit at 72. The gap stays the same only if both move together.
    const cut = changeCanvas(crowded, { width: 1200, height: 900 });
    const gapIn = (picture: PhotoDocument) => {
      // Skips the two stickers, so verse and author must remain third and fourth in the list.
      const [, , above, below] = picture.components.map((each) => seenOf(each, picture)!);
      return below.y - above.y - above.height;
    };
    expect(gapIn(cut)).toBeCloseTo(gapIn(crowded));
  });

  // The seal leaves just 27.5 of the 607.5 free, and a centred cut would put its top at 433.75, so
  // it has to move up a long way.
  it('keeps a large seal completely visible', () => {
    const seal = component('seal', { type: 'yinzhang', containerStyle: { width: 580, height: 580 } });
    const sealed = { ...page, components: [{ ...seal, position: { x: 480, y: 850 } }] };
    const cut = changeCanvas(sealed, { width: 1080, height: 607.5 });
    expect(isWhole(cut.components[0], cut)).toBe(true);
  });

  it('returns to its place in the old proportions after a change of colour, but a seal that was moved does not', () => {
    const seal = component('seal', { type: 'yinzhang', containerStyle: square, position: { x: 700, y: 100 } });
    const cut = changeCanvas({ ...page, components: [...page.components, seal] }, { width: 1080, height: 607.5 });
    const [photo, words, sealed] = cut.components;
    // Colouring makes a new record but leaves place and size alone. The text must still count as
    // unmoved and return exactly, unlike the seal, which was placed anew and must not jump back to
    // x = 700.
    const coloured = { ...words, style: { ...words.style, color: '#123456' } } as DocumentComponent;
    const moved = { ...sealed, position: { x: 0, y: 0 } };
    const edited = { ...cut, components: [photo, coloured, moved] };
    const back = changeCanvas(edited, { width: 1080, height: 1440 });
    expect(sentence(back)).toEqual({ ...text, style: { ...text.style, color: '#123456' } });
    expect(back.components[2].position!.x).toBeLessThan(100);
  });

  it.each([
    ['higher', { width: 400, height: 700 }, { x: 190, y: -10 }],
    ['wider', { width: 1100, height: 250 }, { x: -15, y: 100 }],
  ])('keeps a sticker that is %s than the smaller canvas at its place on the photo', (_, style, position) => {
    const sticker = component('sticker', { type: 'image', style, position });
    // This document is written by hand and remembers no earlier layout, so the place has to follow
    // from the current and original sizes: y = -10 becomes -10 + 416.25 = 406.25.
    const flat = { ...page, originWidth: 1080, originHeight: 1440, height: 607.5, components: [sticker] };
    const whole = changeCanvas(flat, { width: 1080, height: 1440 });
    expect(whole.components[0].position).toEqual({ x: position.x, y: expect.closeTo(position.y + (1440 - 607.5) / 2) });
  });

  // The centred cut starts at x = 2625, but the sticker ends at 2100, so it would vanish. At 900
  // wide it can't fit into 750 either, hence `isOnPicture` and not `isWhole`.
  it('keeps a sticker visible on a panorama that becomes narrower than the sticker', () => {
    const style = { width: 900, height: 900 };
    const sticker = component('sticker', { type: 'image', style, position: { x: 1200, y: 50 } });
    const size = { width: 6000, height: 1000, originWidth: 6000, originHeight: 1000 };
    const panorama = { ...page, ...size, components: [sticker] };
    const cut = changeCanvas(panorama, { width: 750, height: 1000 });
    expect(isOnPicture(cut.components[0], cut)).toBe(true);
    expect(changeCanvas(cut, { width: 6000, height: 1000 })).toEqual(panorama);
  });

  it('stays visible when it shrinks after it stuck out of the canvas', () => {
    // Five characters of 466 are about 2330 wide, so the text must shrink for a canvas of 562.5.
    // It starts at 800 and reaches below the height of 1000 from the beginning.
    const large = { data: { text: '日日是好日' }, style: { fontSize: 466 }, position: { x: 2300, y: 800 } };
    const size = { width: 6000, height: 1000, originWidth: 6000, originHeight: 1000 };
    const panorama = { ...page, ...size, components: [component('words', { type: 'art-text', ...large } as object)] };
    const cut = changeCanvas(panorama, { width: 562.5, height: 1000 });
    expect([isOnPicture(panorama.components[0], panorama), isOnPicture(cut.components[0], cut)]).toEqual([true, true]);
  });

  // The new picture has the same 1080 × 1440 as the slot's `viewbox`, so just the picture is
  // exchanged. The canvas stays square, with the photo still at (1080 - 1440) / 2 = -180.
  it('stays where it is when only the colours of the photo change', () => {
    const square = changeCanvas(page, { width: 1080, height: 1080 });
    const changed = changePhoto(square, { uri: 'warm.jpg', width: 1080, height: 1440 });
    expect(changed).toMatchObject({
      height: 1080,
      components: [{ data: { uri: 'warm.jpg' }, position: { x: 0, y: -180 } }, {}],
    });
    expect(sentence(changed)).toEqual(sentence(square));
  });
});

describe('on several photos', () => {
  const photoOf = (width: number, height: number) => ({ uri: `${width}.jpg`, width, height });
  const [flat, upright, narrow, square] = [
    photoOf(3000, 1000),
    photoOf(1080, 1440),
    photoOf(400, 1440),
    photoOf(1080, 1080),
  ];
  // The default document takes the size of `flat`, 3000 × 1000, before the text is added, so the
  // text's numbers refer to that canvas.
  const bare = changePhoto({ ...document, isDefaultTemplate: true, components: [photoSlot] }, flat);
  const text = component('words', {
    type: 'art-text',
    data: { text: '落霞与孤鹜齐飞' },
    style: { fontSize: 150, width: 1500 },
    position: { x: 100, y: 100 },
  });
  const start = { ...bare, components: [...bare.components, text] };
  // Replaces the text's record and keeps everything else in the document, including what it
  // remembers of earlier photos. It expects exactly a photo and a text; further components would
  // be dropped.
  const restyled = ({ components: [photo, words], ...page }: PhotoDocument, style: object) =>
    ({ ...page, components: [photo, { ...words, style: { ...words.style, ...style } }] }) as PhotoDocument;
  // Compares the visible boxes with a tolerance, since different paths to the same layout may
  // round differently.
  function expectSame(page: PhotoDocument, other: PhotoDocument): void {
    const [box, expected] = [page, other].map((each) => Object.values(seenOf(each.components[1], each)!));
    expect(box).toEqual(expected.map((length) => expect.closeTo(length)));
  }

  it('keeps a text on an earlier photo that is too low for it now, and puts it back once it is lower again', () => {
    // Written vertically, seven characters of 150 need about 1050, more than the 1000 of `flat`,
    // so the text has to be fitted in.
    const high = changePhoto(restyled(changePhoto(start, upright), { textAlign: 'vertical_left' }), flat);
    expect(isWhole(high.components[1], high)).toBe(true);
    // Once the text is horizontal again, the fitting for the vertical one must leave no trace.
    expectSame(changePhoto(restyled(changePhoto(high, upright), { textAlign: 'left' }), flat), start);
  });

  it('lays out a third photo from the one on which something was changed last', () => {
    // Nothing was edited on `narrow`, so passing through it must give the same result as going
    // straight to `square`.
    expectSame(changePhoto(changePhoto(start, narrow), square), changePhoto(start, square));
    // An edit on `narrow` makes that layout the starting point: a detour over `flat` must not
    // replace it.
    const larger = restyled(changePhoto(start, narrow), { fontSize: 60 });
    expectSame(changePhoto(changePhoto(larger, flat), square), changePhoto(larger, square));
  });

  it('shows all of a photo as large as the canvas that cut off the first one, but returns to a chosen frame', () => {
    // Without the remembered layouts, the cut photo looks as if somebody had framed it that way.
    // The new photo has exactly the size of the canvas and must still fill it from 0, 0.
    const { firstLayout: _, ...template } = changeCanvas(changePhoto(bare, upright), square);
    const all = { position: { x: 0, y: 0 }, style: { width: 1080, height: 1080 } };
    expect(changePhoto({ ...template, photoLayouts: undefined }, square).components).toMatchObject([all]);

    const [photo] = bare.components;
    // Here the offset of 90 was chosen for the photo itself, so it has to come back together with
    // `flat`.
    const moved = { ...bare, photoLayouts: undefined, components: [{ ...photo, position: { x: 90, y: 0 } }] };
    const back = changePhoto(changePhoto(moved as PhotoDocument, square), flat);
    expect(back.components).toMatchObject([{ position: { x: 90, y: 0 } }]);
  });
});

describe('another template', () => {
  const web = 'samples/own.jpg';
  // The last two components share the id 'spy', and one of them points to a file on the device;
  // applying the template has to deal with both.
  const template: PhotoDocument = {
    width: 500,
    height: 500,
    defaultImage: { uri: web, width: 400, height: 300 },
    components: [
      component('slot', { type: 'image', isDefault: true }),
      component('face', { type: 'image', subType: 'avatar' }),
      component('spy', { type: 'image', data: { uri: 'file:///data/secret.jpg' } }),
      component('spy'),
    ],
  };
  const picturesOf = ({ components }: PhotoDocument) => components.map(({ data }) => data.uri);

  it("shows the user's photo and avatar, but no private files that the template refers to", () => {
    // The photo from `document` is a local file too, but it is put into the slot after the
    // template has been read, so the check of the template's addresses doesn't remove it. The last
    // component is a text without an address, hence undefined.
    const applied = applyTemplate(document, template, { avatar: 'https://pictures.test/me.jpg' });
    expect(applied).toMatchObject({ width: 500, height: 500 });
    expect(picturesOf(applied)).toEqual(['file:///mine.jpg', 'https://pictures.test/me.jpg', '', undefined]);
    expect(new Set(idsOf(applied)).size).toBe(4);
  });

  // Address and `viewbox` both come from the template's `defaultImage`, which gives a width and a
  // height; the photo in `document` is ignored.
  it('shows its own picture if `withItsPicture` is set', () => {
    const applied = applyTemplate(document, template, { withItsPicture: true });
    expect(applied.components[0]).toMatchObject({ data: { uri: web }, viewbox: { width: 400, height: 300 } });
  });
});
