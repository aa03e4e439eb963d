import { NavigationContext } from '@react-navigation/native';
import { type RefObject, useContext, useRef, useState } from 'react';

import { NotRepeated } from '@/services/sendOnce';

import type { FieldHandle } from './FormField';
import { tellFailure } from './notices';

/**
 * Returns a function that runs the requests of a form, one at a time, and shows an error if a request fails. Taps on
 * the submit button are ignored during a request. If the request has opened another screen, they are ignored until the
 * form is visible again, because the button can still be tapped during the screen transition. After an error, `field`
 * gets the focus, because it usually contains the mistake.
 */
export function useSend(field?: RefObject<FieldHandle | null>) {
  // Undefined if the form is in an overlay, because overlays are outside of the navigation.
  const screen = useContext(NavigationContext);
  const isBusy = useRef(false);
  const [isSending, setSending] = useState(false);

  function failed(failure: any) {
    tellFailure(failure);
    field?.current?.focusIfIdle();
  }

  function release() {
    if (screen?.isFocused() ?? true) {
      isBusy.current = false;
      return;
    }
    const stopListening = screen!.addListener('focus', () => {
      stopListening();
      isBusy.current = false;
    });
  }

  async function send(request: () => Promise<void>, onFailure = failed): Promise<void> {
    if (isBusy.current) return;
    isBusy.current = true;
    setSending(true);
    try {
      await request();
    } catch (failure) {
      if (!(failure instanceof NotRepeated)) onFailure(failure);
    } finally {
      release();
      setSending(false);
    }
  }
  return { send, isSending };
}
