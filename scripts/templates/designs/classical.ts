/** 国风: in the style of scrolls, fans, windows and albums. */
import { box, columns, type Design, design, drawn, photo, seal, signing, words } from '../parts';

const [paper, ink, cinnabar, gold, indigo, green] = ['#f3eee2', '#2b2a28', '#9f2b22', '#e3c588', '#23384d', '#3c4938'];

/** A rib of the fan, from the rivet to the paper. */
function rib(angle: number) {
  const [from, length] = [10, 318];
  const turn = (angle * Math.PI) / 180;
  const middle = from + length / 2;
  return drawn('shape-square', 720 + middle * Math.sin(turn) - 9, 990 - middle * Math.cos(turn) - length / 2, 18, length, { color: '#8d6a48', rotate: angle });
}

export const classical: Design[] = [
  design('月洞门', { tags: '国风 花草 园林 圆形', photo: 'cherry', ground: paper }, [
    photo(330, 150, 900, 900, { borderRadius: 450 }),
    drawn('shape-circle-line', 262, 82, 1036, 1036, { color: '#b9a98a' }),
    columns('小园香径', 170, 170, { font: 'Zhushi', size: 150, color: ink, letterSpacing: 1.1 }),
    columns('无可奈何花落去\n似曾相识燕归来', 960, 1120, { font: 203, size: 30, color: '#6d6455', lineHeight: 1.9, letterSpacing: 1.2 }),
    seal('寻芳', 1, 170, 960, 84),
  ]),

  design('红墙楹联', { tags: '国风 春节 对联 红色', photo: 'palace-snow', ground: cinnabar }, [
    drawn('/stickers/frame-meander.png', 232, 252, 616, 1000, { color: gold }),
    photo(286, 322, 508, 860),
    words('岁岁平安', 540, 110, { font: 43, size: 92, color: gold, textAlign: 'center', room: 800 }),
    columns('瑞雪初晴千树白', 945, 270, { font: 43, size: 92, color: gold, letterSpacing: 1.48 }),
    columns('春风又染一墙红', 135, 270, { font: 43, size: 92, color: gold, letterSpacing: 1.48 }),
  ]),

  design('立轴', { tags: '国风 山水 装裱 书法', photo: 'river-hills', size: [1080, 1920], ground: '#d9d3c7' }, [
    box(170, 110, 740, 1660, '#8a8f7d'),
    box(206, 300, 668, 1250, '#f6f1e4'),
    box(140, 96, 800, 26, '#4a3427', { borderRadius: 13 }),
    box(120, 1752, 840, 44, '#4a3427', { borderRadius: 22 }),
    box(330, 122, 14, 178, '#6f7563'),
    box(736, 122, 14, 178, '#6f7563'),
    photo(236, 330, 608, 800),
    columns('江作青罗带\n山如碧玉簪', 740, 1175, { font: 'Zhushi', size: 56, color: ink, lineHeight: 1.6, letterSpacing: 1.12 }),
    signing(columns('韩愈诗意', 400, 1190, { font: 'Zhushi', size: 34, color: ink })),
    seal('卧游', 3, 400, 1400, 78),
  ]),

  design('折扇', { tags: '国风 夏天 扇子', photo: 'lotus', size: [1440, 1080], ground: '#dfe5d8' }, [
    photo(160, -100, 1120, 1120, { shape: 'fan' }),
    ...[-33, -22, -11, 0, 11, 22, 33].map((angle) => rib(angle)),
    drawn('shape-circle', 698, 968, 44, 44, { color: '#4d3422' }),
    columns('消夏', 190, 600, { font: 161, size: 124, color: green, isColored: true }),
    seal('清风', 2, 190, 945, 84),
    columns('轻罗小扇\n扑流萤', 1290, 640, { font: 161, size: 60, color: green, isColored: true, lineHeight: 1.7 }),
  ]),

  design('海棠窗', { tags: '国风 园林 竹子 窗', photo: 'bamboo', ground: '#eceae4' }, [
    photo(90, 130, 900, 900, { shape: 'begonia' }),
    drawn('/stickers/frame-begonia.png', 66, 106, 948, 948, { color: '#59605a' }),
    box(0, 1330, 1080, 110, '#59605a'),
    box(0, 1312, 1080, 8, '#59605a'),
    words('窗含竹色清如许', 540, 1130, { font: 203, size: 62, color: '#3c423d', textAlign: 'center', room: 900 }),
    words('人倚栏杆，风过有声', 540, 1228, { font: 203, size: 30, color: '#7f867f', textAlign: 'center', room: 900 }),
  ]),

  design('册页', { tags: '国风 书法 诗词 横版', photo: 'pine-mist', size: [1440, 1080], ground: '#c9bfa9' }, [
    box(50, 60, 1340, 960, '#f7f2e6'),
    photo(760, 110, 580, 860),
    ...[0, 1, 2, 3, 4, 5, 6].map((index) => box(122 + index * 84, 120, 2, 840, '#d6a79b')),
    box(122, 120, 506, 2, '#d6a79b'),
    box(122, 958, 506, 2, '#d6a79b'),
    columns('空山新雨后\n天气晚来秋\n明月松间照\n清泉石上流', 584, 160, { font: 'Zhushi', size: 66, color: ink, lineHeight: 84 / 66, letterSpacing: 1.5 }),
    signing(columns('王维 山居秋暝', 248, 430, { font: 'Zhushi', size: 36, color: ink, letterSpacing: 1.3 })),
    seal('清赏', 0, 164, 890, 62),
    box(718, 60, 4, 960, '#cfc4ad'),
  ]),

  design('纸上青山', { tags: '国风 山水 留白 水墨', photo: 'ridges-blue', ground: '#f4f1ea' }, [
    photo(0, 0, 1080, 940),
    drawn('/stickers/stroke-mountains.png', -70, 560, 1240, 420, { color: '#f4f1ea' }),
    box(0, 934, 1080, 506, '#f4f1ea'),
    columns('远山如黛\n近水含烟', 900, 900, { font: 'Shouji', size: 108, color: indigo, lineHeight: 1.25 }),
    words('{moment(YYYY年M月D日)}  晴', 90, 1330, { font: 203, size: 30, color: '#7b7f86' }),
    seal('看山', 15, 130, 1240, 96),
  ]),
];
