/**
 * Decorated text styles that users can add and edit. Widths and offsets are percentages of the font size, as in the
 * app.
 */
import { text } from '../ink.mjs';

/**
 * The keys are the font names used by the styles, and the values are the font families passed to
 * text. A style needs one of these keys, because any other key would look up undefined.
 */
const families = { Zhushi: 'Ma Shan Zheng', Shouji: 'Zhi Mang Xing', default: 'Noto Sans CJK SC' };

/**
 * The stroke takes the fill colour and width 0 unless told otherwise, so a style without stroke
 * settings shows no outline. The extra settings are spread last so that they override these
 * defaults.
 */
const look = (text, text2, font, color, more = {}) => ({ text, text2, font, color, strokeColor: color, strokeWidth: 0, ...more });

/**
 * The numbers stay in percentages here and are converted when letteringPicture draws them. Only
 * skewX is in degrees: -10 leans the tops of the characters to the right.
 */
export const letterings = [
  look('花样年华', 'IN THE MOOD FOR LOVE', 'Zhushi', '#ffffff', { strokeColor: '#259f8f', strokeWidth: 10, overlayColor: '#259f8f', overlayOffsetY: 12 }),
  look('一路生花', 'BLOOM ALL THE WAY', 'Zhushi', '#fff4d6', { strokeColor: '#c0392b', strokeWidth: 14 }),
  look('山河远阔', 'MOUNTAINS AND RIVERS', 'Shouji', '#ffffff', { strokeColor: '#1f4f5c', strokeWidth: 12, overlayColor: '#7bcfa6', overlayOffsetX: 6, overlayOffsetY: 6 }),
  look('春日来信', 'A LETTER FROM SPRING', 'Shouji', '#d8ef9a', { strokeColor: '#2f5d3a', strokeWidth: 12 }),
  look('今日份快乐', 'TODAY I AM HAPPY', 'default', '#ffd012', { strokeColor: '#161823', strokeWidth: 16, skewX: -10 }),
  look('吃货日记', 'EAT MORE, WORRY LESS', 'default', '#ffffff', { strokeColor: '#f26b3a', strokeWidth: 18, overlayColor: '#8f2f12', overlayOffsetY: 12 }),
  look('月色真美', 'THE MOON IS BEAUTIFUL', 'Shouji', '#f4ecd0', { strokeColor: '#27406b', strokeWidth: 10, overlayColor: '#27406b', overlayOffsetX: 5, overlayOffsetY: 9 }),
  look('慢慢走', 'TAKE YOUR TIME', 'Zhushi', '#ffffff', { shadowColor: '#000000ff', shadowRadius: 12 }),
  look('好运连连', 'GOOD LUCK', 'Zhushi', '#ffd978', { strokeColor: '#9d2933', strokeWidth: 16, overlayColor: '#5c121a', overlayOffsetY: 10 }),
  look('去海边', 'BY THE SEA', 'Shouji', '#ffffff', { strokeColor: '#1685a9', strokeWidth: 12, overlayColor: '#9be3f0', overlayOffsetX: 7, overlayOffsetY: 7 }),
  look('猫的一天', 'A DAY OF THE CAT', 'default', '#fffaf0', { strokeColor: '#7a5230', strokeWidth: 16 }),
  look('周末出逃', 'WEEKEND ESCAPE', 'default', '#161823', { strokeColor: '#ffd012', strokeWidth: 18, skewX: -10 }),
  look('人间烟火', 'EVERYDAY WARMTH', 'Zhushi', '#ff9a5c', { strokeColor: '#fff6e8', strokeWidth: 12, overlayColor: '#b2451c', overlayOffsetY: 10 }),
  look('雪落无声', 'SILENT SNOW', 'Shouji', '#ffffff', { strokeColor: '#6c8fb3', strokeWidth: 9 }),
  look('生日快乐', 'HAPPY BIRTHDAY', 'Shouji', '#ffffff', { strokeColor: '#e4588f', strokeWidth: 14, overlayColor: '#ffc1d9', overlayOffsetX: 6, overlayOffsetY: 6 }),
  look('毕业啦', 'GRADUATION', 'default', '#ffffff', { strokeColor: '#375bf5', strokeWidth: 16, overlayColor: '#14266b', overlayOffsetY: 12 }),
  look('远方的风', 'WIND FROM AFAR', 'Shouji', '#e0f4ea', { strokeColor: '#426666', strokeWidth: 10 }),
  look('茶与书', 'TEA AND BOOKS', 'Zhushi', '#f2ecde', { strokeColor: '#4c3a1d', strokeWidth: 10, overlayColor: '#789262', overlayOffsetX: 5, overlayOffsetY: 5 }),
  look('秋意浓', 'DEEP IN AUTUMN', 'Zhushi', '#ffcf7a', { strokeColor: '#7c2f14', strokeWidth: 11 }),
  look('加油鸭', 'YOU CAN DO IT', 'default', '#ffe14d', { strokeColor: '#e8632b', strokeWidth: 18, overlayColor: '#7a2a0c', overlayOffsetY: 12 }),
  look('新年快乐', 'HAPPY NEW YEAR', 'Zhushi', '#ffe9b0', { strokeColor: '#c83c23', strokeWidth: 16, overlayColor: '#6e1408', overlayOffsetX: 4, overlayOffsetY: 10 }),
  look('心动瞬间', 'HEARTBEAT', 'Shouji', '#ff6f91', { strokeColor: '#ffffff', strokeWidth: 16 }),
  look('夜未央', 'THE NIGHT IS YOUNG', 'Shouji', '#c9b8ff', { strokeColor: '#2d1f5e', strokeWidth: 12, overlayColor: '#6b4fd0', overlayOffsetX: 5, overlayOffsetY: 5 }),
  look('简单生活', 'SIMPLE LIFE', 'default', '#ffffff', { overlayColor: '#00000090', overlayOffsetX: 5, overlayOffsetY: 5 }),
];

/**
 * Font size of the main text in drawing units. Strokes and offsets are derived from it and follow
 * a change, but the line positions and the 240 by 90 area are fixed.
 */
const size = 40;

/** Draws a text in the same style as the app. */
export function letteringPicture({ text: words, text2, font, color, strokeColor, strokeWidth, overlayColor, overlayOffsetX = 0, overlayOffsetY = 0, shadowRadius, skewX = 0 }) {
  // Both lines are centred on x = 120, half the picture's width. The scale shrinks the font,
  // stroke and offsets together, so the second line at 0.35 keeps the proportions of the first.
  const line = (content, y, scale) => {
    // Turns a percentage of the font size into drawing units: a stroke width of 10 gives 4 for the
    // main text and 1.4 for the second line.
    const part = (hundredths) => (hundredths / 100) * size * scale;
    // These attributes sit on the group around the text. A stroke is centred on the contour, so
    // half its width lies outside the glyph, and round joins avoid spikes at sharp corners.
    const outline = (colour) => `stroke="${colour}" stroke-width="${part(strokeWidth)}" stroke-linejoin="round"`;
    const drawn = (x, colour, edge, dy = 0) => `<g ${outline(edge)}>${text(content, x, y + dy, size * scale, { colour, font: families[font], anchor: 'middle', weight: font === 'default' ? 700 : 400 })}</g>`;
    // The overlay copy uses one colour for fill and stroke, so it repeats the whole outlined
    // silhouette. An overlayOffsetY of 12 moves the main text's copy down by 4.8 units.
    const copy = overlayColor ? drawn(120 + part(overlayOffsetX), overlayColor, overlayColor, part(overlayOffsetY)) : '';
    // Repeats the text without a stroke. The stroke's inner half covers part of the fill, and this
    // layer on top restores the full glyph.
    const plain = text(content, 120, y, size * scale, { colour: color, font: families[font], anchor: 'middle', weight: font === 'default' ? 700 : 400 });
    // Later elements paint over earlier ones, so the order has to be overlay copy, outlined text,
    // plain text.
    return copy + drawn(120, color, strokeColor) + plain;
  };
  // The radius only switches the shadow on, as the blur has its own fixed value. The filter area
  // reaches 20% beyond the drawing on each side to leave room for the blurred edge.
  const shade = shadowRadius ? '<filter id="shade" x="-20%" y="-20%" width="140%" height="140%"><feDropShadow dx="0" dy="1" stdDeviation="2.4" flood-opacity="0.8"/></filter>' : '';
  return {
    width: 240,
    height: 90,
    colours: 64,
    longest: 320,
    drawing: `${shade}<g transform="skewX(${skewX})" ${shadowRadius ? 'filter="url(#shade)"' : ''}>${line(words, 42, 1)}${line(text2, 62, 0.35)}</g>`,
  };
}
