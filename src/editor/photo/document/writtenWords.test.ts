/*
 * Checks where `withWords` leaves the visible letters of a text, and which position, font size and
 * width its record then has. `write` hands each result to the next call, so the note in
 * `data.fitted` travels with the text, while the document still holds the first version. This
 * works because `withWords` leaves out the component with the same id when it looks for
 * neighbours.
 */
import { displayText, lettersOf } from '../kinds/artText/artText';
import { createArtText, type ArtTextRecord } from '../kinds/artText/record';
import type { DocumentComponent, PhotoDocument } from './types';
import { withWords } from './writtenWords';

const paper = { type: 'view', data: {}, style: { left: 200, top: 100, width: 700, height: 1200 } };
const picture = (y: number) => ({
  type: 'image',
  data: { uri: 'a.jpg' },
  position: { x: 230, y },
  style: { width: 600, height: 300 },
});

function words(text: string, x: number, y: number, style: object = {}): ArtTextRecord {
  return {
    ...createArtText(),
    data: { text },
    position: { x, y },
    style: { fontSize: 40, textAlign: 'left', ...style },
  };
}
const documentOf = (...components: object[]) => ({ width: 1080, height: 1440, components }) as PhotoDocument;

/** Replaces the text several times, each time as an undo step of its own. */
const write = (text: ArtTextRecord, document: PhotoDocument, ...all: string[]) =>
  all.reduce((written, next) => withWords(written, { text: next }, document), text);

const ends = (text: ArtTextRecord) => {
  const { x, y, width, height } = lettersOf(text);
  return { x, y, right: x + width, foot: y + height };
};
const row = words('热拿铁', 206, 500);
const long = '一杯加了很多很多肉桂粉的热拿铁和面包';
const price = words('×1', 800, 500);

// The paper ends at 200 + 700 = 900, the picture starts at y = 900 and the canvas is 1080 wide;
// 824 is 24 to the right of the position of `price`.
it.each([
  ['on its paper', row, [paper], { right: 900 }],
  ['before the next text in its row', row, [paper, price], { right: 824 }],
  [
    'above the picture below',
    words('山', 206, 500, { textAlign: 'vertical-left' }),
    [paper, picture(900)],
    { foot: 900 },
  ],
  ['on the photo', row, [], { right: 1080 }],
])('keeps long words %s', (_, text, others, most) => {
  const document = documentOf(...others, text);
  const written = write(text, document, long);
  const end = ends(written);
  // 4 is the slack of a tenth of the font size at 40; smaller letters get less.
  for (const [side, place] of Object.entries(most))
    expect(end[side as keyof typeof end]).toBeLessThanOrEqual(place + 4);
  expect(end.x).toBeCloseTo(lettersOf(text).x);
});

it('restores the font size and position for short words', () => {
  const document = documentOf(paper, price, row);
  // The short word is fitted from the `before` part of the note, not from the shrunken text, so
  // two long versions in between leave no trace.
  const { position, style } = write(row, document, long, `${long}${long}`, '茶');
  expect([position, style.fontSize, style.width]).toEqual([row.position, 40, undefined]);
});

it('starts from the position and font size that the user has chosen since', () => {
  const document = documentOf(paper, price, row);
  const small = write(row, document, long);
  const { x, y } = small.position!;
  const moved = write({ ...small, position: { x: x + 10, y: y + 20 } }, document, '茶');
  // The user's shift is added to the noted position: 206 + 10 and 500 + 20.
  expect([moved.position, moved.style.fontSize]).toEqual([{ x: 216, y: 520 }, 40]);
  // A size of 33 no longer matches the style in the note, so the note is ignored and 33 becomes
  // the chosen size.
  expect(write({ ...small, style: { ...small.style, fontSize: 33 } }, document, '茶').style.fontSize).toBe(33);
});

// At the lower edge '茶' is left out: it would show the same share of its height as the old words,
// and so may stay.
it.each([
  ['over the right edge', words('一二三四五六七', 900, 300, { width: 400, textAlign: 'center' }), ['茶', long]],
  ['over the left edge', words('一二三四五', -150, 300), ['茶', long]],
  ['over the lower edge', words('一二三四五', 200, 1410), [long]],
])(
  'a text that sticks out %s stays there with words of the same length, and moves onto the canvas with longer or shorter words',
  (_, text, others) => {
    const written = (next: string) => ends(write(text, documentOf(text), next));
    expect(written(text.data.text!.replace('一', '百'))).toEqual(ends(text));
    for (const { x, y, right, foot } of others.map(written))
      expect([x > -4, y > -4, right < 1084, foot < 1444]).toEqual([true, true, true, true]);
  },
);

it('keeps long words on the photo after a short text was moved to the edge', () => {
  const text = words('一二三四五六七八', 300, 500);
  const short = write(text, documentOf(text), '茶');
  const moved = { ...short, position: { x: 950, y: 500 } };
  // The eight new characters are as long as the noted ones, but at x = 950 they would be partly
  // hidden. As '茶' was fully visible there, they may not stay in place.
  expect(ends(write(moved, documentOf(moved), '今天的晚霞真好看')).right).toBeLessThanOrEqual(1084);
});

it('places long words on a panorama beside its verse', () => {
  const verse = words('落霞与孤鹜齐飞，\n秋水共长天一色。', 120, 70, { fontSize: 144 });
  const text = words('单击修改文字', 0, 130, { fontSize: 467, width: 6000, textAlign: 'center' });
  const panorama = { ...documentOf(verse, text), width: 6000, height: 1000 };
  // A full line in the width of 6000 would run across the verse, so the lines have to wrap in the
  // gap beside it.
  expect(ends(write(text, panorama, long.repeat(2))).x).toBeGreaterThan(ends(verse).right);
});

it('covers other components instead of becoming tiny when there is no free space', () => {
  const text = words('山', 206, 500, { width: 200 });
  const crowd = [400, 620].map((y) => ({
    ...picture(y),
    style: { width: 600, height: 60 },
  })) as unknown as DocumentComponent[];
  // Once no trial is free, the search starts again at full size and heeds only the papers, which
  // gives 40.
  expect(write(text, documentOf(...crowd, text), long.repeat(3)).style.fontSize).toBe(40);
});

// Eight characters fit in a line, so 9 would split into 8 and 1, and becomes 7 and 2; 12 leaves
// four over and keeps its full first line.
it.each([
  [9, [7, 2]],
  [12, [8, 4]],
  [15, [8, 7]],
  [17, [8, 7, 2]],
])('ends a line of %d characters earlier only if one would be left alone, without adding a line', (count, lines) => {
  const text = words('一二三四五六', 200, 500, { width: 360, textAlign: 'center' });
  const { data, style, position } = write(text, documentOf(text), '今'.repeat(4), '天'.repeat(count));
  expect(
    displayText(data.text, style)
      .split('\n')
      .map((line) => line.length),
  ).toEqual(lines);
  expect([position, style.fontSize, style.width]).toEqual([text.position, 40, 360]);
});
