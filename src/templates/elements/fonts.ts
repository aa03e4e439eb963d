import { deployment } from '@/platform/deployment';
import { type SuppliedFontId, suppliedFonts } from '@/services/suppliedFonts';

const fonts = suppliedFonts((path) => deployment.get('apiHost') + path);

/** Returns the record of a font that an element uses. The font itself is downloaded when the user first needs it. */
export const suppliedFont = (id: SuppliedFontId) => fonts.find((font) => font.id === id)!;
