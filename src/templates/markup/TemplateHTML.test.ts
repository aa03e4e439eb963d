/*
 * Fills values into markup and compares the result, mostly as the string that `parse` returns.
 * Each call builds a new `TemplateHTML`, whose constructor formats the data entries and writes
 * filled defaults back into the record it was given. Tests that parse repeatedly therefore create
 * or copy their entries, unless they check this very effect. The signed-in user is a global that
 * the tests share.
 */
import type { DataField } from '@/api/catalogue';

import { type MarkupOptions, TemplateHTML } from './TemplateHTML';

const parse = (html: string, options: MarkupOptions = {}) => new TemplateHTML({ html, ...options }).parse();

/** Returns the values of another component. */
const others = (name: string, entry: string) => (name === 'Title' && entry === 'color' ? '#07ae88' : undefined);

const field = (value: unknown, rules: DataField = {}): DataField => ({ default: value, ...rules });

// Some tests change the name or the QR code, so each test starts with a new object.
beforeEach(() => {
  globalThis.User = { username: '小满', avatar: '', qr: null, logo: null } as never;
});

describe('values', () => {
  // Contains what has a meaning in one of the places: tags and quotation marks, a semicolon for
  // styles, braces for placeholders, and `$&`, which a replacement string in JavaScript would
  // expand.
  const hostile = 'I <3 "you" & {date1}</div>; $& {compute(1+1)}';

  it('inserts text typed by a user unchanged into attributes, JSON and text', () => {
    const html = `<div style="color:{t};top:1"><img src="{t}"><art-text json='{"a":"{t}","b":{n}}'>{t}</art-text></div>`;
    const markup = new TemplateHTML({
      html,
      componentData: { t: hostile, n: 0 },
      data: { t: field(''), n: field(3, { type: 'int' }) },
      baseData: { date1: '2024-03-08' },
    });
    // The tree is checked before it is written, because there the values aren't escaped yet.
    const [box] = markup.expand();
    if (typeof box === 'string') throw new Error('No box');
    const [picture, lettering] = box.children as any[];
    expect(picture.attributes.src).toBe(hostile);
    // `format` turns the given 0 into an empty string. Inserted as it is, that would leave `"b":`
    // without a value, so a 0 has to appear in the JSON.
    expect(JSON.parse(lettering.attributes.json)).toEqual({ a: hostile, b: 0 });
    expect(lettering.children).toEqual([hostile]);
    // The semicolon in the typed text must not begin a third declaration.
    expect(box.attributes.style.split(';')).toHaveLength(2);
    // `{date1}` stays as typed although `date1` has a value, because inserted text isn't searched
    // for placeholders again.
    expect(markup.parse()).toContain('I &lt;3 &quot;you&quot; &amp; {date1}&lt;/div&gt;');
  });

  it('keeps line breaks in data entries with `nl2br`, also in vertical text', () => {
    const data = () => ({ a: field('一\n<br>', { nl2br: true }), b: field('一\n二') });
    // With `nl2br`, the line break becomes a `br` element, while a typed `<br>` remains text.
    // `vertical` joins its children into one text, where the break is a plain line break again.
    expect(parse('<span>{a}</span>', { data: data() })).toBe('<span>一<br>&lt;br&gt;</span>');
    expect(parse('<vertical direction="left">{a}{b}</vertical>', { data: data() })).toBe(
      '<vertical direction="left">一\n&lt;br&gt;一\n二</vertical>',
    );
  });

  // `maxLength` counts visible characters: the joined family emoji is one, and the zero-width
  // space is none. Only entries with `type: 'string'` or `split` are converted to traditional
  // characters here, so `松间` stays simplified. A given 0 becomes empty, but a default of 0 remains
  // 0.
  it.each<[DataField, unknown, unknown]>([
    [{ noPunctuation: true }, '明月，松间。', '明月 松间'],
    [{ punctuation2Lines: true }, '空山， 新雨后。天气', '空山\n新雨后\n天气'],
    [{ maxLines: 2 }, '一\n二\n三', '一\n二'],
    [{ maxLength: 2 }, '🌸👩‍👧春', '🌸👩‍👧'],
    [{ maxLength: 2 }, '\u200b春江', '\u200b春江'],
    [{ type: 'string' }, '花样年华', '花樣年華'],
    [{ split: '，' }, '花样，年华', '花樣，年華'],
    [{ type: 'int' }, '12px', 12],
    [{ type: 'int' }, 'abc', 0],
    [{ type: 'float' }, 1.5, 1.5],
    [{ type: 'int', default: 7 }, 0, ''],
    [{ type: 'int', default: 0 }, undefined, 0],
  ])('applies the rules %j: %j becomes %j', (rules, value, drawn) => {
    // No markup is needed, because the constructor already formats the entries.
    const { componentData } = new TemplateHTML({
      componentData: { k: value, isTraditionalChinese: true },
      data: { k: rules },
    });
    expect(componentData.k).toBe(drawn);
  });

  it('fills the day into a default only once', () => {
    const data = { day: field('{day2}/{day}') };
    // While the entry `day` is being formatted, `{day}` in its default still means the current
    // day, so it doesn't refer to itself. The result `5/05` then replaces the default in `data`.
    // The second call gets the same record, finds no placeholders in it and keeps the 5.
    expect(parse('{day}', { data, baseData: { day: 5 } })).toBe('5/05');
    expect(parse('{day}', { data, baseData: { day: 6 } })).toBe('5/05');
  });

  it('uses the current photo, sentence and place', () => {
    const around = { image: { uri: 'a.jpg' }, sentence: { content: '月落乌啼', author: '张继', source: '枫桥夜泊' } };
    const data = {
      picture: field('{image}'),
      sentenceContent: field('x'),
      sentenceAuthor: field('x'),
      city: field(''),
    };
    // Known placeholders without a value show a substitute such as `--`, and unknown ones stay as
    // written. `{constructor}` must count as unknown although plain objects inherit that name.
    const html = '{picture} {sentenceContent} {sentenceAuthor} {city}{district} {temperature} {unknown} {constructor}';
    expect(parse(html, { data, ...around, location: { city: '苏州', district: '吴中' } })).toBe(
      'a.jpg 月落乌啼 张继 - 枫桥夜泊 苏州吴中 -- {unknown} {constructor}',
    );
  });

  // Rules apply after the placeholders are filled in: `苏州游记` is cut to three characters. An entry
  // that refers to itself keeps that placeholder, because it is marked as formatted before its
  // default is filled.
  it.each<[string, DataField]>([
    ['蘇州風光', { default: '{city}风光。', type: 'string', noPunctuation: true }],
    ['苏州', { default: '{substring(title,0,2)}' }],
    ['苏州游', { default: '{title}', maxLength: 3 }],
    ['36', { default: '{compute({size}*2)}', type: 'int' }],
    ['05{drawn}', { default: '{day}{drawn}' }],
  ])(
    'returns %s for a default with placeholders for the place, other data entries or functions: %j',
    (drawn, rules) => {
      // `drawn` comes first, so the entries it refers to are formatted on demand. `size` becomes
      // 18, and `compute` then returns 36.
      const data = { drawn: rules, title: field('{city}游记'), size: field('{compute(9*2)}', { type: 'int' }) };
      const componentData = { isTraditionalChinese: drawn === '蘇州風光', city: '苏州' };
      expect(parse('{drawn}', { data, componentData, baseData: { day: 5 } })).toBe(drawn);
    },
  );

  // The constructor registers both sentence placeholders even if `data` has no such entries, and
  // the absent author becomes an empty text.
  it('shows the sentence also in markup without a data entry for it', () => {
    const html = '<display if="sentenceContent">{sentenceContent}</display>{sentenceAuthor}';
    expect(parse(html, { sentence: { content: '月落乌啼' } })).toBe('月落乌啼');
  });

  it('converts vertical text to traditional characters only once', () => {
    // The value is converted when it is formatted, and the markup's own text before values are
    // inserted. Text outside `vertical` stays as written.
    const options = { data: { k: field('万里', { type: 'string' }) }, componentData: { isTraditionalChinese: true } };
    expect(parse('<vertical>{k}风云</vertical>风', options)).toBe('<vertical>萬里風雲</vertical>风');
  });

  it('keeps surnames in the signature, the user name and seals, but converts other text', () => {
    Object.assign(User, { username: '余小明', isLogin: true });
    const text = (value: string) => field(value, { type: 'string' });
    const data = () => ({ watermarkUsername: text(''), by: text('{username}'), other: text('余三里') });
    const options = {
      componentData: { isTraditionalChinese: true },
      watermark: { enabled: true, type: 2, username: '于小楼' },
      baseData: {},
    };
    const html = '{watermarkUsername}{by}{other}';
    // As a surname `余` stays, but in other text it becomes `餘`. A seal anywhere in the markup
    // makes `inFont` treat the texts as names.
    expect(parse(html, { ...options, data: data() })).toBe('于小樓余小明餘三里');
    expect(parse(`<yinzhang text="{other}"></yinzhang>`, { ...options, data: data() })).toContain('余三里');
  });

  it("shows the QR code of the signed-in user, and not the previous user's", () => {
    const shared = { userQR: field('', { type: 'image' }) };
    User.qr = 'first.png';
    // The spread copies only the record. Both calls share the `userQR` entry inside it, so the
    // first picture must not remain visible through it.
    expect(parse('{userQR}', { data: { ...shared } })).toBe('first.png');
    User.qr = 'second.png';
    expect(parse('{userQR}', { data: { ...shared } })).toBe('second.png');
  });
});

describe('functions', () => {
  const data = () => ({
    size: field(12, { type: 'int' }),
    gap: field(-20, { type: 'int' }),
    font: field('default', { type: 'font' }),
    text: field('ab🌸def'),
    color: field('#fff'),
    words: field('一 , 二二', { split: ',' }),
  });

  // The default font has a line height scale of 1.2, so (12+10)*1.2 gives 26.4. `words[1]` has two
  // characters, so a width of 100 gives 50, plus 1. `substring` swaps its limits if the start is
  // larger: 3 and 1 select the characters from 1 up to 3. A missing piece is empty only for an
  // entry with `split`, so `{text[0]}` stays.
  it.each([
    ['{compute(({size}+10)*{lineHeightScale})}', '26.4'],
    ['{compute({size}*0.8)}', '9.600000000000001'],
    ['{compute(200+{gap})}', '180'],
    ['{compute(200-{gap})}', '220'],
    ['{compute(200--20)}', '220'],
    ['{compute({size}*{none})}', '0'],
    ['{compute(100*{empty})}', '0'],
    ['{compute({getFontSize(words[1], 100)}+1)}', '51'],
    ['{substring(text, 2)}', '🌸def'],
    ['{substring(text, 3, 1)}', 'b🌸'],
    ['{substring(empty, 1)}', ''],
    ['{contrast({color}, #232323)}', '#000'],
    ['{contrast(#00000080, #232323)}', '#ffffff80'],
    ['{contrast(#c04633, #232323)}', '#232323'],
    ['{getFontSize(text, {size})}', '2'],
    ['{words[0]}+{words[1]}{words[2]}{text[0]}', '一+二二{text[0]}'],
    ['{sentenceAuthor}', '张继'],
    ['{component.Title.color}{component.Title}{component.None.color}', '#07ae88'],
    ['{ios:{left:{size}}}{android:{left:{gap}}}', 'left:12'],
  ])('%s returns %s', (html, drawn) => {
    // The given 0 becomes an empty text and isn't replaced by the default 3.
    const componentData = { empty: 0, sentenceAuthor: '张继' };
    expect(
      parse(html, { data: { ...data(), empty: field(3), sentenceContent: field('') }, componentData, others }),
    ).toBe(drawn);
  });

  it("adds the font's weight, unless the markup contains a weight", () => {
    const html = `<div style="font-family:'{font}';top:1"></div>`;
    expect(parse(html, { data: data() })).toContain('font-family:Heiti SC; font-weight: bold;top:1');
    // A single `font-weight` anywhere in the markup turns off the added weight, even for other
    // elements.
    expect(parse(`${html}<div style="font-weight:normal"></div>`, { data: data() })).toContain(
      'font-family:Heiti SC;top:1',
    );
  });

  it('truncates line heights to whole points', () => {
    const html = '<div style="line-height:{compute(22.5)};top:1;line-height:normal;left:2"></div>';
    expect(parse(html)).toBe('<div style="line-height:22;top:1;left:2"></div>');
  });
});

describe('conditions', () => {
  const options = (componentData = {}) => ({
    componentData,
    data: { radius: field(3), align: field('vertical-right'), none: field('') },
  });

  // A condition that starts with `component.` bypasses the expression parser and needs the name of
  // an entry. An invalid expression counts as false instead of throwing.
  it.each([
    ['radius', true],
    ['!radius', false],
    ['none', false],
    ['radius && isIOS', true],
    ['isAndroid', false],
    ["align == 'vertical-right'", true],
    ["align.indexOf('vertical') == 0 && componentData.radius == 3", true],
    ['component.Title.color', true],
    ['component.Title', false],
    ['&& (', false],
  ])('%s: %s', (condition, isKept) => {
    expect(parse(`<display if="${condition}">a</display>`, { ...options(), others })).toBe(isKept ? 'a' : '');
  });

  it('supports opening and closing tags in separate conditions, and evaluates conditions from the outside in', () => {
    // The `view` tag opens in one block and closes in another, so `display` must work on the
    // string before it is parsed. With a radius of 0, both blocks disappear and only `a` is left.
    const html =
      '<display if="radius"><view style="top:1"></display>' +
      '<display if="align">a<display2 if="none">b</display2><span if="none">c<span>d</span></span></display>' +
      '<display if="none"></display><display if="radius"></view></display>';
    expect(parse(html, options())).toBe('<view style="top:1">a</view>');
    expect(parse(html, options({ radius: 0 }))).toBe('a');
  });
});

it('processes extremely nested markup from other users without a crash', () => {
  const times = 100_000;
  const nested = (start: string, end: string) => start.repeat(times) + end.repeat(times);
  // Each entry contains the next one twice, so `a0` would grow to 2^40 characters if it were
  // filled in completely.
  const twice = Array.from({ length: 40 }, (_, at): [string, DataField] => [
    `a${at}`,
    field(`{a${at + 1}}{a${at + 1}}`),
  ]);
  const data = () => ({ ...Object.fromEntries(twice), a40: field('哈') });
  // Only the beginning is compared: processing has to finish and keep the text before the nested
  // part, whatever becomes of the rest.
  for (const html of [
    nested('{contrast(', ',#000)}'),
    nested('{ios:{', '}}'),
    nested('<div>', '</div>'),
    '<display if="a">'.repeat(times),
    `{compute(${nested('(', ')')})}`,
    '{a0}',
  ])
    expect(parse(`<i>好</i>${html}`, { data: data() })).toMatch(/^<i>好<\/i>/);
});
