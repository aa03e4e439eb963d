import { Screen } from '@/theme/Screen';

import { DefaultTemplate } from '../document/DefaultTemplate';
import { TemplateHelper } from './TemplateHelper';
import type { TemplateDocument } from '../document/types';

// A phone 390 points wide: the picture may be 360 wide and 600 high.
beforeEach(() => {
  Screen.pixelRatio = 3;
  Screen.dimensions = { width: 390, height: 844 };
  Screen.height = 600 + 110 + Screen.navBarHeight;
});
afterEach(() => jest.useRealTimers());

const photo = { uri: 'photo.jpg', width: 3000, height: 4000 };
const parse = (sentence?: object, template = DefaultTemplate) =>
  TemplateHelper.parse({ template, image: photo, sentence });

it.each([
  [1080, 1440, 1],
  [3000, 4000, 0.36],
  [540, 3600, 0.5],
])('a document of %d × %d is drawn at %d', (width, height, scale) => {
  expect(TemplateHelper.getTemplateScale(width, height)).toBeCloseTo(scale);
});

it('gives stored lengths in points and leaves the stored style alone', () => {
  const stored = { width: 300, fontSize: 0, height: '50%', opacity: 0.5, position: { x: 30, y: 60, bottom: 0 } };
  const kept = structuredClone(stored);
  expect(TemplateHelper.parseStyle(stored)).toEqual({
    width: 100, fontSize: 0, height: '50%', opacity: 0.5, position: { x: 10, y: 20, bottom: 0 },
  });
  expect(stored).toEqual(kept);
  expect(TemplateHelper.parseStyle(null)).toEqual({});
});

it('makes a document of a bare photo', () => {
  const { width, height, originWidth, components } = parse();
  expect([width, height, originWidth]).toEqual([3000, 4000, 3000]);
  const size = { width: 3000, height: 4000 };
  expect(components).toMatchObject([{ id: 'image', data: { uri: 'photo.jpg' }, style: size, viewbox: size }]);
});

it('fills the photo into its own place alone', () => {
  const framed = structuredClone(DefaultTemplate) as TemplateDocument;
  framed.components[0].data.uri = 'https://pictures.test/frame.png';
  expect(parse(undefined, framed).components[0].data.uri).toBe('https://pictures.test/frame.png');
});

describe('a sentence on the photo', () => {
  // At this scale a point on the screen is 8⅓ pixels of the document.
  const point = 3 / 0.36;
  const lower = (component: TemplateDocument['components'][number], lines: number) =>
    (4000 - component.position!.y - lines * 1.4 * component.style.fontSize) / point;

  it('ends 15 points above the lower edge', () => {
    const [, content, ...more] = parse({ content: '床前明月光' }).components;
    expect(more).toEqual([]);
    expect(content).toMatchObject({ data: { text: '床前明月光' }, style: { width: 1500, textAlign: 'left' } });
    expect([content.style.fontSize / point, content.position!.x / point, lower(content, 1)]).toEqual([
      expect.closeTo(12), expect.closeTo(10), expect.closeTo(15),
    ]);
  });

  it.each([
    [{ author: ' 李白 ', source: '静夜思' }, '--李白《静夜思》'],
    [{ source: '静夜思' }, '--《静夜思》'],
    [{ author: '李白' }, '--李白'],
  ])('stands above the line with %j', (origin, line) => {
    const [, byline, content] = parse({ content: '床前明月光', ...origin }).components;
    expect(byline.data.text).toBe(line);
    expect(lower(byline, 1)).toBeCloseTo(15);
    expect(lower(content, 1)).toBeCloseTo(15 + 14 + 15);
  });

  it('is smaller where the photo is too low for all of its lines', () => {
    const sentence = { content: '月落乌啼霜满天，\n江枫渔火对愁眠。\n姑苏城外寒山寺，\n夜半钟声到客船。', author: '张继' };
    const low = { uri: 'wide.jpg', width: 4000, height: 900 };
    const [, byline, content] = TemplateHelper.parse({ template: DefaultTemplate, image: low, sentence }).components;
    expect(content.position!.y).toBeGreaterThan(0);
    expect(content.position!.y + 4 * 1.4 * content.style.fontSize).toBeLessThan(byline.position!.y);
  });
});

it.each([
  ['今天{moment(M月D日 周几)}周几', '今天3月1日 周日周几'],
  ['{moment(YYYY.MM.DD HH:mm)}，{moment(星期几)}', '2026.03.01 08:05，星期日'],
  ['没有日期', '没有日期'],
  [undefined, ''],
])('writes the date into %j', (text, written) => {
  jest.useFakeTimers({ now: new Date(2026, 2, 1, 8, 5) });
  expect(TemplateHelper.formatText(text)).toBe(written);
});

it('turns the first brackets and dashes for upright lines', () => {
  expect(TemplateHelper.formatVerticalText('《诗》《词》——a-b')).toBe('︽诗︾《词》|a|b');
});
