import { TemplateFontsDownloader } from '@/editor/panels/TemplateFontsDownloader';
import type { FontRecord } from '@/models/records';
import { Siblings } from '@/services/Siblings';

/** A canvas can ask several times while it starts: the last time counts. */
const rest = 500;

let waiting: ReturnType<typeof setTimeout>;

/** Offers the fonts that aren't on the phone. */
export function showFontDownloader(fonts: FontRecord[]): void {
  clearTimeout(waiting);
  waiting = setTimeout(() => Siblings.show(<TemplateFontsDownloader fonts={fonts} />), rest);
}
