/*
 * Drives a `CanvasEditor` through its public methods and checks the resulting document and the
 * list of undo steps. Nearly all edits act synchronously, but colours that depend on a photo are
 * corrected later, once the mocked `pictureDots` has resolved. Tests of colours therefore wait for
 * the photos before they read the state. Several tests replace the shared editor with one that has
 * its own document, because `isDefaultTemplate` and the size of the page decide which path an edit
 * takes.
 */
import { Animated } from 'react-native';

import type { OwnPicture } from '@/api/ownPictures';
import { pictureDots } from '@/platform/pictureShades';

import { type Box, boxOf, overlap } from '../document/boxes';
import type { DocumentComponent, PhotoDocument } from '../document/types';
import { enlarged } from '../kinds/artText/artText';
import type { ArtTextRecord } from '../kinds/artText/record';
import { createQr } from '../kinds/qr/record';
import { createYinzhang } from '../kinds/yinzhang/record';
import { CanvasEditor } from './CanvasEditor';

/** A photo whose upper three quarters are light and whose lowest quarter is dark. */
jest.mock('@/platform/pictureShades', () => ({
  pictureDots: jest.fn(async () => ({
    pixels: Array.from({ length: 24 ** 2 }, (_, dot) => (dot < 432 ? 230 : 20)),
    channels: 1,
  })),
}));
// These tests render no views, so animations complete immediately.
jest.spyOn(Animated, 'timing').mockReturnValue({ start: () => undefined } as unknown as Animated.CompositeAnimation);

/**
 * `more` is spread last, so it replaces whole fields: a given `style` isn't merged, and an
 * explicit `position: undefined` removes the default position.
 */
const component = (id: string, more: Partial<DocumentComponent> = {}) =>
  ({
    id,
    type: 'text',
    data: {},
    style: {},
    position: { x: 10, y: 20 },
    ...more,
  }) as DocumentComponent;
const photo = component('image', {
  type: 'image',
  isDefault: true,
  data: { uri: 'a.jpg' },
  viewbox: { width: 900, height: 600 },
});
/**
 * Has no `isDefaultTemplate`, so a new photo doesn't resize this page.
 */
const start: PhotoDocument = { width: 1080, height: 1440, components: [photo, component('a'), component('b')] };

let canvas: CanvasEditor;
beforeEach(() => void (canvas = new CanvasEditor(start)));

it('undoes and redoes the size of the canvas', () => {
  // Without the second argument this is a preview: the height changes, but there is still only the
  // initial step.
  canvas.onCanvasChange({ width: 1080, height: 1080 });
  expect([canvas.state.document.height, canvas.state.steps.length]).toEqual([1080, 1]);
  canvas.onCanvasChange({ width: 1080, height: 1000 }, true);
  // Goes from 1000 straight back to 1440, because the previewed height of 1080 was never recorded.
  canvas.undo();
  expect(canvas.state.document.height).toBe(1440);
  canvas.redo();
  expect(canvas.state.document).toMatchObject({ height: 1000, components: [{}, {}, {}] });
});

it('adapts the colour of texts to the part of the photo that is below them after a change of proportions', async () => {
  const document = { width: 900, height: 1600, isDefaultTemplate: true };
  const whole = { ...photo, position: { x: 0, y: 0 }, style: { width: 900, height: 1600 }, viewbox: document };
  canvas = new CanvasEditor({ ...document, components: [whole] } as PhotoDocument);
  canvas.onAddSentence({ content: '床前明月光' });
  const words = canvas.state.document.components[1] as ArtTextRecord;
  // The first 432 of 576 dots are 18 of 24 rows, so on a page of 1600 the dark part begins at
  // 1200. A text at 1300 is on it and becomes white.
  canvas.update({ ...words, position: { x: 200, y: 1300 } });
  await canvas.makeReadable();
  const colour = () => canvas.find(words.id)!.style.color;
  const colours = [colour()];
  for (const height of [300, 1600]) {
    canvas.onCanvasChange({ width: 900, height }, true);
    // The empty list names no component to recolour. The call is here to wait for the photos, so
    // the colour that is read next is the result of `onCanvasChange`.
    await canvas.makeReadable([]);
    colours.push(colour());
  }
  expect(colours).toEqual(['#ffffff', '#000000', '#ffffff']);
});

it('adapts texts to a new photo that loads late, in the steps that were made and undone meanwhile, too', async () => {
  const dotsOf = (shade: number) => ({ pixels: Array(24 ** 2).fill(shade), channels: 1 });
  let arrive = () => {};
  // The promise stays pending until `arrive` is called, which lets the test edit and undo while
  // the second photo is still loading.
  const late = new Promise<ReturnType<typeof dotsOf>>((resolve) => (arrive = () => resolve(dotsOf(230))));
  // The values are used in the order of the calls: the first photo is dark and available at once,
  // the second is light and late.
  jest.mocked(pictureDots).mockResolvedValueOnce(dotsOf(20)).mockReturnValueOnce(late);
  const size = { width: 900, height: 1600 };
  const whole = { ...photo, position: { x: 0, y: 0 }, style: size, viewbox: size };
  canvas = new CanvasEditor({ ...size, isDefaultTemplate: true, components: [whole] } as PhotoDocument);
  canvas.onAddSentence({ content: '床前明月光' });
  await canvas.makeReadable();
  canvas.onChangeImage({ uri: 'b.jpg', ...size });
  canvas.update({ ...canvas.find(canvas.state.selectedId)!, position: { x: 9, y: 9 } });
  // The step with the move is now undone, but it is still in the list and has to be corrected as
  // well.
  canvas.undo();
  arrive();
  await canvas.lookAtPhotos();
  // The editor amends its steps in a continuation after its own wait for the photos. One more turn
  // of the microtask queue lets that finish.
  await null;
  const colours = canvas.state.steps.map(({ document }) => document.components[1]?.style.color);
  // The steps are the empty page, the sentence on the dark photo, the light photo, and the undone
  // move. The correction starts at the step with the new photo, so the sentence stays white in the
  // step before it.
  expect(colours).toEqual([undefined, '#ffffff', '#000000', '#000000']);
});

it('gives a moved text the automatic colour for its new place in the same undo step, but not on a sticker', async () => {
  const size = { width: 900, height: 1600 };
  const whole = { ...photo, position: { x: 0, y: 0 }, style: size, viewbox: size };
  const box = { width: 400, height: 200 };
  // Covers x from 0 to 400 and y from 1300 to 1500, which is within the dark part of the photo.
  const sticker = component('sticker', { type: 'image', elementId: 1, style: box, position: { x: 0, y: 1300 } });
  canvas = new CanvasEditor({ ...size, isDefaultTemplate: true, components: [whole, sticker] } as PhotoDocument);
  canvas.onAddSentence({ content: '雪', author: '我' });
  await canvas.makeReadable();
  // The photo and the sticker come first, then the words and the line with the author.
  const [, , { id }] = canvas.state.document.components;
  const colours = () => canvas.state.document.components.slice(2).map(({ style }) => style.color);
  const colourAt = (x: number, y: number) => {
    canvas.place(id, { corner: { x, y } });
    return colours()[0];
  };
  // The elements are evaluated from left to right, so the first one is read before either move. At
  // x = 150 the text is on the sticker and stays black; at x = 600 it is beside it, on the dark
  // photo, and becomes white.
  expect([colours(), colourAt(150, 1350), colourAt(600, 1350)]).toEqual([['#000000', '#000000'], '#000000', '#ffffff']);
  // The author's name is still on the light part of the photo.
  expect([colours()[1], canvas.state.steps.length]).toEqual(['#000000', 4]);
  canvas.undo();
  expect(colours()).toEqual(['#000000', '#000000']);

  // A text can be moved before the photo has been analysed.
  const reopened = new CanvasEditor(canvas.state.document);
  // The new editor hasn't analysed any photo yet, so the move keeps the black colour at first. The
  // correction is then made in the recorded step, and the step before the move stays black.
  reopened.place(id, { corner: { x: 600, y: 1350 } });
  expect(reopened.find(id)!.style.color).toBe('#000000');
  await reopened.lookAtPhotos();
  await null;
  expect(reopened.state.steps.map(({ document }) => document.components[2].style.color)).toEqual([
    '#000000',
    '#ffffff',
  ]);

  // A text with `isColored` keeps its colour: the same move that made it white above now leaves it
  // black.
  canvas.change(id, { style: { ...canvas.find(id)!.style, isColored: true } as object });
  expect(colourAt(600, 1350)).toBe('#000000');
});

it('makes a new date, QR code and signature black on a light photo, without additional undo steps', async () => {
  const size = { width: 900, height: 1600 };
  const whole = { ...photo, position: { x: 0, y: 0 }, style: size, viewbox: size };
  canvas = new CanvasEditor({ ...size, components: [whole] } as PhotoDocument);
  const viewbox = { width: 100, height: 100 };
  // Without a position, the editor has to choose the place itself.
  canvas.onAddComponent(component('date', { type: 'date', position: undefined, viewbox, style: { color: '#fff' } }));
  canvas.onAddComponent(createQr({ url: 'code.png', subject: '茶' } as OwnPicture));
  canvas.changeWatermark();
  await canvas.lookAtPhotos();
  await null;
  const { document, steps } = canvas.state;
  // Each kind keeps its colour elsewhere: the date in `style`, the QR code in `textStyle`, and the
  // signature in the document's `watermark`.
  expect(document).toMatchObject({
    components: [whole, { style: { color: '#000000' } }, { textStyle: { color: '#000000' } }, { type: 'watermark' }],
    watermark: { color: '#000000' },
  });
  // One step for each addition. The colours were amended into these steps instead of being
  // recorded as further ones.
  expect(steps.map((step) => step.document.components.length)).toEqual([1, 2, 3, 4]);
});

it('selects the text of an added sentence', () => {
  canvas.onAddSentence({ content: '床前明月光', author: '李白' });
  const [words] = canvas.state.document.components.slice(-2);
  // The words and their author are added together, so there is only one step besides the initial
  // one.
  expect([canvas.state.selectedId, canvas.state.steps.length]).toEqual([words.id, 2]);
});

it('resizes the page with its photo, but only replaces the picture of other components', () => {
  const picture = { uri: 'b.jpg', width: 3000, height: 4000 };
  canvas.changePicture('image', picture);
  expect(canvas.find('image')).toMatchObject({ data: { uri: 'b.jpg' }, viewbox: { width: 3000, height: 4000 } });
  // The page has no `isDefaultTemplate`, so only the component's `data` and `viewbox` change,
  // although it is the user's photo.
  expect(canvas.state.document.width).toBe(1080);

  canvas = new CanvasEditor({ ...start, isDefaultTemplate: true });
  canvas.changePicture('image', picture);
  expect(canvas.state.document).toMatchObject({ width: 3000, height: 4000 });
});

it('returns to its layout with an earlier photo, except for what has been changed since', () => {
  const [upright, flat] = [
    { uri: 'a.jpg', width: 900, height: 1600 },
    { uri: 'b.jpg', width: 1600, height: 500 },
  ];
  const whole = { ...photo, position: { x: 0, y: 0 }, style: { width: 900, height: 1600 }, viewbox: upright };
  canvas = new CanvasEditor({ ...upright, isDefaultTemplate: true, components: [whole] } as unknown as PhotoDocument);
  // Each pass adds a verse and its author. With the photo first and the signature last, the
  // document has six components.
  for (const content of ['床前明月光，\n疑是地上霜。', '举头望明月，\n低头思故乡。'])
    canvas.onAddSentence({ content, author: '李白' });
  canvas.changeWatermark();
  const boxes = () => canvas.state.document.components.map((each) => boxOf(each, canvas.state.document));
  // Moving between layouts scales the numbers, so they are compared approximately.
  const about = (all: Box[]) =>
    all.map((box) => Object.fromEntries(Object.entries(box).map(([side, length]) => [side, expect.closeTo(length)])));
  const middle = ({ x, y, width, height }: Box) => [x + width / 2, y + height / 2];

  const first = boxes();
  canvas.onChangeImage(flat);
  canvas.onChangeImage({ uri: 'c.jpg', width: 1000, height: 1000 });
  // Has the size of the first photo but another URI, so the layout must be found again without
  // relying on the URI.
  canvas.onChangeImage({ ...upright, uri: 'again.jpg' });
  expect(boxes()).toEqual(about(first));

  canvas.onChangeImage(flat);
  const [, verse, , , , signature] = canvas.state.document.components as ArtTextRecord[];
  const { x, y, width, height } = boxOf(verse, canvas.state.document);
  // A pinch changes the size first, and then the position.
  canvas.asOneStep(verse.id, () => {
    // Halves the verse. Moving the corner by a quarter of the old width and height afterwards
    // keeps its centre. In the second change the size still differs from the last undo step, so
    // the editor doesn't treat the pinch as a mere move.
    canvas.change(verse.id, { style: { ...verse.style, ...enlarged(verse.style, 0.5) } });
    canvas.change(verse.id, { position: { x: x + width / 4, y: y + height / 4 } });
  });
  canvas.place(signature.id, { corner: { x: 0, y: 0 } });
  const second = boxes();
  canvas.onChangeImage(upright);
  // Leaves out the photo and takes the verse separately. `others` holds the first author, the
  // second verse and its author, and then the signature at index 3.
  const [, smaller, ...others] = boxes();
  expect(others.slice(0, 3)).toEqual(about(first.slice(2, 5)));
  // The verse is back at the centre of its first layout, but keeps the half size that it was given
  // on the other photo.
  expect([smaller.width, ...middle(smaller)]).toEqual(
    [first[1].width / 2, ...middle(first[1])].map((length) => expect.closeTo(length)),
  );
  // The signature was moved to the top, so it stays there instead of returning to its first place.
  expect(others[3].y).toBeLessThan(100);
  canvas.onChangeImage(flat);
  expect(boxes()).toEqual(about(second));
});

it('returns to an earlier photo without covering the verse with a seal that was moved away from its signature', () => {
  const [upright, flat] = [
    { uri: 'a.jpg', width: 900, height: 1600 },
    { uri: 'b.jpg', width: 1600, height: 900 },
  ];
  const whole = { ...photo, position: { x: 0, y: 0 }, style: { width: 900, height: 1600 }, viewbox: upright };
  canvas = new CanvasEditor({ ...upright, isDefaultTemplate: true, components: [whole] } as unknown as PhotoDocument);
  canvas.onAddSentence({ content: '床前明月光，\n疑是地上霜。' });
  canvas.changeWatermark();
  canvas.onAddComponent(createYinzhang(0));
  canvas.onChangeImage(flat);
  // This sentence has no author, so the order is photo, verse, signature, seal. The seal is moved
  // alone, which separates it from the signature.
  canvas.place(canvas.state.document.components[3].id, { corner: { x: 400, y: 200 } });
  canvas.onChangeImage(upright);
  const [, verse, , seal] = canvas.state.document.components.map((each) => boxOf(each, canvas.state.document));
  expect(overlap(verse, seal)).toBe(0);
});

it('returns the document with its photo', () => {
  expect(canvas.getDocument()).toEqual({
    ...start,
    version: 'v2',
    defaultImage: { uri: 'a.jpg', width: 900, height: 600 },
  });
  // Without the user's photo, `defaultImage` is an empty object rather than undefined.
  canvas.replace({ ...start, components: [] });
  expect(canvas.getDocument().defaultImage).toEqual({});
});

it('adds a missing signature when its style changes, and undoes each style except previews', () => {
  // `final` isn't set, but a missing signature is added in a recorded step all the same. The page
  // already had three components, so the signature is the fourth.
  canvas.changeWatermark({ size: 100 });
  expect(canvas.state.document.components.slice(3)).toMatchObject([{ type: 'watermark' }]);
  // The signature is black because it is on a white background.
  expect(canvas.state.document.watermark).toEqual({ color: '#000000', size: 100 });
  canvas.changeWatermark({ color: '#ff0000' }, true);
  // Only a preview, so undoing the green goes back to the red and not to this blue.
  canvas.changeWatermark({ color: '#0000ff' });
  canvas.changeWatermark({ color: '#00ff00' }, true);
  const colour = () => canvas.getDocument().watermark?.color;
  canvas.undo();
  expect(colour()).toBe('#ff0000');
  canvas.redo();
  expect(colour()).toBe('#00ff00');
});

it('replaces a signature that is outside the canvas', () => {
  // The page is 1440 high, so at y = 1500 this signature can't be seen.
  const lost = component('lost', { type: 'watermark', position: { x: 10, y: 1500 } });
  canvas = new CanvasEditor({ ...start, components: [photo, lost] });
  canvas.changeWatermark();
  const [, signature, ...more] = canvas.state.document.components;
  // `more` must be empty: the lost signature is removed, not kept beside the new one.
  expect([signature.position!.y < 1440, more]).toEqual([true, []]);
});

it('removes an emptied text when it is deselected, without an additional undo step', () => {
  canvas.onAddSentence({ content: '床前明月光' });
  const id = canvas.state.selectedId;
  canvas.change(id, { data: { text: '' } });
  // Counted after the text was emptied, which is a step of its own. Deselecting removes the
  // component without adding another, so a single undo brings back the full text.
  const { length } = canvas.state.steps;
  canvas.clearSelected();
  expect([canvas.has(id), canvas.state.steps.length]).toEqual([false, length]);
  canvas.undo();
  expect(canvas.find(id)?.data.text).toBe('床前明月光');
});

it('gives a cropped picture its new proportions and keeps its centre', () => {
  canvas.onAddImage({ uri: 'b.jpg', width: 400, height: 400 });
  const id = canvas.state.selectedId;
  const middle = () => {
    const { position, style } = canvas.find(id)!;
    return [position!.x + style.width! / 2, position!.y + style.height! / 2];
  };
  const before = middle();
  // The proportions change from 1 to 400 / 100 = 4. The middle is compared instead of the corner,
  // because the corner moves when the box gets a new shape.
  canvas.cropPicture(id, { uri: 'c.jpg', width: 400, height: 100 });
  const { style, data } = canvas.find(id)!;
  expect([data.uri, style.width! / style.height!]).toEqual(['c.jpg', expect.closeTo(4)]);
  expect(middle()).toEqual(before.map((side) => expect.closeTo(side)));
});

it('can add a sentence to a template whose components have only the required fields', () => {
  // `onSetTemplate` reads the global `User` to find an avatar, so it has to exist here.
  globalThis.User = { isLogin: false } as typeof User;
  const signature = { id: 1, type: 'watermark', position: { x: 9, y: 9 }, style: { width: 100, height: 30 } };
  const box = { type: 'view', style: { width: '100%', height: 60 } };
  // The signature has no `data`, the view has neither an id nor a position, and one entry is null.
  // The null is dropped, and the others must be complete enough for a sentence to be placed among
  // them.
  canvas.onSetTemplate({ version: 'v2', width: 750, height: 1000, components: [signature, null, box] } as never);
  canvas.onAddSentence({ content: '床前明月光' });
  expect(canvas.getDocument().components.map(({ type, data }) => data.text ?? type)).toEqual([
    'watermark',
    'view',
    '床前明月光',
  ]);
});
