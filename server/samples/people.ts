/** The sample users that each new database contains. */
import type { Look } from './avatars';

export interface SamplePerson {
  username: string;
  sex: 1 | 2;
  introduction: string;
  city: string;
  /** The tags of the works that this person publishes. */
  likes: string[];
  isV?: true;
  isDonor?: true;
  look: Look;
}

/** The sample people with the user ids 1 to 12 in every database. The first one is the test account. */
// prettier-ignore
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

/** Sample people that were added in a later version. Databases created before that don't have them. */
// prettier-ignore
const newcomers: SamplePerson[] = [
  {
    username: '陆知白', sex: 1, city: '绍兴', likes: ['书法', '读书', '诗词'],
    introduction: '写字，喝黄酒，看乌篷船。',
    look: { ground: ['#c9d8d3', '#7a9e9f'], skin: '#ecc8a5', hair: '#2a2522', clothes: '#3f4e4f', style: 'parted', glasses: true },
  },
  {
    username: '唐小满', sex: 2, city: '扬州', likes: ['美食', '节气', '老物件'],
    introduction: '小满未满，万物可期。',
    look: { ground: ['#d8ecb0', '#8fbf5f'], skin: '#fbdcc4', hair: '#4a2f25', clothes: '#f0a500', style: 'bob' },
  },
  {
    username: '宋时雨', sex: 2, city: '武汉', likes: ['城市', '心情', '早安'],
    introduction: '在江边跑步，在车上写诗。',
    look: { ground: ['#ffd3c4', '#f08a70'], skin: '#f5d0b5', hair: '#1f1a1c', clothes: '#2a6f97', style: 'long' },
  },
  {
    username: '秦望舒', sex: 1, city: '酒泉', likes: ['旅行', '国风', '老物件'],
    introduction: '守着一片戈壁，看了十年月亮。', isV: true,
    look: { ground: ['#f0d9a8', '#c98f45'], skin: '#c98f68', hair: '#211b17', clothes: '#6b4226', style: 'short' },
  },
  {
    username: '阮棠梨', sex: 2, city: '福州', likes: ['花草', '手账', '美食'],
    introduction: '橘子味的手账本。',
    look: { ground: ['#ffc9a3', '#ff9a5a'], skin: '#fce1cf', hair: '#7a4528', clothes: '#fff2df', style: 'bun', glasses: true },
  },
  {
    username: '谢长风', sex: 1, city: '呼和浩特', likes: ['旅行', '雪山', '风景'],
    introduction: '风往哪吹，人往哪走。',
    look: { ground: ['#b8d8e8', '#5f93b0'], skin: '#cd9a74', hair: '#1a1714', clothes: '#264653', style: 'curly' },
  },
  {
    username: '孟南枝', sex: 2, city: '广州', likes: ['早安', '城市', '美食'],
    introduction: '早茶是一天里最大的事。',
    look: { ground: ['#ffe0e6', '#f49cae'], skin: '#f7d3ba', hair: '#2c2024', clothes: '#52796f', style: 'bob' },
  },
  {
    username: '韩暮云', sex: 1, city: '哈尔滨', likes: ['雪山', '夜色', '心情'],
    introduction: '冰城人，怕冷。',
    look: { ground: ['#d6e4f5', '#7c98c4'], skin: '#f1cdb0', hair: '#26272c', clothes: '#b23a48', style: 'parted' },
  },
  {
    username: '柳如烟雨', sex: 2, city: '无锡', likes: ['诗词', '国风', '花草'],
    introduction: '太湖边的昆曲爱好者。',
    look: { ground: ['#d3e0c8', '#7f9c6b'], skin: '#fbe2d2', hair: '#17161a', clothes: '#a8576e', style: 'bun' },
  },
  {
    username: '方寸', sex: 1, city: '景德镇', likes: ['老物件', '书法', '手账'],
    introduction: '做瓷器的。手比嘴快。', isV: true,
    look: { ground: ['#e3e8ee', '#8fa3b8'], skin: '#e3b890', hair: '#33302e', clothes: '#1d3557', style: 'short', glasses: true },
  },
  {
    username: '罗小橙', sex: 2, city: '重庆', likes: ['夜色', '美食', '城市'],
    introduction: '爬坡上坎，越爬越香。',
    look: { ground: ['#ffb38a', '#d9542b'], skin: '#f8d2b6', hair: '#3b1f17', clothes: '#ffe8d6', style: 'curly' },
  },
  {
    username: '易安之', sex: 2, city: '济南', likes: ['诗词', '读书', '晚安'],
    introduction: '荷花，柳树，和一本旧词集。',
    look: { ground: ['#cde7e1', '#5fa89a'], skin: '#fae0d0', hair: '#2a1d1d', clothes: '#e9c46a', style: 'long', glasses: true },
  },
  {
    username: '赵一川', sex: 1, city: '西宁', likes: ['风景', '雪山', '旅行'],
    introduction: '青海湖边开民宿，欢迎来看星星。',
    look: { ground: ['#9fd0d8', '#35708a'], skin: '#c58f68', hair: '#171412', clothes: '#f4a261', style: 'curly' },
  },
  {
    username: '夏木阴阴', sex: 2, city: '长沙', likes: ['早安', '花草', '心情'],
    introduction: '喜欢树荫、冰绿豆和长假。',
    look: { ground: ['#c2e59c', '#64b36a'], skin: '#fbdcc6', hair: '#503226', clothes: '#ffffff', style: 'long' },
  },
  {
    username: '梁上燕', sex: 1, city: '佛山', likes: ['节气', '老物件', '国风'],
    introduction: '记录快要消失的老手艺。',
    look: { ground: ['#e8c9a0', '#a8703c'], skin: '#dcae88', hair: '#2b2420', clothes: '#344e41', style: 'short' },
  },
  {
    username: '顾盼', sex: 2, city: '青岛', likes: ['海边', '早安', '手账'],
    introduction: '啤酒、礁石、红瓦，样样都爱。',
    look: { ground: ['#bfe3f5', '#5cabd6'], skin: '#fce0cc', hair: '#6a3a22', clothes: '#ef476f', style: 'bob', glasses: true },
  },
  {
    username: '老周的镜头', sex: 1, city: '黄山', likes: ['风景', '旅行', '夜色'],
    introduction: '退休后的第七年，第四台相机。', isDonor: true,
    look: { ground: ['#c6ccd4', '#6f7b8a'], skin: '#e0b48e', hair: '#9a9a9e', clothes: '#495057', style: 'parted', glasses: true },
  },
  {
    username: '阿柚', sex: 2, city: '三亚', likes: ['海边', '晚安', '心情'],
    introduction: '把日落装进口袋。',
    look: { ground: ['#ffd6a5', '#ff7f6b'], skin: '#e6b088', hair: '#1d1716', clothes: '#80ced7', style: 'long' },
  },
];

export const everybody = [...people, ...newcomers];
