/** Determines the search terms of a line from its text and from the keywords of the whole poem. */

/** Removes words that would match the wrong topic, such as 月 for a month, or 雪 and 雨 as metaphors. */
const plain = (text: string) =>
  text
    .replace(/[一二三四五六七八九十正腊岁年日]月|月[日令]/g, '')
    .replace(/[如似胜疑若作]雪|雪浪|千堆雪|云雨|香雪/g, '')
    .replace(/商量|江山|山河|关山/g, '');

/**
 * A search term and the two ways to earn it: through the wording of the line, or through the
 * keywords of the whole text. Either one is enough.
 */
interface Topic {
  name: string;
  /**
   * Tested against the line after `plain` has shortened it, so 月 no longer matches in 二月.
   */
  words?: RegExp;
  /** The topic doesn't apply to texts that match this expression. */
  unless?: RegExp;
  /**
   * Tested against the keywords, not the line. A topic without it can only come from the wording.
   */
  about?: RegExp;
}

/**
 * At most one season is kept, the first that matches, so the order is a ranking. A line with both
 * 东风 and 梅花 matches spring and winter and gets 春天. The `unless` expressions mostly stop a line
 * that names another season outright.
 */
const seasons: Topic[] = [
  {
    name: '春天',
    words: /春|桃花|杏花|梨花|海棠|柳絮|飞絮|杨花|清明|寒食|燕子|东风|绿柳|桃李|牡丹/,
    unless: /秋|夏|冬/,
  },
  { name: '夏天', words: /夏|[荷莲藕蛙]|榴花|梅子黄|黄梅|梅子|端午|蝉|芰|暑|绿阴/, unless: /春|秋|冬|残荷|枯荷|寒蝉/ },
  {
    name: '秋天',
    words: /秋|菊|红叶|霜叶|枫|黄叶|落叶|落木|木叶|梧桐|桂花|桂子|重阳|中秋|西风|芦花|雁|寒蝉|橙/,
    unless: /春|夏|东风/,
  },
  { name: '冬天', words: /雪|冬|腊|寒梅|梅花|岁寒|冰|除夕|围炉/, unless: /春|夏|秋|落梅花|杨花|梨花|柳絮|柳绵/ },
];

/**
 * The order is a ranking here too, since a line outside the wisdom texts keeps only the first
 * three moods that match.
 */
const moods: Topic[] = [
  {
    name: '爱情',
    words: /相思|红豆|鸳鸯|连理|比翼|君子好逑|佳人|伊人|心字|执子之手|心上|销魂|灵犀|郎/,
    about: /爱情|相思|闺怨|七夕|情人|爱慕|艳情|悼亡/,
  },
  {
    name: '思念',
    words: /思君|忆君|思归|故乡|故园|乡心|乡思|归梦|乡书|家书|怀人|望乡|还家|归来|天涯|忆/,
    about: /思乡|思念|怀人|思归|怀念|羁旅|思亲|思家/,
  },
  {
    name: '离别',
    words: /别|送君|送客|阳关|折柳|长亭|离人|离愁|离恨|行人/,
    unless: /别有|别样|特别|别枝/,
    about: /送别|离别|惜别|赠别|别离/,
  },
  {
    name: '友情',
    words: /故人|知己|知音|朋|与君|同来|把酒|对酌/,
    unless: /东风/,
    about: /友情|友人|友谊|朋友|访友|好友/,
  },
  {
    name: '闲适',
    words: /闲|[卧眠坐]看|高枕|渔|钓|独坐|自在|悠然|采菊|隐|松下|煮茶|山中|清欢|野|村|抱琴|听雨|柴门|竹杖|白云深处/,
    unless: /闲愁|等闲/,
    about: /田园|闲适|归隐|隐居|隐逸|乡村|农村|山水|淡泊|旷达|乐观|寻访/,
  },
  {
    name: '励志',
    words:
      /长风破浪|会当凌|千里之行|咬定青山|千磨万击|宝剑锋|壮心|青云之志|老骥|鹏|更上一层|欲穷千里|狂沙|桑榆晚|沉舟侧畔|柳暗花明|浮云遮望眼|躬行|少壮|勤学|莫等闲|人杰|自强|跬步|厚德|弘毅|苔花|凌寒独自|天生我材|丹心|清白|凌云|绝顶|勉励|惜取少年|源头活水|读书破|腹有诗书|一寸光阴|直上九万里|送我上青云|千里快哉|岂是蓬蒿|红日初升|抖擞|九死其犹|上下而求索|岁寒|磨一剑|男儿读书|休将白发|胜春朝|诗情到碧霄|只是向上|百夫长|百丈|平生一片心/,
    about: /励志|惜时/,
  },
  {
    name: '时光',
    words:
      /光阴|流年|年华|少年|白发|白头|今年|去年|明年|年年|岁岁|岁月|古今|人生|几时|流光|逝|老|当年|当时|十年|往事|浮生/,
    about: /惜时|时光|岁月|年老|人生|感慨/,
  },
  { name: '孤独', words: /独|孤|寂寞|寂寥|无人|幽人|人踪灭/, unless: /独立小桥/, about: /孤独|孤寂|寂寞/ },
  {
    name: '豪情',
    words:
      /剑|长风|沙场|大漠|金甲|楼兰|铁马|沧海|天生我材|大江|黄河|平生意气|万丈|弓刀|金鼓|辕门|射天狼|挑灯看剑|逸兴|大鹏|英雄|狂歌|千骑|瀚海|胡天|碣石|沙如雪|燕山|玉门/,
  },
];

/**
 * These aren't limited in number and overlap freely: 月 gives both 月亮 and 夜色. Lookaheads exclude
 * compounds with another meaning, such as 海棠 for the sea. 雪山 needs 雪 and a mountain character in
 * either order, so 窗含西岭千秋雪 matches.
 */
const things: Topic[] = [
  { name: '花草', words: /花|草|[梅兰竹菊荷莲柳桃杏梨桂芦]|红叶|芳|海棠|落红/, unless: /浪花|灯花|雪花|梅子|花甲/ },
  { name: '风景', words: /[山峰岭溪泉湖]|江|河|云|林|野|天地|岸/, unless: /江湖/ },
  { name: '月亮', words: /月|婵娟|玉盘|冰轮/ },
  { name: '夜色', words: /夜|星|[灯烛]|月|三更|银河|银汉|渔火/ },
  { name: '晚安', words: /梦|眠|枕|夜|三更|睡/, unless: /睡起|梦回/ },
  { name: '早安', words: /晓|晨|朝(?!朝|廷|为)|曙|日出|初日|鸡鸣|鸡声|春眠/ },
  { name: '黄昏', words: /黄昏|斜阳|夕阳|落日|残阳|残照|日暮|晚霞|落霞|夕|日落|斜晖/ },
  { name: '雨', words: /雨/ },
  { name: '雪', words: /雪/ },
  { name: '雪山', words: /^(?=.*雪).*[山岭峰岳]/ },
  { name: '海边', words: /海(?!棠|内)|潮|浪|沧|帆|鸥/ },
  { name: '旅行', words: /[舟船帆]|客|驿|千里|万里|天涯|行人|渡|路|山川|桥/, unless: /不知来路/ },
  { name: '城市', words: /城|楼|街|巷|市|灯火|长安|洛阳|扬州/ },
  { name: '美食', words: /酒|醉|茶|杯|樽|尊前|饮|饭|鱼|蟹|荔枝|橙|菜|鸡黍/, unless: /沉醉东风/ },
  { name: '茶', words: /茶/ },
  { name: '酒', words: /酒|醉|杯|樽|尊|饮/ },
  { name: '读书', words: /书|诗|[笔墨砚]|文章|学|琴/, unless: /家书|锦书|书信|素书|尺书/ },
  { name: '书法', words: /[笔墨砚]|书(?!剑)|草书/ },
  {
    name: '节日',
    words:
      /元宵|元夜|清明|寒食|端午|七夕|牵牛|织女|鹊桥|中秋|重阳|除夕|元日|岁除|屠苏|茱萸|新年|守岁|婵娟|爆竹|火树银花/,
  },
  { name: '节气', words: /春分|清明|立春|夏至|白露|霜|立秋|谷雨|寒|暑|节物|时节/ },
  { name: '国风', words: /[琴箫笛笙扇]|楼台|罗|绣|珠帘|画|钗|佳人|秋千|窗/ },
];

/** Subjects of photos, and the characters that refer to them. */
const shown: Topic[] = [
  { name: '山', words: /[山峰岭]/ },
  { name: '湖', words: /湖|池塘|陂/ },
  { name: '江', words: /江|川|河(?!汉)/ },
  { name: '海', words: /海(?!棠|内)|沧/ },
  { name: '船', words: /[舟船帆艇]/ },
  { name: '云', words: /云(?!鬓|鬟)/ },
  { name: '雾', words: /雾|烟雨|轻烟|淡烟|蒙蒙|空蒙/ },
  { name: '日出', words: /日出|朝霞|初日|晓日|初阳|曙/ },
  { name: '夕阳', words: /夕阳|斜阳|落日|残阳|残照|斜晖|落霞|晚霞/ },
  { name: '星星', words: /星|银河|银汉|河汉/ },
  { name: '梅花', words: /梅(?!子|雨)|暗香/ },
  { name: '桃花', words: /桃/ },
  { name: '樱花', words: /樱|落红|落花/ },
  { name: '荷花', words: /[荷莲藕芰]/ },
  { name: '兰花', words: /兰(?!舟|桡|干)/ },
  { name: '菊花', words: /菊/ },
  { name: '竹子', words: /竹/ },
  { name: '柳树', words: /柳/ },
  { name: '松树', words: /松/ },
  { name: '森林', words: /林|树/ },
  { name: '红叶', words: /枫|红叶|霜叶|丹叶|红树/ },
  { name: '落叶', words: /落叶|黄叶|落木|木叶/ },
  { name: '草原', words: /草原|风吹草低|原上草|大漠|平芜|芳草连天|野旷/ },
  { name: '沙漠', words: /大漠|沙场|瀚海|楼兰|平沙/ },
  { name: '麦田', words: /麦|稻|桑/ },
  { name: '江南', words: /江南|姑苏|扬州|西湖|钱塘|画船|乌衣巷/ },
  { name: '小巷', words: /巷/ },
  { name: '桥', words: /桥/ },
  { name: '灯笼', words: /花灯|花市灯|灯火|火树银花/ },
  { name: '窗', words: /窗/ },
  { name: '影子', words: /影/ },
  { name: '鸟', words: /鸟|鹤|鹭|鸥|莺|黄鹂|燕(?!山|然)|雁|鸦/ },
  { name: '书', words: /书(?=窗|灯|声|香|卷|万|破)|读书|诗书|藏书|观书/ },
  { name: '琴', words: /琴|七弦/ },
  { name: '围棋', words: /棋/ },
];

/**
 * `unless` only blocks the match by wording: a line with 别有 can still get 离别 if the poem has the
 * keyword 送别. The expressions must stay without the g flag, because test() would then remember its
 * position and the result would depend on the lines checked before.
 */
const isAbout = ({ words, unless, about }: Topic, text: string, readers: string) =>
  (words !== undefined && words.test(text) && !unless?.test(text)) || (about !== undefined && about.test(readers));

/** The topics in a fixed order: season, mood, subjects. */
export function topicsOf(line: string, about: string[], isWisdom: boolean): string[] {
  const text = plain(line);
  // Keeps the order of the topic list, not the order of the words in the line. The keywords are
  // joined with spaces so that two neighbours can't form a new word.
  const named = (topics: Topic[]) =>
    topics.filter((topic) => isAbout(topic, text, about.join(' '))).map(({ name }) => name);
  // Philosophical lines skip seasons and subjects, as their images are rarely meant literally, but
  // keep all matching moods. With no keywords, 岁寒，然后知松柏之后凋也 gives 处世 and 励志, not 冬天.
  if (isWisdom) return ['处世', ...named(moods)];
  // Nothing removes duplicates here, so a name must not occur in two of the lists. For example,
  // 孤舟蓑笠翁 without keywords matches no season, then 孤 gives 孤独 and 舟 gives both 旅行 and 船.
  const found = [...named(seasons).slice(0, 1), ...named(moods).slice(0, 3), ...named(things), ...named(shown)];
  // Ensures that each line has at least one search term.
  return found.length > 0 ? found : ['心情'];
}
