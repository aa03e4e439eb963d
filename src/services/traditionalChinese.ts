/** Simplified characters as traditional ones, each by itself, so that a text keeps its length. */
import characters from 'opencc-js/dict/STCharacters';

let table: Map<string, string> | undefined;

function readTable() {
  return new Map(characters.split('|').map((pair) => pair.split(' ') as [string, string]));
}

/**
 * Characters that were several before they were simplified: the words in which each was meant, as pieces of regular
 * expressions. Without words it is the usual one; where none is named, that is the one of the table.
 */
// prettier-ignore
const otherwise: Record<string, Record<string, string>> = {
  丑: { 丑: '[乙丁己辛癸小]丑 公孙丑 丑[时年月牛角旦寅]' },
  万: { 万: '万俟' },
  于: { 于: '子于归 [燕凰雁鸟]于飞 于飞乐 子于役 (?<!简)单于 于谦 于良史 于右任 于武陵 于鹄 于濆 于丹' },
  云: { 云: '人云亦云' },
  伙: { 伙: '' },
  余: { 余: '问余何 识余心 亦余心 余兮 伯余 余光中 余秋雨 余华' },
  冲: { 沖: '冲[洗茶泡凉澡淡印天咖] 兴冲冲' },
  准: { 准: '[不批获核]准(?![确备时则]) 准[许予考]' },
  凄: { 淒: '' },
  几: { 几: '茶几 明几净 窗几(?![度回番时])' },
  凶: { 兇: '凶[手狠恶猛器残] [行元帮真]凶', 凶: '' },
  划: { 划: '划[船桨艇水算拳]' },
  制: { 製: '(?<![控限抑体机编])制[作造品片] [监炮仿复定研印绘自手]制(?![度止服约定力])' },
  占: { 占: '口占 占[卜星]' },
  卜: { 蔔: '萝卜' },
  卷: { 捲: '卷[起帘地土] 卷上珠 [席风]卷 云卷云舒' },
  历: { 曆: '[日农阴阳公新旧挂台黄]历(?![史经程代来历]) 历[日法书] 万历(?![史经代])' },
  发: {
    髮: `[白华黑青鬓毛鹤银秀披短]发 (?<!街)头发(?!现) (?<!必)须发 怒发冲 结发[夫妻为] [直绿]如发 (?<!花)发乱 (?<![开研])发[型髻簪梢廊]
      [长散理美假染烫洗剪束]发(?![展现出布表送生明行放动热光香着芬清])`,
  },
  只: { 隻: '[一两二三四五六七八九十百千万几数每半这那哪船]只(?![是有能要会想得好不怕为应愿知剩许管恐如在见]) 只身 影单只 单影只 只言片 只字' },
  台: { 颱: '(?<![楼亭池高歌舞瑶灯阳露月平凤琴])台风(?![雨月流])', 台: '天台 台州 兄台' },
  后: { 后: '[皇太王]后 后[妃土羿]' },
  吃: { 吃: '' },
  咸: { 鹹: '咸[菜鱼蛋味淡肉水鸭粥甜酸的咸] [太偏很]咸', 咸: '' },
  复: { 複: '(?<![恢回答])复[杂印制习写数姓诊赛述核查式] 重水复 [重繁]复' },
  夸: { 夸: '夸父' },
  姜: { 薑: '[生老红]姜 姜[茶汤汁饼芥丝糖葱]' },
  岳: { 嶽: '[五山东南西北中河望]岳(?![飞阳父母]) 岳麓', 岳: '' },
  干: {
    干: '阑干 栏干 天干地 若干 相干 长干[行曲人里] 江干(?!净) 余干 干[戈支涉预扰]',
    乾: `[泪始未尽吹风晒晾烘烤擦墨露海饼雨冰初阳口]干 不干(?![了活事涉预]) 热干面 一干二 (?<![树枝主骨])干[杯净枯燥涸裂洗脆货果粮花草冰旱]`,
  },
  并: { 并: '(?<!合)并[州刀门]' },
  征: { 徵: '征[兆候象求收集询召税稿婚君招] [特象表应]征', 征: '' },
  愈: { 癒: '[治痊病自]愈 愈合', 愈: '' },
  斗: { 斗: '[北南星泰漏熨烟五八衔]斗 斗[酒米牛转柄笠十室胆篷折] (?<!战)斗方' },
  松: { 鬆: '[放轻宽蓬稀肉]松 松[弛软懈散绑紧] 松口气 松开(?!花)' },
  沈: { 瀋: '沈阳' },
  游: { 游: '[陆溯]游 游[泳鱼丝鳞水] 游龙(?!门) (?<![此水湖江山])[上中下]游(?![人客子玩览春历])' },
  熏: { 薰: '熏[衣风陶]', 熏: '' },
  签: { 籤: '[书标抽求牙竹]签 [日便]签(?![到名约收字]) 上上签 签[筒文]', 簽: '' },
  系: { 係: '关系', 繫: '[联维牵情]系 不系(?![统列]) (?<!中)心系(?!统) (?<!体)系[缆船舟马画钓春鞋]' },
  胡: { 鬍: '胡[须渣] [大小白络刮剃]胡子' },
  脏: { 臟: '[心内五肝肾肺脾]脏 脏[腑器]' },
  致: { 緻: '[精细景]致(?!力) 别致(?!谢)' },
  舍: { 捨: '[割取施难]舍 不舍(?!昼) 舍[得弃己身] 舍不得' },
  苹: { 苹: '野之苹' },
  范: { 範: '[模规示师典风防就]范 范[围例本畴式] 范文(?!正)', 范: '' },
  获: { 穫: '收获' },
  蒙: { 濛: '[空迷]蒙 蒙蒙' },
  表: { 錶: '[手钟怀腕]表(?![示现达演明面情])' },
  谷: { 穀: '[五稻布]谷 谷[物仓粒] (?<![山空幽溪峡深])谷雨' },
  辟: { 辟: '复辟 辟[芷邪谷]' },
  郁: { 郁: '[馥浓]郁 郁达夫 郁郁[青乎]' },
  采: { 采: '[神风文光喝]采(?![莲访摘集]) 采采 采[薇葛蘩] 采石(?!场)' },
  里: { 里: '[一二三四五六七八九十百千万两几数半公邻乡故墟]里 北里(?![面头边]) 里[仁程]' },
  钟: { 鍾: '(?<!分)钟[情爱灵离] 钟山(?!寺) 钟南山 钟子期 钟神秀 钟陵 钟[馗繇嵘书] 龙钟', 鐘: '' },
  霉: { 霉: '' },
  面: { 麵: '(?<![水海湖里外表地])面[条包粉馆食] [碗吃拌拉炒泡煮削寿汤]面(?![前对容色目子]) 阳春面 方便面 热干面' },
  须: { 鬚: '[胡龙虎触]须 须[眉髯]' },
};

/** Finds the character where it stands in one of these words. */
function placesOf(character: string, words: string): RegExp {
  const places = words.split(/\s+/).flatMap((word) => {
    const parts = word.split(character);
    return parts.slice(1).map((_, place) => {
      const before = parts.slice(0, place + 1).join(character);
      const after = parts.slice(place + 1).join(character);
      return `(?<=${before})${character}(?=${after})`;
    });
  });
  return new RegExp(places.join('|'), 'y');
}

const known = new Map<string, [form: string, places: RegExp][]>();

function formsOf(character: string) {
  const forms =
    known.get(character) ??
    Object.entries(otherwise[character] ?? {}).map(
      ([form, words]) => [form, placesOf(character, words)] as [string, RegExp],
    );
  known.set(character, forms);
  return forms;
}

export function toTraditional(text: string): string {
  table ??= readTable();
  const usual = table;
  return text.replace(/./gsu, (character, at: number) => {
    const other = formsOf(character).find(([, places]) => {
      places.lastIndex = at;
      return places.test(text);
    });
    return other?.[0] ?? usual.get(character) ?? character;
  });
}
