import { useEffect } from 'react';

import { PushSocket } from '@/services/push/PushSocket';

/** Keeps the live notices coming while the app is open. `chatId`: the staff account's. */
export function PushSocketClient({ chatId }: { chatId: string }) {
  useEffect(() => {
    const socket = new PushSocket();
    socket.mount(chatId);
    return () => socket.unmount();
  }, [chatId]);
  return null;
}
