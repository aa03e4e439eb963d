/**
 * Texts chosen by hand for photos where the automatic choice would mention something that the photo doesn't show, or
 * would cover its subject.
 */
export interface Choice {
  /** The first words of the verse. */
  verse: string;
  /**
   * A key of `layouts` in `layouts.ts`. It is used as it stands: the checks in `layoutFor` for
   * wide photos, long titles and busy grounds are skipped. Without it, `layoutFor` chooses.
   */
  layout?: string;
  /** Whether only the title of the photo is written on it, because a verse would cover its subject. */
  isAlone?: boolean;
}

/**
 * The keys are the photos' file names without extension, so `cherries.jpg` finds `cherries` and
 * gets only its title written on it. `verse` must be the exact start of a text in `verses`. When
 * all works are created, such a match rates 100 instead of its computed fit. Each verse is used
 * once in that run, so two photos with the same opening words can't both get it; the second still
 * keeps its layout but takes another verse. When single works are rendered again, opening words
 * that match nothing leave the earlier document in place.
 */
export const chosen: Record<string, Choice | undefined> = {
  aurora: { verse: '霓为衣兮风为马', layout: 'caption' },
  'bamboo-wall': { verse: '竹摇清影罩幽窗', layout: 'framed' },
  bookshelf: { verse: '读书破万卷', layout: 'shaded' },
  cherries: { verse: '流光容易把人抛', layout: 'title', isAlone: true },
  cherry: { verse: '年年岁岁花相似', layout: 'framed' },
  'city-bokeh': { verse: '灯火万家城四畔', layout: 'framed' },
  'clouds-evening': { verse: '莫道桑榆晚', layout: 'caption' },
  clover: { verse: '谁言寸草心', layout: 'shaded' },
  crescent: { verse: '无言独上西楼', layout: 'columns' },
  'dew-grass': { verse: '青青园中葵', layout: 'framed' },
  dunes: { verse: '前不见古人', layout: 'title' },
  'fir-lake': { verse: '一道残阳铺水中', layout: 'shaded' },
  'fir-snow': { verse: '忽如一夜春风来', layout: 'calendar' },
  fireworks: { verse: '东风夜放花千树', layout: 'diary' },
  'ginkgo-fallen': { verse: '自古逢秋悲寂寥', layout: 'framed' },
  lanterns: { verse: '众里寻他千百度', layout: 'framed' },
  latte: { verse: '因过竹院逢僧话', layout: 'title' },
  letter: { verse: '欲寄彩笺兼尺素', layout: 'framed' },
  'lotus-leaves': { verse: '江南可采莲', layout: 'framed' },
  magnolia: { verse: '木末芙蓉花', layout: 'columns' },
  matcha: { verse: '不要人夸好颜色', layout: 'framed' },
  'moon-clouds': { verse: '明月出天山', layout: 'columns' },
  'moon-hill': { verse: '床前明月光', layout: 'title' },
  'night-alley': { verse: '笙歌归院落', layout: 'framed' },
  notebook: { verse: '纸上得来终觉浅', layout: 'shaded' },
  'one-branch': { verse: '拣尽寒枝不肯栖', layout: 'framed' },
  'orchid-leaves': { verse: '草木有本心', layout: 'framed' },
  'painted-hills': { verse: '横看成岭侧成峰', layout: 'diary' },
  persimmons: { verse: '人生若只如初见', layout: 'framed' },
  pillars: { verse: '轻轻的我走了', layout: 'shaded' },
  'pine-mist': { verse: '只在此山中', layout: 'calendar' },
  poppy: { verse: '春花秋月何时了', layout: 'caption' },
  rafts: { verse: '渔舟唱晚', layout: 'caption' },
  'ridges-blue': { verse: '平芜尽处是春山', layout: 'calendar' },
  'rose-glass': { verse: '江南无所有', layout: 'title', isAlone: true },
  'salt-lake': { verse: '人行明镜中', layout: 'columns' },
  'seal-paste': { verse: '身无彩凤双飞翼', layout: 'framed' },
  skyline: { verse: '危楼高百尺', layout: 'diary' },
  slate: { verse: '千锤万凿出深山', layout: 'columns' },
  'snow-field': { verse: '千山鸟飞绝', layout: 'columns' },
  'snow-peak': { verse: '终南阴岭秀', layout: 'calendar' },
  'snow-roofs': { verse: '柴门闻犬吠', layout: 'diary' },
  storm: { verse: '溪云初起日沉阁', layout: 'caption' },
  'street-snow': { verse: '昨夜西风凋碧树', layout: 'calendar' },
  succulent: { verse: '万物静观皆自得', layout: 'calendar' },
  'wall-leaves': { verse: '树阴满地日当午', layout: 'caption' },
  'wash-hills': { verse: '江流天地外', layout: 'columns' },
  wheat: { verse: '夜来南风起', layout: 'calendar' },
  willow: { verse: '昔我往矣', layout: 'title', isAlone: true },
  'window-shadow': { verse: '庭有枇杷树', layout: 'framed' },
  'winter-sea': { verse: '飘飘何所似', layout: 'columns' },
  wires: { verse: '山气日夕佳', layout: 'caption' },
  'withered-lotus': { verse: '秋阴不散霜飞晚', layout: 'caption' },
};
