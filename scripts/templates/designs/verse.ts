/** 诗词: layouts for verses. */
import { box, columns, type Design, design, drawn, photo, seal, shade, signing, words } from '../parts';

/**
 * The dark colour is for text on paper or on the pale part of a photo, the light one for large
 * text on darker pictures and grounds. 一个字 and 散字 add a shade to the light one.
 */
const [ink, cream] = ['#24272b', '#fdf8ec'];

/** Upright characters in a circle, clockwise from the top. */
const ring = (text: string, x: number, y: number, radius: number, size: number, color: string) =>
  [...text].map((character, index, all) => {
    // The full turn is divided evenly, so ten characters stand 36° apart and the first is at angle
    // 0. An empty text gives an empty list and never reaches the division.
    const angle = (2 * Math.PI * index) / all.length;
    // Because y grows downwards, the minus sign puts angle 0 at the top, and a positive sine then
    // leads to the right, which makes the order clockwise. With a radius of 395, index 0 is
    // shifted by (0, -395) and index 5 of 10 by (0, 395).
    const [dx, dy] = [radius * Math.sin(angle), -radius * Math.cos(angle)];
    // Centred text is placed by its middle in x but by its top in y, so half the size is
    // subtracted in y alone. The rotation is in degrees, unlike the angle: index 5 of 10 has π and
    // gets 180.
    return words(character, x + dx, y + dy - size / 2, {
      font: 'Zhushi', size, color, textAlign: 'center', room: size, rotate: (angle * 180) / Math.PI,
    });
  });

/**
 * In 朱丝栏 the six rules are 88 apart, and the verse's line height of 88 / 60 at size 60 gives its
 * columns the same step. The first column stands at 957, midway between the rules at 912 and 1000,
 * and the signature at 957 - 3 * 88 = 693, in the fourth space from the right. In 环月 the
 * characters reach from 351 to 439 from the centre, which fits between the photo's radius of 300
 * and the outer line's of 492.
 */
export const verse: Design[] = [
  design('三行直书', { tags: '诗词 山水 书法 满图', photo: 'lone-boat' }, [
    photo(0, 0, 1080, 1440),
    columns('千山鸟飞绝\n万径人踪灭\n孤舟蓑笠翁\n独钓寒江雪', 930, 120, { font: 'Zhushi', size: 84, color: ink, lineHeight: 1.5, letterSpacing: 1.2 }),
    signing(columns('柳宗元', 460, 300, { font: 'Zhushi', size: 40, color: ink })),
    seal('墨缘', 3, 460, 500, 82),
  ]),

  design('一个字', { tags: '诗词 书法 大字 海边', photo: 'sea-noon' }, [
    photo(0, 0, 1080, 1440),
    words('海', 540, 130, { font: 'Shufa', size: 900, color: cream, textAlign: 'center', room: 900, ...shade }),
    words('乱石穿空，惊涛拍岸，卷起千堆雪。', 540, 1290, { font: 202, size: 50, color: cream, textAlign: 'center', room: 1000, ...shade }),
  ]),

  design('朱丝栏', { tags: '诗词 手抄 信笺 书法', photo: 'plum-snow', ground: '#fbf6e9' }, [
    photo(80, 80, 430, 620),
    ...Array.from({ length: 6 }, (_, index) => box(560 + index * 88, 80, 3, 1280, '#c9473a')),
    box(560, 80, 443, 3, '#c9473a'),
    box(560, 1357, 443, 3, '#c9473a'),
    columns('墙角数枝梅，凌寒独自开。\n遥知不是雪，为有暗香来。', 957, 130, { font: 203, size: 60, color: ink, lineHeight: 88 / 60, letterSpacing: 1.62 }),
    signing(columns('王安石《梅花》', 693, 700, { font: 203, size: 44, color: ink, letterSpacing: 1.4 })),
    words('抄一首诗\n给冬天', 80, 780, { font: 203, size: 88, color: '#c9473a', lineHeight: 1.35 }),
    words('{moment(YYYY.MM.DD)}', 82, 1318, { font: 221, size: 36, color: ink }),
  ]),

  design('散字', { tags: '诗词 春天 情话 花草', photo: 'peach-bank' }, [
    photo(0, 0, 1080, 1440),
    ...([['春', 150, 110, 250], ['风', 420, 190, 150], ['十', 650, 110, 110], ['里', 800, 230, 170], ['不', 610, 400, 130], ['如', 780, 480, 110], ['你', 560, 620, 320]] as const).map(
      ([text, x, y, size]) => words(text, x, y, { font: 'Zhushi', size, color: cream, ...shade }),
    ),
  ]),

  design('环月', { tags: '诗词 中秋 月亮 圆形 夜色', photo: 'moon-clouds', size: [1080, 1080], ground: '#1c2436' }, [
    photo(240, 240, 600, 600, { borderRadius: 300 }),
    drawn('shape-circle-line', 48, 48, 984, 984, { color: '#55617c' }),
    ...ring('但愿人长久千里共婵娟', 540, 540, 395, 88, '#f0dfb4'),
  ]),

  design('上下句', { tags: '诗词 海边 大字 横线', photo: 'sail', ground: '#17384f' }, [
    photo(0, 410, 1080, 620),
    words('长风破浪\n会有时', 80, 80, { font: 202, size: 132, color: cream, lineHeight: 1.12 }),
    words('直挂云帆\n济沧海', 1000, 1085, { font: 202, size: 132, color: cream, lineHeight: 1.12, textAlign: 'right', room: 800 }),
    signing(words('李白 行路难', 80, 1340, { font: 202, size: 32, color: '#9fbacb' })),
  ]),
];
