/*
 * Checks how typed amounts are accepted, read and charged, and how mobile numbers are masked.
 */
import { feeOf, hideMobile, isAmountText, withdrawalCents } from './amounts';

// The field is checked during typing, so unfinished text such as `12.` has to pass.
test.each([
  ['', true],
  ['0', true],
  ['12.', true],
  ['.', true],
  ['.5', true],
  ['9999999.99', true],
  ['00', false],
  ['08', false],
  ['12345678', false],
  ['1.234', false],
  ['1.2.3', false],
  ['-1', false],
  ['1 ', false],
  ['1,2', false],
])('an amount field accepts %p: %p', (text, isTaken) => expect(isAmountText(text)).toBe(isTaken));

// Halves round up: 20.125 yuan becomes 2013 cents, and 30% of that, 603.9, becomes 604. Reading
// stops at the first unsuitable character, so `1e3` counts as 1 yuan.
test.each([
  ['¥ 10', 1000, 300],
  ['¥ 10.05', 1005, 302],
  ['¥ 33.33', 3333, 1000],
  ['¥ 20.125', 2013, 604],
  ['¥ 12.5x', 1250, 375],
  ['¥ 1e3', 100, 30],
])('%s is a withdrawal of %d cents with a fee of %d', (text, amount, fee) => {
  const cents = withdrawalCents(text)!;
  expect([cents, feeOf(cents)]).toEqual([amount, fee]);
});

test.each(['¥ ', '¥ .', '', 'Infinity', '-5'])('%p contains no amount', (text) =>
  expect(withdrawalCents(text)).toBeUndefined(),
);

test('hides the middle digits of mobile numbers', () => {
  expect([hideMobile('13812345678'), hideMobile('138****5678'), hideMobile()]).toEqual([
    '138****5678',
    '138****5678',
    '',
  ]);
});
