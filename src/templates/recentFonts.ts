import type { FontRecord } from '@/api/fonts';
import { Settings } from '@/services/Settings';

const key = 'latest-fonts';

/** Removes fonts from the stored list that were withdrawn or are bundled with the app. They have the ids 132 to 152. */
const offered = (stored: FontRecord[] | null) =>
  (stored ?? []).filter(({ id }) => !id || Number(id) < 132 || Number(id) > 152);

const isSame = (one: FontRecord, other: FontRecord) =>
  one.id || other.id ? String(one.id) === String(other.id) : one.family === other.family;

const withFirst = (font: FontRecord, fonts: FontRecord[]) => [font, ...fonts.filter((other) => !isSame(font, other))];

let known: FontRecord[] = [];
let reading: Promise<unknown> | undefined;

/** The fonts that the user chose most recently, newest first. */
export const recentFonts = {
  /**
   * Returns the fonts immediately. Until the stored list has been read, these are only the ones that were chosen since
   * the app started.
   */
  get(): FontRecord[] {
    reading ??= Settings.getAnswer<FontRecord[]>(key).then(
      (stored) => (known = known.reduceRight((fonts, font) => withFirst(font, fonts), offered(stored))),
      () => (reading = undefined),
    );
    return known;
  },

  /** Returns the complete list, after the stored fonts have been read. */
  async read(): Promise<FontRecord[]> {
    recentFonts.get();
    await reading;
    return known;
  },

  /** Adds a font at the top of the list. If the stored list can't be read, it isn't overwritten. */
  use(font: FontRecord): void {
    known = withFirst(font, known);
    Settings.updateItem<FontRecord[]>(key, (stored) => withFirst(font, offered(stored))).catch(() => undefined);
  },
};
