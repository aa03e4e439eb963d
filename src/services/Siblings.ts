/**
 * The overlays that lie above every screen: sheets, dialogues, comment boxes, light boxes. Any code
 * shows one here; `ModalHost` of the kit draws them, the newest on top.
 */
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface Overlay {
  id: number;
  element: ReactNode;
  /** Laid over the default mask, black at 30 %. */
  maskStyle?: StyleProp<ViewStyle>;
  /** A tap on the mask: absent, it does nothing; false, the mask takes no taps and all overlays close. */
  onPress?: (() => void) | false | null;
  /** Moves or shrinks the layer, so that a part of the app stays uncovered. */
  containerStyle?: ViewStyle | null;
  /** It lies above a phone's keyboard, which may stay: what is below would move without it. */
  keepsKeyboard?: boolean;
}

let lastId = 0;

export const Siblings = {
  siblings: [] as readonly Overlay[],

  /** Answers an id for `close`. */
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

  /** Closes this one, by the id that `show` answered, whatever lies above it by now. */
  close(id: number): void {
    if (!this.siblings.some((overlay) => overlay.id === id)) return;
    this.siblings = this.siblings.filter((overlay) => overlay.id !== id);
    EventEmitter.emit('on-modal-shown', { destroy: true, last: true });
  },

  hasSiblings(): boolean {
    return this.siblings.length > 0;
  },

  /** Closes every overlay, or the newest alone. */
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
