/*
 * Checks where new components, pictures and sentences land on a photo, and how large they become.
 * The placement functions return records instead of adding them to the canvas, so tests with
 * several components pass a copied canvas that lists what is already there. Boxes of centred
 * components are compared with numbers worked out from the canvas size. Text heights come from
 * `textSize`, which the placement code uses too, so those checks compare positions with each other
 * and hold whatever the exact line height is.
 */
import { lettersOf, textSize } from '../kinds/artText/artText';
import { createArtText, type ArtTextRecord } from '../kinds/artText/record';
import { pictureOnCanvas, placeComponent, sentenceOnCanvas } from './placement';
import type { DocumentComponent } from './types';
import { withWords } from './writtenWords';

const canvas = { width: 1080, height: 1440, components: [] };
/**
 * With these values a new text has a font size of 28 × 3 / 1 = 84 canvas units.
 */
const shown = { pixelRatio: 3, scale: 1 };

/**
 * The id equals the type, so components of the same type share an id. `more` is spread last and
 * replaces the empty defaults as a whole.
 */
const component = (type: DocumentComponent['type'], more: Partial<DocumentComponent>) =>
  ({
    id: type,
    type,
    data: {},
    style: {},
    ...more,
  }) as DocumentComponent;
const viewbox = { width: 200, height: 100 };
const place = (added: DocumentComponent) => placeComponent(added, canvas, shown);

// The viewbox is twice as wide as it is high, so 0.3 × 1080 = 324 gives a height of 162. The
// centred corner is ((1080 − 324) / 2, (1440 − 162) / 2) = (378, 639).
it('places a component in the centre, 30 % as wide as the canvas', () => {
  const size = { width: 324, height: 162 };
  const position = { x: 378, y: 639 };
  // The given width of 200 must give way to 324, while the font size is multiplied by `pixelRatio
  // / scale`: 14 × 3 = 42.
  const qr = component('qr' as 'text', { viewbox, style: { width: 200 }, textStyle: { fontSize: 14 } });
  expect(place(qr)).toMatchObject({ position, style: size, textStyle: { fontSize: 42 } });
  // The size of a seal belongs in `containerStyle`, and its font size must stay 41. The fallback
  // `enlarge` would write the size to `style` and turn 41 into 123.
  const seal = component('yinzhang', { viewbox, style: { fontSize: 41 } });
  expect(place(seal)).toMatchObject({ position, style: { fontSize: 41 }, containerStyle: size });
  const signature = component('signature', { viewbox, style: { fontSize: 32 } });
  expect(place(signature)).toMatchObject({ position, style: { fontSize: 32, ...size } });
  const line = component('line', { viewbox, containerStyle: { width: 250, height: 50 } });
  expect(place(line)).toMatchObject({ position, style: size });
  // `toBe` requires the same object: a component that has a position is returned as it is, even if
  // it has a viewbox.
  const placed = component('qr' as 'text', { viewbox, position: { x: 1, y: 2 } });
  expect(place(placed)).toBe(placed);
});

it.each(['center', 'vertical_right'])(
  'places a new text with textAlign "%s" in the centre, in 28 points',
  (textAlign) => {
    // Just the first line counts for the width: 1.5 × 2 characters × 84 = 252.
    const text = component('art-text', { data: { text: '一二\n三' }, style: { textAlign } });
    const placed = place(text) as ArtTextRecord;
    expect(placed).toMatchObject({ ...text, style: { fontSize: 84, width: 252, textAlign } });
    const { width, height } = textSize(placed);
    expect([placed.position!.x + width / 2, placed.position!.y + height / 2]).toEqual([540, 720]);
  },
);

it.each(['center', 'vertical_right'])('keeps a new text with textAlign "%s" on a low panorama', (textAlign) => {
  const panorama = { width: 4000, height: 130, components: [] };
  const text = component('art-text', { data: { text: '单击修改文字' }, style: { textAlign } });
  const placed = placeComponent(text, panorama, shown) as ArtTextRecord;
  // The second text has 13 characters instead of 6. It must fit as well, because users replace the
  // sample words after the text was placed and sized.
  for (const written of [placed, withWords(placed, { text: '大江东去浪淘尽千古风流人物' }, panorama)]) {
    const { y, height } = lettersOf(written);
    expect(y).toBeGreaterThanOrEqual(0);
    expect(y + height).toBeLessThanOrEqual(panorama.height);
  }
});

// Half of 1080 is 540, and the proportions 100 : 200 make the height 1080. Centring leaves 270 at
// the sides and 180 above and below.
it('adds a picture half as wide as the canvas', () => {
  expect(pictureOnCanvas({ uri: 'a.jpg', width: 100, height: 200 }, canvas)).toMatchObject({
    name: 'image',
    viewbox: { width: 100, height: 200 },
    style: { width: 540, height: 1080 },
    position: { x: 270, y: 180 },
  });
});

it('places new components beside those added before, and in the centre once that is free', () => {
  const add = (components: DocumentComponent[], added: DocumentComponent) => [
    ...components,
    placeComponent(added, { ...canvas, components }, shown),
  ];
  const text = component('art-text', { data: { text: '单击修改文字' } });
  // This photo covers the whole canvas. The first text still gets a place in the centre, so the
  // background must not count as an obstacle.
  const photo = component('image', {
    isDefault: true,
    position: { x: 0, y: 0 },
    style: canvas,
    data: { uri: 'a.jpg' },
  });
  const sticker = component('image', { viewbox });
  // `reduce` feeds the growing list back into `add`, so each component is placed with knowledge of
  // those before it.
  const [, first, second, third, round] = [text, text, text, sticker].reduce(add, [photo]);
  const { height } = textSize(first as ArtTextRecord);
  const below = ({ position }: DocumentComponent) => position!.y - first.position!.y;
  // The second text touches the first from below and the third from above. The sticker then goes
  // under the second, two text heights below the top of the first.
  expect([second, third].map(below)).toEqual([height, -height].map((y) => expect.closeTo(y)));
  expect(below(round)).toBeCloseTo(2 * height);
  // Moving the first text to the corner frees the centre, although the second text still lies
  // right below it.
  const moved = { ...first, position: { x: 0, y: 0 } };
  expect(add([photo, moved, second], text).at(-1)!.position).toEqual(first.position);
});

it('places a seal below the signature, which is larger than its record says', () => {
  const signature = component('watermark', {
    viewbox,
    position: { x: 435, y: 683 },
    style: { width: 100, height: 30 },
  });
  // By its record the signature ends at 683 + 30 = 713. A seal placed by that number could cover
  // the drawn signature, so the limit is 753.
  const seal = placeComponent(component('yinzhang', { viewbox }), { ...canvas, components: [signature] }, shown);
  expect(seal.position!.y).toBeGreaterThan(683 + 70);
});

it.each([
  [
    'beside the verse of a low panorama',
    { width: 3000, height: 800 },
    { x: 80, y: 120 },
    { fontSize: 100, width: 900 },
  ],
  [
    'beside a column in a narrow photo',
    { width: 700, height: 2400 },
    { x: 60, y: 300 },
    { fontSize: 120, width: 2000, textAlign: 'vertical_left' },
  ],
])('places a sentence %s', (_, size, position, style) => {
  const verse = component('art-text', {
    data: { text: '湖光秋月两相和\n潭面无风镜未磨' },
    position,
    style,
  }) as ArtTextRecord;
  // The scale makes the initial font size about 7.2 % of the canvas width: 216 for 3000 and 50 for
  // 700.
  const texts = sentenceOnCanvas(
    { content: '袅袅绿窗残梦断，\n红杏东风。', author: '周密' },
    { ...size, components: [verse] },
    { pixelRatio: 3, scale: 0.36 * (1080 / size.width) * 3 },
  );
  const box = (text: ArtTextRecord) => ({ ...text.position!, ...textSize(text) });
  const taken = box(verse);
  for (const { x, y, width, height } of texts.map(box)) {
    // Two boxes are apart if one of these four conditions holds. An overlap of up to 20 units is
    // tolerated.
    const isBeside =
      x >= taken.x + taken.width - 20 ||
      x + width <= taken.x + 20 ||
      y >= taken.y + taken.height - 20 ||
      y + height <= taken.y + 20;
    expect(isBeside).toBe(true);
    expect([x, y, size.width - x - width, size.height - y - height].every((room) => room >= -1)).toBe(true);
  }
});

it('places a sentence with its author below', () => {
  const [words, author, ...more] = sentenceOnCanvas(
    { content: '床前明月光，\n疑是地上霜。', source: '静夜思' },
    canvas,
    shown,
  );
  expect(more).toEqual([]);
  expect(words).toMatchObject({ style: { fontSize: 84, textAlign: 'left' } });
  // The byline has 0.8 times the font size of the sentence: 0.8 × 84 = 67.2. Its seven characters
  // are too few to reach the width limit.
  expect(author).toMatchObject({ data: { text: '——《静夜思》' }, style: { fontSize: expect.closeTo(67.2) } });
  const foot = ({ position, ...text }: typeof words) => position!.y + textSize(text as typeof words).height;
  expect(author.position!.y).toBeCloseTo(foot(words));
  // Sentence and byline are centred as one block, so the middle between the top of the first and
  // the foot of the second is 1440 / 2.
  expect((words.position!.y + foot(author)) / 2).toBeCloseTo(720);
});

it('keeps a long sentence above its author, and both on the canvas', () => {
  // At size 84 about 12 characters fit in a row, so 200 need some 17 rows, too high together with
  // the byline. The font size therefore drops by 10 % at a time until both fit.
  const [words, author] = sentenceOnCanvas({ content: '山'.repeat(200), author: '李白' }, canvas, shown);
  expect(words.position!.y).toBeGreaterThanOrEqual(0);
  expect(author.position!.y).toBeCloseTo(words.position!.y + textSize(words).height);
  expect(author.position!.y + textSize(author).height).toBeLessThanOrEqual(1440);
});

it('keeps a long sentence on the canvas', () => {
  // Since (40 + 1.2) × 84 exceeds the room of 1080 − 20, the text is wrapped and has a set width
  // of 1060.
  const [words] = sentenceOnCanvas({ content: '山'.repeat(40) }, canvas, shown);
  expect(words.position!.x).toBeGreaterThanOrEqual(0);
  expect(words.position!.x + words.style.width!).toBeLessThanOrEqual(1080);
});

it('keeps a long title on the canvas', () => {
  const [, author] = sentenceOnCanvas(
    { content: '孤帆远影碧空尽', author: '李白', source: '黄鹤楼送孟浩然之广陵' },
    canvas,
    shown,
  );
  expect(author.position!.x).toBeGreaterThanOrEqual(0);
  // The byline has 16 characters and isn't wrapped, so its font size is limited to 1060 / (16 +
  // 1.2) ≈ 61.6 instead of 67.2.
  expect(author.position!.x + 16 * author.style.fontSize!).toBeLessThanOrEqual(1080);
});

it('creates texts that share no records', () => {
  const [one, other] = [createArtText('content'), createArtText()];
  expect([one.id, other.id]).toEqual([
    expect.stringMatching(/^content-\d{1,4}$/),
    expect.stringMatching(/^art-text--\d{1,4}$/),
  ]);
  // With a shared font object, a change to the font of one text would also show in the other.
  expect(one.data.font).not.toBe(other.data.font);
});
