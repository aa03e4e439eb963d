/** 头像: square, and readable when small. */
import { type Design, design, drawn, photo, seal, sticker, words } from '../parts';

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
