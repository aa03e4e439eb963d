/** 头像: square pictures that are readable at a small size. */
import { box, columns, type Design, design, drawn, photo, seal, sticker, words } from '../parts';

const [red, gold] = ['#c0271d', '#f6d48b'];
const square: [number, number] = [1080, 1080];

export const avatars: Design[] = [
  design('姓氏灯笼', { tags: '头像 新年头像 春节 姓氏 红色', photo: 'fireworks', size: square, ground: red }, [
    photo(0, 0, 1080, 1080),
    drawn('shape-circle', 150, 120, 780, 780, { color: red }),
    drawn('shape-circle-line', 178, 148, 724, 724, { color: gold }),
    words('李', 540, 255, { font: 'Zhushi', size: 500, color: gold, textAlign: 'center', room: 640 }),
  ]),

  design('如意头像', { tags: '头像 新年头像 春节 祥云 红色', photo: 'moon-plum', size: square, ground: red }, [
    photo(130, 90, 820, 820, { borderRadius: 410, border: { borderWidth: 20, borderColor: gold } }),
    sticker('ornament-cloudPair', 210, 890, 420, { color: gold }),
    sticker('ornament-cloudPair', 880, 890, 420, { color: gold }),
    drawn('shape-card', 330, 830, 420, 190, { color: gold }),
    words('万事如意', 540, 872, { font: 167, size: 90, color: red, textAlign: 'center', room: 420 }),
  ]),

  design('红包头像', { tags: '头像 新年头像 春节 红包 红色', photo: 'sky-lanterns', size: square, ground: '#f6d9a0' }, [
    box(190, 60, 700, 960, red, { borderRadius: 40 }),
    drawn('shape-circle', 40, -640, 1000, 1000, { color: '#d8382a' }),
    box(0, 0, 190, 1080, '#f6d9a0'),
    box(890, 0, 190, 1080, '#f6d9a0'),
    box(0, 0, 1080, 60, '#f6d9a0'),
    photo(300, 190, 480, 480, { borderRadius: 240, border: { borderWidth: 18, borderColor: gold } }),
    words('恭喜发财', 540, 745, { font: 167, size: 132, color: gold, textAlign: 'center', room: 660 }),
    sticker('ornament-coin', 540, 950, 76, { color: gold }),
  ]),

  design('门联头像', { tags: '头像 新年头像 春节 对联 红色', photo: 'plum-snow', size: square, ground: '#5b2a1f' }, [
    photo(240, 230, 600, 850),
    box(40, 230, 170, 810, red),
    box(870, 230, 170, 810, red),
    box(240, 40, 600, 160, red),
    words('春到我家', 540, 62, { font: 43, size: 112, color: gold, textAlign: 'center', room: 600 }),
    columns('天天向上', 955, 262, { font: 43, size: 130, color: gold, letterSpacing: 1.48 }),
    columns('事事如意', 125, 262, { font: 43, size: 130, color: gold, letterSpacing: 1.48 }),
  ]),

  design('毛笔名章', { tags: '头像 书法 姓名 国风', photo: 'bamboo-wall', size: square, ground: '#efece3' }, [
    photo(0, 0, 1080, 1080),
    drawn('/stickers/stroke-spot.png', 130, 110, 820, 820, { color: '#fbf8f0' }),
    words('知夏', 540, 330, { font: 161, size: 320, color: '#23211f', textAlign: 'center', room: 760 }),
    seal('小林', 9, 770, 760, 120),
  ]),

  design('贴纸头像', { tags: '头像 可爱 贴纸 描边', photo: 'sunflowers', size: square, ground: '#7cc6e8' }, [
    photo(110, 110, 860, 860, { shape: 'flower' }),
    sticker('face-cool', 850, 230, 240, { rotate: 14 }),
    words('今天也开花', 540, 885, { font: 205, size: 150, color: '#ffffff', stroke: '#2c6c8c', strokeWidth: 16, textAlign: 'center', room: 1040 }),
  ]),
];
