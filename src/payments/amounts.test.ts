import { feeOf, hideMobile, isAmountText, twoDecimals, withdrawalCents } from './amounts';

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
])('a field for amounts takes %p: %p', (text, isTaken) => expect(isAmountText(text)).toBe(isTaken));

test.each([
  ['¥ 10', '10.00', '3.00', '7.00'],
  ['¥ 10.05', '10.05', '3.02', '7.03'],
  ['¥ 33.33', '33.33', '10.00', '23.33'],
  ['¥ 20.125', '20.13', '6.04', '14.09'],
  ['¥ 12.5x', '12.50', '3.75', '8.75'],
  ['¥ 1e3', '1.00', '0.30', '0.70'],
])('%s is a withdrawal of %s, of which %s stay and %s arrive', (text, amount, fee, total) => {
  const cents = withdrawalCents(text)!;
  expect([cents, feeOf(cents), cents - feeOf(cents)].map(twoDecimals)).toEqual([amount, fee, total]);
});

test.each(['¥ ', '¥ .', '', 'Infinity', '-5'])('%p has no amount', (text) =>
  expect(withdrawalCents(text)).toBeUndefined(),
);

test('a plain number is never shown whole', () => {
  expect([hideMobile('13812345678'), hideMobile('138****5678'), hideMobile()]).toEqual([
    '138****5678',
    '138****5678',
    '',
  ]);
});
