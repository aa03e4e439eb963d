import { shadeGrid } from '@/platform/pictureShades.types';

import { createArtText, softShadow } from '../kinds/artText/record';
import { withReadableMoved, withReadableWords } from './readableColors';
import type { DocumentComponent, PhotoDocument } from './types';

/** The brightness of a photo whose upper half is light and whose lower half is dark. */
const shades = Array.from({ length: shadeGrid ** 2 }, (_, field) => (field < shadeGrid ** 2 / 2 ? 230 : 20));
/** The brightness of a mask with a round hole in the middle. The photo is visible where the mask is black. */
const mask = shades.map((_, field) => {
  const [row, column] = [Math.floor(field / shadeGrid), field % shadeGrid].map((index) => index + 0.5 - shadeGrid / 2);
  return Math.hypot(row, column) < shadeGrid / 2 ? 0 : 255;
});
const known = new Map<string, number[]>([
  ['a.jpg', shades],
  ['round.png', mask],
]);

const photo = {
  id: 'image',
  type: 'image',
  data: { uri: 'a.jpg' },
  position: { x: 0, y: 0 },
  viewbox: { width: 300, height: 600 },
  style: { width: 1000, height: 2000 },
} as DocumentComponent;

function words(id: string, y: number, style: object = {}): DocumentComponent {
  const text = createArtText();
  return {
    ...text,
    id,
    data: { text: '雪' },
    position: { x: 20, y },
    style: { ...text.style, ...softShadow, fontSize: 50, ...style },
  };
}

const colours = (document: PhotoDocument) => document.components.slice(1).map((component) => component.style.color);

it('makes texts dark on a light background and light on a dark one, unless the user has chosen a colour', () => {
  const components = [
    photo,
    words('high', 100),
    words('low', 1800),
    words('own', 100, { color: '#ffd012' }),
    words('preset', 100, { index: 43, skewX: -12 }),
  ];
  const document: PhotoDocument = { width: 1000, height: 2000, components };
  const readable = withReadableWords(document, known);
  expect(colours(readable)).toEqual(['#000000', '#ffffff', '#ffd012', '#ffffff']);
  expect(withReadableWords(readable, known)).toBe(readable);

  // In the lower corner the white mask covers the dark part of the photo. In the upper corner the black mask covers its
  // light part.
  const masked = (color: string) =>
    colours(withReadableWords({ ...readable, maskLayer: { parameter: 'round.png', color } }, known)).slice(0, 2);
  expect([masked('#ffffff'), masked('#000000')]).toEqual([
    ['#000000', '#000000'],
    ['#ffffff', '#ffffff'],
  ]);
});

it('recolours texts of a template that are unreadable on the photo, but not those on its paper', () => {
  const paper = { id: 'p', type: 'view', data: {}, style: { left: 0, top: 400, width: 500, height: 300 } };
  const components = [
    photo,
    words('ink low', 1800, { color: '#24272b', shadowColor: undefined }),
    words('ink high', 100, { color: '#24272b', shadowColor: undefined }),
    words('cream high', 300, { color: '#fdf8ec' }),
    words('chosen', 100, { color: '#fdf8ec', isColored: true }),
    words('chosen long ago', 700, { color: '#ffe27a' }),
    words('gold high', 850, { color: '#ffd9b0', isColored: false }),
    paper as DocumentComponent,
    words('cream on paper', 500, { color: '#fdf8ec' }),
  ];
  const readable = withReadableWords({ width: 1000, height: 2000, components }, known);
  expect(colours(readable)).toEqual([
    '#ffffff',
    '#24272b',
    '#000000',
    '#fdf8ec',
    '#ffe27a',
    '#000000',
    undefined,
    '#fdf8ec',
  ]);
});

it('suits texts beside a photo with a shape, or on a plain box, to the colour there', () => {
  const shaped = {
    ...photo,
    data: { uri: 'a.jpg', maskImage: 'round.png', maskTintColor: 'templateBackgroundColor' },
  } as DocumentComponent;
  const box = (backgroundColor: string) =>
    ({
      type: 'view',
      data: {},
      style: { left: 0, top: 1300, width: 1000, height: 100, backgroundColor },
    }) as unknown as DocumentComponent;
  const components = [
    shaped,
    box('#f4f0e6'),
    words('new in the corner', 1900),
    words('green in the corner', 1700, { color: '#3c4938', shadowColor: undefined }),
    words('new on the box', 1320),
    words('new on the photo', 1150, { textAlign: 'center', width: 960 }),
  ];
  const document: PhotoDocument = { width: 1000, height: 2000, backgroundColor: '#dfe5d8', components };
  expect(colours(withReadableWords(document, known)).slice(1)).toEqual(['#000000', '#3c4938', '#000000', '#ffffff']);
  const dark = { ...document, backgroundColor: '#15131c', components: [shaped, box('#00000040'), words('new', 1900)] };
  expect(colours(withReadableWords(dark, known)).at(-1)).toBe('#ffffff');
});

it('makes the signature black on a white mask, unless the user has chosen a colour', () => {
  const signature = {
    id: 's',
    type: 'watermark',
    data: {},
    position: { x: 0, y: 1900 },
  } as unknown as DocumentComponent;
  const colourOn = (color: string, watermark?: PhotoDocument['watermark']) =>
    withReadableWords(
      {
        width: 1000,
        height: 2000,
        components: [photo, signature],
        watermark,
        maskLayer: { parameter: 'round.png', color },
      },
      known,
    ).watermark?.color;
  expect([
    colourOn('#ffffff'),
    colourOn('#000000', { color: '#000000' }),
    colourOn('#ffffff', { color: '#ffd012' }),
  ]).toEqual(['#000000', undefined, '#ffd012']);
});

it('only considers what is under the words, not under the empty part of their box', () => {
  const right = new Map([['a.jpg', shades.map((_, field) => (field % shadeGrid < shadeGrid / 4 ? 230 : 20))]]);
  const verse = words('verse', 900, { width: 960, textAlign: 'left' });
  const document: PhotoDocument = { width: 1000, height: 2000, components: [photo, verse] };
  expect(colours(withReadableWords(document, right))).toEqual(['#000000']);
});

it('gives a verse and the name below it the same colour, unless one would be unreadable', () => {
  const verse = {
    ...words('verse', 900, { fontSize: 60 }),
    data: { text: '千山鸟飞绝\n万径人踪灭' },
  } as DocumentComponent;
  const coloursAt = (...[top, below]: number[]) => {
    const components = [photo, { ...verse, position: { x: 20, y: top } }, words('name', below)] as DocumentComponent[];
    return colours(withReadableWords({ width: 1000, height: 2000, components }, known));
  };
  expect(new Set(coloursAt(900, 1110)).size).toBe(1);
  expect(coloursAt(820, 1020)).toEqual(['#000000', '#ffffff']);
});

it('keeps the common colour of texts that are near each other when one of them is moved a little', () => {
  const components = [photo, words('high', 760, { fontSize: 100 }), words('low', 900, { fontSize: 100 })];
  const readable = withReadableWords({ width: 1000, height: 2000, components }, known);
  expect(colours(readable)).toEqual(['#000000', '#000000']);
  expect(colours(withReadableMoved(readable, 'low', known))).toEqual(['#000000', '#000000']);
});

it('makes new white dates, stickers and the lines of a QR code black on a light background', () => {
  const drawing = (type: string, y: number, look: object) => {
    const data = { uri: 'drawing.png' };
    const added = { id: 'new', type, data, position: { x: 0, y }, style: {}, ...look } as DocumentComponent;
    const document = { width: 1000, height: 2000, components: [photo, added] };
    return withReadableWords(document, known, ['new']).components[1];
  };
  const size = { width: 100, height: 100 };
  const white = { style: { ...size, color: '#fff' } };
  const tinted = { style: { ...size, tintColor: '#ffffff' } };
  expect(drawing('date', 100, white)).toMatchObject({ style: { color: '#000000' } });
  expect(drawing('date', 1800, white)).toMatchObject(white);
  expect(drawing('date', 100, { style: { ...size, color: '#ffd012' } })).toMatchObject({ style: { color: '#ffd012' } });
  for (const type of ['image', 'line'])
    expect(drawing(type, 100, tinted)).toMatchObject({ style: { tintColor: '#000000' } });
  expect(drawing('image', 100, { style: size }).style).toEqual(size);
  expect(drawing('qr', 100, { style: size, textStyle: { color: '#fff' } })).toMatchObject({
    textStyle: { color: '#000000' },
  });
});
