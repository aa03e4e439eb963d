import type { FontRecord } from '@/api/fonts';
import { Settings } from '@/services/Settings';

const key = 'latest-fonts';

/** Fonts that were withdrawn, and built-in ones, leave the list when it is read. */
const offered = (stored: FontRecord[] | null) =>
  (stored ?? []).filter(({ id }) => !id || Number(id) < 132 || Number(id) > 152);

const isSame = (one: FontRecord, other: FontRecord) =>
  one.id || other.id ? String(one.id) === String(other.id) : one.family === other.family;

const withFirst = (font: FontRecord, fonts: FontRecord[]) => [font, ...fonts.filter((other) => !isSame(font, other))];

let known: FontRecord[] = [];
let reading: Promise<unknown> | undefined;

/** The fonts that were chosen last, newest first. */
export const recentFonts = {
  /** Until the list has been read these are the ones chosen since the start. */
  get(): FontRecord[] {
    reading ??= Settings.getAnswer<FontRecord[]>(key).then(
      (stored) => (known = known.reduceRight((fonts, font) => withFirst(font, fonts), offered(stored))),
      () => (reading = undefined),
    );
    return known;
  },

  /** With the stored ones, also when they are asked for first. */
  async read(): Promise<FontRecord[]> {
    recentFonts.get();
    await reading;
    return known;
  },

  /** When the stored list can't be read nothing is written either. */
  use(font: FontRecord): void {
    known = withFirst(font, known);
    Settings.updateItem<FontRecord[]>(key, (stored) => withFirst(font, offered(stored))).catch(() => undefined);
  },
};
