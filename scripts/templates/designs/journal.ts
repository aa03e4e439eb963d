/** 手账: tape, paper, stickers and handwriting. */
import { another, box, bubble, type Design, design, drawn, line, photo, sticker, words } from '../parts';

const ink = '#3b3530';
const paperShadow = { shadowColor: '#00000066', shadowRadius: 10, shadowOffsetX: 2, shadowOffsetY: 4 };
/** The distance between the lines of the note. */
const notePitch = 105.2;
const print = { border: { borderWidth: 20, borderColor: '#fffffe' }, shadow: paperShadow };

export const journal: Design[] = [
  design('牛皮纸拼贴', { tags: '手账 拼贴 胶带 花草', photo: 'daisies', ground: '#c9a77c' }, [
    box(70, 230, 800, 1050, '#f6efdf'),
    box(560, 90, 440, 560, '#5f7757'),
    photo(170, 150, 640, 800, { ...print, rotate: -4 }),
    sticker('tape-leaves', 480, 150, 340, { rotate: -7 }),
    sticker('flower-daisy', 880, 800, 260, { rotate: 10 }),
    words('野花不知道\n自己叫什么名字', 130, 1015, { font: 'Shouji', size: 92, color: ink, lineHeight: 1.25, rotate: -2 }),
    sticker('tape-letters', 770, 1335, 480, { rotate: -3 }),
    sticker('pointer-arrowLoop', 830, 1010, 170, { color: '#5f7757', rotate: 200 }),
  ]),

  design('方格本', { tags: '手账 笔记 周记 清单', photo: 'book', ground: '#fffdf7' }, [
    ...Array.from({ length: 17 }, (_, index) => box(60 + index * 60, 0, 2, 1440, '#e4e8ee')),
    ...Array.from({ length: 23 }, (_, index) => box(0, 60 + index * 60, 1080, 2, '#e4e8ee')),
    drawn('/stickers/pointer-highlight.png', 100, 128, 560, 110, { color: '#ffe169' }),
    words('这周的小事', 120, 122, { font: 205, size: 100, color: ink }),
    photo(542, 302, 476, 596),
    sticker('tape-masking', 780, 300, 220, { rotate: 4 }),
    ...['早起看了日出', '读完半本书', '给妈妈打电话', '学会煎溏心蛋', '没有熬夜'].map((text, index) => [
      drawn('shape-square-line', 116, 314 + index * 120, 50, 50, { color: ink }),
      words(text, 186, 318 + index * 120, { font: 203, size: 44, color: ink }),
    ]).flat(),
    ...[0, 1, 2].map((index) => drawn('/stickers/pointer-tick.png', 118, 292 + index * 120, 74, 66, { color: '#e8553d' })),
    line('wave', 120, 985, 840, 26, '#8fb3c9'),
    words('「慢慢来，比较快」', 120, 1055, { font: 203, size: 60, color: '#4a7a96' }),
    words('{moment(M月D日 周几)}', 120, 1270, { font: 205, size: 46, color: '#a9a294' }),
    sticker('animal-cat', 890, 1230, 220, {}),
  ]),

  design('两张拍立得', { tags: '手账 拍立得 旅行 合影', photo: 'beach', ground: '#e8ddcf' }, [
    another('linen-leaf', 0, 0, 1080, 1440),
    another('sea-noon', 470, 130, 480, 520, { border: { borderWidth: 24, borderColor: '#fffffe' }, shadow: paperShadow, rotate: 7 }),
    photo(110, 480, 640, 640, { border: { borderWidth: 30, borderColor: '#fffffe' }, shadow: paperShadow, rotate: -5 }),
    sticker('tape-waves', 420, 490, 260, { rotate: -9 }),
    words('海边捡到的夏天', 540, 1215, { font: 'Shouji', size: 104, color: '#3d4f5c', textAlign: 'center', room: 960 }),
  ]),

  design('心情打卡', { tags: '手账 心情 打卡 可爱', photo: 'rainbow', ground: '#ffe9c9' }, [
    words('今天的我', 540, 90, { font: 205, size: 130, color: '#e0703c', textAlign: 'center', room: 900 }),
    ...['face-sad', 'face-calm', 'face-smile', 'face-laugh', 'face-love'].map((face, index) => sticker(face, 140 + index * 200, 350, 140, {})),
    sticker('pointer-ringDouble', 740, 350, 220, { color: '#e0703c' }),
    photo(90, 490, 900, 620, { borderRadius: 40 }),
    bubble('talk', '看到彩虹啦', 120, 800, 280, '#ffffff', ink, 205),
    words('天气  先下雨后晴\n心情  先皱眉后笑', 110, 1165, { font: 205, size: 58, color: ink, lineHeight: 1.6 }),
    sticker('sky-rainy', 870, 1260, 210, {}),
  ]),

  design('宠物日记', { tags: '手账 宠物 可爱 对话', photo: 'meadow', size: [1080, 1080], ground: '#cfe3d2' }, [
    photo(60, 60, 960, 960, { borderRadius: 60 }),
    bubble('thought', '人类在拍我\n我要假装没看见', 90, 90, 470, '#ffffff', ink, 205),
    sticker('animal-dog', 800, 800, 300, { rotate: 6 }),
    words('观察日记 第 12 天', 110, 905, { font: 205, size: 50, color: '#ffffff', stroke: '#3f6b4c', strokeWidth: 12 }),
  ]),

  design('小纸条', { tags: '手账 便签 留言 治愈', photo: 'latte', ground: '#8fa79a' }, [
    photo(0, 0, 1080, 1440),
    sticker('frame-note', 440, 520, 720, {}),
    sticker('tape-plum', 440, 92, 280, { rotate: -3 }),
    words('给今天的你：\n咖啡趁热喝\n工作慢慢做\n中午记得晒太阳', 180, 282, { font: 'Shouji', size: 70, color: ink, lineHeight: notePitch / 70, isColored: true }),
  ]),
];
