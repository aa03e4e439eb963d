/** 祝福: for holidays and celebrations. */
import { box, columns, type Design, design, drawn, photo, seal, sticker, words } from '../parts';

/**
 * In 斗方 the red is both the ground and the outline of 福, which sets the gold character off from
 * the photo behind it. 喜帖 uses it for the band and the thin rule. The gold is also the colour of
 * the clouds in 月满中秋, so check three designs after changing it.
 */
const [red, gold] = ['#b3261e', '#f0cf8a'];

/**
 * The bunting of 生日快乐 hangs in a curve: its y comes to 20 - 18 * |2 - index|, so the five flags
 * start at -16, 2, 20, 2 and -16, with the middle one lowest. Number and String are needed because
 * the mixed pairs are typed as string or number. In 月满中秋 the disc and the photo share the centre
 * (540, 480), and their sides of 750 and 690 leave a rim of 30. In 谢谢你 the tilted card has the
 * ground's colour and reaches 60 past both sides, so that its ends stay out of sight.
 */
export const wishes: Design[] = [
  design('斗方', { tags: '祝福 春节 新年 红色 福', photo: 'lanterns', size: [1080, 1080], ground: red }, [
    photo(90, 90, 900, 900, { shape: 'diamond' }),
    drawn('shape-diamond-line', 50, 50, 980, 980, { color: gold }),
    words('福', 540, 300, { font: 167, size: 420, color: gold, stroke: red, strokeWidth: 8, textAlign: 'center', room: 600 }),
    words('新春', 60, 60, { font: 167, size: 96, color: gold }),
    words('大吉', 1020, 920, { font: 167, size: 96, color: gold, textAlign: 'right', room: 300 }),
  ]),

  design('生日快乐', { tags: '祝福 生日 可爱 派对', photo: 'cherries', ground: '#ffd9dc' }, [
    ...[['#ff8f8f', 60], ['#ffd166', 240], ['#8ecae6', 420], ['#b5e48c', 600], ['#cdb4db', 780]].map(([color, x], index) =>
      drawn('shape-triangle', Number(x), -20 + Math.abs(2 - index) * -18 + 40, 180, 170, { color: String(color), rotate: 180 }),
    ),
    photo(190, 300, 700, 700, { borderRadius: 350, border: { borderWidth: 22, borderColor: '#fffffe' } }),
    sticker('food-cake', 860, 900, 290, { rotate: 6 }),
    sticker('sky-sparkles', 190, 350, 130, {}),
    words('生日快乐', 540, 1050, { font: 205, size: 180, color: '#e5536a', textAlign: 'center', room: 1000, stroke: '#ffffff', strokeWidth: 10 }),
    words('愿你永远有糖吃，有人疼', 540, 1285, { font: 205, size: 52, color: '#8a4552', textAlign: 'center', room: 1000 }),
  ]),

  design('月满中秋', { tags: '祝福 中秋 月亮 夜色 团圆', photo: 'mooncakes', ground: '#16233f' }, [
    drawn('shape-circle', 165, 105, 750, 750, { color: '#f6e3ae' }),
    photo(195, 135, 690, 690, { borderRadius: 345 }),
    sticker('ornament-cloudPair', 260, 800, 420, { color: gold }),
    sticker('ornament-cloud', 880, 700, 330, { color: gold }),
    sticker('animal-rabbit', 820, 200, 150, { rotate: 8 }),
    words('花好月圆', 540, 970, { font: 'Zhushi', size: 190, color: '#f6e3ae', textAlign: 'center', room: 1000 }),
    words('把月亮分成小块，寄给每一个想念的人', 540, 1230, { font: 203, size: 40, color: '#aab5cf', textAlign: 'center', room: 960 }),
    seal('团圆', 1, 540, 1345, 80),
  ]),

  design('喜帖', { tags: '祝福 婚礼 请柬 爱情 红色', photo: 'rose-glass', ground: '#f6ece0' }, [
    box(0, 0, 330, 1440, red),
    sticker('ornament-joy', 165, 200, 190, { color: gold }),
    columns('良辰美景', 165, 420, { font: 167, size: 130, color: gold, letterSpacing: 1.5 }),
    photo(400, 100, 600, 690, { shape: 'arch' }),
    words('诚邀您\n见证我们的幸福', 700, 850, { font: 66, size: 66, color: '#6e2a22', textAlign: 'center', room: 640, lineHeight: 1.45 }),
    words('新郎  阿远    新娘  小满', 700, 1080, { font: 201, size: 40, color: '#6e2a22', textAlign: 'center', room: 640 }),
    box(560, 1160, 280, 3, red),
    words('{moment(YYYY年M月D日)}\n湖畔草坪  午后三时', 700, 1190, { font: 201, size: 36, color: '#6e2a22', textAlign: 'center', room: 640, lineHeight: 1.7 }),
  ]),

  design('三好奖状', { tags: '祝福 奖状 趣味 鼓励 怀旧', photo: 'dandelion', size: [1440, 1080], ground: '#fdf3d3' }, [
    box(36, 36, 1368, 1008, undefined, { borderWidth: 26, borderColor: '#d8382a' }),
    box(76, 76, 1288, 928, undefined, { borderWidth: 4, borderColor: '#e2a93b' }),
    words('奖  状', 720, 120, { font: 202, size: 170, color: '#d8382a', textAlign: 'center', room: 1000 }),
    photo(150, 370, 420, 540, { border: { borderWidth: 12, borderColor: '#e2a93b' } }),
    words('亲爱的你：', 640, 376, { font: 203, size: 52, color: '#3a2d22' }),
    words('　　本年度坚持按时吃饭、\n偶尔早睡、认真生活，被评为', 640, 462, { font: 203, size: 48, color: '#3a2d22', lineHeight: 1.5 }),
    words('人间小可爱', 965, 640, { font: 202, size: 118, color: '#d8382a', textAlign: 'center', room: 700 }),
    seal('生活盖章', 9, 710, 860, 124),
    words('生活委员会\n{moment(YYYY年M月D日)}', 1290, 806, { font: 203, size: 42, color: '#3a2d22', textAlign: 'right', room: 480, lineHeight: 1.5 }),
  ]),

  design('谢谢你', { tags: '祝福 感谢 花束 贺卡', photo: 'tulips', ground: '#fbe3d4' }, [
    photo(0, 0, 1080, 810),
    drawn('shape-card', -60, 700, 1200, 1000, { color: '#fbe3d4', rotate: -4 }),
    words('谢谢', 70, 830, { font: 'Shufa', size: 330, color: '#b5452c' }),
    words('谢谢你在我最糟糕的那天\n说我今天的衣服很好看', 80, 1240, { font: 203, size: 44, color: '#6b4234', lineHeight: 1.6 }),
    sticker('flower-bouquet', 890, 1150, 300, { rotate: 8 }),
  ]),
];
