import { deployment } from '@/platform/deployment';
import { type SuppliedFontId, suppliedFonts } from '@/services/suppliedFonts';

const fonts = suppliedFonts((path) => deployment.get('apiHost') + path);

/** A font that a kind asks for; people download it when they first need it. */
export const suppliedFont = (id: SuppliedFontId) => fonts.find((font) => font.id === id)!;
