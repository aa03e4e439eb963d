/*
 * Runs HTML snippets through the whole conversion, from markup to styled blocks, and compares the
 * result with expected text, line heights, colours and links. Tests about text go through
 * `linesOf`, which flattens nested boxes and drops pictures, so they don't depend on how deeply a
 * line is wrapped. Tests about buttons and pictures examine the blocks themselves, because there
 * the structure is the result.
 */
import { type Block, blocksOf, type Piece, wordsIn } from './blocks';

/** Returns the lines of text from top to bottom, each with its pieces. */
const linesOf = (blocks: Block[]): { pieces: Piece[]; style: { lineHeight?: number } }[] =>
  blocks.flatMap((block) => {
    if ('picture' in block) return [];
    return 'blocks' in block ? linesOf(block.blocks) : [block];
  });
/**
 * The bar shows where one piece ends, and thus which piece keeps a collapsed space: `一 <i> 二</i> `
 * gives `一 |二`.
 */
const read = (html: string) => linesOf(blocksOf(html)).map(({ pieces }) => pieces.map(({ text }) => text).join('|'));

// An indent of 2em is 32 / 16 = 2 wide spaces, put only before the paragraph's first line; a
// negative one counts as 0. A `<br>` adds an empty line only if no text precedes it in its line,
// so the one after 二 adds none.
it.each([
  [
    '只有段落换行',
    '<div><p>原价 <s>98</s> 元，<o:p>仅需</o:p> <b>38</b> 元</p></div>',
    ['原价 |98| 元，|仅需| |38| 元'],
  ],
  ['源码的空白', '<div>\n  <p>\n 一 <i> 二</i> </p>\n</div>', ['一 |二']],
  ['留下的空白', '<div>&nbsp;&nbsp;一<br><br>二<br></div>', ['\u00a0\u00a0一', '\u00a0', '二']],
  [
    '首行缩进',
    '<div style="text-indent:2em"><p>一<br>二</p><p style="text-indent:-18pt">三</p></div>',
    ['　　一', '二', '三'],
  ],
  ['列表', '<ol><li>一<ul><li>甲</li></ul></li><li>二</li></ol>', ['1.', '一', '•', '甲', '2.', '二']],
  ['表格', '<table><tr><td rowspan="2">一</td><td>二</td></tr><tr><td>三</td></tr></table>', ['一', '二', '三']],
  ['没有行的表格', '<table><td>一</td><td>二</td><tbody><th>三</th></tbody></table>', ['一', '二', '三']],
  [
    '表格里单元格以外的字',
    '<table>\n <caption>题</caption> 一 <tr>二<td>三</td></tr><p>四</p></table>',
    ['题', '一 |二', '四', '三'],
  ],
  ['没关的标签', '<div><p>一<p>二<b>三', ['一', '二|三']],
  [
    '不是字的',
    '<div><style>p{}</style><script>alert(1)</script><video>旧</video><b style="display:none">无</b>字</div>',
    ['字'],
  ],
  ['纯文本', '一 < 二\n\nAT&T', ['一 < 二', '\u00a0', 'AT&T']],
  ['没有 div 的段落', '<p>一</p>\n<p>二</p>', ['一', '二']],
])('%s', (_, html, lines) => {
  expect(read(html)).toEqual(lines);
});

it('applies the style of an inline element only to its own text', () => {
  const [{ pieces }] = linesOf(blocksOf('<div><b style="color:#ff4d4f">注意：</b>每人<u><s>三</s></u>件</div>'));
  expect(pieces.map(({ style }) => style)).toEqual([
    { fontSize: 16, color: 'rgb(255, 77, 79)', fontWeight: 'bold' },
    { fontSize: 16, color: 'rgb(255, 255, 255)' },
    { fontSize: 16, color: 'rgb(255, 255, 255)', textDecorationLine: 'underline line-through' },
    { fontSize: 16, color: 'rgb(255, 255, 255)' },
  ]);
});

// With the default size of 16, 21pt is 21 × 4/3 = 28 points. The lower limit is 1.25 times the
// font size, so 4px becomes 20.
it.each([
  ['line-height:1.5', 24],
  ['line-height:150%', 24],
  ['LINE-HEIGHT: 1.5em !important', 24],
  ['line-height:28px', 28],
  ['line-height:21pt', 28],
  // A large line height without a unit is a length, not a multiple of the font size.
  ['line-height:28', 28],
  ['font-size:32px;line-height:1.5', 48],
  // Lines never overlap.
  ['line-height:4px', 20],
])('converts %s to a line height of %d points', (style, height) => {
  const [line] = linesOf(blocksOf(`<div><p style="${style}">一</p></div>`));
  // Heights are divided by the font size and multiplied again, so rounding errors are possible.
  expect(line.style.lineHeight).toBeCloseTo(height);
});

it('increases the line height for a large word among small ones', () => {
  const [line] = linesOf(blocksOf('<div>一些小字<span style="font-size:40px">大</span></div>'));
  // The four small characters ask for 16 × 1.625 = 26 points, but the large one needs at least 40
  // × 1.25 = 50.
  expect(line.style.lineHeight).toBe(50);
});

// Inverting #333 gives 255 - 51 = 204 per channel. File names in `url()` don't count as colours,
// and a gradient counts as its first colour. White is ignored only without padding or borders, so
// `padding:9px` keeps it as a real background.
it.each([
  // These colours were chosen for a white page. They are inverted for the app's dark background.
  ['<p style="color:#333">', 'rgb(204, 204, 204)'],
  ['<p style="color:navy">', 'rgb(127, 127, 255)'],
  ['<font color=RED>', 'rgb(255, 0, 0)'],
  ['<p style="color:windowtext">', 'rgb(255, 255, 255)'],
  // These texts have a background colour of their own, so their text colour must contrast with that.
  ['<p style="background:#eee">', 'rgb(0, 0, 0)'],
  ['<p style="background:#FED714;color:#000">', 'rgb(0, 0, 0)'],
  ['<p style="background:#f60;color:#fff">', 'rgb(255, 255, 255)'],
  ['<p style="background:#000;color:#000">', 'rgb(255, 255, 255)'],
  ['<p style="background:url(/red.png) #eee">', 'rgb(0, 0, 0)'],
  ['<p style="background:linear-gradient(90deg, #eee, rgb(0, 0, 0));color:#fff">', 'rgb(0, 0, 0)'],
  ['<div style="background:#fff;padding:9px"><p style="color:#fff">', 'rgb(0, 0, 0)'],
  // This text was copied together with the white background of its page.
  ['<p style="margin:0 0 9px;background-color: rgb(255, 255, 255);color:#000">', 'rgb(255, 255, 255)'],
])('converts the text colour of %s to %s', (tags, color) => {
  const [{ pieces }] = linesOf(blocksOf(`<div>${tags}一</div>`));
  expect(pieces[0].style.color).toBe(color);
});

it('renders the box of a button only if it is alone in its line, and never adds a line break', () => {
  const button = '<a href="https://a.test/" style="padding:8px 20px;background:#fc0;border-radius:20px">参加</a>';
  const alone = blocksOf(`<div style="text-align:center"> ${button} <br>${button}吧</div>`);
  // The array must match in length, so an extra line would fail. The spaces around the first
  // button vanish and leave it alone, whereas 吧 shares the second one's line, which therefore
  // keeps only the background colour.
  expect(alone).toMatchObject([
    { style: { alignSelf: 'center', backgroundColor: '#fc0', paddingLeft: 20, borderRadius: 20 } },
    { pieces: [{ text: '参加', style: { backgroundColor: '#fc0' } }, { text: '吧' }] },
  ]);
});

it('returns the attributes of links without surrounding spaces', () => {
  const html =
    '<div><a href=" works-detail " rel="7">这一件</a><a name="top">不是</a><img src="/a.jpg" onerror="x"></div>';
  const [line, picture] = blocksOf(html);
  // An `<a>` without `href` isn't a link.
  expect(line).toMatchObject({ pieces: [{ link: { href: 'works-detail', rel: '7' } }, { link: undefined }] });
  expect(picture).toMatchObject({ picture: { src: '/a.jpg' }, link: undefined });
});

it('returns the plain text for a row of the list', () => {
  // Blocks are joined with a space, so words from separate lines don't run together.
  expect(wordsIn(blocksOf('<div><style>p{}</style><p>一</p><p>二<br>三</p></div>'))).toBe('一 二 三');
});
