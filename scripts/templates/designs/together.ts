/** 陪伴: letters, countdowns and cards for family, partners and pets. */
import { another, box, type Design, design, drawn, photo, sticker, words } from '../parts';

/**
 * The first is the text colour shared by 一封情书, 花盆名片 and 聊天记录, so a change here reaches three
 * designs. The second is used in 花盆名片 alone, where the bar beside the photo and the large name
 * have to match.
 */
const [ink, clay] = ['#3a3330', '#bf6440'];

/**
 * In 一封情书 the rules are 58 apart, from 560 to 560 + 12 * 58 = 1256. The letter's line height is
 * written as 116 / 62 because it multiplies the size of 62: each line takes 116, two rules, so the
 * writing keeps its place on the paper. If the size changes, the divisor has to change with it. In
 * 大头贴 the three pictures are 520 high and start 550 apart, so 30 stays free between them, and the
 * last ends at 1670, above the title at 1705. In 花盆名片 the smaller labels start 6 lower than their
 * values to look level with them.
 */
export const together: Design[] = [
  design('一封情书', { tags: '陪伴 情书 爱情 信笺 手写', photo: 'paper-boat', ground: '#b9472f' }, [
    box(80, 70, 920, 1300, '#fdf6e7'),
    ...Array.from({ length: 13 }, (_, index) => box(140, 560 + index * 58, 800, 2, '#e2b7a6')),
    photo(560, 120, 380, 400, { rotate: 4, border: { borderWidth: 14, borderColor: '#fffffe' }, shadow: { shadowColor: '#00000055', shadowRadius: 12, shadowOffsetX: 2, shadowOffsetY: 4 } }),
    sticker('tape-hearts', 760, 122, 210, { rotate: -6 }),
    words('亲爱的', 140, 150, { font: 'Shouji', size: 130, color: '#b9472f' }),
    words('今天折了一只纸船\n它没有装很多东西\n只有半句没说完的话\n和一点点风\n如果它漂到你那里\n请把后半句写给我', 150, 566, { font: 'Shouji', size: 62, color: ink, lineHeight: 116 / 62 }),
    words('{moment(M月D日)}  想你的人', 930, 1290, { font: 'Shouji', size: 46, color: '#b9472f', textAlign: 'right', room: 600 }),
  ]),

  design('第一百天', { tags: '陪伴 纪念日 爱情 数字', photo: 'balloons', ground: '#fde8e6' }, [
    words('100', 540, 70, { font: 221, size: 400, color: '#f3a7a0', textAlign: 'center', room: 1060 }),
    photo(140, 470, 800, 700, { shape: 'heart' }),
    words('在一起的第一百天', 540, 1200, { font: 66, size: 84, color: '#c2564e', textAlign: 'center', room: 1000 }),
    words('往后还有很多个一百天', 540, 1330, { font: 66, size: 40, color: '#d98d86', textAlign: 'center', room: 900 }),
  ]),

  design('大头贴', { tags: '陪伴 大头贴 闺蜜 拼图 怀旧', photo: 'daisies', size: [720, 1920], ground: '#ffffff' }, [
    box(0, 0, 720, 1920, '#ffd6e3'),
    photo(50, 50, 620, 520, { borderRadius: 24 }),
    another('clover', 50, 600, 620, 520, { borderRadius: 24 }),
    another('poppy', 50, 1150, 620, 520, { borderRadius: 24 }),
    sticker('pointer-hearts', 590, 560, 140, { color: '#ff5c8a', rotate: 12 }),
    sticker('face-wink', 110, 1130, 130, { rotate: -10 }),
    sticker('sky-star', 610, 1150, 110, { rotate: 14 }),
    words('好朋友一辈子', 360, 1705, { font: 205, size: 84, color: '#ff5c8a', textAlign: 'center', room: 680 }),
    words('{moment(YYYY.MM.DD)}', 360, 1825, { font: 205, size: 36, color: '#ff9bb8', textAlign: 'center', room: 600 }),
  ]),

  design('花盆名片', { tags: '陪伴 宠物 植物 名片 趣味', photo: 'succulent', size: [1440, 900], ground: '#f6efe2' }, [
    photo(0, 0, 620, 900),
    box(620, 0, 16, 900, clay),
    words('胖胖', 715, 110, { font: 205, size: 150, color: clay }),
    ...[['科属', '景天科'], ['爱好', '晒太阳'], ['住址', '窗台左边第二个'], ['编号', 'No. 007']].map(([field, value], index) => [
      words(field, 720, 366 + index * 100, { font: 203, size: 40, color: '#8d9a6b' }),
      words(value, 850, 360 + index * 100, { font: 203, size: 50, color: ink }),
    ]).flat(),
    box(720, 318, 620, 3, '#dccfb6'),
    sticker('flower-cactus', 1290, 730, 130, { rotate: 8 }),
    words('浇水请轻声', 720, 790, { font: 203, size: 34, color: '#b5a98f' }),
  ]),

  design('聊天记录', { tags: '陪伴 聊天 对话 趣味', photo: 'crescent', ground: '#e9edf1' }, [
    box(0, 0, 1080, 130, '#ffffff'),
    words('月亮', 540, 40, { font: 'default', size: 46, color: ink, textAlign: 'center', room: 500 }),
    drawn('shape-circle', 50, 190, 100, 100, { color: '#f0c75e' }),
    box(180, 190, 440, 110, '#ffffff', { borderRadius: 24 }),
    words('睡了吗？', 215, 218, { font: 'default', size: 44, color: ink }),
    drawn('shape-circle', 930, 350, 100, 100, { color: '#7a9e9f' }),
    box(500, 350, 400, 110, '#95ec69', { borderRadius: 24 }),
    words('没，怎么了', 535, 378, { font: 'default', size: 44, color: ink }),
    drawn('shape-circle', 50, 520, 100, 100, { color: '#f0c75e' }),
    photo(180, 520, 560, 640, { borderRadius: 24 }),
    drawn('shape-circle', 50, 1220, 100, 100, { color: '#f0c75e' }),
    box(180, 1220, 680, 110, '#ffffff', { borderRadius: 24 }),
    words('出来看我，今天特别好看', 215, 1248, { font: 'default', size: 44, color: ink }),
  ]),
];
