/**
 * The kinds of components, by the `type` that their records have. Documents may hold others: those are kept
 * and not drawn.
 */
import { artText } from './artText';
import { date } from './date';
import { dialogue } from './dialogue';
import { image } from './image';
import { line } from './line';
import { qr } from './qr';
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
  qr,
  dialogue,
  date,
  line,
  signature,
  watermark,
  view,
};
