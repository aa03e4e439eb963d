import { useFocus } from '@/kit/screenHooks';

/** Says which messaging screen is in front: no banner is needed over it. */
export function useFocusMarker(name: 'chat' | 'messagesIndex'): void {
  useFocus(() => {
    globalThis.currentFocusComponent = name;
    IMClient.hideBanner();
    return () => {
      // The next messaging screen may have come first.
      if (globalThis.currentFocusComponent === name) globalThis.currentFocusComponent = '';
    };
  });
}
