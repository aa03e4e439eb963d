/**
 * The fonts of a document's texts. A font that lies on the disk is not loaded yet when the app starts,
 * so every text asks here for the one it is drawn in, and is drawn again when that has come.
 */
import { useEffect, useReducer } from 'react';

import type { FontRecord } from '@/api/fonts';
import { Fonts } from '@/services/Fonts';
import { toTraditional } from '@/services/traditionalChinese';
import { usePhrases } from '@/templates/usePhrases';

const loading = new Map<FontRecord['file'], Promise<FontRecord>>();

/** Texts of the same font share one loading. */
function load(font: FontRecord): Promise<FontRecord> {
  const running = loading.get(font.file) ?? Fonts.loadFont(font).finally(() => loading.delete(font.file));
  loading.set(font.file, running);
  return running;
}

type Asked = FontRecord | string | null | undefined;

/** What texts that ask for these are drawn in now: each in its own font, or in the default one until that is loaded. */
export function useFonts(fonts: Asked[]): FontRecord[] {
  const [, redraw] = useReducer((draws: number) => draws + 1, 0);
  const needed = fonts.filter(
    (font): font is FontRecord => typeof font === 'object' && font !== null && !Fonts.getLoadedFont(font),
  );

  useEffect(() => {
    const awaited = needed.map((font) => {
      const bring = () => void load(font).then(redraw, () => undefined);
      bring();
      return { event: `font-downloaded-${font.id}` as const, bring };
    });
    // They may have to be downloaded first.
    for (const { event, bring } of awaited) EventEmitter.addListener(event, bring);
    return () => awaited.forEach(({ event, bring }) => EventEmitter.removeListener(event, bring));
    // New copies of the same records need nothing new.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [needed.map(({ file }) => file).join()]);

  const drawn = fonts.map(drawnFont);
  usePhrases([...drawn, ...needed].some((font) => font.traditionalChinese || font.locale === 'traditional'));
  return drawn;
}

export const useFont = (font?: Asked): FontRecord => useFonts([font])[0];

/** What a text is drawn in as long as its own font isn't loaded, or from then on. */
export const drawnFont = (font: Asked): FontRecord =>
  typeof font === 'string' ? Fonts.getFont<FontRecord>(font) : (Fonts.getLoadedFont(font) ?? Fonts.getDefaultFont());

/** Loads those that are on the disk, and answers those that have to be downloaded first, once each. */
export async function loadFonts(wanted: FontRecord[]): Promise<FontRecord[]> {
  const needed = wanted.filter((font) => font.file && !Fonts.getLoadedFont(font));
  const fonts = new Map(needed.map((font) => [font.file, font]));
  const missing = await Promise.all(
    [...fonts.values()].map(async (font) => {
      const { result } = await Fonts.checkFont(font).catch(() => ({ result: false }));
      if (result) await load(font).catch(() => undefined);
      return result ? [] : [font];
    }),
  );
  return missing.flat();
}

/** A text as a font can write it: some have only traditional characters. */
export const textInFont = (text: string, font?: Pick<FontRecord, 'traditionalChinese'>): string =>
  font?.traditionalChinese ? toTraditional(text) : text;
