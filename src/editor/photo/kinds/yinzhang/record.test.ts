import { colorOnStone, createYinzhang } from './record';

it.each([
  ['#ffffff', 8, '#c53127'],
  ['#ffffff80', 9, '#c53127'],
  ['#c53127', 2, '#ffffff'],
  ['#c53127', 7, '#c53127'],
  ['#ffd012', 8, '#ffd012'],
  ['#ffd012', 0, '#ffd012'],
])('gives characters of %s another colour on stone %i when they would be lost: %s', (color, stone, expected) => {
  expect(colorOnStone(color, stone)).toBe(expected);
});

it('cuts a new seal in relief where the stone is a line', () => {
  expect([0, 7, 8, 9, 10].map((stone) => createYinzhang(stone).style.color)).toEqual([
    '#ffffff',
    '#c53127',
    '#c53127',
    '#c53127',
    '#ffffff',
  ]);
});
