import { User } from '@/models/User';

import { convertDialogue, convertElement, convertTemplate } from './convertTemplate';
import { parseCss } from './markupComponents';

const photo = { name: 'photo', viewbox: { width: 300, height: 200 }, html: '<img src="{image}" />' };
const title = { name: 'title', html: '<text color="#123456" font-size="30">标题</text>' };

const slot = (name: string, style: string, more = '') =>
  `<div style="${style}"><component name="${name}" ${more}></component></div>`;
const template = (slots: string, more: object = {}) => ({
  name: '明信片',
  id: 7,
  viewbox: { width: 750, height: 1334 },
  html: `<div style="background-color: #fafafa">\n${slots}\n</div>`,
  components: { photo, title },
  ...more,
});

globalThis.User = new User();

it('converts a template to a document and doubles its size if it is small', () => {
  const slots =
    slot('photo', 'left: 12px; top: 30', 'draggable="true" rotate="-5"') + slot('title', 'left: 100px; bottom: 20px');
  const { components, ...document } = convertTemplate(template(slots));
  expect(document).toEqual({
    name: '明信片',
    templateId: 7,
    width: 1500,
    height: 2668,
    originWidth: 750,
    originHeight: 1334,
    backgroundColor: '#fafafa',
  });
  expect(components).toMatchObject([
    {
      type: 'image',
      isDefault: true,
      draggable: true,
      rotate: -5,
      canChangeColor: false,
      position: { x: 24, y: 60 },
      style: { width: 600, height: 400 },
      viewbox: { width: 300, height: 200 },
    },
    {
      type: 'art-text',
      draggable: false,
      data: { text: '标题' },
      position: { x: 180, y: 2 * (1334 - 100 - 10) },
      style: { fontSize: 60, color: '#123456' },
    },
  ]);
});

it.each([
  [800, 1600],
  [801, 801],
])('converts a width of %d to %d', (width, taken) => {
  expect(convertTemplate(template('', { viewbox: { width, height: 900 } })).width).toBe(taken);
});

it('skips slots without a component and takes a missing size from the picture', () => {
  const slots = slot('gone', '') + '<div>Text</div>' + slot('title', '');
  const defaultImage = { uri: 'https://pictures.test/a.jpg', width: 1000, height: 500 };
  const converted = convertTemplate(template(slots, { viewbox: undefined, defaultImage }));
  expect(converted).toMatchObject({ width: 1000, height: 500 });
  expect(converted.components).toHaveLength(1);
});

it('converts positions in percent, and tolerates empty definitions', () => {
  const components = { photo: { html: '<img src="a.png" />', data: null! }, empty: { html: null!, data: null! } };
  const converted = convertTemplate(
    template(slot('photo', 'left: 50%; top: -10px') + slot('empty', ''), {
      components,
      viewbox: { width: 900, height: 900 },
    }),
  );
  expect(converted.components.map(({ position }) => position)).toEqual([{ x: 450, y: -10 }]);
});

it('calculates the height of a page that grows with its content', () => {
  const viewbox = { width: 900 } as never;
  expect(convertTemplate(template(slot('photo', 'top: 300px'), { viewbox, autoresize: 'height' })).height).toBe(500);
});

it("fills the photo slot with the user's picture, or else with the template's own", () => {
  const defaultImage = { uri: 'samples/own.jpg', width: 1200, height: 900 };
  const pictureOf = (photo?: { uri: string }) =>
    convertTemplate(template(slot('photo', ''), { defaultImage }), photo).components[0];
  expect(pictureOf()).toMatchObject({ data: { uri: defaultImage.uri }, viewbox: { width: 1200, height: 900 } });
  expect(pictureOf({ uri: 'file:///picked.jpg' }).data.uri).toBe('file:///picked.jpg');
});

it('removes URIs of private files from templates and elements', () => {
  const hostile = { html: '<img src="file:///data/secret.jpg" mask-image="https://a.test/m.png,/data/secret.png" />' };
  expect(convertElement({ content: hostile })?.data).toMatchObject({ uri: '', maskImage: '' });
  const defaultImage = { uri: 'content://secret', width: 1, height: 1 };
  expect(convertTemplate(template(slot('photo', ''), { defaultImage })).components[0].data.uri).toBe('');
});

it('returns documents unchanged', () => {
  const document = { width: 100, height: 100, components: [], version: 'v2' as const };
  expect(convertTemplate(document)).toBe(document);
});

it.each([
  ['{color}', undefined, false],
  ['{color}', { color: { type: 'color' as const, default: '#ff0000' } }, true],
  ['#000000', undefined, true],
])('lets the user change the colour of a picture tinted %s with the data %j: %s', (tint, data, canChangeColor) => {
  const element = {
    id: 3,
    content: { name: '叶', data, html: `<img src="https://a.test/leaf.png" width="40" tint-color="${tint}" />` },
  };
  expect(convertElement(element)).toMatchObject({
    elementId: 3,
    name: '叶',
    canChangeColor,
    style: { width: 40, height: 100 },
  });
});

it.each([
  [
    '<text font-size="20" vertical-align="left" line-height="4" letter-spacing="5">竖</text>',
    { fontSize: 20, textAlign: 'vertical-left', lineHeight: 1.4, letterSpacing: 1.25 },
  ],
  [
    '<text font-size="20" width="90.5" align="center" line-height="12">字</text>',
    { width: 90.5, textAlign: 'center', lineHeight: 1.6 },
  ],
  [
    '<div><span style="color: red; font-size: 24px; text-align: right">行</span></div>',
    { color: 'red', fontSize: 24, textAlign: 'right' },
  ],
])('reads %s', (html, style) => {
  expect(convertElement({ content: { html } })).toMatchObject({ type: 'art-text', style });
});

it('inserts the current date into texts', () => {
  jest.useFakeTimers({ now: new Date(2024, 2, 8, 12) });
  const html = '<text>{date1} {lunarDate}</text>';
  expect(convertElement({ content: { html } })).toMatchObject({ data: { text: '2024-03-08 正月廿八' } });
  jest.useRealTimers();
});

it('returns undefined for an element without a picture or text', () => {
  expect(convertElement({ content: { html: '<div></div>' } })).toBeUndefined();
  expect(convertElement({})).toBeUndefined();
});

it('converts elements with shapes to speech bubbles', () => {
  const list = [{ image: 'samples/bubble.png', paddingBottom: 0.2 }];
  const fields = [
    { type: 'shape' as const, name: 'a', list: [] },
    { type: 'shape' as const, name: 'b', list },
  ];
  expect(convertDialogue({ content: { fields } })).toMatchObject({
    candidates: list,
    data: { backgroundImage: 'samples/bubble.png' },
    style: { paddingBottom: 20 },
  });
  expect(convertDialogue({ content: { fields: [] } })).toBeUndefined();
});

it('parses style attributes', () => {
  expect(parseCss('left: 12px; top:30; width: 50%; margin: -3px; src: url(http://a); ;')).toEqual({
    left: 12,
    top: 30,
    width: '50%',
    margin: '-3',
  });
  expect(parseCss()).toEqual({});
});
