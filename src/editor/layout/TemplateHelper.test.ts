import { Screen } from '@/theme/Screen';

import { TemplateHelper } from './TemplateHelper';

// A phone 390 points wide: the picture may be 360 wide and 600 high.
beforeEach(() => {
  Screen.pixelRatio = 3;
  Screen.dimensions = { width: 390, height: 844 };
  Screen.height = 600 + 110 + Screen.navBarHeight;
});
afterEach(() => jest.useRealTimers());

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
