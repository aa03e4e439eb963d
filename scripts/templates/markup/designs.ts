/*
 * Builds the list of markup designs when the module loads. Each design pairs a position, written
 * as style text, with an element, and sometimes adds attributes as a third entry. The elements
 * come from the shared helpers, while the local functions wrap `words` and add default values for
 * placeholders such as {city2} or {temperature}. The constants and arrow functions have to stand
 * above the list, because it calls them at once. The two function declarations at the end are
 * hoisted, so they can follow it, but they still read constants that must be set by then.
 */
import { author, design, type MarkupDesign, narrow, photo, poem, seal, thin, words } from './parts';

/**
 * For text on pale grounds. The dark designs 月下, 对白, 行云 and 红笺 pass their own light colours
 * instead.
 */
const ink = '#2e2a25';
const grey = '#8a8378';

/**
 * The extra options are spread last, so they win over the small grey default: `{ size: 10 }`
 * changes the size and keeps the colour, and `{ color: ink }` does the opposite.
 */
const line = (text: string, width: number, more: Partial<Parameters<typeof words>[0]> = {}) =>
  words({ text, width, size: 11, color: grey, ...more });

/**
 * Used as the default of the text field, so the element shows the city's name until a user enters
 * something else in its place.
 */
const place = '{city2}';

/** The name of the city, which is shown as soon as the location is known. Users can also enter a longer place name. */
const city = (width: number, more: Partial<Parameters<typeof words>[0]> & { room: number }) => {
  // The text is left empty here because its field is replaced below. This call supplies the
  // styling and the other data.
  const named = line('', width, more);
  // `text` has to follow the spread of the existing data, or the empty default from above would
  // win. The replacement is a whole new field, so the room is written into it again. `city2`
  // starts empty, which leaves the place blank until a name is filled in.
  return { ...named, data: { ...named.data, text: { default: place, type: 'string' as const, room: more.room }, city2: { default: '', type: 'string' as const } } };
};

/**
 * Positions and sizes are in units of the design's own box, 375 wide unless a size is given, and
 * `makeMarkup.ts` multiplies the box by three for the catalogue: 长卷 becomes 1500 by 750. Several
 * elements depend on each other's numbers. In 月下 the ring is 8 larger than the photo on each side
 * (59 and 67, 257 and 241). In 尺素 the rules are 30 apart, which equals the poem's size of 20 plus
 * its gap of 10. In 红笺 the photo is inset by the frame's border of 3, so 180 by 240 leaves 174 by
 * 234.
 */
export const markupDesigns: MarkupDesign[] = [
  design('竖笺', { tags: '诗词 国风 竖排 书法', photo: 'bamboo', ground: '#f4efe3' }, [
    ['top:34;left:30', photo(196, 294)],
    ['top:38;right:34', poem({ isColumn: true, size: 25, width: 375, room: 105, gap: 14, color: ink, font: 'Zhushi' })],
    ['top:344;left:30', author({ size: 12, width: 196, color: ink })],
    ['top:432;left:30', line('{lunarFullDate}', 230, { size: 10 })],
    ['top:448;left:30', line('{date4}', 230, { size: 10 })],
    ['bottom:34;right:36', seal('清欢'), 'width="38" height="38"'],
  ]),

  design('今日', { tags: '日签 日期 农历 简洁', photo: 'beach' }, [
    ['top:0;left:0', photo(375, 268)],
    ['top:280;left:22', words({ text: '{day}', size: 84, width: 110, color: ink, font: narrow, gap: 0 })],
    ['top:392;left:26', line('{monthUpper} {year}', 110, { font: narrow, size: 12 })],
    ['top:412;left:26', line('{weekDayCN}', 110, { size: 12 })],
    ['top:432;left:26', line('农历{lunarDate}', 110, { size: 12 })],
    ['top:300;left:146', 'width:1;height:152;background-color:#dcd7cc'],
    ['top:296;left:164', poem({ size: 16, width: 190, room: 134, gap: 10, color: ink })],
    ['top:438;left:164', author({ size: 11, width: 190, color: grey })],
  ]),

  design('月下', { tags: '诗词 夜色 圆形 深色', photo: 'moon-clouds', ground: '#182230' }, [
    ['top:44;left:67', photo(241, 241, 120)],
    ['top:36;left:59', 'width:257;height:257;border-radius:129;border-width:1;border-color:#c9b889'],
    ['top:318;left:37', poem({ size: 21, width: 301, room: 112, gap: 11, align: 'center', color: '#f1e9d2', font: 'Zhushi', spacing: 3 })],
    ['top:438;left:37', author({ size: 11, width: 301, align: 'center', color: '#a99f84' })],
    ['top:458;left:37', line('{lunarDate}', 301, { align: 'center', color: '#a99f84', size: 10 })],
  ]),

  design('对白', { tags: '电影 字幕 宽幕', photo: 'bridge', ground: '#0b0b0c' }, [
    ['top:118;left:0', photo(375, 234)],
    ['top:72;left:24', line('{date6}', 160, { font: narrow, color: '#a8a39a', size: 12 })],
    ['top:72;right:24', line('{weekDayFull}', 160, { font: narrow, color: '#a8a39a', size: 12, align: 'right' })],
    ['top:372;left:24', poem({ size: 14, width: 327, room: 80, gap: 9, align: 'center', color: '#f6f2e8' })],
    ['top:456;left:24', author({ size: 10, width: 327, align: 'center', color: '#a8a39a' })],
  ]),

  design('画廊', { tags: '极简 留白 相框', photo: 'blue-ice' }, [
    ['top:38;left:38', photo(299, 299)],
    ['top:364;left:38', poem({ size: 13, width: 220, room: 82, gap: 8, color: ink })],
    ['top:452;left:38', author({ size: 10, width: 200, color: grey })],
    ['top:366;right:38', line('{date6}', 80, { font: narrow, align: 'right' })],
    ['top:384;right:38', city(80, { align: 'right', room: 62 })],
  ]),

  design('尺素', { tags: '手账 信笺 手写 横线', photo: 'book', ground: '#fbf6e9', elementColor: '#000' }, [
    ...Array.from({ length: 10 }, (_, at): [string, string] => [`top:${196 + at * 30};left:28`, 'width:319;height:1;background-color:#d9cfb8']),
    ['top:30;left:196', 'width:152;height:152;background-color:#fffffe;border-width:1;border-color:#e6dcc6'],
    ['top:38;left:204', photo(136, 136)],
    // The title fills its box from the top. If it has more lines, it grows upwards, away from the date.
    ['bottom:408;left:28;min-height:52', words({ text: '见字如面', size: 30, width: 160, lines: 2.5, color: ink, font: 'Shouji' })],
    ['top:92;left:28', line('{date4}', 160)],
    ['top:110;left:28', line('农历{lunarDate}', 160)],
    ['top:195;left:28', poem({ size: 20, width: 319, room: 240, gap: 10, color: ink, font: 'Shouji', spacing: 2 })],
    ['top:436;left:28', author({ size: 16, width: 319, align: 'right', color: ink, font: 'Shouji' })],
  ]),

  design('长卷', { tags: '国风 横幅 山水 书法', photo: 'lake-morning', size: [500, 250], ground: '#efe7d6' }, [
    ['top:16;left:16', photo(320, 218)],
    ['top:26;right:22', poem({ isColumn: true, size: 19, width: 200, room: 95, gap: 10, color: ink, font: 'Shufa' })],
    ['bottom:24;left:350', seal('山水'), 'width="28" height="28"'],
  ]),

  design('行云', { tags: '海报 书法 大字', photo: 'moon-sea', ground: '#20262c' }, [
    ['top:0;left:0', photo(375, 500)],
    ['top:0;left:0', 'width:375;height:500;background-color:#0000003a'],
    ['top:40;right:30', poem({ isColumn: true, size: 34, width: 380, room: 300, gap: 14, color: '#ffffff', font: 'Shufa', onPhoto: [235, 40, 110, 300] })],
    ['bottom:34;left:28', author({ size: 12, width: 319, color: '#ffffff', onPhoto: [28, 446, 140, 20] })],
    ['bottom:54;left:28', line('{date6}', 180, { font: narrow, color: '#ffffff', size: 13, onPhoto: [28, 424, 100, 20] })],
  ]),

  design('红笺', { tags: '祝福 喜庆 金色 竖排', photo: 'moon-plum', ground: '#9d2b22' }, [
    ['top:12;left:12', 'width:351;height:476;border-width:1;border-color:#dcb877'],
    ['top:40;left:40', 'width:180;height:240;border-width:3;border-color:#dcb877'],
    ['top:43;left:43', photo(174, 234)],
    ['top:38;right:40', poem({ isColumn: true, size: 23, width: 226, room: 105, gap: 12, color: '#f3d9a4', font: 'Zhushi' })],
    // The author's name below the verse.
    ['top:288;right:40', author({ size: 10, width: 250, align: 'right', color: '#dcb877' })],
    // The title, which grows upwards.
    ['bottom:86;left:38;min-height:84', words({ text: '万事胜意', size: 50, width: 300, lines: 2, color: '#f3d9a4', font: 'Zhushi' })],
    ['top:414;left:42', line('{lunarFullDate}', 200, { color: '#dcb877', size: 10 })],
  ]),
  design('宜', { tags: '日签 黄历 国风', photo: 'lake-morning', ground: '#f5efe0', elementColor: '#000' }, [
    ['top:20;left:20', 'width:335;height:460;border-width:1;border-color:#b83a2b'],
    ['top:40;left:40', almanac('{tabooType}', 84, 100)],
    ['top:62;left:146', almanac('{taboo}', 34, 190, 58)],
    ['top:122;left:148', line('{lunarFullDate}', 190, { size: 10 })],
    ['top:160;left:40', photo(295, 196)],
    ['top:374;left:40', poem({ size: 15, width: 295, room: 68, gap: 9, color: ink })],
    ['top:445;left:40', author({ size: 11, width: 140, gap: 3, color: grey })],
    ['bottom:38;right:40', line('{date4}', 150, { align: 'right', size: 10 })],
  ]),

  design('路过', { tags: '旅行 地点 天气', photo: 'bridge', ground: '#f2f0ec' }, [
    ['top:0;left:0', photo(375, 330)],
    ['top:350;left:26', city(200, { size: 30, color: ink, font: 'Zhushi', room: 44 })],
    ['top:358;right:26', { ...line('', 100, { align: 'right', font: narrow, size: 20, color: ink }), ...temperature() }],
    ['top:398;left:26', line('{date3} {weekDayCN2}', 323)],
    ['top:424;left:26', poem({ size: 13, width: 323, room: 66, gap: 7, color: ink, font: thin })],
  ]),
];

/** Activities that the almanac recommends or advises against for the day. */
function almanac(text: string, size: number, width: number, room?: number) {
  // 宜 calls this twice: once for the large heading, without a room, and once for the activities,
  // with a room of 58. Both share the red and the font, so the pair is restyled here.
  const shown = words({ text, size, width, room, color: '#b83a2b', font: 'Zhushi', gap: 0 });
  // Each call declares both fields, whichever of the two placeholders its text contains, so the
  // heading and the activities have the same defaults. The spread comes first to keep the fields
  // that `words` made.
  return { ...shown, taboo: true, data: { ...shown.data, tabooType: { default: '宜', type: 'string' as const }, taboo: { default: '浪荡', type: 'string' as const } } };
}

/** The temperature, which stays empty until the weather is known. */
function temperature() {
  // Only the data of this element is used. 路过 spreads the result over a `line` with the same
  // options, so the data and html from here replace those of that line. A new width, size, font or
  // colour therefore has to be set here to have an effect.
  const shown = line('', 100, { align: 'right', font: narrow, size: 20, color: ink });
  // Both values start empty, and the condition on the temperature encloses the degree sign and the
  // weather too, so that no lone "°" appears before there is a number. The weather's size is
  // computed from the temperature's: 20 * 0.55 = 11.
  return {
    data: { ...shown.data, temperature: { default: '', type: 'string' as const }, weather: { default: '', type: 'string' as const } },
    html: `<touchable><display if="temperature"><div style="width:{width};text-align:right;font-family:{font};color:{color}">
      <span style="font-size:{size}">{temperature}° </span><span style="font-size:{compute({size}*0.55)}">{weather}</span>
    </div></display></touchable>`,
  };
}
