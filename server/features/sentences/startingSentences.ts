/** What a new picture begins with, and what its almanac says. */
import { type Verse, verses } from '../../samples/verses';
import { inLines } from './lines';

/** Verses that suit any photo, by their first words. */
// prettier-ignore
const beginnings = [
  '行到水穷处', '明月松间照', '海上生明月', '海内存知己', '落霞与孤鹜齐飞', '长风破浪会有时', '相看两不厌', '会当凌绝顶',
  '好雨知时节', '星垂平野阔', '细雨鱼儿出', '曲径通幽处', '春水碧于天', '人间四月芳菲尽', '日出江花红胜火', '我言秋日胜春朝',
  '湖光秋月两相和', '但愿人长久', '竹杖芒鞋轻胜马', '人间有味是清欢', '此心安处是吾乡', '人生如逆旅', '且将新火试新茶',
  '山重水复疑无路', '等闲识得东风面', '问渠那得清如许', '我见青山多妩媚', '苔花如米小', '日日是好日', '春有百花秋有月',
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
