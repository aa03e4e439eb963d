/** 晨昏: greetings for the morning and the night. */
import { box, type Design, design, drawn, dusk, duskPhoto, photo, sticker, words } from '../parts';

const cream = '#fff7e6';

export const hours: Design[] = [
  design('早安太阳', { tags: '晨昏 早安 问候 橙色', photo: 'ridges-dawn', ground: '#ffb454' }, [
    photo(0, 760, 1080, 680),
    drawn('shape-circle', 290, 460, 500, 500, { color: '#ff5a36' }),
    words('早', 540, 505, { font: 202, size: 330, color: cream, textAlign: 'center', room: 480 }),
    words('新的一天\n请多指教', 70, 80, { font: 202, size: 110, color: '#7a2a12', lineHeight: 1.2 }),
    words('{moment(M月D日 周几)}', 1010, 96, { font: 202, size: 40, color: '#7a2a12', textAlign: 'right', room: 400 }),
  ]),

  design('窗外', { tags: '晨昏 晚安 窗 治愈', photo: 'fir-stars', ground: '#3a2c29' }, [
    photo(190, 150, 700, 860),
    box(526, 150, 28, 860, '#5d4740'),
    box(190, 560, 700, 28, '#5d4740'),
    box(160, 120, 760, 920, undefined, { borderWidth: 34, borderColor: '#5d4740' }),
    box(120, 1030, 840, 44, '#765b50'),
    sticker('flower-cactus', 300, 950, 150, {}),
    sticker('animal-cat', 740, 955, 170, {}),
    words('星星替你值班，你去睡吧', 540, 1180, { font: 66, size: 68, color: '#f3d9b0', textAlign: 'center', room: 980 }),
    words('晚安', 540, 1300, { font: 66, size: 44, color: '#a58673', textAlign: 'center', room: 600 }),
  ]),

  design('睡前一页', { tags: '晨昏 晚安 夜色 手机壁纸', photo: 'milky-way', size: [1080, 1920], ground: dusk }, [
    ...duskPhoto(1080, 1920),
    sticker('sky-moonPhases', 540, 240, 460, { color: cream }),
    words('good night', 540, 1270, { font: 222, size: 120, color: cream, isColored: true, textAlign: 'center', room: 1000 }),
    words('今天辛苦了\n剩下的交给明天', 540, 1470, { font: 201, size: 48, color: cream, isColored: true, textAlign: 'center', room: 900, lineHeight: 1.7 }),
    box(490, 1700, 100, 3, cream),
  ]),

  design('一天的颜色', { tags: '晨昏 日落 渐变 极简', photo: 'clouds-evening', ground: '#27304f' }, [
    ...['#f9d9a7', '#f6b583', '#e88a72', '#b8617a', '#6f4a7d', '#3b3b69'].map((color, index) => box(0, index * 240, 1080, 240, color)),
    photo(330, 240, 420, 960),
    ...['06:10', '09:00', '12:30', '17:45', '18:20', '22:00'].map((time, index) => words(time, 60, 95 + index * 240, { font: 221, size: 48, color: index < 3 ? '#5b2f2a' : cream })),
    ...['醒来', '出发', '吃饭', '看云', '回家', '晚安'].map((what, index) =>
      words(what, 1020, 95 + index * 240, { font: 201, size: 48, color: index < 3 ? '#5b2f2a' : cream, textAlign: 'right', room: 240 }),
    ),
  ]),
];
