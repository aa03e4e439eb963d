/** The themes of the events. Each series repeats its themes in order. */
import type { Round } from '../../rounds';

export interface Theme {
  name: string;
  subtitle: string;
  /** The tag that works need to take part. */
  tag: string;
  photo: string;
}

export interface Series {
  name: string;
  days: number;
  /** The number of past events that a new database starts with. */
  earlier: number;
  isRanked: boolean;
  themes: Theme[];
}

export const series: Series[] = [
  {
    name: 'fortnight',
    days: 14,
    earlier: 3,
    isRanked: true,
    themes: [
      { name: '给花草写句话', subtitle: '窗台上的，路边的，都算', tag: '花草', photo: 'cherry-dusk.jpg' },
      { name: '去有海的地方', subtitle: '把潮声写进照片里', tag: '海边', photo: 'sea-dusk.jpg' },
      { name: '一页好书', subtitle: '今晚读到哪一句', tag: '读书', photo: 'night-study.jpg' },
      { name: '城市漫游', subtitle: '慢慢走，总有一盏灯在等你', tag: '城市漫游', photo: 'night-alley.jpg' },
      { name: '晚安好梦', subtitle: '睡前，留一句话给今天', tag: '晚安好梦', photo: 'star-lake.jpg' },
      { name: '一日一诗', subtitle: '为今天的照片题一句诗', tag: '一日一诗', photo: 'river-hills.jpg' },
      { name: '人间烟火', subtitle: '好好吃饭，也是一首诗', tag: '美食', photo: 'tea-above.jpg' },
      { name: '上路吧', subtitle: '走过的地方，记得的句子', tag: '旅行', photo: 'balloons.jpg' },
    ],
  },
  {
    name: 'collection',
    days: 91,
    earlier: 0,
    isRanked: false,
    themes: [{ name: '中华之美', subtitle: '诗词、书画、节气、器物', tag: '中华之美', photo: 'moon-gate.jpg' }],
  },
];

const dayOf = (time: number) => {
  const date = new Date(time * 1000);
  return `${date.getMonth() + 1}月${date.getDate()}日`;
};

export const rulesOf = ({ tag }: Pick<Theme, 'tag'>, { startsAt, endsAt }: Round, isRanked: boolean) =>
  [
    `${dayOf(startsAt)}至${dayOf(endsAt - 1)}，带有“${tag}”标签的公开作品都算参加，以前发布的也算。`,
    ...(isRanked
      ? ['作品获得的赞加在一起，就是作者的成绩。赞数相同时，先注册的人在前。', '活动结束的那一刻，名次不再变动。']
      : []),
  ].join('\n');
