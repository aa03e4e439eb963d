import { beginningOf } from '@/services/characters';

/**
 * A browser cuts off a pasted text at a field's `maxLength`, even within an emoji. This has it end with a whole
 * character. Answers how to stop that.
 */
export function insertWhole(field: HTMLInputElement | HTMLTextAreaElement, maxLength: number): () => void {
  function insert(event: Event) {
    const { data, isComposing } = event as InputEvent;
    if (!data || isComposing) return;
    const room = Math.max(maxLength - field.value.length + field.selectionEnd! - field.selectionStart!, 0);
    const fitting = beginningOf(data, room);
    if (fitting === data.slice(0, room)) return;
    event.preventDefault();
    // The only way that leaves the field's undo steps and cursor as they are after a paste.
    if (fitting) document.execCommand('insertText', false, fitting);
  }
  field.addEventListener('beforeinput', insert);
  return () => field.removeEventListener('beforeinput', insert);
}
