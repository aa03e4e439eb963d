/** 电影: stills, subtitles, posters and credits. */
import { another, box, type Design, design, drawn, dusk, duskPhoto, photo, sticker, words } from '../parts';

const [white, subtitle, gold] = ['#fffffe', '#ffe27a', '#e8c98f'];
const shade = { shadowColor: '#000000', shadowRadius: 10 };

export const film: Design[] = [
  design('宽银幕', { tags: '电影 字幕 台词 横版', photo: 'fog-lamp', size: [1440, 1080], ground: '#000000' }, [
    photo(0, 150, 1440, 780),
    words('我们会在雾散的时候重逢吗', 720, 790, { font: 'default', size: 46, color: white, textAlign: 'center', room: 1200, ...shade }),
    words('Will we meet again when the fog lifts?', 720, 856, { font: 221, size: 30, color: white, textAlign: 'center', room: 1200, ...shade }),
  ]),

  design('两句对白', { tags: '电影 字幕 对白 拼图', photo: 'rain-window', ground: '#101012' }, [
    photo(0, 0, 1080, 712),
    another('umbrella', 0, 728, 1080, 712),
    words('——你怎么不打伞', 540, 612, { font: 'default', size: 46, color: subtitle, textAlign: 'center', room: 960, ...shade }),
    words('——伞给了昨天的你', 540, 1340, { font: 'default', size: 46, color: subtitle, textAlign: 'center', room: 960, ...shade }),
  ]),

  design('年度最佳影片', { tags: '电影 海报 大片 获奖', photo: 'island-tree', size: [1080, 1620], ground: dusk }, [
    ...duskPhoto(1080, 1620),
    words('湖边无事发生', 540, 1010, { font: 202, size: 150, color: white, isColored: true, textAlign: 'center', room: 1040 }),
    words('NOTHING HAPPENED BY THE LAKE', 540, 1188, { font: 224, size: 38, color: gold, isColored: true, textAlign: 'center', room: 1040 }),
    ...[['最佳日落', 210], ['最佳沉默', 540], ['最佳同行', 870]].map(([prize, x]) => [
      drawn('/stickers/kind-signature-11.png', Number(x) - 150, 1280, 300, 143, { color: gold }),
      words(String(prize), Number(x), 1326, { font: 202, size: 36, color: gold, isColored: true, textAlign: 'center', room: 170 }),
    ]).flat(),
    words('导演 晚风    主演 一棵树    摄影 你的眼睛    音乐 水声', 540, 1472, { font: 201, size: 30, color: '#a9a1b0', isColored: true, textAlign: 'center', room: 1040 }),
    words('{moment(M月D日)}  全世界同步上映', 540, 1530, { font: 201, size: 36, color: white, isColored: true, textAlign: 'center', room: 1000 }),
  ]),

  design('正在录制', { tags: '电影 录像 怀旧 取景框', photo: 'street-snow', ground: '#000000' }, [
    photo(0, 0, 1080, 1440),
    box(60, 60, 110, 6, white), box(60, 60, 6, 110, white),
    box(910, 60, 110, 6, white), box(1014, 60, 6, 110, white),
    box(60, 1374, 110, 6, white), box(60, 1270, 6, 110, white),
    box(910, 1374, 110, 6, white), box(1014, 1270, 6, 110, white),
    drawn('shape-circle', 100, 104, 40, 40, { color: '#ff3b30' }),
    words('REC', 156, 100, { font: 204, size: 48, color: white }),
    words('{moment(YYYY.MM.DD)}', 980, 100, { font: 204, size: 48, color: white, textAlign: 'right', room: 400 }),
    words('风雪夜归人', 100, 1210, { font: 204, size: 84, color: white, ...shade }),
    words('00:08:26:12', 980, 1294, { font: 204, size: 44, color: white, textAlign: 'right', room: 400 }),
  ]),

  design('片尾字幕', { tags: '电影 片尾 感谢 名单', photo: 'wires', size: [1440, 1080], ground: '#0b0b0d' }, [
    photo(90, 345, 640, 390),
    words('这一天', 1110, 150, { font: 201, size: 60, color: white, textAlign: 'center', room: 560 }),
    ...[['出品', '普通的一天'], ['领衔主演', '我'], ['友情出演', '路过的猫'], ['服装', '昨天那件'], ['配乐', '楼下的自行车铃'], ['特别鸣谢', '看到这里的你']].map(
      ([role, name], index) => [
        words(role, 1085, 300 + index * 84, { font: 201, size: 32, color: '#8f8f96', textAlign: 'right', room: 260 }),
        words(name, 1125, 300 + index * 84, { font: 201, size: 32, color: white }),
      ],
    ).flat(),
    words('全剧终', 1110, 880, { font: 201, size: 40, color: white, textAlign: 'center', room: 560 }),
  ]),

  design('电影票根', { tags: '电影 票根 约会 纪念', photo: 'city-bokeh', size: [1440, 720], ground: '#7d1f2b' }, [
    box(60, 70, 1320, 580, '#f9edd2', { borderRadius: 20 }),
    photo(60, 70, 560, 580),
    ...Array.from({ length: 12 }, (_, index) => box(1108, 96 + index * 46, 5, 26, '#7d1f2b')),
    drawn('shape-circle', 1080, 40, 60, 60, { color: '#7d1f2b' }),
    drawn('shape-circle', 1080, 620, 60, 60, { color: '#7d1f2b' }),
    words('夜未央', 670, 130, { font: 202, size: 118, color: '#7d1f2b' }),
    words('{moment(YYYY年M月D日)}\n晚场  十九点三十分\n六号厅  七排八座、九座', 674, 310, { font: 202, size: 34, color: '#4b3a30', lineHeight: 1.7 }),
    words('和你看的第一场', 674, 550, { font: 'Shouji', size: 56, color: '#7d1f2b' }),
    words('副券', 1247, 150, { font: 202, size: 64, color: '#7d1f2b', textAlign: 'center', room: 200 }),
    sticker('pointer-hearts', 1247, 360, 130, { color: '#7d1f2b' }),
    words('ADMIT\nTWO', 1247, 500, { font: 224, size: 42, color: '#7d1f2b', textAlign: 'center', room: 220, lineHeight: 1.2 }),
  ]),
];
