import type { ComponentDefinition, DataField, TemplateBody } from '@/api/catalogue';
import { deployment } from '@/platform/deployment';
import { shadeGrid } from '@/platform/pictureShades.types';
import type { MarkupDraft } from '@/templates/draftRecords';
import { ElementRegistry } from '@/templates/elements/ElementRegistry';
import { template0 } from '@/templates/elements/template0';
import { forOthers } from '@/templates/forOthers';
import { findElements, type MarkupNode, parseMarkup, writeMarkup } from '@/templates/markup/tree';
import { isPackaged } from '@/templates/pictures';
import { deepCopy } from '@/templates/plainRecords';
import { Screen } from '@/theme/Screen';
import designs from '~assets/samples/templates/markup.json';

import type { MarkupDocument } from './document';
import { draftOf } from './draft';
import * as edits from './edits';
import { boxesOf, moveLayer } from './layers';
import type { Moment } from './moment';
import { fillOnPage, pageLayout } from './pageLayout';
import { poemTemplateFor } from './poemTemplates';
import { scaleOf } from './size';
import { expandComponent, fieldsOf, selectedComponent, valuesOf } from './values';

const moment: Moment = { date: new Date(2024, 2, 8) };
const sentence = { content: '月落乌啼', author: '张继', source: '枫桥夜泊' };

beforeEach(() => {
  globalThis.User = { username: '小满', avatar: '' } as never;
  Object.assign(Screen.dimensions, { width: 375, height: 667 });
});

const template: TemplateBody = {
  name: 'letter',
  viewbox: { width: 375, height: 500 },
  components: {
    title: {
      data: {
        text: { default: '', dataType: 'sentence-content' },
        day: { default: '{date1}' },
        city2: { default: '城市' },
      },
      fields: [{ type: 'text', name: 'text' }],
      html: '<touchable><span>{text}|{day}|{city2}</span></touchable>',
    },
  },
  html: `<div style="width:375;height:500"><img src="ground.png">
    <div style="position:absolute;top:100;left:30"><component name="title" draggable="true"/></div>{elements}</div>`,
};

const badge: ComponentDefinition = {
  name: 'Badge',
  viewbox: { width: 100, height: 50 },
  html: '<div/>',
  data: { color: { default: '#000' } },
};

const textOf = (document: MarkupDocument, name: string) =>
  writeMarkup(expandComponent(document.components[name], { document, moment })).replace(/<[^<>]*>/g, '');

const orderOf = ({ layout }: MarkupDocument) => boxesOf(layout).map(({ name }) => name.replace(/\d+/, ''));

it('shares only those parts of a sentence that the page shows', () => {
  const own = { id: 9, content: '等你回来', author: '小满', source: '写给阿明', create_at: 1700000000 };
  const words: [string, DataField] = ['words', { default: '', dataType: 'sentence-content' }];
  const by: [string, DataField] = ['by', { default: '', dataType: 'sentence-source' }];
  const sentIn = (...entries: [string, DataField][]) => {
    const card = { data: Object.fromEntries(entries), html: '{words}{by}' };
    const page = { components: { card }, html: '<div><component name="card"/></div>' };
    const draft = draftOf(edits.startDocument({ template: page, sentence: own }), moment);
    return (forOthers(draft) as MarkupDraft).template.sentence;
  };
  expect([sentIn(words), sentIn(words, by), sentIn()]).toEqual([
    { content: '等你回来' },
    { content: '等你回来', author: '小满', source: '写给阿明' },
    undefined,
  ]);
});

it('restores all changes from a draft', () => {
  const opened = edits.startDocument({ template, sentence });
  let document = edits.addElement(opened, badge);
  const added = Object.keys(document.components)[1];
  document = edits.changeValues(document, added, { color: '#c04633', componentScale: 2 });
  document = edits.changeComponent(document, added, { offset: { x: 15, y: -8 }, angle: 30 });
  document = edits.changeValues(document, 'title', { city2: '{day} <b>' });
  document = edits.changeComponent(document, 'title', { offset: { x: 5, y: 0 } });
  expect(textOf(document, 'title')).toBe('月落乌啼|2024-03-08|{day} &lt;b&gt;');

  const reopen = (kept: MarkupDocument, on: Moment) =>
    edits.startDocument({ ...deepCopy(draftOf(kept, on)), sentence });
  // The draft is reopened twice: the components must not move any further the second time.
  const restored = reopen(reopen(document, moment), { ...moment, date: new Date(2025, 0, 1) });
  expect(textOf(restored, 'title')).toBe('月落乌啼|2024-03-08|{day} &lt;b&gt;');
  expect(restored.components.title.offset).toEqual({ x: 5, y: 0 });
  expect(restored.components[added]).toMatchObject({
    offset: { x: 15, y: -8 },
    angle: 30,
    scale: 2,
    values: { color: '#c04633' },
  });
  expect(writeMarkup(restored.layout)).toBe(writeMarkup(document.layout).replace(' default-color="#fff"', ''));
});

it('stores the weather in drafts if it is known, and fills it in later otherwise', () => {
  const today: TemplateBody = {
    components: {
      today: {
        data: { text: { default: '{temperature}°' } },
        fields: [{ type: 'text', name: 'text' }],
        html: '<span>{text}</span>',
      },
    },
    html: '<div><component name="today"/></div>',
  };
  const shownLater = (weather?: Moment['weather']) => {
    const draft = draftOf(edits.startDocument({ template: today }), { ...moment, weather });
    const document = edits.startDocument({ ...deepCopy(draft), isDraft: true });
    return fieldsOf(
      { name: 'today' },
      { document, moment: { ...moment, weather: { temperature: 30, weather: '晴' } } },
    )[0].default;
  };
  expect([shownLater({ temperature: 8, weather: '小雨' }), shownLater()]).toEqual(['8°', '30°']);
});

it("keeps the crop of a component's own picture when the photo of a draft is replaced", () => {
  const box = {
    data: { componentImage: { default: '{image}' } },
    html: '<img src="{componentImage}">',
    crop: { x: 9, y: 0, zoom: 2 },
  };
  const boxes: TemplateBody = {
    components: { photo: box, own: box },
    html: '<div><component name="photo"/></div><div><component name="own"/></div>',
  };
  const made = edits.changeValues(edits.startDocument({ template: boxes }), 'own', { componentImage: 'seal-0' });
  const reopened = edits.startDocument({ ...deepCopy(draftOf(made, moment)), isDraft: true });
  const { photo, own } = edits.changePicture(reopened, { uri: 'b.jpg', width: 9, height: 9 }).components;
  expect([photo.crop, own.crop]).toEqual([undefined, box.crop]);
});

it("keeps the photo's dominant colours in drafts and shared templates until the photo is replaced", () => {
  const colours = (recommend: string) => ({ recommend, vibrant: '#c0392b', muted: '#8a8f7a' });
  const bands: TemplateBody = {
    viewbox: { width: 300, height: 300 },
    components: {
      band: { html: '<div style="background-color:{dominantColorMuted}"/>' },
      word: { data: { color: { default: '#222' }, ground: { default: '{dominantColor}' } }, html: '{color}{ground}' },
    },
    html: `<div style="background-color:{dominantColor}"><div><component name="band"/></div>
      <div><component name="word" default-color="{dominantColor}"/></div></div>`,
  };
  const seen = (document: MarkupDocument) =>
    writeMarkup([
      ...pageLayout(document),
      ...Object.values(document.components).flatMap((each) => expandComponent(each, { document, moment })),
    ]).match(/#\w{6}/g);
  const shown = (main: string, muted = '#8a8f7a') => [main, main, muted, main, main];

  const picture = { uri: 'a.jpg', width: 9, height: 9, dominantColors: colours('#2e6f40') };
  const kept = deepCopy(draftOf(edits.startDocument({ template: bands, picture }), moment));
  const reopened = edits.startDocument({ ...kept, isDraft: true });
  // The page uses colours of the photo, but doesn't show the photo itself. Other users therefore don't receive the
  // photo.
  const sent = forOthers(kept) as typeof kept;
  expect(sent.template.defaultImage!.uri).not.toBe('a.jpg');
  for (const document of [reopened, edits.startDocument(sent)]) {
    expect(seen(document)).toEqual(shown('#2e6f40'));
    const another = { ...picture, uri: 'b.jpg', dominantColors: colours('#112233') };
    expect(seen(edits.changePicture(document, another))).toEqual(shown('#112233'));
  }
  // Drafts from earlier versions contain no colours of the photo.
  delete kept.template.defaultImage!.dominantColors;
  expect(seen(edits.startDocument({ ...kept, isDraft: true }))).toEqual(shown('#434d5a', '#24221f'));
});

it('resolves references to other components by the names in their definitions, also in drafts', () => {
  const named: TemplateBody = {
    components: {
      title: { name: 'Title', data: { text: { default: '{year}年' }, font: { default: 'Zhuanti', type: 'font' } } },
      echo: { html: '{component.Title.text}{component.title.font}' },
    },
    html: '<div><div><component name="title"/></div><div><component name="echo"/></div></div>',
  };
  const opened = edits.startDocument({ template: named });
  const reopened = edits.startDocument({ ...deepCopy(draftOf(opened, moment)), isDraft: true });
  for (const document of [opened, reopened]) expect(textOf(document, 'echo')).toMatch(/^2024年(?!Zhuanti)./);
});

it('writes in traditional characters in seal script, except on seals, which show what was typed', () => {
  const data = { text: { default: '头发', type: 'string' }, font: { default: 'Zhuanti', type: 'font' } } as const;
  const components = { words: { data, html: '<b>{text}</b>' }, seal: { data, html: '<yinzhang text="{text}"/>' } };
  const html = '<div><div><component name="words"/></div><div><component name="seal"/></div></div>';
  const document = edits.startDocument({ template: { components, html } });
  const [words, seal] = ['words', 'seal'].map((name) =>
    writeMarkup(expandComponent(document.components[name], { document, moment })),
  );
  expect(words).toContain('頭髮');
  expect(seal).toContain('头发');
});

it('gives each component a separate box, positioned by the style of its tag', () => {
  const components = { a: { html: '甲' }, b: { html: '乙' }, c: { html: '丙' } };
  const html = `<div style="width:300;height:400"><component name="a" style="position:absolute;top:20;padding:5"/>
    <component name="b" align="bottom-right"/><component name="c"/>{elements}</div>`;
  const opened = edits.startDocument({ template: { components, html } });
  expect(boxesOf(opened.layout).map(({ element }) => element.attributes.style)).toEqual([
    'position:absolute;top:20',
    'position:absolute;right:0;bottom:0',
    undefined,
  ]);
  const { template: kept } = draftOf(edits.removeComponent(opened, 'b'), moment);
  expect(Object.keys(edits.startDocument({ template: kept }).components)).toEqual(['a', 'c']);

  // Earlier versions of this app placed these components in the corner, from where users moved them. The company's
  // other apps place them correctly.
  const stylesIn = (position: object) => {
    const moved = { ...components, a: { html: '甲', position: { offsetX: 20, offsetY: 9, ...position } } };
    const { layout } = edits.startDocument({ template: { components: moved, html }, isDraft: true });
    return boxesOf(layout).map(({ element }) => element.attributes.style);
  };
  expect(stylesIn({})).toEqual([undefined, undefined, undefined]);
  expect(stylesIn({ pageX: 0, pageY: 0 })).toEqual(
    boxesOf(opened.layout).map(({ element }) => element.attributes.style),
  );
});

it('keeps the other components in a box when one of them is deleted', () => {
  const components = { photo: { html: '甲' }, words: { html: '乙' } };
  const html = `<div><div style="width:300"><component name="photo"/>
    <div style="position:absolute;top:9"><component name="words"/></div>{elements}</div></div>`;
  const opened = edits.addElement(edits.startDocument({ template: { components, html } }), badge);
  expect(orderOf(opened)).toEqual(['photo', 'words', 'Badge']);
  const kept = deepCopy(draftOf(edits.removeComponent(opened, 'photo'), moment));
  expect(orderOf(edits.startDocument({ ...kept, isDraft: true }))).toEqual(['words', 'Badge']);
});

it.each<[string, TemplateBody, object]>([
  ['strings', { viewbox: { width: '1080', height: '720' } as never, html: '<div/>' }, { width: 1080, height: 720 }],
  ['the style of its root', { html: '<div style="width:300;height:400"/>' }, { width: 300, height: 400 }],
  [
    'no size, if all boxes are absolutely positioned',
    { html: '<div><p style="position:absolute"/></div>' },
    { width: 375, height: 500 },
  ],
])('determines the size of a page from %s', (_, page, size) => {
  expect(edits.startDocument({ template: page }).template.viewbox).toEqual(size);
});

it('keeps day and place in the markup and defaults of drafts, and shows other users their own', () => {
  const note = { default: '{substring(city,0,2)}{way} {date5}' };
  const html =
    '{note}，{weekDayCN}<display if="district">{district}</display><display if="temperature">{temperature}°</display>';
  const trip: TemplateBody = {
    components: { note: { data: { way: { default: '之行' }, note }, html } },
    html: '<div><div><component name="note"/></div></div>',
  };
  const shownLater = (isDraft: boolean) => {
    const opened = edits.startDocument({ template: trip });
    const weather = { temperature: 12, weather: '晴' };
    const kept = deepCopy(draftOf(opened, { ...moment, place: { city: '苏州市', district: '姑苏区' }, weather }));
    const document = edits.startDocument(isDraft ? { ...kept, isDraft } : (forOthers(kept) as MarkupDraft));
    const later = { date: new Date(2025, 6, 1), place: { city: '杭州市' } };
    return writeMarkup(expandComponent(document.components.note, { document, moment: later }));
  };
  expect([true, false].map(shownLater)).toEqual(['苏州之行 03/08，星期五姑苏区12°', '杭州之行 07/01，星期二']);
});

it('keeps the place and almanac entry of a draft, and shows other users their own', () => {
  const data = { city2: { default: '' }, taboo: { default: '' } };
  const here: TemplateBody = {
    components: { here: { data, html: '<span>{city2}{taboo}</span>' } },
    html: '<div><component name="here"/></div>',
  };
  const momentOf = (city: string, content: string): Moment => ({
    ...moment,
    place: { city },
    almanac: { type: 0, content },
  });
  const draft = (isDraft: boolean, opened = edits.startDocument({ template: here })) =>
    edits.startDocument({ ...deepCopy(draftOf(opened, momentOf('苏州市', '读书'))), isDraft });
  const shownLater = (document: MarkupDocument) =>
    writeMarkup(expandComponent(document.components.here, { document, moment: momentOf('杭州市', '登高') }));
  expect([draft(true, draft(true)), draft(false)].map(shownLater)).toEqual([
    '<span>苏州读书</span>',
    '<span>杭州登高</span>',
  ]);
});

it('stores added elements so that other versions of the app find them', () => {
  const photo = { uri: 'a.jpg', width: 900, height: 900 };
  const opened = edits.startDocument({ template: template0, picture: photo, sentence });
  const added = edits.addElement(opened, ElementRegistry.Basics!);
  const { name } = Object.values(added.components).at(-1)!;
  const document = edits.changeComponent(added, name, { offset: { x: 15, y: -8 } });
  const { template: page, elements } = deepCopy(draftOf(document, moment));
  expect(elements.map(({ ignoreAppend }) => ignoreAppend)).toEqual([true, true, true]);

  // Other versions of the app only read the position of a box, and know none of this version's pictures by name.
  const element = elements.find((each) => each.name === name)!;
  const [top, left] = [20, 20].map((points) => Math.round((points / scaleOf(document)) * 100) / 100);
  const { attributes } = boxesOf(parseMarkup(page.html!)).find((box) => box.name === name)!.element;
  expect(attributes).toEqual({ style: `position:absolute;top:${top - 8};left:${left + 15}`, rel: name });
  expect(element.position).toMatchObject({ offsetX: 0, offsetY: 0 });
  expect(page.html).not.toContain('{watermark');
  expect(element.data!.backgroundImage.default).toMatch(/\/app\/elements\/shape-circle\.png$/);
  expect(isPackaged(element.data!.backgroundImage.default)).toBe(true);

  // Another version of the app has moved the element further and stored the offset in its own way.
  const theirs = elements.map((each) => ({ ...each, position: { offsetX: 5, offsetY: 0 } }));
  const back = edits.startDocument({ template: page, elements: theirs, isDraft: true });
  const [box] = boxesOf(back.layout).filter((each) => each.name === name);
  expect([box.element.attributes.style, back.components[name].offset]).toEqual([attributes.style, { x: 5, y: 0 }]);
});

it('leaves deleted components out of drafts', () => {
  const document = edits.removeComponent(edits.startDocument({ template }), 'title');
  const draft = draftOf(document, moment);
  expect(draft.template.components).toEqual({});
  expect(draft.template.html).not.toContain('component');
  expect(draft.template.html).toContain('ground.png');
});

it('opens drafts from earlier versions, which stored added elements separately from the page', () => {
  const { Sentence } = ElementRegistry;
  const { text, source } = Sentence!.data!;
  const box = '<div style="position:absolute;top:20;left:20" rel="sentence1">';
  const kept: TemplateBody = {
    ...template,
    html: `<div>${box}<component type="html" name="sentence1" default-color="#fff"></component></div>{elements}</div>`,
    ignoreDefaultSentence: true,
    sentence,
  };
  const written = {
    ...Sentence,
    name: 'sentence1',
    isDefault: true,
    position: { offsetX: 15, offsetY: -8 },
    data: {
      ...Sentence!.data,
      text: { ...text, default: '今天真好看', isOwn: true },
      source: { ...source, default: '张继 - 枫桥夜泊' },
    },
  };
  const opened = edits.startDocument({ template: kept, predefinedElements: [written], isDraft: true });
  const { offset } = opened.components.sentence1;
  const { color, ...shown } = valuesOf(opened.components.sentence1, opened, moment);
  expect([offset, color]).toEqual([{ x: 15, y: -8 }, '#fff']);
  expect(shown).toMatchObject({ text: '今天真好看', source: '张继 - 枫桥夜泊' });
});

it('adds boxes for elements that the layout of an earlier draft lacks', () => {
  const element = { ...badge, position: { offsetX: 15, offsetY: -8 } };
  const document = edits.startDocument({ template, elements: [element, { ...badge, name: 'Gone', deleted: true }] });
  expect(orderOf(document)).toEqual(['title', 'Badge']);
  expect(document.components.Badge.offset).toEqual({ x: 15, y: -8 });
  const [, box] = boxesOf(document.layout);
  expect(writeMarkup([box.element])).toMatch(
    /^<div style="position:absolute;top:[\d.]+;left:[\d.]+" rel="Badge"><component type="html" name="Badge"/,
  );
});

it('restores the signature of an older draft, and leaves a second signature unchanged', () => {
  const watermarkData = {
    size: 20,
    color: '"><b>$&',
    position: { offsetX: 1, offsetY: -2 },
    rotateDeg: { angle: 30 },
    componentScale: 2,
  };
  const html =
    '<div><div><component name="Watermark12" type="html"/></div><div><component name="preset-watermark"/></div>{elements}</div>';
  const { components } = edits.startDocument({ template: { html, watermarkData }, elements: [{ name: 'Watermark' }] });
  expect(Object.keys(components)).toEqual(['Watermark12', 'preset-watermark']);
  expect(components.Watermark12).toMatchObject({
    values: { size: 20, color: '"><b>$&' },
    offset: { x: 1, y: -2 },
    angle: 30,
    scale: 2,
  });
  expect(components['preset-watermark'].values).toEqual({ font: undefined });
});

it("doesn't place a new element on top of one that hasn't been moved yet", () => {
  const add = (document: MarkupDocument) => edits.addElement(document, badge);
  const offsets = ({ components }: MarkupDocument) => Object.values(components).map(({ offset }) => offset.x);
  const two = add(add(edits.startDocument({ template })));
  expect(offsets(two).slice(-2)).toEqual([0, 20]);
  const [first] = Object.keys(two.components).slice(-2);
  const moved = edits.changeComponent(two, first, { offset: { x: 90, y: 5 } });
  expect(offsets(add(moved)).slice(-3)).toEqual([90, 20, 0]);
});

it("adds new elements below a template's frame that can't be moved, also after other layers have been moved", () => {
  const at = (name: string, more = '') =>
    `<div style="position:absolute"><component name="${name}"${more}></component></div>`;
  const frame = { type: 'component-image', html: '<img src="frame.png">' } as const;
  const template = {
    components: { a: { html: '甲' }, b: { html: '乙' }, frame },
    html: `<div>${at('a')}{elements}${at('b')}${at('frame', ' draggable="false"')}</div>`,
  };
  const document = edits.startDocument({ template });
  expect(orderOf(edits.addElement(document, badge))).toEqual(['a', 'Badge', 'b', 'frame']);
  expect(orderOf(edits.addElement(moveLayer(document, 'a', 1)!, badge))).toEqual(['b', 'a', 'Badge', 'frame']);
});

it('changes the order of layers and leaves the background at the bottom', () => {
  const plain = edits.startDocument({ template });
  const document = edits.addElement(edits.addElement(plain, { ...badge, name: 'A' }), { ...badge, name: 'B' });
  expect(orderOf(document)).toEqual(['title', 'A', 'B']);
  const [title, a, b] = boxesOf(document.layout).map(({ name }) => name);
  expect(orderOf(moveLayer(document, title, 1)!)).toEqual(['A', 'title', 'B']);
  expect(orderOf(moveLayer(edits.removeComponent(document, a), b, -1)!)).toEqual(['B', 'A', 'title']);
  expect(writeMarkup(moveLayer(document, title, 1)!.layout)).toContain('ground.png');
  expect(moveLayer(document, b, 1)).toBeUndefined();
  expect(moveLayer(document, title, -1)).toBeUndefined();
});

it("doesn't move components below a background that can't be selected", () => {
  const document = edits.startDocument({
    template: template0,
    picture: { uri: 'a.jpg', width: 900, height: 900 },
    sentence,
  });
  const [, photo, verse] = boxesOf(document.layout).map(({ name }) => name);
  const lowest = moveLayer(document, verse, -1)!;
  expect(
    boxesOf(lowest.layout)
      .map(({ name }) => name)
      .slice(0, 3),
  ).toEqual(['background', verse, photo]);
  expect(moveLayer(lowest, verse, -1)).toBeUndefined();
});

describe('the default template', () => {
  const start = (width: number, height: number) =>
    edits.startDocument({ template: template0, picture: { uri: 'a.jpg', width, height }, sentence });

  it('adds new elements above a photo that was moved to the top, also in drafts of earlier versions', () => {
    let document = start(900, 1200);
    for (let moved: MarkupDocument | undefined = document; moved; moved = moveLayer(moved, 'image', 1))
      document = moved;
    expect(boxesOf(document.layout).at(-1)!.name).toBe('image');
    const topOf = (opened: MarkupDocument) => boxesOf(edits.addElement(opened, badge).layout).at(-1)!.name;
    expect(topOf(document)).toMatch(/^Badge/);

    const kept = draftOf(document, moment);
    const html = kept.template
      .html!.replace('{elements}', '')
      .replace('<div rel="preset', '{elements}<div rel="preset');
    const earlier = { ...kept, template: { ...kept.template, html } };
    expect(html).toMatch(/{elements}.*name="image"/s);
    for (const isDraft of [true, false]) expect(topOf(edits.startDocument({ ...earlier, isDraft }))).toMatch(/^Badge/);
  });

  it('shows verse and signature in black on a light photo, also in drafts, until the user chooses a colour', () => {
    const document = start(900, 1200);
    const on = (shade: number): Moment => ({
      ...moment,
      shades: { uri: 'a.jpg', grid: Array.from({ length: shadeGrid ** 2 }, () => shade) },
    });
    const verse = Object.keys(document.components).find((name) => name.startsWith('sentence'))!;
    const colours = (shown: MarkupDocument, shade: number) =>
      [verse, 'Watermark'].map((name) => valuesOf(shown.components[name], shown, on(shade)).color);
    expect(colours(document, 20)).toEqual(['#ffffff', '#ffffffb4']);
    expect(colours(document, 230)).toEqual(['#000000', '#000000b4']);
    const reopened = edits.startDocument({ ...deepCopy(draftOf(document, on(230))), isDraft: true });
    expect(colours(reopened, 230)).toEqual(['#000000', '#000000b4']);
    const ofOthers = edits.startDocument(deepCopy(draftOf(document, on(230))));
    expect(colours(ofOthers, 20)).toEqual(['#000000', '#000000b4']);
    const red = edits.changeValues(document, verse, { color: '#ff0000' });
    expect(colours(red, 230)[0]).toBe('#ff0000');
    // In drafts from other versions of the app, nothing marks the values that the user has chosen.
    const theirs = JSON.parse(JSON.stringify(draftOf(red, on(230))).replaceAll('"isOwn":true', '"isOwn":false'));
    expect(colours(edits.startDocument({ ...theirs, isDraft: true }), 230)[0]).toBe('#ff0000');
  });

  it('has the proportions of the photo, plus the space that the user adds', () => {
    const document = start(1080, 1920);
    const { width, height } = document.template.viewbox!;
    expect([width, Math.round(height)]).toEqual([375, 667]);
    const [shown] = findElements(expandComponent(document.components.image, { document, moment }), 'img');
    expect(shown.attributes).toMatchObject({ src: 'a.jpg', width: '377' });
    const larger = edits.changeCanvas(document, { adjustWidth: 40, backgroundColor: '#112233ff' });
    expect(larger.template.viewbox!.width).toBe(415);
    const styles = findElements(pageLayout(larger), 'div').map(({ attributes }) => attributes.style);
    expect(styles).toContain('position:absolute;top:0;left:20');
    expect(writeMarkup(pageLayout(larger))).not.toMatch(/\{\w/);
    expect(fieldsOf({ name: 'canvas' }, { document: larger, moment })).toMatchObject([
      { default: 40 },
      { default: 0 },
      { default: '#112233ff', opacity: 255 },
    ]);
  });

  it('keeps components at their positions on the photo when the canvas is enlarged', () => {
    const document = edits.addElement(start(1080, 1920), ElementRegistry.Rectangle!);
    const larger = edits.changeCanvas(edits.changeCanvas(document, { adjustWidth: 30 }), {
      adjustWidth: 40,
      adjustHeight: 10,
    });
    const offsets = Object.values(larger.components).map(({ name, offset: { x, y } }) => [
      name.replace(/\d+/, ''),
      x,
      y,
    ]);
    expect(offsets).toEqual(
      expect.arrayContaining([
        ['image', 0, 0],
        ['background', 0, 0],
        ['Watermark', -20, -5],
        ['Rectangle', 20, 5],
      ]),
    );
    const reopened = edits.startDocument({ ...deepCopy(draftOf(larger, moment)), isDraft: true });
    const signatureIn = (page: MarkupDocument) =>
      boxesOf(pageLayout(page)).find(({ name }) => name === 'Watermark')!.element.attributes.style;
    expect([larger, reopened].map(signatureIn)).toEqual([signatureIn(document), signatureIn(document)]);
    const { Watermark } = edits.changePicture(larger, { uri: 'b.jpg', width: 4000, height: 3000 }).components;
    expect(Watermark.offset).toEqual({ x: -20, y: -5 });
  });

  it('keeps text within a wide photo when it changes from lines to columns', () => {
    const document = start(1200, 900);
    const name = Object.keys(document.components).find((each) => each.startsWith('sentence'))!;
    const widthIn = (align: string) => {
      const aligned = edits.changeValues(document, name, { align });
      return valuesOf(aligned.components[name], aligned, moment).width;
    };
    expect(widthIn('left')).toBeGreaterThan(document.template.viewbox!.height);
    expect(widthIn('vertical-right')).toBeLessThan(document.template.viewbox!.height);
  });

  it('keeps its proportions for other users, but adapts to a new photo for its author', () => {
    const kept = deepCopy(draftOf(start(900, 1200), moment));
    const [mine, others] = [true, false].map((isDraft) => edits.startDocument({ ...kept, isDraft }));
    for (const { template: page, picture } of [mine, others]) {
      expect(page.viewbox).toEqual({ width: 375, height: 500 });
      expect(picture).toEqual({ uri: 'a.jpg', width: 900, height: 1200 });
    }
    const wide = { uri: 'b.jpg', width: 1200, height: 900 };
    expect(
      [mine, others].map((document) => Math.round(edits.changePicture(document, wide).template.viewbox!.height)),
    ).toEqual([300, 500]);
  });

  it('keeps edited text and positions when the photo is replaced', () => {
    const first = start(3000, 4000);
    const name = Object.keys(first.components).find((each) => each.startsWith('sentence'))!;
    expect(textOf(first, name)).toContain('月落乌啼');
    const written = edits.changeComponent(edits.changeValues(first, name, { text: '江枫渔火' }), name, {
      offset: { x: 3, y: 4 },
    });
    const changed = edits.changePicture(written, { uri: 'b.jpg', width: 4000, height: 3000 });
    expect(changed.template.viewbox).toEqual({ width: 1333, height: 1000 });
    expect(textOf(changed, name)).toContain('江枫渔火');
    const { x, y } = changed.components[name].offset;
    expect([x, y].map(Math.round)).toEqual([4, 3]);
  });

  it('keeps the size of text and signature on the screen when a new photo has another resolution', () => {
    const shown = (document: MarkupDocument) =>
      Object.values(document.components)
        .filter(({ isElement }) => isElement)
        .map(({ values, definition }) => (values.size ?? definition.data!.size.default) * scaleOf(document));
    const large = start(3000, 4000);
    const small = edits.changePicture(large, { uri: 'b.jpg', width: 900, height: 1200 });
    expect(shown(large)[0]).toBeCloseTo(12, 0);
    for (const [at, size] of shown(small).entries()) expect(Math.abs(size - shown(large)[at])).toBeLessThan(0.6);
  });

  it('adds text in the usual size on the screen, also if the canvas is scaled down', () => {
    const document = start(3000, 4000);
    const { name } = Object.values(edits.addElement(document, ElementRegistry.Text!).components).at(-1)!;
    const added = edits.addElement(document, ElementRegistry.Text!);
    const text = Object.values(added.components).at(-1)!;
    expect(name).not.toBe(text.name);
    expect(text.definition.data!.size.default * scaleOf(document)).toBeCloseTo(16);
  });
});

it('transfers text to another template, except what that template has no place for', () => {
  const verse = (data: ComponentDefinition['data']): TemplateBody => ({
    components: {
      verse: { data, fields: [{ type: 'text', name: 'city2' }], html: '<span>{words}|{by}|{city2}</span>' },
    },
    html: '<div><div><component name="verse"/></div>{elements}</div>',
  });
  const [city2, by] = [{ default: '城市' }, { default: '', dataType: 'sentence-source' as const }];
  const letter = verse({ words: { default: '', dataType: 'sentence-content' }, by, city2 });
  const photo = edits.startDocument({
    template: template0,
    picture: { uri: 'a.jpg', width: 300, height: 300 },
    sentence,
  });
  const said = (document: MarkupDocument) => textOf(document, 'verse');

  const given = edits.changeTemplate(photo, letter);
  expect(said(given)).toBe('月落乌啼|张继 - 枫桥夜泊|城市');
  const rewritten = edits.changeValues(given, 'verse', { words: '夜半钟声', city2: '姑苏' });
  expect(said(edits.changeTemplate(rewritten, letter))).toBe('夜半钟声||姑苏');

  // The user has replaced the first verse on the photo with another one.
  const first = Object.keys(photo.components).find((name) => name.startsWith('sentence'))!;
  const { data = {} } = ElementRegistry.Sentence!;
  const chosen = {
    ...ElementRegistry.Sentence,
    data: { ...data, text: { ...data.text, default: '江枫渔火' }, source: { ...data.source, default: '无名' } },
  };
  const replaced = edits.addElement(edits.removeComponent(photo, first), chosen);
  expect(said(edits.changeTemplate(replaced, letter))).toBe('江枫渔火|无名|城市');
  expect(Object.keys(edits.changeTemplate(replaced, letter).components)).toEqual(['verse']);
});

it('shows the texts that the user had left on a template again, also from a draft, and publishes none of them', () => {
  const component = (text: DataField): ComponentDefinition => ({
    data: { text },
    fields: [{ type: 'text', name: 'text' }],
    html: '<span>{text}</span>',
  });
  const page = (name: string, components: TemplateBody['components'] = {}): TemplateBody => ({
    name,
    components,
    html: `<div>${Object.keys(components).map((each) => `<div><component name="${each}"/></div>`)}</div>`,
  });
  const verse = component({ default: '', dataType: 'sentence-content' });
  const letter = page('letter', {
    title: component({ default: '见字如面' }),
    day: component({ default: '{date1}' }),
    verse,
  });
  const card = page('card', { verse });
  const said = (document: MarkupDocument) => Object.keys(document.components).map((name) => textOf(document, name));

  const written = edits.changeValues(edits.startDocument({ template: letter, sentence }), 'title', { text: '给妈妈' });
  // The editor removes a component when the user has emptied its text.
  const other = edits.changeTemplate(edits.removeComponent(written, 'day'), card);
  expect(said(edits.changeTemplate(other, letter))).toEqual(['给妈妈', '月落乌啼']);

  const draft = deepCopy(draftOf(edits.changeValues(other, 'verse', { text: '江枫渔火' }), moment));
  expect(JSON.stringify(forOthers(draft))).not.toContain('给妈妈');
  const returned = edits.changeTemplate(edits.startDocument({ ...draft, isDraft: true }), letter);
  expect(said(returned)).toEqual(['给妈妈', '江枫渔火']);
  expect(said(edits.changeTemplate(returned, letter))).toEqual(['见字如面', '2024-03-08', '江枫渔火']);
});

it.each<[string, Partial<TemplateBody>, Partial<TemplateBody>, string]>([
  ['of the catalogue, by its id there', { templateId: 501 }, { templateId: 501, name: '新名' }, '给妈妈'],
  ['without a catalogue id, by the id of its content', { id: 7 }, { id: 7, name: '新名' }, '给妈妈'],
  ['of the same name, but with another id', { id: 7, name: '信' }, { id: 8, name: '信' }, '见字如面'],
  ['whose content has the id of another one in the catalogue', { templateId: 7 }, { id: 7 }, '见字如面'],
  ['without any id, by its name', { name: '信' }, { name: '信' }, '给妈妈'],
  ['without id and name', {}, {}, '见字如面'],
])('recognises a template %s', (_, first, second, expected) => {
  const title = {
    data: { text: { default: '见字如面' } },
    fields: [{ type: 'text', name: 'text' } as const],
    html: '<span>{text}</span>',
  };
  const letter = { components: { title }, html: '<div><component name="title"/></div>' };
  const opened = edits.startDocument({ template: { ...letter, ...first } });
  const other = edits.changeTemplate(edits.changeValues(opened, 'title', { text: '给妈妈' }), template0);
  expect(textOf(edits.changeTemplate(other, { ...letter, ...second }), 'title')).toBe(expected);
});

it('stores the texts left on templates under the same names as earlier versions, whose drafts contain them', () => {
  const [first, second] = [501, 502].map((templateId): TemplateBody => ({
    templateId,
    name: '信',
    html: '<div></div>',
  }));
  const document = [first, second].reduce(edits.changeTemplate, edits.startDocument({ template: template0 }));
  expect(Object.keys(document.leftPages!)).toEqual(['501', 'template0']);
});

describe("an author's line", () => {
  const verse = { dataType: 'sentence-content' } as const;
  const author = { dataType: 'sentence-source' } as const;
  /** A template in which the author's name is below the verse, in a component of its own. */
  const letter: TemplateBody = {
    components: {
      verse: { data: { words: { ...verse, default: '山光悦鸟性' } }, html: '<span>{words}</span>' },
      author: { data: { by: { ...author, default: '常建' } }, html: '<span>{by}</span>' },
    },
    html: '<div><div><component name="verse"/></div><div><component name="author"/></div>{elements}</div>',
  };
  const said = (document: MarkupDocument) => ['verse', 'author'].map((name) => textOf(document, name));
  const opened = () => edits.startDocument({ template: letter, sentence });
  const autumn = { content: '江枫渔火对愁眠', author: '张继', source: '枫桥夜泊' };

  it('disappears when its verse is replaced, and changes with a new verse from the library', () => {
    const written = edits.changeValues(opened(), 'verse', { words: '今天真好看' });
    expect(said(written)).toEqual(['今天真好看', '']);
    expect(said(edits.changeTemplate(written, letter))).toEqual(['今天真好看', '']);
    const chosen = edits.changeValues(written, 'verse', { words: autumn.content, verse: autumn });
    expect(said(chosen)).toEqual(['江枫渔火对愁眠', '张继 - 枫桥夜泊']);
    expect(said(edits.changeTemplate(chosen, letter))).toEqual(['江枫渔火对愁眠', '张继 - 枫桥夜泊']);
    expect(said(edits.changeValues(chosen, 'verse', { words: '今天真好看' }))).toEqual(['今天真好看', '']);
    expect(textOf(edits.removeComponent(chosen, 'verse'), 'author')).toBe('');
  });

  it('stays if the user typed it, even when the verse changes', () => {
    const written = edits.changeValues(edits.changeValues(opened(), 'verse', { words: '今天真好看' }), 'author', {
      by: '小满',
    });
    expect(said(edits.changeValues(written, 'verse', { words: '明天也一样' }))).toEqual(['明天也一样', '小满']);
  });

  it('disappears when another user replaces the verse of a shared template', () => {
    const signed = edits.changeValues(edits.changeValues(opened(), 'verse', { words: '今天真好看' }), 'author', {
      by: '小满',
    });
    const same = edits.startDocument(deepCopy(draftOf(signed, moment)));
    expect(said(same)).toEqual(['今天真好看', '小满']);
    expect(said(edits.changeValues(same, 'verse', { words: '明天也一样' }))).toEqual(['明天也一样', '']);
  });

  it('is restored from drafts and works, and still belongs to its verse', () => {
    const reopened = (document: MarkupDocument, isDraft: boolean) =>
      edits.startDocument({ ...deepCopy(draftOf(document, moment)), isDraft });
    const chosen = edits.changeValues(opened(), 'verse', { verse: autumn });
    for (const isDraft of [true, false]) {
      const again = reopened(chosen, isDraft);
      expect(said(again)).toEqual(['江枫渔火对愁眠', '张继 - 枫桥夜泊']);
      const written = edits.changeValues(again, 'verse', { words: '今天真好看' });
      expect(said(reopened(written, isDraft))).toEqual(['今天真好看', '']);
    }
  });

  it('is restored from drafts of other versions of the app, together with edited text', () => {
    const { verse: words, author: by } = letter.components!;
    const kept: TemplateBody = {
      ...letter,
      ignoreDefaultSentence: true,
      sentence,
      components: { verse: { ...words, data: { words: { ...verse, default: '今天真好看' } } }, author: by },
    };
    expect(said(edits.startDocument({ template: kept }))).toEqual(['今天真好看', '常建']);
    const onPhoto = { ...ElementRegistry.Sentence!, name: 'sentence1', isDefault: true };
    const rewritten = { ...onPhoto, data: { ...onPhoto.data, text: { ...onPhoto.data!.text, default: '今天真好看' } } };
    const work = edits.startDocument({ template: { ...kept, components: {} }, elements: [rewritten] });
    expect(textOf(work, 'sentence1')).toContain('今天真好看');
  });
});

it('has at most one signature, and restores a deleted one', () => {
  const document = edits.startDocument({ template: template0, picture: { uri: 'a.jpg', width: 300, height: 300 } });
  const deleted = edits.removeComponent(document, 'Watermark');
  expect(edits.addElement(document, ElementRegistry.Watermark!)).toBe(document);
  expect(edits.addElement(deleted, ElementRegistry.Watermark!)).toEqual(document);
});

it('copies a component with all its changes and shifts the copy', () => {
  const { title } = template.components!;
  const dark: TemplateBody = {
    ...template,
    components: { title: { ...title, data: { ...title.data, color: { default: '#222222' } } } },
  };
  const moved = edits.changeComponent(edits.startDocument({ template: dark, sentence }), 'title', {
    offset: { x: 10, y: -30 },
    angle: 20,
  });
  const document = edits.duplicateComponent(edits.changeValues(moved, 'title', { city2: '苏州' }), 'title');
  const copy = Object.values(document.components).at(-1)!;
  expect(copy).toMatchObject({ offset: { x: 30, y: -10 }, angle: 20, values: { city2: '苏州' } });
  expect(boxesOf(document.layout).at(-1)!.element.attributes.style).toBe('position:absolute;top:100;left:30');
  expect(textOf(document, copy.name)).toBe('月落乌啼|2024-03-08|苏州');
  expect(valuesOf(copy, document, moment).color).toBe('#222222');
});

it("shows a text's own latest value, also in drafts that list the value of its original first", () => {
  const kept = (component: string, text: string, forcePredefine?: boolean) => ({
    ...{ component, forcePredefine },
    data: { text },
  });
  const card = {
    subComponentData: [kept('original-Text', '春', true), kept('card-Text', '秋')],
    html: '<text>冬</text><text name="other"/>',
  };
  const html = '<div><div><component name="card"/></div></div>';
  const document = edits.startDocument({ template: { components: { card }, html }, isDraft: true });
  const words = ['card-Text', 'card-Text-other'].map(
    (text) => selectedComponent({ name: 'card', text }, { document, moment })!.values.text,
  );
  expect(words).toEqual(['秋', '春']);
});

it("copies the edited texts of a component's drawing, also from a draft", () => {
  const card: TemplateBody = {
    ...template,
    components: { title: { html: '<touchable><text name="a">春</text></touchable>' } },
  };
  const written = edits.changeText(edits.startDocument({ template: card }), 'title', 'title-Text-a', { text: '秋' });
  for (const document of [written, edits.startDocument(deepCopy(draftOf(written, moment)))]) {
    const copied = { document: edits.duplicateComponent(document, 'title'), moment };
    const { name } = Object.values(copied.document.components).at(-1)!;
    const text = selectedComponent({ name, text: `${name}-Text-a` }, copied)!;
    expect(writeMarkup(expandComponent(text, copied))).toContain('秋');
  }
});

it('reduces the font size of a poem that is too long for its place until the user chooses a size', () => {
  const data = {
    text: { default: '', dataType: 'sentence-content', room: 70 },
    size: { default: 16 },
    lineHeight: { default: 8 },
    width: { default: 200 },
  } as const;
  const verse: TemplateBody = {
    components: { verse: { data, fields: [{ type: 'size', name: 'size' }], html: '<span>{text}</span>' } },
    html: '<div><component name="verse"/></div>',
  };
  const sizeOf = (document: MarkupDocument) => fieldsOf({ name: 'verse' }, { document, moment })[0].default;
  const short = edits.startDocument({ template: verse, sentence: { content: '床前明月光，\n疑是地上霜。' } });
  const long = { ...short, sentence: { content: '床前明月光，\n疑是地上霜。\n举头望明月，\n低头思故乡。' } };
  expect([short, long, edits.changeValues(long, 'verse', { size: 30 })].map(sizeOf)).toEqual([16, 9, 30]);
});

it('reduces the font size of a title only if it has more lines than there is space for', () => {
  const { content } = designs.find(({ name }) => name === '红笺')!;
  const opened = edits.startDocument({ template: content as object as TemplateBody });
  const { name } = Object.values(opened.components).find(({ definition }) => definition.data?.text?.lines)!;
  // The comma of the last title can't begin a line, so at its full size the title would have three lines.
  const sizes = ['Happy New Year', '万事胜意阖家欢乐', '新年好运来，万事胜意'].map((text) => {
    const document = edits.changeValues(opened, name, { text });
    return valuesOf(document.components[name], document, moment).size;
  });
  expect(sizes).toEqual([50, 50, 47]);
});

it('restores letter spacing and line breaks when a text gets its former font size again', () => {
  const text = { html: '<span>{text}</span>' };
  for (let size = 10; size <= 58; size++) {
    const before = { size: 15, letterSpacing: 1, lineHeight: 8, width: 290 };
    const changed = { ...before, ...edits.wordsOfSize(text, size, before) };
    expect(edits.wordsOfSize(text, before.size, changed)).toEqual(before);
  }
});

it('reduces the font size of a long place name that was filled in automatically', () => {
  const upright = edits.startDocument({ template: poemTemplateFor({ width: 3, height: 4 }) });
  const sizeIn = (place: Moment['place']) => valuesOf(upright.components.location, upright, { ...moment, place }).size;
  expect(sizeIn({ city: '杭州市', district: '西湖区' })).toBe(11);
  expect(sizeIn({ city: '呼伦贝尔市', district: '莫力达瓦达斡尔族自治旗', address: '尼尔基镇' })).toBeLessThan(10);
});

it('resizes one side of a rotated box, keeps the opposite edge in place, and respects a minimum length', () => {
  const plain = edits.addElement(edits.startDocument({ template }), ElementRegistry.Rectangle!);
  const { name } = Object.values(plain.components).at(-1)!;
  const turned = edits.changeComponent(plain, name, { angle: 90 });
  // The box is aligned by its upper edge. When its width grows, that edge stays in place and the lower one moves down.
  const longer = edits.resized(turned, name, 'width', 60).components[name];
  expect(longer.values.width).toBe(260);
  expect([longer.offset.x, longer.offset.y].map(Math.round)).toEqual([-30, 30]);
  expect(edits.resized(plain, name, 'height', -900).components[name]).toMatchObject({
    values: { height: 20 },
    offset: { x: 0, y: 0 },
  });
});

it("changes the page's sentence in all components when it is edited in one", () => {
  const place = (html: string): ComponentDefinition => ({
    data: { sentenceContent: { default: '' }, sentenceAuthor: { default: '佚名' } },
    html,
  });
  const twice: TemplateBody = {
    components: {
      one: place('<span>{sentenceContent}</span>'),
      other: place('<span>{sentenceContent}|{sentenceAuthor}</span>'),
    },
    html: '<div><component name="one"/><component name="other"/></div>',
  };
  const rewritten = edits.changeValues(edits.startDocument({ template: twice, sentence }), 'one', {
    sentenceContent: '夜半钟声',
  });
  expect(textOf(rewritten, 'other')).toBe('夜半钟声|');
  const first = edits.changeValues(edits.startDocument({ template: twice }), 'one', { sentenceContent: '夜半钟声' });
  expect(textOf(first, 'other')).toBe('夜半钟声|佚名');
});

it("gives new elements a colour that contrasts with the page, or the template's default colour", () => {
  // The page is dark except for its upper left quarter.
  const shades = Array.from({ length: shadeGrid ** 2 }, (_, field) =>
    field < shadeGrid ** 2 / 2 && field % shadeGrid < shadeGrid / 2 ? 230 : 20,
  );
  const colours = (element: ComponentDefinition, elementDefaultColor?: string) => {
    const document = edits.addElement(
      edits.startDocument({ template: { ...template, elementDefaultColor } }),
      element,
      shades,
    );
    const added = Object.values(document.components).at(-1)!;
    const { color, backgroundColor } = valuesOf(added, document, moment);
    return [color, backgroundColor].filter(Boolean);
  };
  const { Basics, Date1, QR } = ElementRegistry;
  expect(colours(Basics!)).toEqual(['#000']);
  expect(colours(Date1!)).toEqual(['#000']);
  expect(colours({ ...QR, align: 'bottom-right' })).toEqual(['#fff']);
  expect(colours(Basics!, '#222222')).toEqual(['#222222']);
});

it('converts <br> to line breaks in defaults, but not in text that the user has typed', () => {
  const text = { default: '云想衣裳<br>花想容' };
  const card = { data: { text }, html: '<vertical>{text}</vertical>' };
  const html = '<div><div><component name="card"/></div></div>';
  const opened = edits.startDocument({ template: { components: { card }, html } });
  expect(textOf(opened, 'card')).toBe('云想衣裳\n花想容');
  const changed = edits.changeValues(opened, 'card', { text: 'a<br>b' });
  const reopened = edits.startDocument({ ...deepCopy(draftOf(changed, moment)), isDraft: true });
  expect(valuesOf(reopened.components.card, reopened, moment).text).toBe('a<br>b');
});

it('opens a template despite malformed entries', () => {
  const components = {
    a: {
      viewbox: { width: '200', height: '100px' },
      data: { text: null, size: { default: 12 } },
      fields: [null],
      html: '<span>{size}</span>',
    },
    b: { html: 5 },
  };
  const html =
    '<div><div><component name="a"/></div><div><component name="b"/></div><div><component name="__proto__"/></div></div>';
  const document = edits.startDocument({ template: { components, html } as never });
  expect(Object.keys(document.components).map((name) => textOf(document, name))).toEqual(['12', '']);
  // React Native doesn't accept strings as lengths.
  expect(document.components.a.definition.viewbox).toEqual({ width: 200, height: 100 });
});

it('accepts names that every JavaScript object has', () => {
  const at = (name: string) => `<div style="position:absolute;top:{constructor}"><component name="${name}"/></div>`;
  const data = { constructor: { default: '甲' }, text: { default: '乙' } };
  const components = { a: { data, html: '<touchable>{constructor}{text}</touchable>' }, constructor: { html: '丙' } };
  const html = `<div>${at('a')}${at('constructor')}${at('toString')}{elements}</div>`;
  const opened = edits.startDocument({ template: { components, html } as never });
  expect(textOf(opened, 'a')).toBe('甲乙');
  expect(fillOnPage(opened, '{constructor}')).toBe('{constructor}');
  const moved = moveLayer(opened, 'a', 1)!;
  expect(orderOf(moved)).toEqual(['constructor', 'a', 'toString']);
  expect(moveLayer(moved, 'a', 1)).toBeUndefined();
  const left = edits.removeComponent(opened, 'constructor');
  expect(moveLayer(left, 'a', 1)).toBeUndefined();
  expect(edits.changeValues(left, 'constructor', { text: '丁' })).toBe(left);
  const added = edits.addElement(left, { name: 'constructor', reusable: false, html: '戊' });
  expect(textOf(added, 'constructor')).toBe('戊');
});

it("doesn't show local files or pictures from unknown servers that a template refers to", () => {
  const deploymentHost = jest
    .spyOn(deployment, 'get')
    .mockImplementation((name) => (name === 'apiHost' ? 'https://ours.test' : ''));
  const src = [
    'https://ours.test/a.png',
    'https://ours.test.evil.test/a.png',
    'file:///secret.jpg',
    'seal-0',
    'javascript:1',
  ];
  const outside: TemplateBody = {
    components: {
      a: {
        data: { componentImage: { default: 'file:///secret2.jpg' }, other: { default: 'file:///secret3.jpg' } },
        html: `${src.map((address) => `<img src="${address}">`).join('')}<img src="{componentImage}"><img src="{other}"><img src="{image}">
          <img mask-image="https://ours.test/a.png,content://secret"><img mask-image="https://ours.test/a.png, seal-0">`,
      },
    },
    html: '<div><img src="file:///secret4.jpg"><component name="a"/></div>',
  };
  const document = edits.startDocument({ template: outside, picture: { uri: 'file:///mine.jpg' } });
  const shown = (nodes: MarkupNode[]) =>
    findElements(nodes, 'img')
      .map(({ attributes }) => attributes.src ?? attributes['mask-image'])
      .filter(Boolean);
  expect(shown(expandComponent(document.components.a, { document, moment }))).toEqual([
    'https://ours.test/a.png',
    'seal-0',
    'file:///mine.jpg',
    'https://ours.test/a.png, seal-0',
  ]);
  expect(shown(pageLayout(document))).toEqual([]);
  deploymentHost.mockRestore();
});
