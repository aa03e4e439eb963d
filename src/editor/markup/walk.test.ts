/**
 * Random edits of a page, reproducible by their seed. Drafts must contain all of them, and no edit may change other
 * components.
 */
import type { ComponentDefinition, EditorField, TemplateBody } from '@/api/catalogue';
import type { FontRecord } from '@/api/fonts';
import { Fonts, type LoadedFont } from '@/services/Fonts';
import { ElementRegistry } from '@/templates/elements/ElementRegistry';
import { template0 } from '@/templates/elements/template0';
import { parseCssStyle } from '@/templates/markup/cssStyle';
import { findElements, textOf, writeMarkup } from '@/templates/markup/tree';
import { deepCopy } from '@/templates/plainRecords';
import { Screen } from '@/theme/Screen';
import designs from '~assets/samples/templates/markup.json';

import { type Random, seedRandom, expectUndoAndRedo } from '../../../test/random';
import type { MarkupDocument, MarkupPicture, PlacedComponent, Selection } from './document';
import { draftOf } from './draft';
import { startDocument } from './edits';
import { boxesOf, boxOf } from './layers';
import { MarkupBench } from './MarkupBench';
import type { Moment } from './moment';
import { pageLayout } from './pageLayout';
import { poemTemplateFor } from './poemTemplates';
import { textComponent, textName } from './texts';
import { expandComponent, fieldsOf } from './values';
import { isByline } from './verse';

// Jest hoists these calls above the imports, so the modules that MarkupBench loads get the
// automatic mocks too.
jest.mock('../workbench/showTips');
jest.mock('@/services/tools/feedback');

/**
 * The shapes range from upright, 1080 by 1920, to a strip more than four times as wide as it is
 * high.
 */
const pictures: MarkupPicture[] = [
  { uri: 'wide.jpg', width: 4000, height: 3000 },
  { uri: 'high.jpg', width: 1080, height: 1920 },
  { uri: 'small.jpg', width: 600, height: 600 },
  { uri: 'long.jpg', width: 3000, height: 700 },
];
const sentences = [
  { content: '月落乌啼霜满天，\n江枫渔火对愁眠。', author: '张继', source: '枫桥夜泊' },
  { content: '床前明月光，\n疑是地上霜。\n举头望明月，\n低头思故乡。', author: '李白' },
];
/**
 * The empty text clears a field, the repeated couplet makes four long lines, and the last one
 * holds a placeholder and markup characters that have to survive as plain text.
 */
const words = ['今天真好看', '', '山重水复疑无路，柳暗花明又一村。\n'.repeat(4), '{date1} <b>&'];
const catalogue = designs.map(({ content }) => content as object as TemplateBody);
/**
 * template0 gets as many entries as the catalogue has designs, so a catalogue of 10 gives a list
 * of 24: 10 blank pages, 4 poem pages (one for each picture) and 10 designs.
 */
const templates = [...catalogue.map(() => template0), ...pictures.map(poemTemplateFor), ...catalogue];

const fonts: FontRecord[] = ['traditional', 'simplified'].map((locale, at) => ({
  id: 900 + at,
  name: locale,
  file: `${locale}.ttf`,
  family: locale,
  locale,
  traditionalChinese: locale === 'traditional',
}));

/** Templates whose drawings contain texts, refer to the day and the place, and use several fonts. */
const drawings: TemplateBody[] = [
  {
    text: `<div>{date1} {weekDayCN}<text name="big" font-size="30" letter-spacing="1.5">春江花月夜</text>
      <text name="side" vertical-align="right" max-length="9">万里归来</text></div>`,
  },
  {
    data: {
      title: { default: '万里江山', type: 'string' },
      titleFont: { default: 'default', type: 'font' },
      font: { default: 'default', type: 'font' },
    } as const,
    fields: [
      { type: 'font', name: 'titleFont' },
      { type: 'font', name: 'font' },
      { type: 'text', name: 'title' },
    ] as EditorField[],
    text: `<touchable><span style="font-family:{titleFont}">{title}</span><span style="font-family:{font}">{city2}
      {temperature}° {substring(district,0,2)}</span></touchable>`,
  },
  {
    subComponentData: [{ component: 'source-Text', data: { text: '旧时月色', size: 21.5 }, forcePredefine: true }],
    text: '<touchable><text color="#c04633">几番照我</text><text align="center"/></touchable>',
  },
].map(({ text: html, ...drawing }) => ({
  viewbox: { width: 300, height: 400 },
  components: { card: { ...drawing, html } },
  html: '<div><div style="position:absolute;top:20;left:20"><component name="card"/></div>{elements}</div>',
}));

/**
 * The two moments differ in every value, so a text that is filled in again at the wrong moment
 * shows up in the comparison. Months count from 0: these are 8 March 2024 and 1 July 2025.
 */
const [today, later]: Moment[] = [
  {
    date: new Date(2024, 2, 8),
    place: { city: '苏州市', district: '姑苏区', address: '平江路', latitude: 31.3, longitude: 120.6 },
    weather: { temperature: 8, weather: '小雨' },
    almanac: { type: 0, content: '读书' },
  },
  {
    date: new Date(2025, 6, 1),
    place: { city: '杭州市', district: '西湖区', address: '北山街', latitude: 30.3, longitude: 120.1 },
    weather: { temperature: 31, weather: '晴' },
    almanac: { type: 1, content: '久坐' },
  },
];

const sizeOf = ({ template: { viewbox } }: MarkupDocument) => ({
  width: viewbox?.width || 300,
  height: viewbox?.height || 300,
});

/**
 * Returns the position on the page at which the layout places a component, measured at the corner to which the
 * component is aligned.
 */
function homeOf(document: MarkupDocument, name: string) {
  const { width, height } = sizeOf(document);
  // The component must have a box in the layout, otherwise this throws.
  const { style } = boxOf(pageLayout(document), name)!.attributes;
  // A style with right or bottom is measured from the far edge: on a page 300 wide, right:20 gives
  // x = 280. Without either side, the position is 0.
  const { left = 0, right, top = 0, bottom } = parseCssStyle(style) as Record<string, number>;
  return { x: right === undefined ? left : width - right, y: bottom === undefined ? top : height - bottom };
}

/** The texts within a component's drawing. */
const textsIn = (component: PlacedComponent, document: MarkupDocument, moment: Moment) =>
  findElements(expandComponent(component, { document, moment }), 'text');

/** The visible contents of a component, with its position and size. */
function lookOf(document: MarkupDocument, component: PlacedComponent, moment = today) {
  const { name, offset, angle, scale, crop } = component;
  // Each text of the drawing is also expanded as a component of its own, so that a change to a
  // single text is noticed.
  const texts = textsIn(component, document, moment).map((tag) => textComponent(component, tag));
  const drawn = [component, ...texts]
    .map((part) => writeMarkup(expandComponent(part, { document, moment })))
    .join('\n');
  // Drafts contain the URLs of pictures that are bundled with the app.
  return [name, drawn.replace(/\/app\/elements\/([\w-]+).png/g, '$1'), offset, angle, scale, crop];
}

function pageOf(document: MarkupDocument, moment = today) {
  const { template, components } = document;
  // Boxes that don't belong to a component are left out. The others stay in the order of the
  // layout, so a changed order of layers makes two pages unequal.
  const boxes = boxesOf(pageLayout(document)).filter(({ name }) => components[name]);
  const shown = boxes.map(({ name, element }) => [
    element.attributes.style,
    ...lookOf(document, components[name], moment),
  ]);
  return [template.viewbox, template.canvasBackground, shown];
}

/** The text of all components that are on the page. */
function wordsOn(document: MarkupDocument) {
  // Returns pairs of name and text. flatMap removes only the outer array, and the empty array
  // drops a component that is off the page.
  const { width, height } = sizeOf(document);
  return Object.values(document.components).flatMap((component) => {
    const home = homeOf(document, component.name);
    const [x, y] = [home.x + component.offset.x, home.y + component.offset.y];
    // The tolerance is a tenth of the page on either side: with a width of 300, positions between
    // -30 and 330 count as on the page.
    const isOn = (place: number, length: number) => place > -0.1 * length && place < 1.1 * length;
    if (!isOn(x, width) || !isOn(y, height)) return [];
    const drawn = textOf(expandComponent(component, { document, moment: today }));
    return [[component.name, drawn.replace('单击设置矩形格式', '').trim()]];
  });
}

function valueFor({ type, subType, ...field }: EditorField, { between, oneOf }: Random): unknown {
  const { min = 0, max = 100, aligns, options } = field;
  // The subtype decides first, so a field of type text with the subtype color gets a colour and
  // not one of the words.
  const kind = subType ?? type;
  if (kind === 'font') return oneOf(fonts);
  if (kind === 'color') return oneOf(['#c04633', '#ffffff80', '#000000']);
  if (kind === 'align') return oneOf(aligns?.map(({ align }) => align) ?? ['center', 'vertical-right']);
  // Sizes stop at 100 even if the field allows more: a range of 10 to 300 is drawn from 10 to 100.
  if (kind === 'size' || type === 'align-space') return between(min, Math.min(max, 100));
  if (type === 'options') return oneOf(options!);
  // For other kinds of field the result is undefined, and the edit then sets nothing.
  return type === 'text' || type === 'textarea' ? oneOf(words) : undefined;
}

/** Edits of a single component. */
const touches: Record<string, (bench: MarkupBench, name: string, random: Random) => void> = {
  change(bench, name, random) {
    const { document } = bench.state;
    const texts = textsIn(document.components[name], document, today).map((tag) => textName(name, tag));
    // Undefined selects the component itself. The texts are listed twice, so with two texts four
    // of the five entries choose a text.
    const selection: Selection = { name, text: random.oneOf([undefined, ...texts, ...texts]) };
    const field = random.oneOf(fieldsOf(selection, bench.state));
    const value = field && valueFor(field, random);
    // setFont and setValues are given no component, so the selection has to be made before them.
    bench.select(name, selection.text);
    if (field?.type === 'font') bench.setFont(field.name, value as FontRecord);
    else if (value !== undefined) bench.setValues({ [field.name]: value });
    bench.clearSelected();
  },
  move(bench, name, { between }) {
    const { width, height } = sizeOf(bench.state.document);
    // The home is worked out from the layout and entered before place is called, because the
    // corner passed to place is a position on the page.
    bench.homes.set(name, homeOf(bench.state.document, name));
    // The corner stays within the first nine tenths of the page, at most 270 of 300, so the
    // component remains on it.
    if (bench.canMove(name)) bench.place(name, { corner: { x: between(0, width * 0.9), y: between(0, height * 0.9) } });
  },
  pinch(bench, name, { between }) {
    if (bench.canMove(name)) bench.grow(bench.state.document.components[name], between(0.5, 1.5));
    bench.keepShown(name);
  },
  turn: (bench, name, { between }) => bench.canMove(name) && bench.place(name, { rotate: between(0, 360) }),
  verse: (bench, name, { oneOf }) => bench.setValuesOf({ name }, { verse: oneOf(sentences) }),
  remove: (bench, name) => bench.canRemove(name) && bench.remove(name),
  crop(bench, name, { between }) {
    // For other components this edit does nothing, but walk still lists it.
    const isPicture = bench.state.document.components[name].definition.type === 'image';
    if (isPicture) bench.change(name, { crop: { x: 0, y: 0, zoom: between(1, 3) } });
  },
};

/** Edits of the whole page. */
const changes: Record<string, (bench: MarkupBench, name: string, random: Random) => void> = {
  photo: (bench, _name, { oneOf }) => bench.setPicture(oneOf(pictures)),
  add: (bench, _name, { oneOf }) =>
    bench.addElement(oneOf(Object.values(ElementRegistry)) as ComponentDefinition, false),
  copy: (bench, name) => bench.canCopy(name) && bench.duplicate(name),
  layer: (bench, name, { oneOf }) => bench.moveLayer(name, oneOf([1, -1])),
  // The name canvas addresses the page itself and not one of its components.
  room: (bench, _name, { between }) =>
    bench.setValuesOf({ name: 'canvas' }, { adjustWidth: Math.round(between(0, 200)) }),
};

/**
 * These may replace texts and components anywhere, so walk checks nothing directly after them.
 * They still count in the comparison with the drafts.
 */
const others = {
  template: (bench: MarkupBench, _name: string, { oneOf }: Random) => bench.setTemplate(oneOf(templates)),
  undo: (bench: MarkupBench) => bench.undo(),
  redo: (bench: MarkupBench) => bench.redo(),
};

/** Makes random edits. Returns their names, which failure messages show. */
function walk(bench: MarkupBench, random: Random, oftenTaken: string[]): string[] {
  const done: string[] = [];
  for (let step = 0; step < 6; step++) {
    // Comparing before with after only means something as long as edits replace the document
    // instead of changing it in place.
    const before = bench.state.document;
    const name = random.oneOf(Object.keys(before.components)) ?? '';
    // On a page without components the name is empty, and spreading an empty string adds nothing,
    // so only edits of the whole page are left.
    const ways = { ...(name && touches), ...changes, ...others };
    // Listing a way more often makes it likelier. Fifty extra entries of change on top of the 15
    // ways give 65 entries, 51 of them change.
    const way = random.oneOf([...oftenTaken, ...Object.keys(ways)]) as keyof typeof ways;
    // oftenTaken can name an edit of a component while the page has none. The step then passes
    // without an edit.
    if (!ways[way]) continue;
    ways[way](bench, name, random);
    // Noted before the checks, so that a failure message ends with the edit that caused it.
    done.push(`${way} ${name}`);

    const after = bench.state.document;
    // Edits of the whole page may add texts, but each component that was on the page must still be
    // there with the same text.
    if (way in changes) expect([done, wordsOn(after)]).toEqual([done, expect.arrayContaining(wordsOn(before))]);
    if (!(way in touches)) continue;
    // The author's name may change, because it disappears together with the verse.
    const untouched = Object.values(before.components).filter((each) => each.name !== name && !isByline(each));
    // Looks up the components from before by name. If one has disappeared, lookOf throws and the
    // test fails as well. The box in the layout isn't compared, so other components may shift when
    // the layout changes.
    const looks = (document: MarkupDocument) =>
      untouched.map((each) => lookOf(document, document.components[each.name]));
    expect([done, looks(after)]).toEqual([done, looks(before)]);
  }
  return done;
}

it.each([
  ['a page of the catalogue', templates, ['change', 'move', 'crop', 'photo']],
  ['texts in a drawing', drawings, Array(50).fill('change')],
])('stores random edits of %s in drafts, and changes nothing else', (_, begun, oftenTaken) => {
  // The user, the screen size and the loaded fonts are global state, so they are set before the
  // first document is opened.
  globalThis.User = { username: '小满', avatar: '', qr: '/qr.png' } as never;
  Object.assign(Screen.dimensions, { width: 375, height: 667 });
  Fonts.loadedFonts = Object.fromEntries(fonts.map((font) => [font.file, font as LoadedFont]));
  for (let seed = 1; seed <= 70; seed++) {
    // One generator serves the choice of the template and both rounds, so the seed settles the
    // whole sequence. An additional draw anywhere changes everything after it.
    const random = seedRandom(seed);
    const [template, picture, sentence] = [begun, pictures, sentences].map((list) => random.oneOf<object>(list));
    // Starts as a new page and is replaced by each draft, so the second round opens the last draft
    // of the first.
    let opening: Parameters<typeof startDocument>[0] = { template, picture: picture as MarkupPicture, sentence };
    // Each draft is opened and edited a second time.
    for (const [way, now, then] of [
      ['begun', today, later],
      ['taken up again', later, today],
    ] as const) {
      const opened = startDocument(opening);
      const bench = new MarkupBench(opened, now);
      // Edits must not wait for fonts to be fetched, so this is replaced before the walk begins.
      bench.bringFonts = async () => undefined;
      const done = [way, ...walk(bench, random, oftenTaken)];

      const { document } = bench.state;
      let kept = document;
      // The first pass makes a draft of the edited page, the second a draft of that reopened
      // draft, made at the other moment.
      for (const moment of [now, then]) {
        // The copy shares no objects with the document, so nothing can pass from one to the other
        // except through the draft's contents.
        opening = { ...deepCopy(draftOf(kept, moment)), isDraft: true };
        kept = startDocument(opening);
        // The draft is drawn at the other moment and must still look as the page did when it was
        // edited: a page that showed 8 degrees in March mustn't show 31 in July.
        expect([done, pageOf(kept, then)]).toEqual([done, pageOf(document, now)]);
      }
      // Comes last because it moves the bench through its history. The page has been compared by
      // then.
      expectUndoAndRedo(bench, opened);
    }
  }
});
