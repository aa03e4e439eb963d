/**
 * The overlays above all screens, such as sheets, dialogues and comment boxes. Any code can show one with
 * `Siblings.show`. `ModalHost` in `kit` renders them, the newest on top.
 */
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface Overlay {
  id: number;
  element: ReactNode;
  /** Overrides the style of the mask behind the overlay, which is black with an opacity of 30 % by default. */
  maskStyle?: StyleProp<ViewStyle>;
  /** Called when the user taps the mask. If absent, a tap does nothing. If false, a tap closes all overlays. */
  onPress?: (() => void) | false | null;
  /** Moves or shrinks the overlay and its mask, so that a part of the app stays uncovered. */
  containerStyle?: ViewStyle | null;
  /** If true, an open keyboard stays open. The content below the overlay would move if the keyboard closed. */
  keepsKeyboard?: boolean;
}

let lastId = 0;

export const Siblings = {
  siblings: [] as readonly Overlay[],

  /** Shows an overlay. Returns an id for `close`. */
  show(
    element: Overlay['element'],
    maskStyle?: Overlay['maskStyle'],
    onPress?: Overlay['onPress'],
    containerStyle?: Overlay['containerStyle'],
    keepsKeyboard?: Overlay['keepsKeyboard'],
  ): number {
    const overlay = { id: ++lastId, element, maskStyle, onPress, containerStyle, keepsKeyboard };
    this.siblings = [...this.siblings, overlay];
    EventEmitter.emit('on-modal-shown', { component: overlay });
    return overlay.id;
  },

  /**
   * Closes the overlay with this id, even if others have been opened above it. Returns false if it was already closed,
   * for example because the user has cancelled it.
   */
  close(id: number): boolean {
    if (!this.siblings.some((overlay) => overlay.id === id)) return false;
    this.siblings = this.siblings.filter((overlay) => overlay.id !== id);
    EventEmitter.emit('on-modal-shown', { destroy: true, last: true });
    return true;
  },

  hasSiblings(): boolean {
    return this.siblings.length > 0;
  },

  /** Closes all overlays, or only the newest. Only for taps: after a wait, use `close`. */
  destroy(lastOnly?: boolean): void {
    if (lastOnly && this.hasSiblings()) {
      this.siblings = this.siblings.slice(0, -1);
      EventEmitter.emit('on-modal-shown', { destroy: true, last: true });
    } else {
      this.siblings = [];
      EventEmitter.emit('on-modal-shown', { destroy: true });
    }
  },
};
