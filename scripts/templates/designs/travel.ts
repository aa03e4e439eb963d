/** 旅行: stamps, tickets, cards and maps. */
import { another, box, columns, type Design, design, drawn, photo, sticker, words } from '../parts';

/**
 * The first colour is for print on pale surfaces, in 登机牌 and 城市名片. The second is for the caption
 * of 底片, which lies on the lower part of the first photo (60 to 630) and therefore also has a dark
 * shadow to stay readable.
 */
const [ink, cream] = ['#24282e', '#fdf8ec'];
/**
 * The last two digits of the colour are its opacity: 55 in hexadecimal is 85 of 255, a third. The
 * offset is larger downwards than sideways, as if the light came from above. 手绘路线 uses it for its
 * tilted print.
 */
const paperShadow = { shadowColor: '#00000055', shadowRadius: 12, shadowOffsetX: 2, shadowOffsetY: 5 };

/**
 * 登机牌 draws its bar code from 36 widths at a step of 20.3. The last bar starts at 580 + 35 * 20.3
 * = 1290.5, inside the right edge of 1310, and the widest bar, 14, still leaves a gap. Its two
 * notches are circles in the ground's colour, centred on the card's edges: 135 + 35 = 170 and 875
 * + 35 = 910. 三扇窗 shows one photo, cut into three by boxes in the ground's colour, so its ground
 * and those six boxes have to change together. In 底片 the photos and the frame numbers share a step
 * of 615.
 */
export const travel: Design[] = [
  design('明信片', { tags: '旅行 明信片 横版 手写', photo: 'lake-morning', size: [1440, 1080], ground: '#fbf7ec' }, [
    photo(50, 50, 690, 980),
    photo(1220, 90, 130, 150, { border: { borderWidth: 10, borderColor: '#e8dfc8' } }),
    sticker('travel-postmark-hangzhou', 1150, 190, 230, { color: '#8d3b2e', rotate: -8, opacity: 0.8 }),
    words('见字如面：\n湖水今天没有皱纹，\n我坐了很久，\n什么也没想起来。', 800, 330, { font: 'Shouji', size: 58, color: '#3b4a54', lineHeight: 1.5 }),
    ...[760, 850, 940].map((y) => box(800, y, 560, 2, '#b9b09b')),
    words('远方的你  收', 820, 770, { font: 'Shouji', size: 58, color: '#3b4a54' }),
  ]),

  design('寄出的邮票', { tags: '旅行 邮票 怀旧 江南', photo: 'canal-town', ground: '#cdb896' }, [
    drawn('/stickers/frame-stampChina.png', 180, 130, 720, 960, { color: '#fffdf6' }),
    photo(234, 184, 612, 800),
    sticker('travel-postmark-suzhou', 770, 300, 470, { color: '#3c3b3a', rotate: -12, opacity: 0.85 }),
    words('江南的雨下得很慢\n我把它寄给你', 540, 1165, { font: 'Shouji', size: 76, color: '#4a3a26', textAlign: 'center', room: 900, lineHeight: 1.35 }),
  ]),

  design('登机牌', { tags: '旅行 机票 票根 出发', photo: 'cloud-sea', size: [1440, 1080], ground: '#2f6fa8' }, [
    box(70, 170, 1300, 740, '#ffffff', { borderRadius: 36 }),
    box(70, 170, 1300, 110, '#f2b632', { borderTopLeftRadius: 36, borderTopRightRadius: 36 }),
    words('BOARDING PASS', 120, 203, { font: 202, size: 42, color: ink }),
    words('登机牌', 1310, 200, { font: 202, size: 48, color: ink, textAlign: 'right', room: 260 }),
    photo(120, 330, 400, 530, { borderRadius: 16 }),
    words('KMG', 578, 345, { font: 202, size: 104, color: '#2f6fa8' }),
    drawn('/stickers/pointer-arrow.png', 852, 372, 84, 44, { color: '#f2b632' }),
    words('HOME', 1310, 345, { font: 202, size: 104, textAlign: 'right', room: 380, color: '#2f6fa8' }),
    words('日期 DATE', 580, 530, { font: 'default', size: 26, color: '#8b95a0' }),
    words('{moment(YYYY.MM.DD)}', 580, 570, { font: 202, size: 46, color: ink }),
    words('座位 SEAT', 930, 530, { font: 'default', size: 26, color: '#8b95a0' }),
    words('靠窗', 930, 570, { font: 202, size: 46, color: ink }),
    words('登机口 GATE', 1140, 530, { font: 'default', size: 26, color: '#8b95a0' }),
    words('远方', 1140, 570, { font: 202, size: 46, color: ink }),
    box(580, 675, 730, 3, '#d8dee4'),
    ...[8, 4, 12, 4, 6, 14, 4, 8, 4, 4, 12, 6, 4, 10, 4, 14, 6, 4, 8, 12, 4, 6, 4, 10, 8, 4, 14, 4, 6, 8, 4, 12, 4, 8, 6, 4].map((width, index) =>
      box(580 + index * 20.3, 715, width, 130, ink),
    ),
    ...[135, 875].map((y) => drawn('shape-circle', 520, y, 70, 70, { color: '#2f6fa8' })),
  ]),

  design('底片', { tags: '旅行 胶片 怀旧 拼图', photo: 'lighthouse', size: [1080, 1920], ground: '#171614' }, [
    ...Array.from({ length: 19 }, (_, index) => [110, 920].map((x) => box(x, 26 + index * 102, 50, 62, '#f1ead9', { borderRadius: 12 }))).flat(),
    photo(195, 60, 690, 570, { borderRadius: 10 }),
    another('sea-rocks', 195, 675, 690, 570, { borderRadius: 10 }),
    another('sail', 195, 1290, 690, 570, { borderRadius: 10 }),
    columns('QUILLET 400', 1025, 90, { font: 'default', size: 26, color: '#e59a3c', letterSpacing: 1.05 }),
    ...['▷ 12', '▷ 12A', '▷ 13'].map((text, index) => words(text, 14, 300 + index * 615, { font: 'default', size: 26, color: '#e59a3c' })),
    words('灯塔还亮着', 540, 552, { font: 203, size: 54, color: cream, textAlign: 'center', room: 640, shadowColor: '#000000', shadowRadius: 12 }),
  ]),

  design('城市名片', { tags: '旅行 城市 海报 大字', photo: 'skyline', ground: '#f4f0e8' }, [
    photo(0, 0, 1080, 900),
    words('上海', 30, 695, { font: 202, size: 480, color: '#d5452e' }),
    words('SHANGHAI', 68, 1235, { font: 224, size: 78, color: ink }),
    words('31.23°N  121.47°E', 70, 1345, { font: 221, size: 34, color: '#7c766b' }),
    words('{moment(YYYY.MM.DD)}', 1010, 1345, { font: 221, size: 34, color: '#7c766b', textAlign: 'right', room: 400 }),
  ]),

  design('三扇窗', { tags: '旅行 风景 拼图 极简', photo: 'snow-peak', ground: '#eef1f3' }, [
    photo(70, 90, 940, 1060),
    box(364, 90, 30, 1060, '#eef1f3'),
    box(686, 90, 30, 1060, '#eef1f3'),
    box(70, 90, 294, 150, '#eef1f3'),
    box(716, 90, 294, 70, '#eef1f3'),
    box(394, 1050, 292, 100, '#eef1f3'),
    box(716, 970, 294, 180, '#eef1f3'),
    words('把雪山\n分成三份', 70, 1195, { font: 201, size: 64, color: '#33424f', lineHeight: 1.35 }),
    words('一份给昨天\n一份给路上\n一份给你', 1010, 1190, { font: 201, size: 34, color: '#6b7c89', lineHeight: 1.6, textAlign: 'right', room: 400 }),
  ]),

  design('手绘路线', { tags: '旅行 地图 手账 自驾', photo: 'dunes', ground: '#f3e6cf' }, [
    photo(90, 90, 620, 820, { border: { borderWidth: 22, borderColor: '#ffffff' }, rotate: -3, shadow: paperShadow }),
    sticker('travel-camper', 850, 240, 250, {}),
    sticker('pointer-arrowDashed', 870, 480, 200, { color: '#b0562c', rotate: 80 }),
    sticker('travel-tent', 880, 720, 230, {}),
    sticker('sky-star', 760, 900, 90, { rotate: 15 }),
    words('第三天', 90, 985, { font: 'Shouji', size: 150, color: '#b0562c' }),
    words('在沙漠里迷了一小会儿路\n后来跟着星星走', 98, 1180, { font: 'Shouji', size: 62, color: '#5a4632', lineHeight: 1.35 }),
    sticker('travel-compass', 935, 1260, 190, { rotate: 12 }),
  ]),

];

