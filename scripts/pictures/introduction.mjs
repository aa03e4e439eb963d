/**
 * The pictures that new users see first: the three pages of the introduction, and the landscape of the sign-in screen.
 */
import { birds, boat, brush, cinnabar, ink, mountains, paper, pine, seal, sheet, stroke, text, vertical, wash } from './ink.mjs';

/**
 * The wordmark and the titles have no background of their own, so in this near-white they are
 * readable only on something dark.
 */
const light = '#fffdf7';

/**
 * Each letter is centred on its own step of 17.9, whatever its natural width. The seventh stands
 * at 6 + 6 × 17.9 = 113.4, just inside the picture's width of 121, so a longer word needs a wider
 * picture.
 */
const wordmark = [...'QUILLET']
  .map((letter, index) => text(letter, 6 + index * 17.9, 10.2, 13.6, { colour: light, anchor: 'middle', weight: 700 }))
  .join('');

/** The title, positioned below the wordmark on all phones. The picture has the width of the largest phone. */
const title = (words, line) =>
  text(words, 28, 36, 40, { colour: light, font: brush, spacing: 3 }) +
  text(line, 31, 58, 13, { colour: light, opacity: 0.72, spacing: 2.2 });

/** The small text at the bottom of a work: place and date. */
const note = (words, x, y, colour = ink) => text(words, x, y, 8, { colour, opacity: 0.6, spacing: 1 });

/**
 * Drawn from far to near, with strength rising from 0.22 to 0.8. The washes in the colour of the
 * paper act as mist and must follow the ranges whose feet they veil. There is no background here:
 * the ground of the surrounding sheet shows through.
 */
const mountainsAndClouds = (x, y, w, h) => `
  ${wash(x + w * 0.3, y + h * 0.2, w * 0.7, h * 0.24, '#d9c7a3', 0.35)}
  ${mountains({ seed: 41, peaks: 3, x, y: y + h * 0.28, width: w, height: h * 0.2, strength: 0.22, colour: '#5b6b73' })}
  ${mountains({ seed: 7, x, y: y + h * 0.4, width: w, height: h * 0.24, strength: 0.42, colour: '#43525b' })}
  ${wash(x + w * 0.72, y + h * 0.64, w * 0.62, h * 0.06, paper, 0.95)}
  ${wash(x + w * 0.2, y + h * 0.6, w * 0.5, h * 0.045, paper, 0.9)}
  ${mountains({ seed: 23, x, y: y + h * 0.6, width: w, height: h * 0.2, strength: 0.8, colour: '#2c343a' })}
  ${wash(x + w * 0.34, y + h * 0.84, w * 0.7, h * 0.07, paper, 0.95)}`;

/**
 * The rectangle hides the sheet's paper. The glow takes both radii from the width, which keeps it
 * round. The seven strokes come last, to lie on top of the fading foot of the near range. Each is
 * lower, wider and fainter than the one before: opacity falls from 0.5 to 0.2, while the right end
 * moves from 0.62 to 0.89 of the width.
 */
const night = (x, y, w, h) => `
  <rect x="${x}" y="${y}" width="${w}" height="${h}" fill="#2b3a44"/>
  ${wash(x + w * 0.32, y + h * 0.24, w * 0.62, w * 0.62, '#c9d3cf', 0.3)}
  <circle cx="${x + w * 0.32}" cy="${y + h * 0.24}" r="${w * 0.135}" fill="#f2ecd9"/>
  ${mountains({ seed: 12, x, y: y + h * 0.5, width: w, height: h * 0.2, strength: 0.55, colour: '#16212a' })}
  ${mountains({ seed: 31, x, y: y + h * 0.66, width: w, height: h * 0.2, strength: 0.95, colour: '#111a21' })}
  ${Array.from({ length: 7 }, (_, line) => stroke([x + w * (0.3 - line * 0.02), y + h * (0.8 + line * 0.022)], [x + w * 0.5, y + h * (0.79 + line * 0.024)], [x + w * (0.62 + line * 0.045), y + h * (0.802 + line * 0.022)], 0.9, '#dfe4dc', 0.5 - line * 0.05)).join('')}`;

/**
 * The wash at 0.6 of the height covers the feet of both ranges, so the boats are drawn after it.
 * The second boat is smaller and higher up, which makes it look farther away.
 */
const river = (x, y, w, h) => `
  ${wash(x + w * 0.7, y + h * 0.2, w * 0.16, w * 0.16, '#c86a45', 0.55)}
  <circle cx="${x + w * 0.7}" cy="${y + h * 0.2}" r="${w * 0.062}" fill="#c4583c" fill-opacity="0.9"/>
  ${mountains({ seed: 88, x, y: y + h * 0.34, width: w, height: h * 0.14, strength: 0.32, colour: '#5e7166' })}
  ${mountains({ seed: 19, x, y: y + h * 0.42, width: w, height: h * 0.13, strength: 0.5, colour: '#42544a' })}
  ${wash(x + w * 0.5, y + h * 0.6, w * 0.8, h * 0.06, paper, 1)}
  ${boat(x + w * 0.3, y + h * 0.74, w * 0.07)}
  ${boat(x + w * 0.62, y + h * 0.685, w * 0.045)}
  ${birds([[x + w * 0.3, y + h * 0.24], [x + w * 0.38, y + h * 0.21], [x + w * 0.45, y + h * 0.235]], w * 0.026)}`;

/**
 * Content uses the coordinates of the whole picture, not of the sheet, so the four numbers of the
 * sheet are repeated for the landscape and must change together. The second column of the poem
 * lands at 282 - 27 × 1.42 = 243.7. The seal is 18 wide from 203, so its centre is 212, right
 * below the poet's name.
 */
const first = sheet(
  { x: 54, y: 14, width: 268, height: 452 },
  mountainsAndClouds(54, 14, 268, 452) +
    birds([[112, 118], [126, 108], [139, 116]], 6) +
    vertical(['行到水穷处', '坐看云起时'], 282, 38, 27, { font: brush, gap: 1.42 }) +
    vertical(['王维'], 212, 150, 11, { opacity: 0.75 }) +
    seal('一图一句', 203, 184, 18) +
    note('辋川 · 晴', 74, 448),
);

/** A slip of paper with one of the components that can be added to a picture. */
const slip = (x, y, width, height, turn, content) => sheet({ x, y, width, height, turn }, content);

/**
 * The branch starts at x 316, beyond the sheet's right edge at 306, and the clipping makes it seem
 * to grow in from outside. The slips are separate sheets drawn afterwards, so they can overlap
 * that edge: the first reaches 346. Moving a slip means moving its content too, such as the date
 * centred on 262 + 42 = 304.
 */
const second =
  sheet(
    { x: 38, y: 14, width: 268, height: 452 },
    night(38, 14, 268, 452) +
      pine(5, [316, 66], [240, 70], [176, 128], 40, '#0d151b') +
      vertical(['明月松间照', '清泉石上流'], 118, 206, 24, { font: brush, colour: light, gap: 1.42 }) +
      vertical(['王维'], 56, 300, 10, { colour: light, opacity: 0.75 }) +
      text('霜降', 60, 440, 17, { colour: light, font: brush }) +
      note('九月十五 · 山中', 100, 439, light),
  ) +
  slip(262, 196, 84, 104, 4,
    text('十月', 304, 219, 11, { anchor: 'middle', spacing: 2, opacity: 0.7 }) +
    text('23', 304, 257, 36, { anchor: 'middle', weight: 700 }) +
    stroke([280, 267], [304, 266], [328, 267], 0.7, ink, 0.5) +
    text('宜 登高 远眺', 304, 284, 8.5, { anchor: 'middle', spacing: 0.5, colour: cinnabar })) +
  slip(248, 326, 74, 74, -5, seal('山高水长', 261, 339, 48)) +
  slip(284, 408, 60, 40, 3, text('子瞻', 314, 436, 22, { font: brush, anchor: 'middle' }));

/** A plum branch with open blossoms that enters from the left. */
const plum = (x, y, w, h) => `
  ${stroke([x - 4, y + h * 0.3], [x + w * 0.3, y + h * 0.08], [x + w * 0.92, y + h * 0.13], 4)}
  ${stroke([x + w * 0.3, y + h * 0.17], [x + w * 0.4, y + h * 0.05], [x + w * 0.62, y + h * 0.03], 1.8)}
  ${stroke([x + w * 0.12, y + h * 0.24], [x + w * 0.14, y + h * 0.14], [x + w * 0.22, y + h * 0.05], 1.6)}
  ${[[0.22, 0.05], [0.15, 0.14], [0.36, 0.14], [0.46, 0.06], [0.62, 0.03], [0.6, 0.13], [0.76, 0.1], [0.9, 0.13], [0.07, 0.31], [0.26, 0.2]]
    .map(([px, py], index) => {
      const r = 4.4 + (index % 3) * 1.2;
      const [cx, cy] = [x + w * px, y + h * py];
      const petals = [0, 72, 144, 216, 288].map((turn) => {
        const angle = ((turn + index * 17) * Math.PI) / 180;
        return `<circle cx="${cx + Math.cos(angle) * r * 0.78}" cy="${cy + Math.sin(angle) * r * 0.78}" r="${r * 0.62}" fill="#b8493a" fill-opacity="0.78"/>`;
      });
      return `${petals.join('')}<circle cx="${cx}" cy="${cy}" r="${r * 0.24}" fill="#f6dca0"/>`;
    })
    .join('')}`;

/**
 * Seed 12 also draws the far range of `night`, so the ridge has the same shape here, scaled to
 * this sheet.
 */
const moonrise = (x, y, w, h) => `
  <rect x="${x}" y="${y}" width="${w}" height="${h}" fill="#2b3a44"/>
  ${wash(x + w * 0.68, y + h * 0.15, w * 0.6, w * 0.6, '#c9d3cf', 0.32)}
  <circle cx="${x + w * 0.68}" cy="${y + h * 0.15}" r="${w * 0.11}" fill="#f2ecd9"/>
  ${mountains({ seed: 12, x, y: y + h * 0.36, width: w, height: h * 0.2, strength: 0.9, colour: '#111a21' })}`;

/**
 * The order is the stacking: the river sheet comes last and lies on the two tilted ones, whose
 * content turns with them. The moon stays visible because its lower edge is near y 86, before the
 * slight turn, and the river sheet begins at 108. The two characters of the seal form one column,
 * so it is only about 12 wide at a height of 21.
 */
const third =
  sheet({ x: 26, y: 44, width: 176, height: 268, turn: -7 }, plum(26, 44, 176, 268) + vertical(['疏影横斜'], 45, 172, 16, { font: brush })) +
  sheet({ x: 178, y: 26, width: 176, height: 268, turn: 6 }, moonrise(178, 26, 176, 268)) +
  sheet(
    { x: 66, y: 108, width: 244, height: 350 },
    river(66, 108, 244, 350) +
      text('海内存知己', 188, 408, 27, { font: brush, anchor: 'middle', spacing: 3 }) +
      text('天涯若比邻', 188, 438, 27, { font: brush, anchor: 'middle', spacing: 3 }) +
      seal('王勃', 283, 418, 21),
  );

/**
 * Laid out in fixed coordinates for 750 × 1334, unlike the scenes above, which scale with their
 * sheet. The id `sky` is written by hand, so it must stay unique within the drawing. The boat
 * follows the last wash, which would otherwise veil it.
 */
const landscape = `
  <defs><linearGradient id="sky" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#e9e1d0"/><stop offset="0.6" stop-color="#f1eadb"/><stop offset="1" stop-color="#dfe0d8"/></linearGradient></defs>
  <rect width="750" height="1334" fill="url(#sky)"/>
  ${wash(540, 300, 230, 230, '#fff8e6', 0.9)}
  <circle cx="540" cy="300" r="64" fill="#fbf4e2"/>
  ${mountains({ seed: 64, peaks: 3, y: 700, width: 750, height: 190, strength: 0.2, colour: '#5b6b73' })}
  ${mountains({ seed: 9, y: 830, width: 750, height: 190, strength: 0.36, colour: '#4a5a62' })}
  ${wash(200, 1030, 420, 50, '#f1eadb', 0.9)}
  ${mountains({ seed: 77, peaks: 3, y: 980, width: 750, height: 150, strength: 0.6, colour: '#35424a' })}
  ${wash(560, 1170, 460, 56, '#ece7da', 0.95)}
  ${wash(120, 1240, 460, 70, '#ece7da', 0.95)}
  ${boat(250, 1226, 34, '#2c343a')}
  ${birds([[170, 640], [204, 618], [236, 636], [262, 662]], 13, '#2c343a', 0.6)}`;

/**
 * Width and height are the space that the drawing was laid out in, so they can't be changed alone.
 * In the first page the sheet ends at 14 + 452 = 466 and its shadow at 476, which just fits the
 * height of 480.
 */
export const introduction = [
  { name: 'nft_quillet', width: 121, height: 13, colours: 32, drawing: wordmark },
  { name: 'splash_1_1', width: 430, height: 62, colours: 48, drawing: title('一图一句', '为眼前风景，题一句诗') },
  { name: 'splash_2_1', width: 430, height: 62, colours: 48, drawing: title('落款成章', '节气、日期、印章与签名') },
  { name: 'splash_3_1', width: 430, height: 62, colours: 48, drawing: title('以诗会友', '让懂的人，看见你的作品') },
  { name: 'splash_1_2', width: 375, height: 480, scales: [1, 2], webp: true, drawing: first },
  { name: 'splash_2_2', width: 375, height: 480, scales: [1, 2], webp: true, drawing: second },
  { name: 'splash_3_2', width: 375, height: 480, scales: [1, 2], webp: true, drawing: third },
  { name: 'login_background', width: 750, height: 1334, scales: [1], drawing: landscape },
];
