/*
 * Passes malformed or outdated records through `readDocument` and checks what remains of them. The
 * helpers put each input on a page of 1000 × 2000 and read it as a document that isn't a draft.
 * Expectations with `toMatchObject` look at the converted fields alone, while those with `toEqual`
 * also prove that nothing else was left over.
 */
import { readDocument } from './readDocument';
import type { PhotoDocument } from './types';

/**
 * Width and height differ, so a percentage that refers to the wrong side gives a wrong number: 10
 * % is 100 across but 200 down.
 */
const page = { version: 'v2', width: 1000, height: 2000 };
const read = (document: object) => readDocument({ ...page, ...document } as unknown as PhotoDocument);
/** `readDocument` applied to a page with a single component; returns that component. */
const readOne = (component: object) => read({ components: [component] }).components[0];

// Some results take several steps. The radius of 50 % refers to the shorter side of the 500 × 200
// box, hence 100. The text is as wide as the inside of its box: 600 − 2 × 20 = 560. The plain box
// gets the width 1000 − 100 − 100 = 800 and the top 2000 − 50 − 500 = 1450. The picture is shown
// at 200 / 400 of its size, so its height is 150.
it.each<[string, object, object]>([
  [
    'numbers given as strings',
    {
      type: 'text',
      style: { fontSize: '90px', textShadowRadius: '4', textShadowOffsetX: ' -5 ', fontWeight: 700 },
      position: { x: '10', y: '-2.5' },
      rotate: '15deg',
    },
    {
      style: { fontSize: 90, textShadowRadius: 4, textShadowOffsetX: -5, fontWeight: '700' },
      position: { x: 10, y: -2.5 },
      rotate: 15,
    },
  ],
  [
    'percentages of the page, and radii in percent of the box',
    { type: 'image', style: { width: '50%', height: '10%', borderRadius: '50%', opacity: '80%' } },
    { style: { width: 500, height: 200, borderRadius: 100, opacity: 0.8 } },
  ],
  [
    'line heights in percent of the font size',
    { type: 'art-text', style: { fontSize: 60, lineHeight: '150%' } },
    { style: { fontSize: 60, lineHeight: 1.5 } },
  ],
  [
    'the width of a text in percent of its box',
    { type: 'text', style: { fontSize: 9, width: '100%' }, containerStyle: { width: '60%', padding: 20 } },
    { style: { fontSize: 9, width: 560 }, containerStyle: { width: 600, padding: 20 } },
  ],
  [
    'a plain box positioned by its right and bottom edges',
    { type: 'view', style: { position: 'absolute', left: '10%', right: 100, bottom: 50, height: '25%' } },
    { data: {}, style: { position: 'absolute', left: 100, width: 800, top: 1450, height: 500 } },
  ],
  [
    'booleans',
    { type: 'view', data: { isPhotoColor: true }, isDefault: 1, draggable: 'false', canChangeColor: '1' },
    { data: { isPhotoColor: true }, isDefault: true, draggable: false, canChangeColor: true },
  ],
  [
    'the height of a picture that only has a width',
    { type: 'image', viewbox: { width: '400', height: 300 }, style: { width: 200 } },
    { viewbox: { width: 400, height: 300 }, style: { width: 200, height: 150 } },
  ],
  [
    'a seal without a size',
    { type: 'yinzhang', viewbox: { width: 100, height: 100 } },
    { containerStyle: { width: 100, height: 100 } },
  ],
  [
    'a date given as a timestamp',
    { type: 'date', data: { date: new Date(2021, 11, 8, 12).getTime() } },
    { data: { date: '2021-12-08T12:00:00' } },
  ],
])('reads %s', (_, component, expected) => {
  expect(readOne(component)).toMatchObject(expected);
});

it('removes designs with names that every object has', () => {
  // The key itself must be gone, not merely set to undefined.
  expect(readOne({ type: 'date', dateType: 'constructor' })).not.toHaveProperty('dateType');
});

it('removes empty values, and values that crash the app on phones', () => {
  const { data, style, ...others } = readOne({
    type: 'art-text',
    // A property that every JavaScript object inherits. It must not be mistaken for a known type.
    dateType: 'constructor',
    data: { text: { uri: 'a' }, font: null },
    style: { fontSize: 60, skewX: null, strokeWidth: 'thick', mixBlendMode: 'odd', color: ['red'], width: '5em' },
    containerStyle: null,
    position: '',
    viewbox: { width: 0, height: 5 },
  });
  // The font size of 60 is valid and stays. Without it, the text would get a 25th of the page
  // width, which is 40.
  expect([data, style]).toEqual([{}, { fontSize: 60 }]);
  // A missing id is replaced by the type. The viewbox disappears as a whole because its width
  // isn't positive.
  expect(others).toEqual({ id: 'art-text', type: 'art-text' });
});

it('reads the page and keeps unknown values', () => {
  // `isStretching` is read as a number despite its name, because the pattern that lists it comes
  // before the one for booleans.
  const given = { width: '750', height: '1000px', maskLayer: { parameter: 'a', isStretching: '1', color: null } };
  // `theirs` isn't a name that the page reader knows, so it is copied unread, including the null
  // inside it.
  const document = read({ ...given, isDefaultTemplate: 'true', theirs: { own: null }, components: undefined });
  expect(document).toEqual({
    ...{ version: 'v2', width: 750, height: 1000, isDefaultTemplate: true, theirs: { own: null }, components: [] },
    maskLayer: { parameter: 'a', isStretching: 1 },
  });
  // Width and height are taken as a pair from one source. As the width is missing, the page's
  // height of 2000 is dropped too, and both come from the default image.
  expect(read({ width: null, defaultImage: { uri: 'a', width: 30, height: 40 } })).toMatchObject({
    width: 30,
    height: 40,
  });
});

it('reads the composition of a resized template and removes invalid values from it', () => {
  const composition = { width: 750, height: 1000, canvas: { width: 1000, height: 1000 }, beyond: ['a'] };
  expect(read({ composition })).toMatchObject({ composition });
  // An invalid `beyond` becomes an empty list, so code that reads a composition can rely on having
  // one.
  expect(read({ composition: { ...composition, beyond: 5 } })).toMatchObject({ composition: { beyond: [] } });
  // A composition without a `canvas` record is removed entirely.
  expect(read({ composition: { width: 750 } }).composition).toBeUndefined();
});
