import { useFocus } from '@/kit/screenHooks';
import { hideBanner } from '@/services/toasts';

/** Says which messaging screen is in front: no banner is needed over it. */
export function useFocusMarker(name: 'chat' | 'messagesIndex'): void {
  useFocus(() => {
    globalThis.currentFocusComponent = name;
    hideBanner();
    return () => {
      // The next messaging screen may have come first.
      if (globalThis.currentFocusComponent === name) globalThis.currentFocusComponent = '';
    };
  });
}
