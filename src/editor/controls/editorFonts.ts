/** The fonts that the editor offers. */
import type { FontRecord } from '@/models/records';
import { API } from '@/services/endpoints';
import { Fonts } from '@/services/Fonts';
import { TemplateData } from '@/templates/TemplateData';

/** A built-in font, which documents know by its family. */
export function localFont(fontName: string): FontRecord {
  const font = Fonts.getFont<FontRecord>(fontName);
  return { ...font, id: font.family!, isLocal: true, fontName };
}

export async function getRemoteFonts(): Promise<FontRecord[]> {
  const { fonts } = await post({ url: API.fonts });
  return fonts ?? [];
}

/** Recent ones first, then those of the app, then the server's; each once. */
export function offeredFonts(remote: FontRecord[] = []): FontRecord[] {
  const offered = new Map<FontRecord['id'], FontRecord>();
  for (const font of [...TemplateData.getLatestFonts(), ...Object.keys(Fonts.getFonts()).map(localFont), ...remote]) {
    // A font that was used before no longer knows where it came from, and may have to be fetched again.
    offered.set(font.id, { ...offered.get(font.id), ...font });
  }
  return [...offered.values()];
}
