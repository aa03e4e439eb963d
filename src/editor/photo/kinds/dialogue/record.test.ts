import { bubbleEdits, createDialogue, layOutWords } from './record';

const line = { image: 'bubble-talk-line', paddingBottom: 0.2 };
const filled = { image: 'bubble-heart', paddingBottom: 0.38, checkColor: 'backgroundColor,color' };

it('keeps the text readable and above the tail when the bubble changes', () => {
  const bubble = createDialogue([line, filled]);
  const onFilled = bubbleEdits({ ...bubble, style: { ...bubble.style, color: '#ffffffff' } }, filled);
  expect(onFilled).toMatchObject({
    data: { backgroundImage: 'bubble-heart' },
    style: { color: '#000000', paddingBottom: 38 },
  });

  const then = { ...bubble, style: { ...bubble.style, ...onFilled.style }, data: { ...bubble.data, ...onFilled.data } };
  expect(bubbleEdits(then, line).style).toEqual({ color: '#ffffff', paddingBottom: 20 });
  expect(bubbleEdits({ ...then, style: { color: '#e43e84' } }, line).style).toEqual({ paddingBottom: 20 });
});

it.each([
  [{}, 200, { fontSize: 27, paddingBottom: 0 }],
  [{ fontSize: 12, paddingBottom: 20 }, 300, { fontSize: 40.5, paddingBottom: 60 }],
  [{ fontSize: 24 }, 100, { fontSize: 27, paddingBottom: 0 }],
])('scales the text with the bubble: %j at %i points', (style, width, expected) => {
  expect(layOutWords('你好', style, width)).toMatchObject(expected);
});

it('shrinks a long text so that it stays above the tail', () => {
  const verse = '人生若只如初见，何事秋风悲画扇。等闲变却故人心，却道故人心易变。';
  const [short, long] = ['你好', verse].map((text) => layOutWords(text, { paddingBottom: 20 }, 100).fontSize);
  expect(long).toBeLessThan(short);
  const lines = Math.ceil(verse.length / Math.floor(72 / long));
  expect(lines * 1.4 * long).toBeLessThan(60);
});

/** Android rounds font sizes up to whole pixels, so the text needs more space there than calculated. */
it.each([
  ['单击修改文字', 100],
  ['单击修改文字', 324],
  ['劝君更尽一杯酒，\n西出阳关无故人。', 324],
])('has enough space for each line of %j on Android, in a bubble %i pixels wide', (text, width) => {
  const { fontSize, paddingHorizontal } = layOutWords(text, { paddingBottom: 20 }, width);
  const longest = Math.max(...text.split('\n').map((line) => line.length));
  expect(longest * Math.ceil(fontSize)).toBeLessThanOrEqual(width - 2 * paddingHorizontal);
});
