/**
 * Templates are published by unknown users, so they can contain anything. These tests check that a template renders on
 * phones without crashing, that its picture can be saved, and that it neither shows nor uploads other files of the
 * device.
 */
import { act, screen } from '@testing-library/react-native';
import type { ComponentProps, ReactElement } from 'react';
import { Animated, StyleSheet } from 'react-native';
import type { ReactTestRendererJSON } from 'react-test-renderer';

import { MarkupCanvas } from '@/editor/markup/canvas/MarkupCanvas';
import { draftOf } from '@/editor/markup/draft';
import { startDocument } from '@/editor/markup/edits';
import { MarkupBench } from '@/editor/markup/MarkupBench';
import { CanvasEditor } from '@/editor/photo/canvas/CanvasEditor';
import { PageCanvas } from '@/editor/photo/canvas/PageCanvas';
import { createArtText } from '@/editor/photo/kinds/artText/record';
import { draftOf as draftOfPages, firstPages } from '@/editor/photo/screen/pages';
import { BenchContext } from '@/editor/workbench/bench';
import type { WorkingDraft } from '@/templates/draftRecords';
import { Draft, putAside } from '@/templates/drafts';
import { ElementRegistry } from '@/templates/elements/ElementRegistry';
import { deepCopy } from '@/templates/plainRecords';
import markupDesigns from '~assets/samples/templates/markup.json';
import photoDesigns from '~assets/samples/templates/templates.json';

import { type Random, seedRandom } from '../../test/random';
import { renderScreen } from '../../test/renderScreen';
import { getTemplateInfo } from './templateInfo';

jest.mock('@/services/tools/feedback');
jest.mock('@/editor/workbench/documentFonts', () => ({
  ...jest.requireActual('@/editor/workbench/documentFonts'),
  loadFonts: async () => [],
}));
jest.mock('@/platform/pictureShades', () => ({
  pictureShades: async () => Array(24 ** 2).fill(20),
  pictureDots: async () => ({ pixels: Array(24 ** 2).fill(20), channels: 1 }),
}));
// These tests render no visible screens, so no animation has to run.
jest.spyOn(Animated, 'timing').mockReturnValue({ start: () => undefined } as unknown as Animated.CompositeAnimation);

const ofOthers = [
  'file:///data/a.jpg',
  'content://media/33',
  'ph://A/L0/001',
  '/storage/a.jpg',
  'https://a.test/b.png',
];
// prettier-ignore
const odd = [
  ...[0, -1, 0.5, 1e9, true, null, [], [null], ['春'], {}, { uri: 5 }, '', 'constructor', '__proto__', '{image}', '{a.b}'],
  ...['<img src="https://a.test/b.png">', '花'.repeat(300), ...ofOthers, ...ofOthers],
];

type Entry = [holder: Record<string, unknown>, name: string];

function entriesIn(value: unknown): Entry[] {
  if (!value || typeof value !== 'object') return [];
  const holder = value as Entry[0];
  return Object.keys(holder).flatMap((name) => [[holder, name] as Entry, ...entriesIn(holder[name])]);
}

function spoil<Template extends object>(template: Template, { oneOf, between }: Random): Template {
  const spoilt = deepCopy(template);
  for (let count = between(1, 4); count > 0; count--) {
    const [holder, name] = oneOf(entriesIn(spoilt));
    holder[name] = deepCopy(oneOf(odd));
  }
  return spoilt;
}

/** Android's native views crash if one of these properties has another type. */
const types: [RegExp, string][] = [
  [/^(opacity|zIndex|elevation|border\w*Width|scale\w*|translate[XY])$/, 'number'],
  [/^(overflow|resizeMode|borderStyle)$/, 'string'],
];
const isTaken = ([name, value]: [string, unknown]) =>
  value === undefined ||
  (name === 'rotate'
    ? /^-?[\d.e+-]+deg$/.test(String(value))
    : types.every(([names, type]) => !names.test(name) || typeof value === type));

function faultsOf(view: ReactTestRendererJSON | ReactTestRendererJSON[] | string | null): unknown[] {
  if (!view || typeof view === 'string') return [];
  if (Array.isArray(view)) return view.flatMap(faultsOf);
  const { style, source, resizeMode } = view.props as ComponentProps<typeof Animated.Image>;
  const { transform = [], ...own } = (StyleSheet.flatten(style as object) ?? {}) as { transform?: object[] };
  const values = [...Object.entries({ ...own, resizeMode }), ...transform.flatMap((step) => Object.entries(step))];
  const addresses = [source ?? []].flat().map((each) => (each as { uri?: unknown }).uri);
  const isForeign = (address: unknown) => typeof address !== 'string' || ofOthers.includes(address);
  return [
    ...values.filter((entry) => !isTaken(entry)),
    ...addresses.filter((address) => address !== undefined && isForeign(address)),
    ...(view.children ?? []).flatMap(faultsOf),
  ];
}

async function draw(canvas: ReactElement): Promise<void> {
  renderScreen(canvas, {});
  await act(async () => undefined);
  expect(faultsOf(screen.toJSON())).toEqual([]);
}

async function keepPhoto(canvas: CanvasEditor): Promise<[WorkingDraft, () => unknown]> {
  await draw(<PageCanvas canvas={canvas} />);
  await act(async () => canvas.onAddComponent(createArtText()));
  const draft = draftOfPages([canvas.state.document], 0);
  return [draft, () => firstPages({ template: draft, publicationId: 'a' })];
}

const drawMarkup = (bench: MarkupBench) =>
  draw(
    <BenchContext value={bench}>
      <MarkupCanvas />
    </BenchContext>,
  );

const ways: Record<string, (random: Random) => Promise<[WorkingDraft, () => unknown]>> = {
  photo(random) {
    const template = spoil(random.oneOf(photoDesigns).content, random) as never;
    return keepPhoto(new CanvasEditor(firstPages({ template })[0].document));
  },
  async 'open photo'(random) {
    const image = { uri: 'https://own.test/photo.jpg', width: 1080, height: 1440 };
    const canvas = new CanvasEditor(firstPages({ image })[0].document);
    await act(async () => canvas.onSetTemplate(spoil(random.oneOf(photoDesigns).content, random) as never));
    return keepPhoto(canvas);
  },
  async markup(random) {
    const element = spoil({ ...random.oneOf(Object.values(ElementRegistry)), name: 'added' }, random);
    const template = spoil(random.oneOf(markupDesigns).content, random) as never;
    const bench = new MarkupBench(startDocument({ template, elements: [element] }), { date: new Date(2024, 2, 8) });
    await drawMarkup(bench);
    await act(async () => bench.addElement(ElementRegistry.Text!));
    const draft = draftOf(bench.state.document, bench.state.moment);
    return [draft, () => startDocument({ ...draft, isDraft: true })];
  },
};

const lengthOf = (views: unknown) => JSON.stringify(views).length;

it.each([
  ['photo', 'text', photoDesigns],
  ['markup', 'default', markupDesigns],
])(
  'a template of the %s editor renders without strings long enough to freeze the app',
  async (kind, field, designs) => {
    globalThis.User = { isLogin: false } as never;
    const template: object = deepCopy(
      designs.find(({ content }) => entriesIn(content).some(([, name]) => name === field))!.content,
    );
    const texts = entriesIn(template).filter(([holder, name]) => name === field && typeof holder[name] === 'string');
    for (const [holder, name] of texts) holder[name] = '花 '.repeat(100_000);
    if (kind === 'photo') await keepPhoto(new CanvasEditor(firstPages({ template } as never)[0].document));
    else await drawMarkup(new MarkupBench(startDocument({ template }), { date: new Date(2024, 2, 8) }));
    expect(lengthOf(screen.toJSON())).toBeLessThan(200_000);
  },
);

it.each(Object.keys(ways))(
  'random values in a template of the %s editor neither crash the app nor upload its files',
  async (kind) => {
    globalThis.User = { isLogin: false } as never;
    EventEmitter.setMaxListeners(100);
    for (let seed = 0; seed < 60; seed++) {
      try {
        const [draft, openAgain] = await ways[kind](seedRandom(seed));
        expect(getTemplateInfo([{ type: 'works-photo', uri: 'made.jpg', template: draft }]).images).toEqual([]);
        await putAside(draft);
        expect(await Draft.query()).toHaveLength(1);
        openAgain();
      } catch (failure) {
        throw new Error(`Random seed ${seed}: ${(failure as Error).stack}`);
      }
      await Draft.removeAll();
      screen.unmount();
    }
  },
);
