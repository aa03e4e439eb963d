/** 美食: menus, receipts, recipes and plates. */
import { box, columns, type Design, design, drawn, line, photo, seal, signing, sticker, words } from '../parts';

const ink = '#2c2823';

const dotted = (dish: string, price: string, y: number) => [
  words(dish, 130, y, { font: 201, size: 40, color: ink }),
  line('dots', 470, y + 14, 360, 18, '#b9ab94'),
  words(price, 950, y, { font: 221, size: 40, color: ink, textAlign: 'right', room: 120 }),
];

export const food: Design[] = [
  design('小馆菜单', { tags: '美食 菜单 餐厅 复古', photo: 'grapes', ground: '#f7efe0' }, [
    box(50, 50, 980, 1340, undefined, { borderWidth: 3, borderColor: '#7b2f3a' }),
    photo(230, 110, 620, 600, { shape: 'arch' }),
    words('今日小馆', 540, 745, { font: 66, size: 104, color: '#7b2f3a', textAlign: 'center', room: 900 }),
    sticker('ornament-divider', 540, 905, 260, { color: '#7b2f3a' }),
    ...dotted('一碟落日', '16', 965),
    ...dotted('晚风煮葡萄', '28', 1045),
    ...dotted('慢炖的闲话', '不限', 1125),
    ...dotted('有你的一餐', '无价', 1205),
    words('营业至月亮打烊', 540, 1310, { font: 201, size: 28, color: '#9a8a74', textAlign: 'center', room: 700 }),
  ]),

  design('快乐小票', { tags: '美食 小票 趣味 咖啡', photo: 'latte', size: [1080, 1920], ground: '#c98d5b' }, [
    box(170, 90, 740, 1740, '#fffefa'),
    ...Array.from({ length: 19 }, (_, index) => drawn('shape-circle', 152 + index * 40.6, 1812, 36, 36, { color: '#c98d5b' })),
    words('人间咖啡馆', 540, 150, { font: 204, size: 84, color: ink, textAlign: 'center', room: 640 }),
    words('{moment(YYYY-MM-DD)}  晴  靠窗座', 540, 268, { font: 204, size: 32, color: '#77716a', textAlign: 'center', room: 640 }),
    line('dashes', 220, 330, 640, 22, '#9b948b'),
    photo(230, 380, 620, 620),
    ...[['热拿铁', '×1'], ['下午的阳光', '×3'], ['没有回的消息', '×0'], ['想你', '×99']].map(([item, count], index) => [
      words(item, 230, 1055 + index * 72, { font: 204, size: 44, color: ink }),
      words(count, 850, 1055 + index * 72, { font: 204, size: 44, color: ink, textAlign: 'right', room: 200 }),
    ]).flat(),
    line('dashes', 220, 1355, 640, 22, '#9b948b'),
    words('合计', 230, 1415, { font: 204, size: 60, color: ink }),
    words('好心情一份', 850, 1415, { font: 204, size: 60, color: '#c0522d', textAlign: 'right', room: 440 }),
    ...[6, 12, 4, 8, 4, 14, 6, 4, 10, 4, 6, 12, 8, 4, 4, 10, 6, 14, 4, 8, 12, 4, 6, 10, 4, 8].map((width, index) => box(282 + index * 20, 1545, width, 110, ink)),
    words('谢谢光临，请常回味', 540, 1690, { font: 204, size: 34, color: '#77716a', textAlign: 'center', room: 640 }),
  ]),

  design('一只圆盘', { tags: '美食 圆形 简约 餐桌', photo: 'persimmons', ground: '#e8893a' }, [
    drawn('shape-circle', 60, 200, 960, 960, { color: '#fff8ec' }),
    photo(190, 330, 700, 700, { borderRadius: 350 }),
    drawn('shape-square', 935, 90, 26, 900, { color: '#5a2f18', rotate: 7 }),
    drawn('shape-square', 1000, 90, 26, 900, { color: '#5a2f18', rotate: 4 }),
    words('柿', 60, 60, { font: 'Zhushi', size: 190, color: '#fff8ec' }),
    words('柿柿如意', 60, 1230, { font: 'Zhushi', size: 120, color: '#fff8ec' }),
    words('霜降以后最甜', 1010, 1300, { font: 203, size: 40, color: '#ffe7c9', textAlign: 'right', room: 420 }),
  ]),

  design('食谱卡', { tags: '美食 食谱 手账 家常', photo: 'mooncakes', ground: '#dbe6df' }, [
    box(60, 60, 960, 1320, '#ffffff', { borderRadius: 24 }),
    photo(60, 60, 960, 560),
    sticker('tape-gingham', 540, 62, 380, { rotate: -2 }),
    words('外婆的月饼', 110, 665, { font: 205, size: 92, color: '#3f6152' }),
    words('用料', 112, 815, { font: 205, size: 46, color: '#e0793c' }),
    words('面粉  两碗\n红豆沙  一盆\n咸蛋黄  数着人头放\n耐心  适量', 112, 885, { font: 203, size: 36, color: ink, lineHeight: 1.6 }),
    box(540, 830, 3, 470, '#dbe6df'),
    words('做法', 590, 815, { font: 205, size: 46, color: '#e0793c' }),
    words('一  全家围着桌子坐下\n二  包得好看的送邻居\n三  包得难看的自己吃\n四  等月亮升起来', 590, 885, { font: 203, size: 36, color: ink, lineHeight: 1.6 }),
    sticker('food-mooncake', 190, 1250, 150, { rotate: -8 }),
    sticker('food-teapot', 360, 1262, 150, {}),
  ]),

  design('茶席', { tags: '美食 茶 国风 留白', photo: 'matcha', ground: '#e6e2d3' }, [
    photo(0, 720, 1080, 720),
    columns('吃\n茶\n去'.replaceAll('\n', ''), 905, 90, { font: 'Shufa', size: 200, color: '#3e4b32', letterSpacing: 0.98 }),
    columns('且将新火试新茶\n诗酒趁年华', 640, 110, { font: 201, size: 42, color: '#5c6350', lineHeight: 2, letterSpacing: 1.25 }),
    seal('无事', 13, 470, 560, 92),
    box(80, 96, 3, 540, '#a9ab95'),
    signing(words('苏轼  望江南', 110, 600, { font: 201, size: 28, color: '#8b8f7a' })),
  ]),
];
