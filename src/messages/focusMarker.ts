import { useFocus } from '@/kit/screenHooks';
import { hideBanner } from '@/services/toasts';

/** Stores which messaging screen is visible, because no banners for new messages are shown over it. */
export function useFocusMarker(name: 'chat' | 'messagesIndex'): void {
  useFocus(() => {
    globalThis.currentFocusComponent = name;
    hideBanner();
    return () => {
      // Another messaging screen may have received the focus before this one has lost it.
      if (globalThis.currentFocusComponent === name) globalThis.currentFocusComponent = '';
    };
  });
}
