/** Text with decorative styles. `scripts/pictures/stickers/letterings.mjs` generates the styles and their previews. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import type { ElementRecord } from '@/api/catalogue';
import { decoratedText } from '@/templates/elements/decoratedText';

import type { Call } from '../../contracts';
import { folder } from './stickers';

export const letteringTag = '花字';

const looks: Record<string, unknown>[] = JSON.parse(readFileSync(join(folder, 'letterings.json'), 'utf8'));

const firstId = 201;

export const letterings = ({ address }: Call): ElementRecord[] =>
  looks.map((look, index) => {
    // Effects that a style doesn't mention must be switched off. Otherwise they would have the default values of
    // `decoratedText`.
    const values: Record<string, unknown> = {
      color2: look.color,
      overlayColor: '#00000000',
      overlayOffsetX: 0,
      overlayOffsetY: 0,
      ...look,
    };
    const data = Object.entries(decoratedText.data!).map(([name, field]) => [
      name,
      { ...field, default: values[name] ?? field.default },
    ]);
    const preview = address(`/stickers/lettering-${index + 1}.png`);
    return {
      id: firstId + index,
      name: letteringTag,
      imageThumb: preview,
      content: { ...decoratedText, name: letteringTag, preview, data: Object.fromEntries(data) },
    };
  });
