/**
 * The kinds of components, by the `type` that their records have. Documents may hold others: those are kept
 * and not drawn.
 */
import { artText } from './artText';
import { dialogue } from './dialogue';
import { image } from './image';
import { signature } from './signature';
import { text } from './text';
import { view } from './view';
import { watermark } from './watermark';
import { yinzhang } from './yinzhang';

export const kinds = {
  image,
  text,
  'art-text': artText,
  yinzhang,
  dialogue,
  signature,
  watermark,
  view,
};
