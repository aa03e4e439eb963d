import { NavigationContext } from '@react-navigation/native';
import { type RefObject, useContext, useRef, useState } from 'react';

import { NotRepeated } from '@/services/sendOnce';

import type { FieldHandle } from './FormField';
import { tellFailure } from './notices';

/**
 * Runs requests for a form, one at a time, and says why one failed. Presses meanwhile do nothing, nor do they after one
 * that led to another screen, until the form is in front again: it can still be pressed while that screen comes.
 * Whatever is wrong is most often in `field`, to which the cursor goes back then.
 */
export function useSend(field?: RefObject<FieldHandle | null>) {
  // None in an overlay.
  const screen = useContext(NavigationContext);
  const isBusy = useRef(false);
  const [isSending, setSending] = useState(false);

  function failed(failure: any) {
    tellFailure(failure);
    field?.current?.focus();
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
