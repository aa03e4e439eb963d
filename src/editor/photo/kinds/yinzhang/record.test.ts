/*
 * Tests which colour the characters of a seal get when it is created and when its stone changes.
 */
import { colorOnStone, createYinzhang } from './record';

// Only the start of a colour is compared, so white with an opacity (`#ffffff80`) is replaced too.
// `#ffd012` doesn't start with `#fff` and stays.
it.each([
  ['#ffffff', 8, '#c53127'],
  ['#ffffff80', 9, '#c53127'],
  ['#c53127', 2, '#ffffff'],
  ['#c53127', 7, '#c53127'],
  ['#ffd012', 8, '#ffd012'],
  ['#ffd012', 0, '#ffd012'],
])('adapts characters in %s to stone %i if they would be unreadable: %s', (color, stone, expected) => {
  expect(colorOnStone(color, stone)).toBe(expected);
});

it('makes the characters of a new seal red if the stone is only an outline', () => {
  expect([0, 7, 8, 9, 10].map((stone) => createYinzhang(stone).style.color)).toEqual([
    '#ffffff',
    '#c53127',
    '#c53127',
    '#c53127',
    '#ffffff',
  ]);
});
