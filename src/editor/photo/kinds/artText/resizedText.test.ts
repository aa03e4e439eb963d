/*
 * Checks that `restyled` treats each change of style as a trial that can be undone: old values
 * bring back a text's place, size and lines. The tests build plain text records, send them through
 * one or more changes and compare the measured characters or boxes with those of the first record.
 * Each change merges the returned edits into the record, so what the user has tried travels along
 * in `data` and the next change starts from it. That makes the order of the steps part of each
 * case. The later tests add neighbouring texts, which limit where a text may grow.
 */
import { scaleComponent } from '../../document/scaleDocument';
import { displayText, isVertical, lettersOf, textSize, widthOf } from './artText';
import type { ArtTextRecord, ArtTextStyle } from './record';
import { restyled } from './resizedText';

type Change = Partial<ArtTextStyle>;
/** A change, or a function that returns it for the text as it was first and as it is now. */
type Step = Change | ((first: ArtTextRecord, now: ArtTextRecord) => Change);

const canvas = { width: 1080, height: 1440 };
const sizes = [canvas, { width: 1440, height: 1080 }, { width: 1080, height: 1080 }];
/**
 * The number of pixels of a text that have to stay on the canvas, passed to `restyled` with each
 * change.
 */
const inSight = 80;

/**
 * Every text made here has the id "a". `restyled` ignores texts with the id of the changed one, so
 * a neighbour needs another id, or it would have no effect.
 */
const words = (text: string, x: number, y: number, style: Change = {}): ArtTextRecord => ({
  id: 'a',
  type: 'art-text',
  data: { text },
  position: { x, y },
  style: { fontSize: 84, textAlign: 'center', ...style },
});

/** Changes the style as the panel does: text that changes between horizontal and vertical gets the default spacing. */
function change(text: ArtTextRecord, given: Change, page = canvas, others: ArtTextRecord[] = []): ArtTextRecord {
  const isTurned = given.textAlign && isVertical(given.textAlign) !== isVertical(text.style.textAlign);
  // A change without `textAlign` leaves `isTurned` undefined, and spreading that adds nothing. The
  // zeros stand for the default spacing, and they replace values that are given in the same step.
  const whole = { ...given, ...(isTurned && { letterSpacing: 0, lineHeight: 0 }) };
  const edits = restyled(text, whole, { ...page, components: [text, ...others] }, inSight);
  // Style and data are merged one level deep, because the edits hold only some of their values:
  // `data` brings just `tried`, and the words must survive. A position in the edits replaces the
  // old one as a whole.
  const changed = {
    ...text,
    ...edits,
    style: { ...text.style, ...edits.style },
    data: { ...text.data, ...edits.data },
  };
  // The document is stored as JSON.
  return JSON.parse(JSON.stringify(changed));
}
/**
 * Runs the steps one after the other, each on the result of the last. Functions also get the
 * untouched first text, so a step can ask for an original value after any number of changes.
 */
const take = (first: ArtTextRecord, steps: Step[], page = canvas, others?: ArtTextRecord[]) =>
  steps.reduce((now, step) => change(now, typeof step === 'function' ? step(first, now) : step, page, others), first);

const linesOf = ({ data, style }: ArtTextRecord) => displayText(data.text, style);

/**
 * Some tests pick from this list by position: one leaves out the last text, another takes the one
 * at index 2. The last text starts at x 850, which leaves 230 of 1080 pixels, less than three
 * characters of 84 pixels.
 */
const texts = [
  words('茶', 162, 640, { width: 756 }),
  words('今天的晚霞真好看', 100, 40, { width: 756, letterSpacing: 2 }),
  words('山重水复疑无路，柳暗花明又一村。', 28, 900, { fontSize: 36, width: 540, textAlign: 'left' }),
  words('落霞与孤鹜齐飞，\n秋水共长天一色。', 150, 520, { textAlign: 'left' }),
  words('一杯加了很多肉桂粉的热拿铁，坐在窗边看了一下午的雨。', 10, 500, { width: 1060, textAlign: 'left' }),
  words('今天的晚霞真好看', 500, 700, { fontSize: 60, width: 540, textAlign: 'right' }),
  words('山高月小，\n水落石出。', 700, 100, { textAlign: 'vertical_right', letterSpacing: 1.5 }),
  words('春江潮水连海平', 850, 700, { textAlign: 'center' }),
];

/**
 * The factor refers to the first text, not to the current one: after a step to 600, `size(1)` asks
 * a text of 84 for 84 again.
 */
const size = (factor: number) => (first: ArtTextRecord) => ({ fontSize: factor * first.style.fontSize });
/**
 * Measured with `widthOf`, because some of the texts have no width in their style. Going back to
 * about that width must then remove the width again, or the lines could break differently.
 */
const width = (factor: number) => (first: ArtTextRecord) => ({ width: factor * widthOf(first) });
const align = ({ style }: ArtTextRecord) => ({ textAlign: style.textAlign });
const spacing = ({ style }: ArtTextRecord) => ({ letterSpacing: style.letterSpacing ?? 0 });
const upright = { textAlign: 'vertical_left' };

it.each<[string, Step[]]>([
  ['larger', [{ fontSize: 600 }, size(1)]],
  ['smaller, then nearly as large as before', [{ fontSize: 10 }, size(1.02)]],
  ['larger, then nearly as small as before', [{ fontSize: 600 }, size(0.98)]],
  ['wider', [{ width: 1080 }, width(1)]],
  ['narrow, then nearly as wide as before', [{ width: 1 }, width(0.98)]],
  ['upright', [upright, { textAlign: 'vertical_right' }, align]],
  ['centred and larger', [{ textAlign: 'center' }, size(3), align, size(1)]],
  ['larger, upright, and larger again', [size(3), upright, { fontSize: 400, color: '#fff' }, align, size(1)]],
  [
    'with wider spacing and larger',
    [{ letterSpacing: 3 }, { lineHeight: 2 }, size(4), { lineHeight: 0 }, size(1), spacing],
  ],
])('a text that was tried %s returns to its place, size and lines', (_, steps) => {
  for (const page of sizes) {
    for (const text of texts) {
      const back = take(text, steps, page);
      const [before, after] = [text, back].map(lettersOf);
      // A font size of 84 that comes back as 85.68 is not exact, so the characters may be off by
      // 2% of the page width, 21.6 pixels on a page of 1080. With the exact size, the place has to
      // match within 0.01 pixels.
      const isExact = Math.abs(back.style.fontSize - text.style.fontSize) < 0.001;
      expect(linesOf(back)).toBe(linesOf(text));
      // One digit means a difference below 0.05, which lets the factors 0.98 and 1.02 pass.
      expect(back.style.fontSize / text.style.fontSize).toBeCloseTo(1, 1);
      for (const side of ['x', 'y'] as const)
        expect(Math.abs(after[side] - before[side])).toBeLessThan(isExact ? 0.01 : 0.02 * page.width);
    }
  }
});

/** The point that a text keeps: its left or right edge, or its middle. */
const sideAt = (text: ArtTextRecord) => {
  const { x, width } = lettersOf(text);
  // The factor is the share of the width that lies left of the kept point, so centred text gives
  // `x` plus half its width.
  return x + { left: 0, center: 0.5, right: 1 }[text.style.textAlign as 'left'] * width;
};

// The number is the distance in font sizes between the kept side and the characters. From 84 down
// to 20, the left edge of the characters moves 0.6 × 64 = 38.4 pixels to the left, while the side
// itself stays.
it.each([
  ['centred text keeps its middle', 'center', 0],
  ['text keeps the left side to which it is aligned', 'left', 0.6],
  ['text keeps the right side to which it is aligned', 'right', -0.6],
])('%s at each size, as long as there is room', (_, textAlign, padding) => {
  const text = words('今天的晚霞真好', 150, 200, { width: 756, textAlign });
  for (let fontSize = 20; fontSize < 115; fontSize += 5) {
    const now = change(text, { fontSize });
    expect(sideAt(now) - padding * fontSize).toBeCloseTo(sideAt(text) - padding * text.style.fontSize);
  }
  // At this size the side may move, but the characters must not leave the canvas on either side.
  const { x, width: length } = lettersOf(change(text, { fontSize: 140 }));
  expect([x >= 0, x + length <= 1080]).toEqual([true, true]);
});

it.each(['left', 'right', 'vertical_left', 'vertical_right'])(
  'a text that was larger than the photo when it was aligned to "%s" returns onto the photo',
  (textAlign) => {
    // The last text sticks out of the photo from the beginning.
    for (const text of texts.slice(0, -1)) {
      for (const turns of [[], [{ textAlign: 'vertical_right' }], [{ textAlign: 'vertical_left' }]]) {
        // The large size is set again after the turns, because a text that changes its direction
        // may shrink to fit. The text must therefore come back from a size that is too large in
        // the new direction, too.
        const back = take(text, [{ fontSize: 400 }, ...turns, { fontSize: 400 }, { textAlign }, size(1)]);
        const { x, y, width: length, height } = lettersOf(back);
        // The smallest of the four distances to the edges of the canvas; one pixel beyond an edge
        // is tolerated.
        expect(Math.min(x, y, canvas.width - x - length, canvas.height - y - height)).toBeGreaterThan(-1);
      }
    }
  },
);

/** A verse at the lower left of the photo and its author, as they are written on new photos. */
const verse = words('落霞与孤鹜齐飞，\n秋水共长天一色。', 30, 1210, { fontSize: 36, width: 540, textAlign: 'left' });
const authorAt = (y: number) => ({
  ...words('--王勃《滕王阁序》', 30, y, { fontSize: 30, textAlign: 'left' }),
  id: 'b',
});
const author = authorAt(1355);
/**
 * The same verse in the upper half of the canvas, where more line spacing makes it grow downwards
 * instead of upwards.
 */
const high = { ...verse, position: { x: 30, y: 400 } };

it('a text that has become as wide as the photo is centred in the middle of the photo', () => {
  const middles = [1, 1.95, 2, 3].map((factor) => {
    const { x, width: length } = lettersOf(take(verse, [size(factor), { textAlign: 'center' }]));
    return x + length / 2;
  });
  // The box of 540 pixels at x 30 has its middle at 300. At factor 1.95 it is 1053 pixels wide;
  // with one more character of 70.2 it exceeds 1080, so it already counts as full width and is
  // centred at 540.
  expect(middles).toEqual([300, 540, 540, 540].map((middle) => expect.closeTo(middle)));
});

/** The lower edge of a text's box. */
const footOf = (text: ArtTextRecord) => text.position!.y + textSize(text).height;

it('a text in the lower half of the photo grows upwards with its line spacing', () => {
  expect(footOf(change(verse, { lineHeight: 2.4 }))).toBeCloseTo(footOf(verse));
  expect(change(high, { lineHeight: 2.4 }).position).toEqual(high.position);
});

it('a text keeps its place when it gets another alignment', () => {
  const centred = { ...verse, position: { x: 200, y: 1210 }, style: { ...verse.style, textAlign: 'center' } };
  // The box is 864 pixels wide here. Even with one more character of 57.6 it stays below 1080, so
  // it doesn't count as full width and keeps its `x` in a new alignment.
  const larger = change(centred, size(1.6)(verse), canvas, [author]);
  for (const textAlign of ['left', 'right']) {
    const { x, y } = change(larger, { textAlign }, canvas, [author]).position!;
    expect([x, y]).toEqual([expect.closeTo(larger.position!.x), expect.closeTo(larger.position!.y)]);
  }
});

it('lines end where the column ended, also if its characters were spaced out', () => {
  const column = take(verse, [upright, { letterSpacing: 1.2 }]);
  const lines = change(column, { textAlign: 'center' });
  expect(footOf(lines)).toBeCloseTo(footOf(column));
});

it('lines stay above the text below, also if their column had grown over it', () => {
  const text = { ...verse, data: { text: '山重水复疑无路，柳暗花明又一村。' } };
  const lines = take(text, [upright, { letterSpacing: 2 }, size(2), { textAlign: 'center' }], canvas, [author]);
  const { y, height } = lettersOf(lines);
  expect(y + height).toBeLessThan(lettersOf(author).y);
});

it.each<[string, ArtTextRecord, ArtTextRecord, Change[]]>([
  ['larger', verse, author, [1.2, 1.4, 1.6, 2, 3].map((factor) => ({ fontSize: 36 * factor }))],
  ['narrower', verse, author, [{ width: 300 }, { width: 150 }]],
  ['with larger line spacing', high, authorAt(560), [{ lineHeight: 1.6 }, { lineHeight: 4 }]],
  ['upright', high, authorAt(560), [upright, { textAlign: 'vertical_right' }]],
])('a text that becomes %s grows up to the text below, then upwards', (_, text, other, changes) => {
  const gapOf = (changed: ArtTextRecord) => {
    const { y, height } = lettersOf(changed);
    return lettersOf(other).y - y - height;
  };
  const gaps = changes.map((each) => gapOf(change(text, each, canvas, [other])));
  // Alone, the text shows how much room its growth leaves. If that is less than a quarter of its
  // font size, it is moved up to exactly this gap, such as 18 pixels at a size of 72; otherwise it
  // isn't moved.
  const expected = changes.map((each) => {
    const alone = change(text, each);
    return expect.closeTo(Math.max(gapOf(alone), alone.style.fontSize / 4));
  });
  expect(gaps).toEqual(expected);
});

it('a text grows upwards no further than to the text above or the edge of the photo', () => {
  const above = { ...authorAt(1060), id: 'c' };
  const topOf = (factor: number, ...others: ArtTextRecord[]) =>
    lettersOf(change(verse, size(factor)(verse), canvas, others)).y;
  // The single line above is as high as its font size, so the top of the verse stops at its foot,
  // even if the verse then covers the text below.
  expect(topOf(3, author, above)).toBeCloseTo(lettersOf(above).y + above.style.fontSize);
  expect(topOf(7, author)).toBeCloseTo(0);
});

it('a text that has grown upwards returns to its place, whatever happened to the text below', () => {
  const large = change(verse, size(2)(verse), canvas, [author]);
  const largest = change(large, size(7)(verse), canvas, [author]);
  expect(change(largest, size(2)(verse), canvas, [author]).position).toEqual(large.position);
  // The neighbour stays, is gone, has moved up or has no characters. The gap that is kept is never
  // larger than the one at the first size, so a text that is back at that size isn't pushed up.
  for (const others of [[author], [], [authorAt(1300)], [{ ...author, data: { text: '' } }]]) {
    const { x, y } = take(large, [{ fontSize: 80 }, { fontSize: 36 }], canvas, others).position!;
    expect([x, y]).toEqual([expect.closeTo(verse.position!.x), expect.closeTo(verse.position!.y)]);
  }
});

it('texts that are over each other stay so, and rotated ones grow as if they were alone', () => {
  const larger = change(verse, size(1.4)(verse));
  // In the first two cases the texts already cover each other before the change, so no new rise is
  // added. In the others one of the texts is rotated, and rotated texts neither move up nor count
  // as neighbours.
  for (const [text, ...others] of [
    [verse, authorAt(1260), author],
    [larger, authorAt(1305)],
    [{ ...verse, rotate: 20 }, author],
    [verse, { ...author, rotate: 20 }],
  ])
    expect(change(text, { fontSize: 60 }, canvas, others).position).toEqual(change(text, { fontSize: 60 }).position);
});

it('a text that was moved since then stays there and gets its old lines back', () => {
  const text = words('山重水复疑无路，柳暗花明又一村。', 28, 900, { fontSize: 36, width: 540, textAlign: 'left' });
  const large = change(text, { fontSize: 300 });
  // The new position no longer matches the calculated one, so the text starts from where it is
  // now. The chosen sizes still match and are kept, which brings back the width of 540 and with it
  // the lines.
  const back = change({ ...large, position: { x: 200, y: 100 } }, { fontSize: 36 });
  expect([back.position, linesOf(back)]).toEqual([{ x: 200, y: 100 }, linesOf(text)]);
});

it('a text that was tried larger returns to its place on a larger photo', () => {
  const text = texts[2];
  // The font size is now 1200 while the tried sizes still say 600. From this ratio of 2,
  // `restyled` scales the remembered places and sizes.
  const scaled = scaleComponent(change(text, { fontSize: 600 }), 2) as ArtTextRecord;
  const back = change(scaled, { fontSize: 2 * text.style.fontSize }, { width: 2160, height: 2880 });
  const { x, y } = text.position!;
  expect([back.position, linesOf(back)]).toEqual([
    { x: expect.closeTo(2 * x), y: expect.closeTo(2 * y) },
    linesOf(text),
  ]);
});

it('columns get longer with their spacing, up to the height of the photo', () => {
  const text = words('春江潮水连海平', 500, 100, { textAlign: 'vertical_right', width: 756 });
  // The column grows in proportion to the distance between its characters, so 1.3 keeps the same
  // breaks. With 4 it would be longer than the photo and has to be wrapped.
  const [wide, widest] = [1.3, 4].map((letterSpacing) => change(text, { letterSpacing }));
  expect(linesOf(wide)).toBe(linesOf(text));
  const { y, height } = lettersOf(widest);
  expect(y + height).toBeLessThanOrEqual(canvas.height);
});

it('lines keep their breaks at other font sizes until they reach the edge of the photo', () => {
  const text = words('山重水复疑无路，柳暗花明又一村。', 28, 100, { fontSize: 40, width: 380 });
  const lengths = [100, 10, 180].map((fontSize) =>
    linesOf(change(text, { fontSize }))
      .split('\n')
      .map((line) => line.length),
  );
  // The width of 380 grows with the font size: at 100 it is 950 and fits, so both lines keep their
  // eight characters. At 180 it would be 1710 and is cut to 1080, six font sizes, so the sixteen
  // characters need four lines.
  expect(lengths).toEqual([
    [8, 8],
    [8, 8],
    [5, 5, 4, 2],
  ]);
});
