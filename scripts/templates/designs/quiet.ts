/** 极简: minimalist layouts with little text. */
import { box, columns, type Design, design, photo, swatch, words } from '../parts';

const [ink, grey] = ['#2a2c30', '#9a9a96'];

export const quiet: Design[] = [
  design('留白', { tags: '极简 留白 山水 画框', photo: 'wash-hills', ground: '#f7f3ea' }, [
    photo(90, 90, 900, 980),
    words('山川异域，风月同天', 90, 1150, { font: 201, size: 56, color: ink }),
    words('{moment(YYYY.MM.DD)}', 92, 1275, { font: 221, size: 32, color: '#8a7f6d' }),
  ]),

  design('一枚小照', { tags: '极简 留白 文艺 安静', photo: 'one-branch', ground: '#f7f6f3' }, [
    photo(390, 430, 300, 400),
    words('一枝独秀，不必成林', 540, 900, { font: 201, size: 34, color: ink, textAlign: 'center', room: 800 }),
  ]),

  design('地平线', { tags: '极简 横线 海边 日落', photo: 'sea-dusk', ground: '#fbfaf7' }, [
    photo(0, 640, 1080, 210),
    words('落日在开会\n海负责散场', 80, 480, { font: 201, size: 46, color: ink, lineHeight: 1.5 }),
    words('{moment(YYYY.MM.DD)}', 1000, 890, { font: 221, size: 32, color: grey, textAlign: 'right', room: 400 }),
  ]),

  design('一角', { tags: '极简 留白 花草 文艺', photo: 'magnolia', ground: '#dfe3e6' }, [
    photo(430, 620, 650, 820),
    words('玉兰\n初放', 80, 80, { font: 201, size: 128, color: ink, lineHeight: 1.2 }),
    words('春天从高处\n开始往下走', 84, 1270, { font: 201, size: 32, color: '#646b72', lineHeight: 1.7 }),
  ]),

  design('页边', { tags: '极简 竖排 诗词 文艺', photo: 'pier', ground: '#ffffff' }, [
    photo(0, 0, 820, 1440),
    columns('栈桥通往雾里，雾里通往哪里', 950, 90, { font: 203, size: 36, color: ink, letterSpacing: 1.4 }),
    box(948, 1180, 3, 170, ink),
  ]),

  design('孤月', { tags: '极简 圆形 夜色 月亮', photo: 'moon-bamboo', ground: '#e9e7e0' }, [
    photo(610, 170, 320, 320, { borderRadius: 160 }),
    box(110, 1120, 860, 2, ink),
    words('竹深留客处', 110, 1155, { font: 203, size: 48, color: ink }),
    words('月来', 970, 1155, { font: 203, size: 48, color: ink, textAlign: 'right', room: 300 }),
  ]),

  design('色卡', { tags: '极简 色卡 设计 风景', photo: 'lavender', ground: '#ffffff' }, [
    photo(60, 60, 960, 960),
    ...['#271a1c', '#422355', '#7a4e5c', '#d1be99', '#cbd1ce'].map((color, index) => swatch(60 + index * 195, 1035, 180, 180, color)),
    words('今日配色', 60, 1290, { font: 201, size: 56, color: ink }),
    words('{moment(YYYY.MM.DD)}', 1020, 1306, { font: 221, size: 34, color: grey, textAlign: 'right', room: 500 }),
  ]),];
