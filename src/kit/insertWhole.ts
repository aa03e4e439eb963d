import { beginningOf } from '@/services/characters';

/**
 * Browsers cut pasted text off at a field's `maxLength`, even in the middle of an emoji. Makes the field cut it after a
 * whole character instead. Returns a function that removes the event listener.
 */
export function insertWhole(field: HTMLInputElement | HTMLTextAreaElement, maxLength: number): () => void {
  function insert(event: Event) {
    const { data, isComposing } = event as InputEvent;
    if (!data || isComposing) return;
    const room = Math.max(maxLength - field.value.length + field.selectionEnd! - field.selectionStart!, 0);
    const fitting = beginningOf(data, room);
    if (fitting === data.slice(0, room)) return;
    event.preventDefault();
    // Only `execCommand` preserves the field's undo history and places the cursor as a normal paste does.
    if (fitting) document.execCommand('insertText', false, fitting);
  }
  field.addEventListener('beforeinput', insert);
  return () => field.removeEventListener('beforeinput', insert);
}
