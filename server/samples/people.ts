/** The people who live in a new installation. The first one is the account for trying the app. */
import type { Look } from './avatars';

export interface SamplePerson {
  username: string;
  sex: 1 | 2;
  introduction: string;
  city: string;
  /** What this person likes to publish, as tags. */
  likes: string[];
  isV?: true;
  isDonor?: true;
  look: Look;
}

export const people: SamplePerson[] = [
  {
    username: '林知夏', sex: 2, city: '杭州', likes: ['诗词', '风景', '花草'],
    introduction: '把喜欢的句子写在照片上。', isDonor: true,
    look: { ground: ['#f6c9a8', '#e88f7b'], skin: '#f8dcc6', hair: '#3a2a28', clothes: '#f7f1e6', style: 'bob' },
  },
  {
    username: '沈砚秋', sex: 1, city: '苏州', likes: ['诗词', '书法', '国风', '读书'],
    introduction: '习字二十年，仍在临帖。', isV: true,
    look: { ground: ['#8aa39b', '#4d6a6d'], skin: '#eec9a9', hair: '#22262b', clothes: '#2f4858', style: 'short', glasses: true },
  },
  {
    username: '苏晚晴', sex: 2, city: '成都', likes: ['美食', '手账', '心情', '节气'],
    introduction: '一日三餐，四季流转。',
    look: { ground: ['#ffe2a8', '#f4a259'], skin: '#fbe0cc', hair: '#5a3825', clothes: '#8cb369', style: 'bun' },
  },
  {
    username: '顾北辰', sex: 1, city: '北京', likes: ['城市', '夜色', '旅行'],
    introduction: '在胡同里等一盏灯亮。', isV: true,
    look: { ground: ['#5b6c9d', '#293462'], skin: '#e9c2a0', hair: '#15171c', clothes: '#c9cbd6', style: 'parted' },
  },
  {
    username: '许青禾', sex: 2, city: '昆明', likes: ['花草', '早安', '风景'],
    introduction: '阳台上有十七盆植物，都有名字。',
    look: { ground: ['#cfe8cf', '#7fb685'], skin: '#f6d5ba', hair: '#40312b', clothes: '#fffaf0', style: 'long' },
  },
  {
    username: '江照野', sex: 1, city: '厦门', likes: ['海边', '旅行', '风景'],
    introduction: '海风、胶片、单车。',
    look: { ground: ['#a9def9', '#4ea5d9'], skin: '#dcae86', hair: '#2b211d', clothes: '#ff9f68', style: 'curly' },
  },
  {
    username: '温如初', sex: 2, city: '南京', likes: ['诗词', '心情', '晚安', '读书'],
    introduction: '睡前读一首诗。', isDonor: true,
    look: { ground: ['#d9c6ec', '#9a7fc1'], skin: '#fae1d3', hair: '#2d2433', clothes: '#6b5b95', style: 'long', glasses: true },
  },
  {
    username: '周行云', sex: 1, city: '拉萨', likes: ['雪山', '旅行', '风景'],
    introduction: '走过很多路，记住几句话。',
    look: { ground: ['#e9edf2', '#9fb1c4'], skin: '#cf9d76', hair: '#1d1a19', clothes: '#a63d40', style: 'short' },
  },
  {
    username: '叶听雨', sex: 2, city: '上海', likes: ['城市', '心情', '手账'],
    introduction: '下雨天适合写字。',
    look: { ground: ['#b7c9e2', '#6d83a8'], skin: '#f9dcc9', hair: '#6b3f2a', clothes: '#34495e', style: 'bob', glasses: true },
  },
  {
    username: '程一诺', sex: 1, city: '西安', likes: ['国风', '书法', '城市', '老物件'],
    introduction: '长安城里的普通上班族。',
    look: { ground: ['#f3d6b5', '#b5651d'], skin: '#e7bd97', hair: '#241c18', clothes: '#7a1f1f', style: 'parted' },
  },
  {
    username: '何星野', sex: 1, city: '大理', likes: ['夜色', '海边', '晚安'],
    introduction: '白天卖咖啡，晚上拍星星。',
    look: { ground: ['#3c4a7a', '#1b1f3b'], skin: '#e2b48c', hair: '#3a3a44', clothes: '#f2c14e', style: 'curly', glasses: true },
  },
  {
    username: '白鹿鸣', sex: 2, city: '桂林', likes: ['诗词', '花草', '国风', '节气'],
    introduction: '呦呦鹿鸣，食野之苹。',
    look: { ground: ['#fbd3df', '#e68aa6'], skin: '#fbe3d6', hair: '#241f24', clothes: '#d1495b', style: 'bun' },
  },
];
