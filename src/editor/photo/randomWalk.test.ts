/** Applies random sequences of edits. Components that an edit doesn't concern must stay unchanged and visible. */
import { Animated } from 'react-native';

import { files } from '@/platform/files';
import { deepCopy } from '@/templates/plainRecords';
import { Screen } from '@/theme/Screen';

import templates from '../../../assets/samples/templates/templates.json';
import { type Random, seedRandom, expectUndoAndRedo } from '../../../test/random';
import { CanvasEditor } from './canvas/CanvasEditor';
import { isOnPicture, seenOf } from './document/boxes';
import { changeCanvas, firstSize } from './document/documentEdits';
import type { DocumentComponent, PhotoDocument } from './document/types';
import { colored } from './kinds/artText/artTextLooks';
import { type ArtTextRecord, createArtText } from './kinds/artText/record';
import { restyled } from './kinds/artText/resizedText';
import { createImage } from './kinds/image/record';
import { createYinzhang } from './kinds/yinzhang/record';
import { draftOf, firstPages } from './screen/pages';
import { ratioPresets } from './tools/canvasRatios';

// The 24 × 24 dots all have the same brightness, 240 or 20, which depends only on whether the
// photo's path contains `light`. The names in `photos` rely on this.
jest.mock('@/platform/pictureShades', () => ({
  pictureDots: async (uri: string) => ({ pixels: Array(24 ** 2).fill(uri.includes('light') ? 240 : 20), channels: 1 }),
}));
// Only `loadFonts` is replaced, by one that loads nothing; the module's other functions stay real.
jest.mock('../workbench/documentFonts', () => ({
  ...jest.requireActual('../workbench/documentFonts'),
  loadFonts: async () => [],
}));
// These tests render no views, so animations complete immediately.
jest.spyOn(Animated, 'timing').mockReturnValue({ start: () => undefined } as unknown as Animated.CompositeAnimation);

globalThis.User = { isLogin: false } as typeof User;
Screen.pixelRatio = 3;
Screen.dimensions = { width: 390, height: 844 };
Screen.height = 844;

/**
 * Besides ordinary formats, these include a very wide photo, a very tall one and one that is
 * smaller than the screen's 1170 pixels (390 × 3).
 */
const sizes = [
  [1080, 1440],
  [1440, 1080],
  [1200, 1200],
  [6000, 1000],
  [900, 2700],
  [300, 400],
];
/**
 * Six sizes in two shades give 12 photos.
 */
const photos = sizes.flatMap(([width, height]) =>
  ['light', 'dark'].map((name) => ({ uri: `${files.documentPath}/data/pictures/${name}.jpg`, width, height })),
);
const verses = [
  { content: '落霞与孤鹜齐飞，\n秋水共长天一色。', author: '王勃', source: '滕王阁序' },
  { content: '停车坐爱枫林晚，\n霜叶红于二月花。', author: '杜牧', source: '山行' },
  { content: '日日是好日' },
];
const words = ['茶', '--阿明', '今天的晚霞真好看', '秋水共长天一色', '一杯加了很多很多肉桂粉的热拿铁和刚出炉的面包'];

/** What a step may have changed: the component with this id, the size or photo of the picture, or anything. */
type Touched = string | 'picture' | 'anything' | undefined;

/**
 * Default components and those without a position are left out of the steps that move or delete.
 */
const isFree = ({ isDefault, position }: DocumentComponent) => !isDefault && position !== undefined;
const isText = (component: DocumentComponent): component is ArtTextRecord => component.type === 'art-text';

/**
 * How much of a component is visible: 0 is nothing, 1 a part. 2 is all of it except `slack` pixels, or as much as fits
 * on the canvas.
 */
function sightOf(component: DocumentComponent, page: PhotoDocument, slack = 0): number {
  if (!isOnPicture(component, page)) return 0;
  const { x, y, width, height } = seenOf(component, page)!;
  const isWhole = x >= -slack && y >= -slack && x + width <= page.width + slack && y + height <= page.height + slack;
  // A component that is larger than the canvas in one direction can never fit, so it counts as 2
  // as soon as it is on the picture.
  return isWhole || width > page.width || height > page.height ? 2 : 1;
}

function expectInSight(component: DocumentComponent, after: PhotoDocument, before: PhotoDocument): void {
  const now = after.components.find(({ id }) => id === component.id)!;
  // Only the sight after the edit gets this tolerance. On a canvas of 1080 × 1440 it is 28.8
  // pixels, so a component that was entirely visible may then overhang by that much, but not more.
  const slack = 0.02 * Math.max(after.width, after.height);
  expect(sightOf(now, after, slack)).toBeGreaterThanOrEqual(sightOf(component, before));
}

/**
 * Empties the text before writing the new one, as happens when a user clears the field and types.
 * The record must be fetched again with `now()` in between, because the first write may have
 * changed more than the text. The sight is compared with the document from before both writes.
 */
function write(bench: CanvasEditor, text: ArtTextRecord | undefined, data: object): Touched {
  if (!text) return undefined;
  const before = bench.state.document;
  const now = () => bench.find(text.id) as ArtTextRecord;
  bench.select(text.id);
  bench.write(bench.withChanged({ ...text, data: { ...text.data, text: '' } }));
  bench.update({ ...now(), data: { ...now().data, ...data } });
  bench.clearSelected();
  expectInSight(text, bench.state.document, before);
  return text.id;
}

/**
 * Each step makes one random edit and returns what `expectUntouched` should treat as changed. The
 * steps receive the document from before the edit as `page`. If there is no suitable component, a
 * step does nothing. The names of the steps appear in the message of a failed test.
 */
const steps: Record<string, (bench: CanvasEditor, random: Random, page: PhotoDocument) => Touched> = {
  加字(bench, { oneOf }) {
    bench.onAddComponent(createArtText());
    // The text that was just added is taken from the end of the list.
    return write(bench, bench.state.document.components.at(-1) as ArtTextRecord, { text: oneOf(words) });
  },
  改字: (bench, { oneOf }, { components }) => write(bench, oneOf(components.filter(isText)), { text: oneOf(words) }),
  选诗(bench, { oneOf }, { components }) {
    const sentence = oneOf(verses);
    return write(bench, oneOf(components.filter(isText)), { text: sentence.content, sentence });
  },
  涂色(bench, { oneOf }, { components }) {
    const text = oneOf(components.filter(isText));
    if (text) bench.change(text.id, { style: { ...text.style, ...colored(text.style, { color: '#ffffff' }) } });
    return text?.id;
  },
  调字(bench, { oneOf }, page) {
    const text = oneOf(page.components.filter(isText));
    if (!text) return undefined;
    const { fontSize } = text.style;
    // Halves or enlarges the font, or makes the text vertical. `restyled` may return only some of
    // the fields of style, position and data, so its results are spread over the old ones below.
    const change = oneOf([{ fontSize: 0.5 * fontSize }, { fontSize: 1.5 * fontSize }, { textAlign: 'vertical_left' }]);
    const { style, position, data } = restyled(text, change, page, bench.leastInSight());
    const place = { ...text.position!, ...position };
    bench.change(text.id, { style: { ...text.style, ...style }, position: place, data: { ...text.data, ...data } });
    return text.id;
  },
  智能加字: (bench, { oneOf }) => void bench.onAddSentence(oneOf(verses)),
  签名: (bench) => void bench.changeWatermark(),
  印章: (bench) => void bench.onAddComponent(createYinzhang(0)),
  贴纸(bench) {
    const sticker = { uri: 'sticker', elementId: 1, viewbox: { width: 100, height: 100 } };
    bench.onAddComponent(createImage(sticker));
    return undefined;
  },
  加图: (bench, { oneOf }) => void bench.onAddImage(oneOf(photos)),
  替换(bench, { oneOf }) {
    bench.onChangeImage(oneOf(photos));
    return 'picture';
  },
  比例(bench, { oneOf }, { originWidth = 0, originHeight = 0 }) {
    const { id: canvasId, width, height } = oneOf(ratioPresets(originWidth, originHeight));
    bench.onCanvasChange({ canvasId, width, height }, true);
    return 'picture';
  },
  挪动(bench, { oneOf, between }, page) {
    const component = oneOf(page.components.filter(isFree));
    const box = component && seenOf(component, page);
    if (!box) return undefined;
    // A part of the component may be outside the canvas.
    const along = (length: number, room: number) => between(-0.6 * length, room - 0.4 * length);
    // The corner ranges from −0.6 of the length to the room minus 0.4 of it, so at least 40% stays
    // inside in each direction. A box 100 wide on a canvas of 1080 gets an x from −60 to 1040.
    bench.place(component.id, { corner: { x: along(box.width, page.width), y: along(box.height, page.height) } });
    return component.id;
  },
  上移: (bench, { oneOf }, { components }) => void bench.moveLayer(oneOf(components).id, 1),
  // Texts that are empty are left out. Components without any text, such as images, still qualify,
  // since undefined isn't an empty string.
  复制: (bench, { oneOf }, { components }) =>
    void bench.duplicate(oneOf(components.filter(({ data }) => data.text !== '')).id),
  删除(bench, { oneOf }, { components }) {
    const component = oneOf(components.filter(isFree));
    if (component) bench.remove(component.id);
    return component?.id;
  },
  // Undoing can revert any earlier edit, so nothing is compared after it.
  撤销(bench) {
    bench.undo();
    return 'anything';
  },
};

function expectUntouched(before: PhotoDocument, after: PhotoDocument, touched: Touched): void {
  if (touched === 'anything') return;
  for (const component of before.components) {
    // The line that names an author changes with its verse.
    const isTouched = [component.id, isText(component) && component.signs?.id].includes(touched);
    // A new photo or canvas size changes the default components themselves, so they are skipped
    // then.
    if (isTouched || (touched === 'picture' && component.isDefault)) continue;
    const now = after.components.find(({ id }) => id === component.id)!;
    // `fitted` contains the font size that the user chose, which is scaled with the picture.
    if (touched === 'picture') expect({ ...now.data, fitted: 0 }).toEqual({ ...component.data, fitted: 0 });
    else expect(now).toEqual(component);
    // This is needed even for a component that is equal to its earlier state, because the canvas
    // around it may have changed its size.
    expectInSight(component, after, before);
  }
}

/**
 * The seed determines the photo, template, verses and steps, so a walk can be repeated. `taken`
 * belongs to the caller and is filled on the way, so that it is still available if the walk fails.
 */
async function walk(seed: number, taken: string[]): Promise<void> {
  const random = seedRandom(seed);
  const { oneOf } = random;
  // Two of the three options are undefined, so about a third of the walks start from a template.
  const template = oneOf([undefined, undefined, oneOf(templates).content as unknown as PhotoDocument]);
  const [page] = firstPages({ image: oneOf(photos), template, startingSentence: oneOf(verses) });
  const bench = new CanvasEditor(page.document);
  // The start is recorded only after this has finished. Otherwise the adapted colours would count
  // as a change made by the first step.
  await bench.makeReadable();
  const start = bench.state.document;
  taken.push(`${start.name} ${start.width} × ${start.height}`);

  for (let count = 0; count < 6; count++) {
    const name = oneOf(Object.keys(steps));
    taken.push(name);
    // This is a reference and not a copy, so the comparison relies on edits that replace the
    // document instead of altering it.
    const before = bench.state.document;
    const touched = steps[name](bench, random, before);
    // Waits until the colours of new texts have been adapted to the photo.
    await new Promise((resolve) => void setImmediate(resolve));
    expectUntouched(before, bench.state.document, touched);
  }
  expectUndoAndRedo(bench, start);

  // Saves the document as a draft and opens it in a new editor. The deep copy ensures that the two
  // share no objects. `defaultImage` is cleared here and in `left`, so it isn't compared.
  const reopened = (document: PhotoDocument) => {
    const [{ document: opened }] = firstPages({ template: deepCopy(draftOf([document], 0)), publicationId: 'draft' });
    return { ...new CanvasEditor(opened).state.document, defaultImage: undefined };
  };
  const left = { ...bench.state.document, defaultImage: undefined };
  expect(reopened(left)).toEqual(left);
  // The second round finds differences that arise only when a reopened draft is saved again.
  expect(reopened(reopened(left))).toEqual(left);
  // Changing the canvas must give the same result before and after reopening, for every preset.
  // This finds a draft that looks equal but has lost something that a later resize needs.
  const { width: originWidth, height: originHeight } = firstSize(left);
  for (const { width, height } of ratioPresets(originWidth, originHeight))
    expect(changeCanvas(reopened(left), { width, height })).toEqual(changeCanvas(left, { width, height }));
}

it('changes no other components, and restores every undo step and draft', async () => {
  // 200 walks of six steps make 1200 random edits.
  for (let seed = 0; seed < 200; seed++) {
    const taken: string[] = [];
    await walk(seed, taken).catch((fault: Error) => {
      // Puts the seed and the steps so far before the message, so that the failing walk can be run
      // alone. The error is thrown again, as the test would otherwise pass.
      fault.message = `${seed}: ${taken.join(', ')}\n${fault.message}`;
      throw fault;
    });
  }
});
