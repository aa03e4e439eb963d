import { simplified } from '../../search';

/** The universities that users can choose. Ids are positions in this list, so new names must be added at the end. */
const names = `
北京大学 清华大学 中国人民大学 北京师范大学 北京航空航天大学 北京理工大学 中国农业大学 北京科技大学 北京交通大学 北京邮电大学
北京外国语大学 北京语言大学 中国传媒大学 中央民族大学 对外经济贸易大学 中央财经大学 中国政法大学 北京林业大学 北京工业大学 首都师范大学
中央美术学院 中央音乐学院 中国音乐学院 中央戏剧学院 北京电影学院 北京舞蹈学院 北京服装学院 南开大学 天津大学 天津师范大学 天津美术学院
河北大学 燕山大学 河北师范大学 山西大学 太原理工大学 内蒙古大学 内蒙古师范大学 大连理工大学 东北大学 辽宁大学 大连海事大学 鲁迅美术学院
吉林大学 东北师范大学 延边大学 哈尔滨工业大学 哈尔滨工程大学 东北林业大学 黑龙江大学 复旦大学 上海交通大学 同济大学 华东师范大学 华东理工大学
东华大学 上海大学 上海外国语大学 上海财经大学 上海师范大学 上海戏剧学院 上海音乐学院 南京大学 东南大学 南京师范大学 南京航空航天大学 南京理工大学
河海大学 南京农业大学 南京艺术学院 苏州大学 江南大学 扬州大学 江苏师范大学 浙江大学 中国美术学院 浙江工业大学 浙江师范大学 杭州师范大学 宁波大学
浙江理工大学 中国科学技术大学 安徽大学 合肥工业大学 安徽师范大学 厦门大学 福州大学 福建师范大学 华侨大学 南昌大学 江西师范大学 景德镇陶瓷大学
山东大学 中国海洋大学 山东师范大学 青岛大学 中国石油大学（华东） 郑州大学 河南大学 河南师范大学 武汉大学 华中科技大学 华中师范大学 武汉理工大学
中国地质大学（武汉） 中南财经政法大学 华中农业大学 湖北大学 湖北美术学院 中南大学 湖南大学 湖南师范大学 湘潭大学 中山大学 华南理工大学 暨南大学
华南师范大学 深圳大学 汕头大学 广州美术学院 广东外语外贸大学 广西大学 广西师范大学 海南大学 重庆大学 西南大学 重庆师范大学 四川美术学院 四川大学
电子科技大学 西南交通大学 西南财经大学 四川师范大学 四川音乐学院 贵州大学 贵州师范大学 云南大学 昆明理工大学 云南师范大学 云南艺术学院 西藏大学
西安交通大学 西北工业大学 西北大学 陕西师范大学 西安电子科技大学 长安大学 西安美术学院 西北农林科技大学 兰州大学 西北师范大学 青海大学 宁夏大学
新疆大学 石河子大学 香港大学 香港中文大学 香港科技大学 澳门大学 台湾大学 台湾师范大学 台湾艺术大学`
  .trim()
  .split(/\s+/);

const universities = names.map((school_name, index) => ({ id: index + 1, school_name }));

const most = 50;

/** Whether the input can be short for this name, like 北大 for 北京大学 and 国美 for 中国美术学院. */
function isShortFor(name: string, typed: string): boolean {
  let index = -1;
  return !typed.includes('大学') && [...typed].every((each) => (index = name.indexOf(each, index + 1)) >= 0);
}

/** Returns how well a name matches the input: 0 for the best matches, undefined for none. */
function rankOf(name: string, typed: string): number | undefined {
  // 北大 means 北京大学 rather than 河北大学.
  if (/^.大$/u.test(typed) && name.length === 4 && name.startsWith(typed.slice(0, -1)) && name.endsWith('大学'))
    return 0;
  if (name.includes(typed)) return 1;
  return isShortFor(name, typed) ? 2 : undefined;
}

export function searchUniversities(words: string) {
  const typed = simplified(words);
  if (!typed) return [];
  const rank = ({ school_name }: (typeof universities)[number]) => rankOf(simplified(school_name), typed);
  return [0, 1, 2].flatMap((wanted) => universities.filter((each) => rank(each) === wanted)).slice(0, most);
}

export const findUniversity = (id: number) => universities.find((each) => each.id === id);
