/** 海报: magazines, records, exhibitions, book jackets. */
import { box, columns, type Design, design, drawn, line, photo, seal, words } from '../parts';

const [ink, white] = ['#1b1c1f', '#fffffe'];

export const poster: Design[] = [
  design('封面人物', { tags: '海报 杂志 封面 时尚', photo: 'red-umbrella', size: [1080, 1440], ground: '#ffffff' }, [
    photo(0, 0, 1080, 1440),
    words('风物', 40, 20, { font: 202, size: 400, color: white }),
    words('WIND & THINGS', 62, 470, { font: 224, size: 38, color: white }),
    words('{moment(YYYY年M月)}号', 1020, 470, { font: 202, size: 34, color: white, textAlign: 'right', room: 400 }),
    words('专题\n下雨天不回家', 60, 1020, { font: 202, size: 74, color: white, lineHeight: 1.25 }),
    words('一百种伞下的距离\n城市里最后的修伞匠\n听雨指南：屋檐、荷叶与车窗', 62, 1228, { font: 201, size: 32, color: white, lineHeight: 1.55 }),
    box(62, 985, 90, 8, '#e33d2e'),
  ]),

  design('瑞士网格', { tags: '海报 设计 几何 大字', photo: 'pool', ground: '#e5322d' }, [
    photo(360, 480, 720, 960),
    words('夏', 20, 30, { font: 'default', size: 620, color: white }),
    box(360, 440, 720, 8, white),
    words('游泳\n冰镇\n不想\n上班', 60, 800, { font: 'default', size: 84, color: white, lineHeight: 1.22 }),
    words('06—08', 1030, 60, { font: 'default', size: 84, color: white, textAlign: 'right', room: 400 }),
    words('本季限定\n逾期不候', 60, 1310, { font: 'default', size: 32, color: white, lineHeight: 1.4 }),
  ]),

  design('线装书', { tags: '海报 书籍 封面 复古 国风', photo: 'bridge', ground: '#2d4a63' }, [
    ...[180, 500, 860, 1220].map((y) => box(960, y, 120, 5, '#e8e2d2')),
    box(960, 0, 5, 1440, '#e8e2d2'),
    box(80, 90, 220, 820, '#f6f0df'),
    box(94, 104, 192, 792, undefined, { borderWidth: 3, borderColor: ink }),
    columns('江南旧事', 190, 128, { font: 167, size: 136, color: ink, letterSpacing: 1.2 }),
    photo(380, 90, 500, 820),
    columns('卷一\n桥与水', 830, 985, { font: 167, size: 62, color: '#e8e2d2', lineHeight: 1.7 }),
    seal('藏书', 9, 190, 832, 92),
  ]),

  design('黑胶唱片', { tags: '海报 音乐 唱片 方形 圆形', photo: 'aurora', size: [1080, 1080], ground: '#12211f' }, [
    drawn('shape-circle', 330, 40, 1000, 1000, { color: '#060807' }),
    drawn('shape-circle-line', 400, 110, 860, 860, { color: '#23302d' }),
    drawn('shape-circle-line', 480, 190, 700, 700, { color: '#23302d' }),
    photo(560, 270, 540, 540, { borderRadius: 270 }),
    drawn('shape-circle', 800, 510, 60, 60, { color: '#12211f' }),
    words('极光\n电台', 60, 70, { font: 204, size: 190, color: '#8ff0c8', lineHeight: 1.08 }),
    words('A面\n1  凌晨四点的风\n2  北纬六十七度\n3  绿色的信号', 66, 620, { font: 204, size: 38, color: '#d9efe6', lineHeight: 1.5 }),
    words('33⅓ 转', 66, 965, { font: 204, size: 38, color: '#8ff0c8' }),
  ]),

  design('头版头条', { tags: '海报 报纸 趣味 复古', photo: 'balloons', ground: '#efe9da' }, [
    words('快活日报', 540, 50, { font: 43, size: 190, color: ink, textAlign: 'center', room: 1000 }),
    line('plain', 60, 270, 960, 20, ink),
    words('{moment(YYYY年M月D日)}', 70, 304, { font: 201, size: 28, color: ink }),
    words('今日无坏消息', 540, 304, { font: 201, size: 28, color: ink, textAlign: 'center', room: 400 }),
    words('定价：一个微笑', 1010, 304, { font: 201, size: 28, color: ink, textAlign: 'right', room: 400 }),
    line('plain', 60, 345, 960, 20, ink),
    words('本市一居民乘风而去', 540, 385, { font: 202, size: 98, color: ink, textAlign: 'center', room: 1030 }),
    photo(70, 540, 620, 640, { opacity: 0.92 }),
    words('本报讯  今晨六时，一只热气球载着昨夜没睡好的人升空。目击者称，他看起来轻了许多。', 730, 536, { font: 201, size: 34, color: ink, lineHeight: 1.55, room: 282 }),
    words('天气  风往南吹，适合出走。\n寻物  丢失的周末，拾到者请自用。', 70, 1225, { font: 201, size: 34, color: ink, lineHeight: 1.7 }),
    box(70, 1205, 940, 3, ink),
  ]),

  design('展览', { tags: '海报 展览 艺术 留白', photo: 'ink-water', ground: '#f5f5f3' }, [
    photo(300, 0, 780, 1040),
    columns('墨分五色', 165, 70, { font: 161, size: 190, color: ink, letterSpacing: 1.2 }),
    words('浓、淡、干、湿、焦', 300, 1090, { font: 201, size: 40, color: ink }),
    words('{moment(YYYY.M.D)} — 雨停那天', 300, 1175, { font: 201, size: 34, color: '#6c6e72' }),
    words('地点：你的窗前\n免费，需要安静', 300, 1240, { font: 201, size: 34, color: '#6c6e72', lineHeight: 1.6 }),
    drawn('shape-circle', 920, 1230, 110, 110, { color: '#c8352b' }),
  ]),
];
