import { type RefObject, useRef, useState } from 'react';

import type { FieldHandle } from './FormField';
import { tellFailure } from './notices';

/**
 * Runs requests for a form, one at a time, and says why one failed. Presses meanwhile do nothing. Whatever is wrong is
 * most often in `field`, to which the cursor goes back then.
 */
export function useSend(field?: RefObject<FieldHandle | null>) {
  const isBusy = useRef(false);
  const [isSending, setSending] = useState(false);

  function failed(failure: any) {
    tellFailure(failure);
    field?.current?.focus();
  }

  async function send(request: () => Promise<void>, onFailure = failed): Promise<void> {
    if (isBusy.current) return;
    isBusy.current = true;
    setSending(true);
    try {
      await request();
    } catch (failure) {
      onFailure(failure);
    } finally {
      isBusy.current = false;
      setSending(false);
    }
  }
  return { send, isSending };
}
