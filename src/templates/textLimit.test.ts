/*
 * Feeds strings to fresh limits and checks which ones a template may keep, up to the 30,000
 * characters that texts and markup have each.
 */
import { textLimit } from './textLimit';

const line = '春眠不觉晓，处处闻啼鸟。';
const photo = `https://example.com/uploads/${'a'.repeat(50)}.jpg`;
const indented = `<div style="width:375">\n${' '.repeat(40)}<span>{words}</span>\n${' '.repeat(40)}</div>`;

// Short strings cost nothing: a line has 12 characters, below the 20 that are free in `text`. The
// photo address has 82, which count in `default`, but 300 of them make only 24,600. The indented
// markup counts just the 7 characters of `{words}`. Of the texts with 200 characters, 150 fit.
it.each<[string, boolean, string, string, number]>([
  ['300 lines of calligraphy', true, 'text', line, 300],
  ['a classic of 5,000 characters, before and after the last edit', true, 'text', '道'.repeat(5000), 2],
  ['the addresses of 1,000 pictures', true, 'uri', `https://example.com/${'a'.repeat(100)}`, 1000],
  ['a collage of 300 photos', true, 'default', photo, 300],
  ['the markup of 300 elements', true, 'html', indented, 300],
  ['1,000 texts with 200 characters each', false, 'text', '花'.repeat(200), 1000],
  ['1,000 such texts in the data of markup components', false, 'default', '花'.repeat(200), 1000],
  ['long text in markup', false, 'html', `<vertical>${'花 '.repeat(50_000)}</vertical>`, 1],
  ['long text in markup that looks like a tag', false, 'html', `<vertical>< ${'花'.repeat(50_000)}></vertical>`, 1],
])('%s: %s', (_what, isKept, field, text, count) => {
  const isDrawable = textLimit();
  expect(Array.from({ length: count }, () => isDrawable(field, text)).every(Boolean)).toBe(isKept);
});

it('keeps the markup of a template whose texts are too long', () => {
  const isDrawable = textLimit();
  // This text takes 28,800 characters and leaves 1,200, too few for the 2,400 that follow, while
  // the markup draws on its own room.
  const template = { text: line.repeat(2400), html: indented };
  expect(Object.entries(template).map(([field, text]) => isDrawable(field, text))).toEqual([true, true]);
  expect([isDrawable('text', line.repeat(200)), isDrawable('html', indented)]).toEqual([false, true]);
});
