import type { ShapeChoice } from '@/templates/records';

import { type ComponentRecord, type Kind, newText, type Style } from '../../component';

/** A speech bubble. */
export interface DialogueRecord extends ComponentRecord {
  type: 'dialogue';
  data: ComponentRecord['data'] & { backgroundImage: string };
  style: Style & { fontSize: number; paddingBottom?: number };
  /** The bubbles to choose from. */
  candidates: ShapeChoice[];
}

/** With the first of the bubbles. */
export function createDialogue(candidates: ShapeChoice[]): DialogueRecord {
  const [{ image, paddingBottom = 0 }] = candidates;
  return {
    id: `dialogue-${Date.now()}`,
    name: '对话框',
    type: 'dialogue',
    viewbox: { width: 100, height: 100 },
    candidates,
    data: { text: newText, backgroundImage: image },
    style: { fontSize: 12, color: '#fff', paddingBottom: 100 * paddingBottom },
  };
}

export const dialogue: Kind<DialogueRecord> = {
  fit: (record, size) => ({ ...record, containerStyle: { ...record.containerStyle, ...size } }),
};
