/*
 * Checks the document that a photo and a template produce, first without and then with a sentence.
 * The tests share a simulated screen, because font sizes and margins are set in points and
 * converted to document pixels through the scale at which the canvas fits the screen. Expected
 * positions are therefore divided by the pixels per point.
 */
import { Screen } from '@/theme/Screen';

import { barePhoto, photoDocument } from './photoDocument';
import type { PhotoDocument } from './types';

// Simulates a phone 390 points wide, on which the picture can be 360 points wide and 600 points high.
beforeEach(() => {
  Screen.pixelRatio = 3;
  Screen.dimensions = { width: 390, height: 844 };
  Screen.height = 600 + 110 + Screen.navBarHeight;
});

/**
 * The width limits the scale of this photo: 360 * 3 / 3000 = 0.36 is less than 600 * 3 / 4000 =
 * 0.45.
 */
const photo = { uri: 'photo.jpg', width: 3000, height: 4000 };
const parse = (sentence?: object, template = barePhoto) => photoDocument({ template, image: photo, sentence });

it('creates a document from a photo without a template', () => {
  const { width, height, originWidth, components } = parse();
  expect([width, height, originWidth]).toEqual([3000, 4000, 3000]);
  const size = { width: 3000, height: 4000 };
  expect(components).toMatchObject([{ id: 'image', data: { uri: 'photo.jpg' }, style: size, viewbox: size }]);
});

it('fills only the slot for the photo', () => {
  // `barePhoto` is deeply frozen, so the address can be changed only in a clone.
  const framed = structuredClone(barePhoto) as PhotoDocument;
  framed.components[0].data.uri = 'https://pictures.test/frame.png';
  expect(parse(undefined, framed).components[0].data.uri).toBe('https://pictures.test/frame.png');
});

describe('a sentence on the photo', () => {
  // The number of document pixels per point on the screen at this scale.
  const point = 3 / 0.36;
  const lower = (component: PhotoDocument['components'][number], lines: number) =>
    (4000 - component.position!.y - lines * 1.4 * component.style.fontSize!) / point;

  it('ends 15 points above the lower edge', () => {
    const [, content, ...more] = parse({ content: '床前明月光' }).components;
    expect(more).toEqual([]);
    expect(content).toMatchObject({ data: { text: '床前明月光' }, style: { width: 1500, textAlign: 'left' } });
    expect([content.style.fontSize! / point, content.position!.x / point, lower(content, 1)]).toEqual([
      expect.closeTo(12),
      expect.closeTo(10),
      expect.closeTo(15),
    ]);
  });

  it.each([
    [{ author: ' 李白 ', source: '静夜思' }, '--李白《静夜思》'],
    [{ source: '静夜思' }, '--《静夜思》'],
    [{ author: '李白' }, '--李白'],
  ])('is above the line that names %j', (origin, line) => {
    // The byline comes before the verse in the components, although it stands below it.
    const [, byline, content] = parse({ content: '床前明月光', ...origin }).components;
    expect(byline.data.text).toBe(line);
    expect(lower(byline, 1)).toBeCloseTo(15);
    // From below: the margin of 15, the byline of 10 * 1.4 = 14, and another margin of 15 between
    // the two texts.
    expect(lower(content, 1)).toBeCloseTo(15 + 14 + 15);
  });

  // The byline gets a width of its own only if it is too long for the canvas less 10 points on
  // each side.
  it("wraps the author's line on a narrow photo", () => {
    const image = { uri: 'tall.jpg', width: 500, height: 5000 };
    const sentence = { content: '床前明月光', author: '李白', source: '秋下荆门望天门山寄友人' };
    const [, byline] = photoDocument({ template: barePhoto, image, sentence }).components;
    expect(byline.position!.x + byline.style.width!).toBeLessThan(500);
  });

  it('is smaller on a photo that is too low for all its lines', () => {
    const sentence = {
      content: '月落乌啼霜满天，\n江枫渔火对愁眠。\n姑苏城外寒山寺，\n夜半钟声到客船。',
      author: '张继',
    };
    // At the usual size, a canvas of 4000 × 900 has 3 / 0.27 = 11.1 pixels per point. Four lines
    // of verse, the byline and two margins then need about 1236 pixels, more than the height of
    // 900, so the texts are laid out again at a smaller size.
    const low = { uri: 'wide.jpg', width: 4000, height: 900 };
    const [, byline, content] = photoDocument({ template: barePhoto, image: low, sentence }).components;
    expect(content.position!.y).toBeGreaterThan(0);
    expect(content.position!.y + 4 * 1.4 * content.style.fontSize!).toBeLessThan(byline.position!.y);
  });
});
