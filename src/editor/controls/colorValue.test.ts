import { opacityDigits, opacityOf, plainColor, typedColor } from './colorValue';

it.each([
  [100, 'ff'],
  [99, 'fd'],
  [50, '80'],
  [33, '55'],
  [10, '1a'],
  [1, '03'],
  [0, '00'],
])('an opacity of %d % is written as %s', (percent, digits) => {
  expect(opacityDigits(percent)).toBe(digits);
});

it.each([
  ['#33669980', 50],
  ['#336699ff', 100],
  ['#336699', undefined],
  ['#3698', 53, '#336699'],
  ['transparent', undefined, ''],
  ['', undefined, ''],
])('%s contains the opacity %s', (color, opacity, plain = '#336699') => {
  expect(opacityOf(color)).toBe(opacity);
  expect(plainColor(color)).toBe(plain);
});

it.each([
  ['12AB3c', '#12AB3c'],
  ['#12AB3c', '#12AB3c'],
  ['#12ab3G', null],
  ['##123456', null],
  ['1234567', null],
  ['', null],
])('the input "%s" results in the colour %s', (text, color) => {
  expect(typedColor(text)).toBe(color);
});
