/** The fonts that users can choose in the editors. */
import { compareVersions } from 'compare-versions';

import type { FontRecord } from '@/api/fonts';
import { Constants } from '@/services/Constants';
import { API } from '@/services/endpoints';
import { Fonts } from '@/services/Fonts';
import { Settings } from '@/services/Settings';
import { recentFonts } from '@/templates/recentFonts';

/** Returns the record of a font that comes with the app. Documents identify these fonts by their font family. */
export function localFont(fontName: string): FontRecord {
  const font = Fonts.getFont<FontRecord>(fontName);
  return { ...font, id: font.family!, isLocal: true, fontName };
}

/** Converts the font that is stored in a document to a record of the font list. */
export const chosenFont = (font?: FontRecord | string): FontRecord =>
  typeof font === 'object'
    ? font.isLocal && font.fontName
      ? localFont(font.fontName)
      : font
    : localFont(font || 'default');

const listKey = 'editor-fonts';

/**
 * Returns the fonts of the service. If the request fails, returns the fonts of the last response that are already
 * downloaded.
 */
export async function getRemoteFonts(): Promise<FontRecord[]> {
  try {
    const { fonts = [] } = await post({ url: API.fonts });
    Settings.setItem(listKey, fonts).catch(() => undefined);
    return fonts;
  } catch {
    // The request has already shown the error. Offline, only downloaded fonts can be used.
    const fonts = (await Settings.getAnswer<FontRecord[]>(listKey).catch(() => null)) ?? [];
    const checks = await Promise.all(fonts.map((font) => Fonts.checkFont(font).catch(() => ({ result: false }))));
    return fonts.filter((_, index) => checks[index].result);
  }
}

/** Whether this version of the app includes a font. Some fonts were added in later versions. */
const isShipped = ({ requireVersion }: FontRecord) =>
  !requireVersion || !Constants.app_version || compareVersions(Constants.app_version, requireVersion) >= 0;

/**
 * Returns the fonts that the user can choose, without duplicates: first the recent ones, then those of the app, then
 * those of the service. Recent fonts that the service no longer has are left out.
 */
export function offeredFonts(remote?: FontRecord[]): FontRecord[] {
  const offered = new Map<FontRecord['id'], FontRecord>();
  const recent = recentFonts
    .get()
    .filter(({ id, isLocal }) => isLocal || !remote || remote.some((font) => font.id === id));
  const shipped = Object.keys(Fonts.getFonts()).map(localFont).filter(isShipped);
  for (const font of [...recent, ...shipped, ...(remote ?? [])]) {
    // Recent fonts are stored without their download URL. It is taken from the service's record, because the font may
    // have to be downloaded again.
    offered.set(font.id, { ...offered.get(font.id), ...font });
  }
  return [...offered.values()];
}
