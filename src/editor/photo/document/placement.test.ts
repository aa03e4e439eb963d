import { ArtTextFactory } from '../kinds/artText/record';
import { textSize } from '../kinds/artText/artText';
import { getSentenceMaxLength, pictureOnCanvas, placeComponent, sentenceOnCanvas } from './placement';
import type { DocumentComponent } from './types';

const canvas = { width: 1080, height: 1440, components: [] };
const shown = { pixelRatio: 3, scale: 1 };

const component = (type: DocumentComponent['type'], more: Partial<DocumentComponent>) => ({
  id: type, type, data: {}, style: {}, ...more,
}) as DocumentComponent;
const viewbox = { width: 200, height: 100 };
const place = (added: DocumentComponent) => placeComponent(added, canvas, shown);

it('gives a component 30 % of the width in the middle', () => {
  const size = { width: 324, height: 162 };
  const position = { x: 378, y: 639 };
  const qr = component('qr' as 'text', { viewbox, style: { width: 200 }, textStyle: { fontSize: 14 } });
  expect(place(qr)).toMatchObject({ position, style: size, textStyle: { fontSize: 42 } });
  const seal = component('yinzhang', { viewbox, style: { fontSize: 41 } });
  expect(place(seal)).toMatchObject({ position, style: { fontSize: 41 }, containerStyle: size });
  const signature = component('signature', { viewbox, style: { fontSize: 32 } });
  expect(place(signature)).toMatchObject({ position, style: { fontSize: 32, ...size } });
  const placed = component('qr' as 'text', { viewbox, position: { x: 1, y: 2 } });
  expect(place(placed)).toBe(placed);
});

it.each([
  ['center', { x: 414, y: 602.4 }],
  ['vertical_right', { x: 422.4, y: 594 }],
])('writes a new text with textAlign "%s" in 28 points', (textAlign, position) => {
  const text = component('art-text', { data: { text: '一二\n三' }, style: { textAlign } });
  expect(place(text)).toMatchObject({ ...text, position, style: { fontSize: 84, width: 252, textAlign } });
});

it('adds a picture half as wide as the canvas', () => {
  expect(pictureOnCanvas({ uri: 'a.jpg', width: 100, height: 200 }, canvas)).toMatchObject({
    name: 'image', viewbox: { width: 100, height: 200 }, style: { width: 540, height: 1080 }, position: { x: 270, y: 180 },
  });
});

it('puts nothing exactly on what was added before, and takes the middle again once that is free', () => {
  const add = (components: DocumentComponent[], added: DocumentComponent) => [...components, placeComponent(added, { ...canvas, components }, shown)];
  const text = component('art-text', { data: { text: '单击修改文字' } });
  const photo = component('image', { isDefault: true, position: { x: 0, y: 0 }, style: canvas, data: { uri: 'a.jpg' } });
  const sticker = component('image', { viewbox });
  const [, first, second, third, round] = [text, text, text, sticker].reduce(add, [photo]);
  const height = 1.4 * 84;
  expect([second, third].map(({ position }) => position!.y - first.position!.y)).toEqual([height, 2 * height].map((y) => expect.closeTo(y)));
  expect(round.position!.y).not.toBeCloseTo((canvas.height - 162) / 2);
  const moved = { ...first, position: { x: 0, y: 0 } };
  expect(add([photo, moved, second], text).at(-1)!.position).toEqual(first.position);
});

it('writes a sentence with its author below', () => {
  const [words, author, ...more] = sentenceOnCanvas({ content: '床前明月光，\n疑是地上霜。', source: '静夜思' }, canvas, shown);
  expect(more).toEqual([]);
  expect(words).toMatchObject({ style: { fontSize: 84, textAlign: 'left' } });
  expect(author).toMatchObject({ data: { text: '——《静夜思》' }, style: { fontSize: expect.closeTo(67.2) } });
  const foot = ({ position, ...text }: typeof words) => position!.y + textSize(text as typeof words).height;
  expect(author.position!.y).toBeCloseTo(foot(words));
  expect((words.position!.y + foot(author)) / 2).toBeCloseTo(720);
});

it('keeps a long sentence above its author, and both on the canvas', () => {
  const [words, author] = sentenceOnCanvas({ content: '山'.repeat(200), author: '李白' }, canvas, shown);
  expect(words.position!.y).toBeGreaterThanOrEqual(0);
  expect(author.position!.y).toBeCloseTo(words.position!.y + textSize(words).height);
  expect(author.position!.y + textSize(author).height).toBeLessThanOrEqual(1440);
});

it('keeps a long sentence on the canvas', () => {
  const [words] = sentenceOnCanvas({ content: '山'.repeat(40) }, canvas, shown);
  expect(words.position!.x).toBeGreaterThanOrEqual(0);
  expect(words.position!.x + words.style.width!).toBeLessThanOrEqual(1080);
});

it('keeps a long title on the canvas', () => {
  const [, author] = sentenceOnCanvas({ content: '孤帆远影碧空尽', author: '李白', source: '黄鹤楼送孟浩然之广陵' }, canvas, shown);
  expect(author.position!.x).toBeGreaterThanOrEqual(0);
  expect(author.position!.x + 16 * author.style.fontSize!).toBeLessThanOrEqual(1080);
});

it('counts characters as people see them', () => {
  expect(getSentenceMaxLength('一\n二三👍🏽')).toEqual([2, 3]);
});

it('makes texts whose records are their own', () => {
  const [one, other] = [ArtTextFactory.create({ name: 'content' }), ArtTextFactory.create()];
  expect([one.id, other.id]).toEqual([expect.stringMatching(/^content-\d{1,4}$/), expect.stringMatching(/^art-text--\d{1,4}$/)]);
  expect(one.data.font).not.toBe(other.data.font);
});
