/*
 * Runs the recent fonts against an in-memory store whose reads and writes both wait for
 * `mockReading`, so that a test decides whether storage answers or fails. The list lives in module
 * variables, so each test imports the module afresh.
 */
import type { recentFonts as Fonts } from './recentFonts';

const mockStored = new Map<string, unknown>();
let mockReading: Promise<unknown>;

jest.mock('@/services/Settings', () => ({
  Settings: {
    getAnswer: async (key: string) => {
      await mockReading;
      return mockStored.get(key) ?? null;
    },
    updateItem: async (key: string, change: (stored: unknown) => unknown) => {
      await mockReading;
      mockStored.set(key, change(mockStored.get(key) ?? null));
    },
  },
}));

/**
 * `setImmediate` fires after the queued promise callbacks, so pending reads and writes have ended.
 */
const settled = () => new Promise(setImmediate);
const font = (id: any, family = '') => ({ id, family, name: '' });

let recentFonts: typeof Fonts;

/** Simulates a restart of the app on the same device. */
beforeEach(async () => {
  jest.resetModules();
  mockStored.clear();
  mockReading = Promise.resolve();
  ({ recentFonts } = await import('./recentFonts'));
});

it('adds a font before the stored list has been read, and loses none', async () => {
  // 140 lies in the withdrawn range and 'Heiti SC' isn't a number, so both are dropped. A font
  // without an id stays and is compared by its family.
  mockStored.set('latest-fonts', [font(140), font(5), font('Heiti SC'), font(undefined, '楷'), font(153)]);
  recentFonts.use(font(5, 'new'));
  expect(recentFonts.get()).toEqual([font(5, 'new')]);
  await settled();
  const all = [font(5, 'new'), font(undefined, '楷'), font(153)];
  expect(recentFonts.get()).toEqual(all);
  expect(mockStored.get('latest-fonts')).toEqual(all);
});

it("doesn't overwrite the list if it can't be read", async () => {
  mockStored.set('latest-fonts', [font(5)]);
  mockReading = Promise.reject(new Error('locked'));
  recentFonts.get();
  recentFonts.use(font(6));
  await settled();
  expect(mockStored.get('latest-fonts')).toEqual([font(5)]);

  // The failed read cleared `reading`, so this `get` reads again and puts font 6 before the stored
  // 5.
  mockReading = Promise.resolve();
  recentFonts.get();
  await settled();
  expect(recentFonts.get()).toEqual([font(6), font(5)]);
});
