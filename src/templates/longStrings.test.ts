/**
 * Earlier versions of these functions blocked the app for minutes when another user's data contained a very long
 * string.
 */
import { readNumber } from '@/editor/photo/document/readValues';
import { typedTitle } from '@/publish/choices';

import { parseCssStyle } from './markup/cssStyle';

const long = 300_000;

it.each<[string, () => unknown, unknown]>([
  ['a number', () => readNumber(`${'1'.repeat(long)}x`), undefined],
  ['the spaces in a number', () => readNumber(`1${' '.repeat(long)}x`), undefined],
  ['a length of a style', () => parseCssStyle(`width:${'1'.repeat(long)}x`), {}],
  ['a border', () => parseCssStyle(`border:solid ${'1'.repeat(long)}x`), {}],
  ['the line breaks in a title', () => typedTitle(`春${'\n'.repeat(long)}花`), '春 花'],
])('reads %s in linear time', (_what, read, expected) => {
  const start = performance.now();
  expect(read()).toEqual(expected);
  expect(performance.now() - start).toBeLessThan(10_000);
});
