import { TemplateFontsDownloader } from './TemplateFontsDownloader';
import type { FontRecord } from '@/models/records';
import { Siblings } from '@/services/Siblings';

/** The pages of a work ask one after another while they start: they get one answer. */
const rest = 500;

const missing = new Map<FontRecord['id'], FontRecord>();
let waiting: ReturnType<typeof setTimeout>;

/** Offers the fonts that aren't on the phone. */
export function showFontDownloader(fonts: FontRecord[]): void {
  for (const font of fonts) missing.set(font.id, font);
  clearTimeout(waiting);
  waiting = setTimeout(() => {
    Siblings.show(<TemplateFontsDownloader fonts={[...missing.values()]} />);
    missing.clear();
  }, rest);
}
