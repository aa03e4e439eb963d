/** The fonts that editors offer. */
import { compareVersions } from 'compare-versions';

import type { FontRecord } from '@/api/fonts';
import { Constants } from '@/services/Constants';
import { API } from '@/services/endpoints';
import { Fonts } from '@/services/Fonts';
import { Settings } from '@/services/Settings';
import { recentFonts } from '@/templates/recentFonts';

/** A built-in font, which documents know by its family. */
export function localFont(fontName: string): FontRecord {
  const font = Fonts.getFont<FontRecord>(fontName);
  return { ...font, id: font.family!, isLocal: true, fontName };
}

/** What a document says of a font, as the list of fonts has it. */
export const chosenFont = (font?: FontRecord | string): FontRecord =>
  typeof font === 'object'
    ? font.isLocal && font.fontName
      ? localFont(font.fontName)
      : font
    : localFont(font || 'default');

const listKey = 'editor-fonts';

/** The service's fonts. Without a network, those of its last list that lie on this phone. */
export async function getRemoteFonts(): Promise<FontRecord[]> {
  try {
    const { fonts = [] } = await post({ url: API.fonts });
    Settings.setItem(listKey, fonts).catch(() => undefined);
    return fonts;
  } catch {
    // The request has told the user.
    const fonts = (await Settings.getAnswer<FontRecord[]>(listKey).catch(() => null)) ?? [];
    const checks = await Promise.all(fonts.map((font) => Fonts.checkFont(font).catch(() => ({ result: false }))));
    return fonts.filter((_, place) => checks[place].result);
  }
}

/** Some came with a later version of the app. */
const isShipped = ({ requireVersion }: FontRecord) =>
  !requireVersion || !Constants.app_version || compareVersions(Constants.app_version, requireVersion) >= 0;

/** Recent ones first, then those of the app, then the server's; each once. What the server no longer has isn't offered. */
export function offeredFonts(remote?: FontRecord[]): FontRecord[] {
  const offered = new Map<FontRecord['id'], FontRecord>();
  const recent = recentFonts
    .get()
    .filter(({ id, isLocal }) => isLocal || !remote || remote.some((font) => font.id === id));
  const shipped = Object.keys(Fonts.getFonts()).map(localFont).filter(isShipped);
  for (const font of [...recent, ...shipped, ...(remote ?? [])]) {
    // A font that was used before no longer knows where it came from, and may have to be fetched again.
    offered.set(font.id, { ...offered.get(font.id), ...font });
  }
  return [...offered.values()];
}
