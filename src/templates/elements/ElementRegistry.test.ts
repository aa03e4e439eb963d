/*
 * Expands the markup of the bundled elements and checks the resulting trees, so that a broken
 * placeholder, tag or picture name shows up in a test. `draw` turns a definition and some values
 * into nodes, `elementsIn` flattens them, and `faultsOf` reduces them to a list that has to be
 * empty. The remaining tests check the registry against the names and pictures that are used with
 * it, and two elements whose markup depends on their values. The global `User` is set up before
 * any of them runs.
 */
import type { ComponentDefinition } from '@/api/catalogue';

import { appKinds } from '../../../server/features/elements/appKinds';
import { standardTags } from '../markup/tags/standardTags';
import { TemplateHTML } from '../markup/TemplateHTML';
import type { MarkupElement, MarkupNode } from '../markup/tree';
import { isPackaged } from '../pictures';
import { deepCopy } from '../plainRecords';
import { ElementRegistry } from './ElementRegistry';
import { template0 } from './template0';

const avatar = 'https://pictures.test/me.jpg';
// `void` makes the hook return undefined instead of the assigned object.
beforeAll(() => void (globalThis.User = { username: '小满', avatar, qr: avatar, logo: avatar } as never));

/**
 * All entries describe the same day. Default texts such as `{date1}` and `{weekDayCN}` in the date
 * elements refer to them by name.
 */
const baseData = {
  day: 8,
  date1: '2024-03-08',
  date2: '2024-03',
  weekDay: 'FRI',
  weekDayFull: 'Friday',
  weekDayCN: '星期五',
  lunarDate: '正月廿八',
  monthUpper: 'MARCH',
  monthShortUpper: 'MAR',
};

/**
 * The definitions in the registry are shared and frozen, so the expansion gets a copy of the data.
 * Without `componentData`, an element is drawn from its defaults.
 */
const draw = ({ html, data }: ComponentDefinition, componentData = {}) =>
  new TemplateHTML({ html, data: deepCopy(data), componentData, baseData }).expand();

/**
 * Lists a parent before its children and drops the strings, so the outermost `touchable` comes
 * first.
 */
const elementsIn = (nodes: MarkupNode[]): MarkupElement[] =>
  nodes.flatMap((node) => (typeof node === 'string' ? [] : [node, ...elementsIn(node.children)]));

const tags = new Set(['touchable', 'div', 'span', 'br', 'view', 'hint', ...Object.keys(standardTags)]);

/**
 * Returns everything that a device couldn't render: unfilled placeholders, unknown tags, and pictures that aren't
 * bundled with the app.
 */
function faultsOf(nodes: MarkupNode[]): string[] {
  return elementsIn(nodes).flatMap(({ tag, attributes, children }) => {
    // These three attributes are taken out of the text check: JSON contains braces of its own, and
    // the two pictures are looked up by name below.
    const { json, src, 'background-image': stone, ...others } = attributes;
    const texts = [...children.filter((child) => typeof child === 'string'), ...Object.values(others)];
    // Malformed JSON throws here and fails the test directly, for example when a number without
    // quotes, such as `{strokeWidth}`, has not been filled.
    if (json) JSON.parse(json);
    return [
      ...(tags.has(tag) ? [] : [tag]),
      ...texts.filter((text) => /[{}]|undefined|NaN/.test(text)),
      ...[src, stone].filter((picture) => picture !== undefined && picture !== avatar && !isPackaged(picture)),
    ] as string[];
  });
}

const { Watermark, Sentence, Sticker, Image, Location } = ElementRegistry;
const signature = { watermarkEnabled: true, watermarkUsername: '小满', watermarkSignature: '一图一句' };

// Watermark and Sticker are left out of the plain rows and come back below with values. A row with
// only a name and a definition is drawn with its defaults, because `values` falls back to an empty
// object.
it.each<[string, ComponentDefinition?, object?]>([
  ...Object.entries(ElementRegistry).filter(([name]) => !['Watermark', 'Sticker'].includes(name)),
  ...[1, 2, 3, 4, 5, 6, 7, 8].map((watermarkType): [string, ComponentDefinition?, object?] => [
    `Watermark ${watermarkType}`,
    Watermark,
    { ...signature, watermarkType },
  ]),
  ['Sentence from the left', Sentence, { align: 'vertical-left' }],
  ['Sentence from the right', Sentence, { align: 'vertical-right' }],
  ['Image with a picture', Image, { componentImage: avatar }],
  ['Sticker', Sticker, { userSticker: avatar }],
  ['Location with a place', Location, { city: '苏州' }],
  ['picture of a template', template0.components!.image, { componentImage: avatar }],
  ['picture with a shadow', template0.components!.image, { componentImage: avatar, shadowRadius: 8 }],
])('fills the markup of %s without errors', (_, kind, values = {}) => {
  const nodes = draw(kind!, values);
  expect(faultsOf(nodes)).toEqual([]);
  // At least one tag within the `touchable` tag has been rendered.
  expect(elementsIn(nodes).length).toBeGreaterThan(1);
});

it('contains all elements that the service refers to by name', () => {
  for (const { name } of Object.values(appKinds).flat()) expect(ElementRegistry).toHaveProperty(name);
});

it('contains the pictures for all choices and previews', () => {
  // Each element must have `fields`, even if empty, or this line throws. Controls without a `list`
  // contribute nothing.
  const kinds = Object.values(ElementRegistry);
  const choices = kinds.flatMap((kind) => kind!.fields!.flatMap(({ list = [] }) => list.map(({ image }) => image)));
  const previews = kinds.flatMap((kind) => kind!.preview ?? []);
  // The sum is 103 and has to grow with each new choice; 24 is the number of speech bubbles,
  // twelve in two versions each. It also keeps the next check from passing on an empty list.
  expect(choices).toHaveLength(24 + 39 + 13 + 16 + 11);
  expect([...choices, ...previews].filter((name) => !isPackaged(name))).toEqual([]);
});

it.each([
  [300, 6],
  [1353, 12],
  [3200, 24],
  [6600, 48],
])('fills a decorative line of %d units with %d copies of its pattern', (width, copies) => {
  const pieces = elementsIn(draw(ElementRegistry.Line!, { width })).filter(({ tag }) => tag === 'img');
  expect(pieces).toHaveLength(copies);
  // Half a unit is deducted from each copy, so the line stays covered even if neighbours overlap
  // by that much. For 300 units and 6 copies, a copy must be wider than 50.5.
  expect(copies * (Number(pieces[0].attributes.width) - 0.5)).toBeGreaterThan(width);
});

it('shows no signature when the user has disabled it', () => {
  // `watermarkEnabled` must come after the spread, which would otherwise set it back to true.
  const texts = elementsIn(draw(Watermark!, { ...signature, watermarkEnabled: false }));
  expect(texts.map(({ tag }) => tag)).toEqual(['touchable']);
});
