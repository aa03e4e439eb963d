import { useRef, useState } from 'react';

import { tellFailure } from './notices';

/** Runs requests for a form, one at a time, and says why one failed. Presses meanwhile do nothing. */
export function useSend() {
  const isBusy = useRef(false);
  const [isSending, setSending] = useState(false);

  async function send(request: () => Promise<void>, onFailure: (failure: any) => void = tellFailure): Promise<void> {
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
