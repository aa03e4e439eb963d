/*
 * Checks the calculations behind a composition without rendering anything: the size of the photo,
 * the places of its texts, the colour of stamps and the saved sentence. Most cases build a
 * composition with `newComposition` and measure it with `photoBox`, from the same screen space and
 * the same upright photo.
 */
import { shadeGrid } from '@/platform/pictureShades.types';

import { around } from '../../layout/boxGeometry';
import {
  type Composition,
  isLightAt,
  newComposition,
  photoBox,
  snapped,
  usualPlaces,
  writtenSentence,
} from './composition';

const room = { width: 390, height: 540 };
const photo = { uri: 'a', width: 900, height: 1200 };

// Arrangement 0 keeps the proportions: 390 × 1200 / 900 = 520, which fits into 540. Sizes are
// rounded down, so arrangement 2 gives 390 × 1.34 = 522.6 and thus 522, and arrangements 3 and 5
// give 390 / 1.34 = 291.04 and thus 291.
test.each([
  [0, 390, 520],
  [1, 390, 390],
  [2, 390, 522],
  [3, 390, 291],
  [4, 390, 390],
  [5, 291, 291],
])('in arrangement %i the photo is %i by %i points', (imageStyle, width, height) => {
  expect(photoBox({ imageStyle, photo }, room)).toEqual({ width, height });
});

test('a photo that is too high for the screen is scaled down, and its texts are smaller', () => {
  // At full width this photo would be 390 × 3000 / 900 = 1300 points high. It shrinks by 540 /
  // 1300, which makes it 162 points wide; being narrower than the screen, it gets texts with a
  // zoom of 0.8.
  const composition = newComposition({ imageStyle: 0, photo: { ...photo, height: 3000 } }, room);
  expect(photoBox(composition, room)).toEqual({ width: 162, height: 540 });
  expect(composition.content.zoom).toBe(0.8);
});

test('texts start at the positions of an earlier composition', () => {
  const content = { at: { x: 20, y: 30 }, zoom: 2, length: 150 };
  // The earlier author has neither `align` nor a position, so the default alignment must fill in
  // while its zoom replaces the default one.
  const composition = newComposition({ imageStyle: 0, photo }, room, { content, author: { zoom: 1.5 } });
  expect(composition).toMatchObject({ content, author: { zoom: 1.5, align: 'left' } });
});

test.each<Pick<Composition, 'imageStyle' | 'upright'>>([
  { imageStyle: 1 },
  { imageStyle: 3 },
  { imageStyle: 1, upright: 'left' },
  { imageStyle: 3, upright: 'right' },
])("texts start within the photo and don't overlap: %j", (given) => {
  const composition = { ...newComposition({ ...given, photo }, room), ...given };
  const box = photoBox(composition, room);
  const size = given.upright ? { width: 60, height: 150 } : { width: 200, height: 60 };
  const { content, author } = usualPlaces(composition, box, { content: size, author: size });
  for (const place of [content, author]) {
    // The smallest of the four distances to the edges is negative as soon as the text sticks out
    // on one side.
    expect(
      Math.min(place.x, place.y, box.width - place.x - size.width, box.height - place.y - size.height),
    ).toBeGreaterThanOrEqual(0);
  }
  // Two boxes of equal size don't overlap if they are at least one width or one height apart.
  // Touching is allowed: in arrangement 3 the author starts exactly where the content ends.
  const apart = [Math.abs(content.x - author.x) >= size.width, Math.abs(content.y - author.y) >= size.height];
  expect(apart).toContain(true);
});

test('a text snaps to the centre of the photo, horizontally and vertically independently', () => {
  // The centred position is (390 − 200) / 2 = 95 across and (390 − 40) / 2 = 175 down. Only x is
  // within 5 points of it, so y stays.
  expect(snapped({ x: 97, y: 20 }, { width: 200, height: 40 }, { width: 390, height: 390 })).toEqual({ x: 95, y: 20 });
});

test('a text that is enlarged at an edge stays on the photo', () => {
  const box = { width: 390, height: 390 };
  // Around the centre (60, 370) the text would reach from −40 on the left and to 410 at the
  // bottom. It is moved to x 0 and to y 390 − 80 = 310. A text wider than the photo, as in the
  // next check, starts at the left edge.
  expect(around({ x: 60, y: 370 }, { width: 200, height: 80 }, box)).toEqual({ x: 0, y: 310 });
  expect(around({ x: 60, y: 200 }, { width: 500, height: 80 }, box).x).toBe(0);
});

test('a stamp is black on a light part of the photo', () => {
  // When the photo is cropped to a square, an eighth of its height is cut off at the top and at the bottom. The sky
  // covers the upper quarter of the photo.
  const shades = Array.from({ length: shadeGrid ** 2 }, (_, at) => (at < shadeGrid ** 2 / 4 ? 220 : 60));
  const composition = { ...newComposition({ imageStyle: 1, photo }, room), shades };
  const isLight = isLightAt(composition, photoBox(composition, room));
  // At this scale the photo is 520 points high, of which 65 are cut off at the top, so 65 of the
  // sky's 130 points remain visible. The stamp at y 0 is 40 high and lies wholly on the sky; the
  // one at 80 is below it.
  expect([0, 80, 300].map((y) => isLight({ x: 300, y }))).toEqual([true, false, false]);
  // Darkening by half turns the sky's 220 into 110, below the limit of 170, so the stamp may stay
  // white.
  expect(isLightAt({ ...composition, shade: 0.5 }, photoBox(composition, room))({ x: 300, y: 0 })).toBe(false);
});

test('the sentence is saved with the traditional characters of its font', () => {
  const font = { id: 1, name: '宋', traditionalChinese: true };
  const composition = newComposition(
    { imageStyle: 0, photo, sentence: { id: 7, content: '云无心', author: '陶渊明' } },
    room,
  );
  // Only the content gets the font. The author, whose name also has a traditional form, must keep
  // the simplified characters.
  const written = writtenSentence({ ...composition, content: { ...composition.content, font } });
  expect(written).toEqual({ id: 7, content: '雲無心', author: '陶渊明' });
});
