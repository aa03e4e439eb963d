/**
 * Loads the fonts of a document's texts. Fonts on the device aren't loaded yet when the app starts, so every text
 * requests its font here and re-renders once the font is loaded.
 */
import { useEffect, useReducer } from 'react';

import type { FontRecord } from '@/api/fonts';
import { Fonts } from '@/services/Fonts';
import { toTraditional } from '@/services/traditionalChinese';
import { usePhrases } from '@/templates/usePhrases';

const loading = new Map<FontRecord['file'], Promise<FontRecord>>();

/** Loads a font. Simultaneous calls for the same font share one promise. */
function load(font: FontRecord): Promise<FontRecord> {
  const running = loading.get(font.file) ?? Fonts.loadFont(font).finally(() => loading.delete(font.file));
  loading.set(font.file, running);
  return running;
}

type Asked = FontRecord | string | null | undefined;

/**
 * Returns the fonts in which texts are currently rendered: their own fonts, or the default font until these are loaded.
 * Re-renders the component when a font has been loaded.
 */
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
    // Fonts that aren't on the device are loaded after their download.
    for (const { event, bring } of awaited) EventEmitter.addListener(event, bring);
    return () => awaited.forEach(({ event, bring }) => EventEmitter.removeListener(event, bring));
    // The files are compared and not the records, because copies of the same records need no reload.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [needed.map(({ file }) => file).join()]);

  const drawn = fonts.map(drawnFont);
  usePhrases([...drawn, ...needed].some((font) => font.traditionalChinese || font.locale === 'traditional'));
  return drawn;
}

export const useFont = (font?: Asked): FontRecord => useFonts([font])[0];

/** Returns the font of a text if it is loaded, otherwise the default font. */
export const drawnFont = (font: Asked): FontRecord =>
  typeof font === 'string' ? Fonts.getFont<FontRecord>(font) : (Fonts.getLoadedFont(font) ?? Fonts.getDefaultFont());

/** Loads the fonts that are on the device. Returns those that have to be downloaded first, each of them once. */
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

/** Converts a text to traditional characters if its font has no simplified ones. */
export const textInFont = (
  text: string,
  font?: Pick<FontRecord, 'traditionalChinese'>,
  convert = toTraditional,
): string => (font?.traditionalChinese ? convert(text) : text);
