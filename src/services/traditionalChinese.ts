/**
 * Converts simplified Chinese characters to traditional ones, each separately, so that the length of a text doesn't
 * change. Some characters have several traditional forms. The longest known word around the character then determines
 * its form, and the most common word if several are equally long. Without a known word, the character gets its usual
 * form.
 */
import characters from 'opencc-js/dict/STCharacters';

/** The traditional forms of each simplified character, each with the words in which the character has this form. */
export type Forms = Record<string, Record<string, string>>;

/** The usual forms of characters for which the first form in OpenCC's table of characters is rarely right. */
// prettier-ignore
const usualForms: Record<string, string> = {
  伙: '伙', 凄: '淒', 凶: '凶', 占: '占', 吃: '吃', 咸: '咸', 岳: '岳', 征: '征', 游: '遊', 熏: '熏', 签: '簽', 范: '范', 钟: '鐘',
  霉: '霉',
};

/**
 * Words that OpenCC's dictionary of phrases lacks or converts differently. "[东西]岳" means 东岳 and 西岳. After a change, run
 * `scripts/fonts/makePhrases.ts`, which adds longer phrases of the dictionary that contradict these words.
 */
// prettier-ignore
const ownWords: Forms = {
  丑: { 丑: '丑寅' },
  丰: { 丰: '张三丰' },
  于: { 于: '子于役 于良史 于武陵 于鹄 于濆', 於: '于山' },
  云: { 云: '已云 云胡' },
  余: { 余: '姓余 问余何 识余心 亦余心 余兮 余秋雨 余华 余秀华 余则成 余欢水 余先生 余小姐 余老师', 餘: '雨余' },
  借: { 借: '借手 凭借力' },
  冲: { 沖: '晁冲之 冲[咖奶杯个饮] 冲一[杯碗壶]' },
  准: { 准: '不准 准考', 準: '不准[确备时了] [说拿看吃摸瞄对算准]不准' },
  几: { 几: '明几净 窗几' },
  出: { 齣: '[一两三几这那]出戏 [一两三几这那]出[好大]戏 [一两三几这那]出闹剧' },
  别: { 別: '别着' },
  制: { 製: '自制 烤制 圣制', 制: '自制[力定] [难能]自制' },
  卷: { 捲: '卷地 卷[王死春] 云卷云舒 [蛋菜肉]卷', 卷: '卷云 [考试]卷发' },
  历: { 曆: '阴历' },
  占: { 占: '占[尽得] 云占' },
  发: {
    髮: '[头脱青怒植]发 [直绿]如发 发如[雪丝] 发乱晚 散发[弄乘]',
    發: '[街镜码里外念回石木额枕骨抬低埋带山]头发 [考试]卷发 雨发香 清秋发',
  },
  只: {
    隻: '[一二两三四五六七八九十百千万几数半每哪]只 一只只 单影只 只言片 只[猫狗鸡鸭鹅鸟兔]',
    只: '[这那]只[会想不为愿剩] [可但就不还总]是只 [唯万统]一只',
  },
  咨: { 咨: '洪咨夔' },
  台: { 台: '兄台', 臺: '读书台' },
  后: { 后: '天后宫 影后视后 后母戊', 後: '风后' },
  咸: { 鹹: '咸[鸭甜酸] [偏甜不点微]咸' },
  困: { 睏: '困了 困死[了我] 困[成得] [犯太很真又]困', 困: '[太很真又好]困[难扰境惑] [被围贫脱]困了' },
  复: { 複: '重水复', 復: '复合[吧了]' },
  姜: { 薑: '红姜 姜[芥葱]' },
  尽: { 盡: '落尽' },
  岳: { 嶽: '望岳', 岳: '岱岳' },
  干: {
    干: '阑干 长干[行人里] 江干区 非干病',
    乾: '[墨露雨冰]干 还没干 吃干饭 嗓子干 皮肤干 [泪未]不干 泪始干 叶初干 [瓜薯枣]干 未干时 阳干宿 一干二 干了 先干为 饼干点 干完这[杯碗]',
    幹: `巴尔干 [你我他她们谁人友生员猫狗事]干的 干的[好事活] [不白能别想]干了 干饭 还没干[完活过什啥] 干点 干了[什啥些件坏好大蠢傻活多半很不] 干了这[行么些] 干了一[件天年票辈场番些整上下架仗]
      干了[两三几十]年`,
  },
  并: { 并: '并[刀门]' },
  当: { 當: '当当网 [妥顺停稳]当当' },
  征: { 征: '征人', 徵: '征君' },
  愈: { 癒: '[自疗]愈' },
  扎: { 紮: '[包驻结]扎 扎[营辫] 扎头发' },
  斗: { 斗: '衔斗 斗米 冲斗牛 斗牛之 酒斗' },
  托: { 託: '春心托 托[你您]的' },
  朴: { 朴: '[周杨]朴' },
  杰: { 杰: '徐元杰' },
  松: { 松: '开松 疏松影 一松占' },
  游: { 游: '游[丝鳞衍]', 遊: '游龙[门井] 此中游 游上苑' },
  签: { 籤: '日签 签文' },
  系: { 繫: '系[船舟画钓鞋红] 系安全 枫桥系 因系得 系春心 系领[带结] 系[扣围] 系在一起 系我' },
  胡: { 胡: '胡子安', 鬍: '胡茬' },
  舍: { 捨: '断舍 有舍才', 舍: '不舍昼夜' },
  苹: { 苹: '野之苹' },
  范: { 範: '范儿 很有范 正为范' },
  郁: { 郁: '郁郁[青乎]' },
  采: { 采: '采石 [叶李]采 彼采 言采 右采之', 採: '采石场 [树茶]叶采' },
  里: { 里: '[一二两三四五六七八九十百千万]里 [一二两三四五六七八九十百千万]海里 百里挑一 墟里 锦里 织里 里约 里仁 里脊', 裏: '胡同里 [故家]乡里 [海水卡]里 里长 里根本' },
  钟: {
    鍾: '钟[灵山陵繇嵘书] 钟南山 钟子期 钟神秀 姓钟 老钟头 钟楚红 钟汉良 钟丽缇 钟镇涛 钟薛高 钟先生 钟小姐 钟老师 十分钟爱',
    鐘: '分钟老师 钟山寺',
  },
  面: { 麵: '方便面 面坨 面都坨 奥灶面 [做煮吃擀]的面 吃啥面 吃什么面 吃点面 下面给你吃 [对当]面包', 面: '页面 对面包[子围] 的面[膜具]' },
};

type Words = Map<string, string>;

/** Expands "[东西]岳" to 东岳 and 西岳. */
function spell(word: string): string[] {
  const [, before, choice, after] = /^([^[]*)\[([^\]]*)\](.*)$/.exec(word) ?? [];
  return choice ? [...choice].flatMap((each) => spell(before + each + after)) : [word];
}

/** Returns a map from words to the form that a character has in them. */
const readWords = (forms: Record<string, string> = {}): Words =>
  new Map(
    Object.entries(forms).flatMap(([form, words]) =>
      words.split(/\s+/).flatMap((word) => spell(word).map((each) => [each, form] as const)),
    ),
  );

/**
 * The phrases of OpenCC's dictionary, the most common words first. They are only loaded for users who write in
 * traditional characters.
 */
let phrases: Forms[] | undefined;
let coming: Promise<void> | undefined;

export const hasPhrases = (): boolean => phrases !== undefined;

/** Loads OpenCC's phrases. Before that, some words are converted to characters with another meaning. */
export function bringPhrases(): Promise<void> {
  coming ??= import('./traditionalPhrases').then(
    (module) => {
      phrases = module.phrases;
      known.clear();
    },
    (error) => {
      coming = undefined;
      throw error;
    },
  );
  return coming;
}

/** The length of the longest known words, in characters. */
export const longestWord = 8;

const known = new Map<string, Words[]>();

/**
 * Returns the lists of words that determine a character's form. If words from two lists are equally long, the first
 * list takes precedence.
 */
export function wordsWith(character: string): Words[] {
  const words = known.get(character) ?? [ownWords, ...(phrases ?? [])].map((forms) => readWords(forms[character]));
  known.set(character, words);
  return words;
}

/**
 * Returns the traditional form that the character at position `at` has in the longest known word around it, or
 * undefined if there is no such word. If several words of one list are equally long, the one that begins last counts.
 */
export function formInWord(text: string, at: number, lists: Words[] = wordsWith(text[at])): string | undefined {
  for (let length = longestWord; length > 1; length--) {
    for (const words of lists) {
      if (words.size === 0) continue;
      for (let start = Math.min(at, text.length - length); start >= 0 && start > at - length; start--) {
        const form = words.get(text.slice(start, start + length));
        if (form) return form;
      }
    }
  }
  return undefined;
}

let table: Map<string, string> | undefined;

/** Returns the traditional form of a character without context. */
export function usualForm(character: string): string {
  table ??= new Map(characters.split('|').map((pair) => pair.split(' ') as [string, string]));
  return usualForms[character] ?? table.get(character) ?? character;
}

export const toTraditional = (text: string): string =>
  text.replace(/./gsu, (character, at: number) => formInWord(text, at) ?? usualForm(character));

/** The forms of surnames whose characters have another form in many words. */
// prettier-ignore
const surnames: Record<string, string> = {
  于: '于', 余: '余', 党: '党', 姜: '姜', 岳: '岳', 朴: '朴', 沈: '沈', 涂: '涂', 游: '游', 范: '范', 郁: '郁', 钟: '鍾',
};

/** Converts a name. In 范文芳 the surname stays 范, although 范文 is a word in which it would become 範. */
export function nameToTraditional(name: string): string {
  const converted = toTraditional(name);
  const surname = surnames[name[0]];
  return surname ? surname + converted.slice(1) : converted;
}
