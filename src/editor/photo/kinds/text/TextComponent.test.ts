import { textStyle } from './TextComponent';

it.each([
  ['a line height in font sizes', { fontSize: 20, lineHeight: 1.5 }, { fontSize: 20, lineHeight: 30 }],
  [
    'a shadow without a colour and an offset, as phones draw it',
    { textShadowRadius: 4 },
    { textShadowColor: '#00000055', textShadowRadius: 4, textShadowOffset: { width: 3, height: 3 } },
  ],
  [
    'a shadow to the left',
    { textShadowColor: '#ff0000', textShadowRadius: 4, textShadowOffsetX: -5, textShadowOffsetY: 0 },
    { textShadowColor: '#ff0000', textShadowRadius: 4, textShadowOffset: { width: -5, height: 3 } },
  ],
  [
    'no shadow without a radius',
    { textShadowRadius: 0, textShadowOffsetX: -5, fontWeight: 'bold' },
    { textShadowRadius: 0, fontWeight: 'bold' },
  ],
])('converts %s', (_, style, drawn) => {
  expect(textStyle(style)).toEqual(drawn);
});
