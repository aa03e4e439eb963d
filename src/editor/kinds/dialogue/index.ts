/*
 * Ties dialogue records to their renderer and to their way of resizing.
 */
import type { Kind } from '../../component';
import { DialogueComponent } from './DialogueComponent';
import type { DialogueRecord } from './record';

export const dialogue: Kind<DialogueRecord> = {
  Component: DialogueComponent,
  // Returns a copy; `size` overrides equal keys, others stay.
  fit: (record, size) => ({ ...record, containerStyle: { ...record.containerStyle, ...size } }),
};
