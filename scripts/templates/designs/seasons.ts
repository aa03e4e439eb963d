/** 节气: one for each season, and a chart (消寒图) that is filled in during the winter. */
import { box, columns, type Design, design, drawn, photo, seal, sticker, words } from '../parts';

/**
 * Used three times in 大雪: for the ground, for the nearer of the two circles, and for the box at
 * the bottom. Sharing one value makes their edges vanish into a single snowfield. That box starts
 * at 1230, ten pixels above the end of the photo at 1240, so no seam shows between them.
 */
const snow = '#f7f9fc';

/**
 * The elements of a design are listed from back to front, so moving one in the list changes what
 * it covers. In 夏至 the photo is a square with a side of 860 and a radius of 430, half the side,
 * which makes it a circle; change both numbers together.
 */
export const seasons: Design[] = [
  design('立春', { tags: '节气 春天 绿色 花草', photo: 'willow', ground: '#cfe0b4' }, [
    photo(540, 0, 540, 1440),
    words('立\n春', 55, 60, { font: 202, size: 400, color: '#3d6b35', lineHeight: 1.02 }),
    sticker('animal-swallow', 520, 1010, 260, { rotate: -14 }),
    words('风软了，\n水醒了，\n柳条开始写信。', 64, 1090, { font: 201, size: 42, color: '#3d6b35', lineHeight: 1.7 }),
  ]),

  design('夏至', { tags: '节气 夏天 圆形 荷花', photo: 'lotus-leaves', ground: '#f8d34b' }, [
    drawn('shape-circle', -210, 330, 1500, 1500, { color: '#f3a72e' }),
    photo(110, 610, 860, 860, { borderRadius: 430 }),
    words('夏至', 540, 70, { font: 205, size: 250, color: '#c94f1d', textAlign: 'center', room: 900 }),
    words('一年里最长的白天\n用来发呆也用不完', 540, 395, { font: 205, size: 50, color: '#8f3c12', textAlign: 'center', room: 900, lineHeight: 1.4 }),
  ]),

  design('白露', { tags: '节气 秋天 露水 留白', photo: 'reeds', ground: '#e9e4d8' }, [
    photo(90, 90, 430, 1260),
    columns('蒹葭苍苍\n白露为霜', 930, 110, { font: 43, size: 118, color: '#6a5b40', lineHeight: 1.4, letterSpacing: 1.25 }),
    ...[[612, 880, 44], [690, 960, 26], [640, 1040, 60], [760, 1090, 34]].map(([x, y, side]) => drawn('shape-drop', x, y, side, side * 1.1, { color: '#b6a987' })),
    words('所谓伊人\n在水一方', 612, 1230, { font: 201, size: 44, color: '#6a5b40', lineHeight: 1.5 }),
    seal('秋', 2, 960, 1300, 90),
  ]),

  design('消寒图', { tags: '节气 冬天 梅花 书法 习俗', photo: 'plum-snow', size: [1080, 1620], ground: '#f4f0e6' }, [
    photo(0, 0, 1080, 520),
    words('九九消寒图', 540, 560, { font: 161, size: 92, color: '#8f2a24', textAlign: 'center', room: 900 }),
    // Each of these nine characters has nine strokes, one for each day of the chart.
    ...[...'春前庭柏風送香盈室'].map((character, index) => {
      // The remainder gives the column and the quotient the row: index 5 lands at x = 180 + 2 *
      // 240 = 660 and y = 710 + 240 = 950. Three cells take 720 of the width of 1080, which leaves
      // 180 on either side, and the grid ends at 1430, above the line of text at 1490. The
      // characters are filled with the ground's colour, so that just their outlines show. Keep 風
      // in its traditional form, because the simplified 风 has four strokes.
      const [x, y] = [180 + (index % 3) * 240, 710 + Math.floor(index / 3) * 240];
      return [
        box(x, y, 240, 240, undefined, { borderWidth: 3, borderColor: '#b7584e' }),
        words(character, x + 120, y + 22, { font: 203, size: 176, color: '#f4f0e6', stroke: '#8f2a24', strokeWidth: 3, textAlign: 'center', room: 200 }),
      ];
    }).flat(),
    words('冬至起，日描一笔，九九八十一天，春回大地。', 540, 1490, { font: 201, size: 34, color: '#6b5d52', textAlign: 'center', room: 960 }),
  ]),

  design('大雪', { tags: '节气 冬天 雪 满图', photo: 'snow-roofs', ground: snow }, [
    photo(0, 0, 1080, 1240),
    sticker('sky-snowfall', 540, 300, 1080, { opacity: 0.9 }),
    sticker('sky-snowfall', 540, 800, 1080, { rotate: 180, opacity: 0.7 }),
    drawn('shape-circle', 260, 900, 1500, 900, { color: '#d5dfeb' }),
    drawn('shape-circle', -500, 960, 1700, 900, { color: snow }),
    box(0, 1230, 1080, 210, snow),
    words('晚来天欲雪\n能饮一杯无', 90, 1130, { font: 'Shouji', size: 100, color: '#2a3850', isColored: true, lineHeight: 1.3 }),
    sticker('food-wine', 880, 1180, 200, { rotate: 6 }),
  ]),
];
