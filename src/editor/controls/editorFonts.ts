/** The fonts that the editor offers. */
import type { FontRecord } from '@/api/elements';
import { Config } from '@/services/Config';
import { API } from '@/services/endpoints';
import { Fonts } from '@/services/Fonts';
import { recentFonts } from '@/templates/recentFonts';

/** A built-in font, which documents know by its family. */
export function localFont(fontName: string): FontRecord {
  const font = Fonts.getFont<FontRecord>(fontName);
  return { ...font, id: font.family!, isLocal: true, fontName };
}

const listKey = 'editor-fonts';

/** The service's fonts. Without a network, those of its last list that lie on this phone. */
export async function getRemoteFonts(): Promise<FontRecord[]> {
  try {
    const { fonts = [] } = await post({ url: API.fonts });
    Config.setItem(listKey, fonts).catch(() => undefined);
    return fonts;
  } catch {
    // The request has told the user.
    const fonts = (await Config.getItem<FontRecord[]>(listKey).catch(() => null)) ?? [];
    const checks = await Promise.all(fonts.map((font) => Fonts.checkFont(font).catch(() => ({ result: false }))));
    return fonts.filter((_, place) => checks[place].result);
  }
}

/** Recent ones first, then those of the app, then the server's; each once. */
export function offeredFonts(remote: FontRecord[] = []): FontRecord[] {
  const offered = new Map<FontRecord['id'], FontRecord>();
  for (const font of [...recentFonts.get(), ...Object.keys(Fonts.getFonts()).map(localFont), ...remote]) {
    // A font that was used before no longer knows where it came from, and may have to be fetched again.
    offered.set(font.id, { ...offered.get(font.id), ...font });
  }
  return [...offered.values()];
}
