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

/** What a text is drawn in now: its own font, or the default one until that is loaded. */
export function useFont(font?: FontRecord | string | null): FontRecord {
  const [, redraw] = useReducer((draws: number) => draws + 1, 0);
  const needed = font && typeof font === 'object' && !Fonts.getLoadedFont(font) ? font : undefined;

  useEffect(() => {
    if (!needed) return;
    const bring = () => void load(needed).then(redraw, () => undefined);
    bring();
    // It may have to be downloaded first.
    EventEmitter.addListener(`font-downloaded-${needed.id}`, bring);
    return () => EventEmitter.removeListener(`font-downloaded-${needed.id}`, bring);
    // A new copy of the same record needs nothing new.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [needed?.file]);

  const drawn =
    typeof font === 'string' ? Fonts.getFont<FontRecord>(font) : (Fonts.getLoadedFont(font) ?? Fonts.getDefaultFont());
  usePhrases(drawn.traditionalChinese || needed?.locale === 'traditional');
  return drawn;
}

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
