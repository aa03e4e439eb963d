/** The default sentences for new pictures, and the entries of the almanac. */
import { type Verse, verses } from '../../samples/verses';
import { inLines } from './lines';

/** The first words of verses that suit any photo, because they don't mention a season, the weather or a time of day. */
// prettier-ignore
const beginnings = [
  '行到水穷处', '海内存知己', '天生我材必有用', '相看两不厌', '浮生若梦', '会当凌绝顶', '曲径通幽处', '山不在高', '身无彩凤双飞翼',
  '但愿人长久', '人间有味是清欢', '此心安处是吾乡', '人生如逆旅', '山重水复疑无路', '问渠那得清如许', '我见青山多妩媚', '苔花如米小',
  '日日是好日', '路漫漫其修远兮', '上善若水', '不要人夸好颜色', '咬定青山不放松', '结庐在人境',
];

const sentenceOf = ({ text, author, source, tags }: Verse) => ({
  content: inLines(text),
  author,
  source,
  tags: tags.join(','),
  country: '中国',
});

export const startingSentences = verses
  .filter(({ text }) => beginnings.some((words) => text.includes(words)))
  .map(sentenceOf);

// prettier-ignore
const days: [good: string, bad: string][] = [
  ['登高', '久坐'], ['读书', '熬夜'], ['会友', '失约'], ['写信', '已读不回'], ['煮茶', '贪凉'], ['赏花', '攀折'],
  ['听雨', '抱怨'], ['早起', '赖床'], ['散步', '低头看手机'], ['整理书桌', '明日再说'], ['看云', '心急'], ['吃顿好的', '将就'],
  ['给家里打电话', '报喜不报忧'], ['晒太阳', '闷在屋里'], ['练字', '潦草'], ['种花', '忘记浇水'], ['远行', '贪多'], ['拍照', '删照片'],
  ['夸人', '较真'], ['早睡', '再看一集'], ['认真吃饭', '边走边吃'], ['发呆', '焦虑'], ['见想见的人', '等下次'], ['开窗', '叹气'],
];

const almanacLine = (type: 0 | 1, content: string) => ({ type, content });

export const almanac = days.map(([good, bad]) => ({ taboo0: almanacLine(0, good), taboo1: almanacLine(1, bad) }));
