/*
 * Runs the data object that the editors share against in-memory maps in place of the phone's
 * stores. Each test imports the module afresh, because what it has read is held at module level,
 * while the maps stay outside it and can be filled or inspected. The first getter call starts a
 * reading, so answers are checked before and after it.
 */
import type { TemplateData as Data } from './TemplateData';

const mockStored = new Map<string, unknown>();
/**
 * The mocked `getItem` of the settings waits for this, so a test makes reading fail by putting a
 * rejected promise here.
 */
let mockReading: Promise<unknown>;

jest.mock('@/services/Settings', () => ({
  Settings: {
    getItem: async (key: string) => {
      await mockReading;
      return mockStored.get(key) ?? null;
    },
    setItem: async (key: string, value: unknown) => void mockStored.set(key, value),
    updateItem: async (key: string, change: (stored: unknown) => unknown) =>
      void mockStored.set(key, change(mockStored.get(key) ?? null)),
  },
}));

const mockTexts = new Map<string, string>();

jest.mock('@/platform/keyValue', () => ({
  keyValue: {
    getItem: async (key: string) => mockTexts.get(key) ?? null,
    setItem: async (key: string, text: string) => void mockTexts.set(key, text),
  },
}));

/**
 * An immediate runs after the pending promise callbacks, so by then the mocked reading and writing
 * are done.
 */
const settled = () => new Promise(setImmediate);
const element = (name: string) => ({ content: { name } });

let TemplateData: typeof Data;

/** A new run of the app on the same phone. */
beforeEach(async () => {
  jest.resetModules();
  mockStored.clear();
  mockReading = Promise.resolve();
  ({ TemplateData } = await import('./TemplateData'));
});

describe('elements', () => {
  it('merges them in the order asked for, and leaves the catalogue its part of the record', async () => {
    mockStored.set('elements', { A: element('a'), B: element('b'), category: ['印章'] });
    expect(TemplateData.getElements()).toBeUndefined();
    await settled();

    TemplateData.setElements({ B: element('new'), C: element('c') }, 'prepend');
    // The keys of the given elements come first and A follows, but B keeps its known value in its
    // new place.
    expect(Object.keys(TemplateData.getElements()!)).toEqual(['B', 'C', 'A']);
    expect(TemplateData.getElement('B')).toEqual({ name: 'b' });
    TemplateData.setElements({ B: element('new') });
    expect(TemplateData.getElement('B')).toEqual({ name: 'new' });
    await settled();
    expect(mockStored.get('elements')).toEqual({ ...TemplateData.getElements(), category: ['印章'] });
  });

  it('finds those registered now first, then the stored ones, even an empty one', async () => {
    mockStored.set('elements', { Date1: {}, Text1: element('stored') });
    TemplateData.getElements();
    await settled();
    TemplateData.setCustomElement({ name: 'Text1', type: 'text' });
    TemplateData.setCustomElement({ type: 'text' });
    expect(TemplateData.getElement('Text1')).toEqual({ name: 'Text1', type: 'text' });
    // The stored `{}` counts as found, so its missing `content` is the answer and the built-in
    // kinds aren't asked.
    expect(TemplateData.getElement('Date1')).toBeUndefined();
    expect(TemplateData.getElement('toString')).toBeUndefined();
  });
});

describe('fonts', () => {
  const font = (id: any, family = '') => ({ id, family, name: '' });

  it('adds one before the stored list has been read, and loses none', async () => {
    // Reading drops 140, which lies within 132 to 152, and 'Heiti SC', which isn't a number. The
    // early change then runs again on the rest, where the new font 5 replaces the old one.
    mockStored.set('latest-fonts', [font(140), font(5), font('Heiti SC'), font(undefined, '楷'), font(153)]);
    TemplateData.setLatestFonts(font(5, 'new'));
    expect(TemplateData.getLatestFonts()).toEqual([font(5, 'new')]);
    await settled();
    const all = [font(5, 'new'), font(undefined, '楷'), font(153)];
    expect(TemplateData.getLatestFonts()).toEqual(all);
    expect(mockStored.get('latest-fonts')).toEqual(all);
  });

  it('writes nothing when the list could not be read', async () => {
    mockStored.set('latest-fonts', [font(5)]);
    mockReading = Promise.reject(new Error('locked'));
    TemplateData.setLatestFonts(font(6));
    await settled();
    expect(mockStored.get('latest-fonts')).toEqual([font(5)]);

    mockReading = Promise.resolve();
    // The failed reading left the change pending. This call starts another reading, after which
    // font 6 is put before the stored font 5.
    expect(TemplateData.getLatestFonts()).toEqual([font(6)]);
    await settled();
    expect(TemplateData.getLatestFonts()).toEqual([font(6), font(5)]);
  });
});

it('starts from the built-in template until the stored one is there', async () => {
  mockStored.set('default-template', { name: 'mine' });
  expect(TemplateData.getDefaultTemplate().name).toBe('template0');
  await settled();
  expect(TemplateData.getDefaultTemplate()).toEqual({ name: 'mine' });
});

it('offers the picture of an earlier run, and not one that was begun since', async () => {
  const document = { version: 'v2' as const, width: 3, height: 4, components: [] };
  await TemplateData.saveDraftNew(document, true);
  await expect(TemplateData.checkDraft()).rejects.toBe('error');

  // Fresh modules with the same maps act as a restart: the draft is still stored, but no longer
  // counts as begun in this run.
  jest.resetModules();
  ({ TemplateData } = await import('./TemplateData'));
  expect(await TemplateData.checkDraft()).toEqual(document);
});
