/** 日签: daily cards that show the current date. */
import { box, columns, type Design, design, drawn, dusk, duskPhoto, photo, seal, today, words } from '../parts';

/**
 * Assigned by position, so the order of names and values must stay in step. Cream is for text on
 * the red bar and on the dusk photo, ink for text on light grounds.
 */
const [ink, red, cream] = ['#26282c', '#c0392b', '#fdf8ec'];

/**
 * The layouts assume a page 1080 wide, which makes 540 the centre line. Dates stay in the text as
 * {moment(…)} placeholders and aren't computed when this module loads. Backgrounds come before
 * what lies on them, such as the red bar before its cream month. In 月相日签 a radius of 350 turns the
 * 700 square into a circle. In 撕下这一页 nine circles start at 66 and repeat every 112, so the last
 * one spans 962 to 1010. They reach from 806 to 854 across the photo's lower edge at 830, and
 * their white must equal the ground to look like torn perforations.
 */
export const almanac: Design[] = [
  design('老黄历', { tags: '日签 日历 怀旧 红色', photo: 'tea', ground: '#fbf5e6' }, [
    box(40, 40, 1000, 1360, undefined, { borderWidth: 6, borderColor: red }),
    box(60, 60, 960, 1320, undefined, { borderWidth: 2, borderColor: red }),
    box(60, 60, 960, 130, red),
    words('{moment(YYYY年M月)}', 540, 94, { font: 202, size: 60, color: cream, textAlign: 'center', room: 800 }),
    words('{moment(D)}', 540, 225, { font: 202, size: 440, color: red, textAlign: 'center', room: 900 }),
    words('{moment(星期几)}', 540, 715, { font: 202, size: 64, color: red, textAlign: 'center', room: 600 }),
    box(60, 815, 960, 3, red),
    photo(300, 845, 480, 500),
    words('宜', 180, 870, { font: 202, size: 100, color: red, textAlign: 'center', room: 120 }),
    columns('喝茶\n看云', 210, 1020, { font: 203, size: 54, color: ink, lineHeight: 1.3 }),
    words('忌', 900, 870, { font: 202, size: 100, color: ink, textAlign: 'center', room: 120 }),
    columns('多虑\n熬夜', 930, 1020, { font: 203, size: 54, color: ink, lineHeight: 1.3 }),
  ]),

  design('大日子', { tags: '日签 风景 数字 满图', photo: 'clouds-evening', ground: dusk }, [
    ...duskPhoto(1080, 1440),
    words('{moment(DD)}', 70, 930, { font: 221, size: 420, color: cream, isColored: true }),
    words('{moment(M)}月 · {moment(星期几)}', 620, 1010, { font: 202, size: 48, color: cream, isColored: true }),
    box(622, 1102, 380, 3, '#f0b79a'),
    words('今天的云很好看\n记得抬头', 620, 1140, { font: 201, size: 48, color: cream, isColored: true, lineHeight: 1.6 }),
  ]),

  design('月相日签', { tags: '日签 月亮 夜色 农历', photo: 'moon-hill', ground: '#262b3a' }, [
    photo(190, 120, 700, 700, { borderRadius: 350 }),
    today('Date7', 400, 900, 280, '#e8ddc0'),
    words('月亮走我也走', 540, 1240, { font: 66, size: 52, color: '#e8ddc0', textAlign: 'center', room: 900 }),
    drawn('/stickers/sky-moonPhases.png', 380, 1335, 320, 50, { color: '#e8ddc0' }),
  ]),

  design('撕下这一页', { tags: '日签 日历 极简 文艺', photo: 'window-shadow', ground: '#ffffff' }, [
    photo(0, 0, 1080, 830),
    ...Array.from({ length: 9 }, (_, index) => drawn('shape-circle', 66 + index * 112, 806, 48, 48, { color: '#ffffff' })),
    today('Date9', 80, 920, 420, ink),
    words('慢慢来\n好戏都在烟火里', 80, 1210, { font: 203, size: 56, color: ink, lineHeight: 1.5 }),
    seal('今日', 8, 930, 1320, 120),
  ]),
];
