import type { NoParams } from '@/services/navigation/routes';

import Messages from './Messages';

declare module '@/services/navigation/routes' {
  interface Routes {
    messageMentions: NoParams;
  }
}

/** Where the user was mentioned. */
export default function MessageMentions() {
  return <Messages filter="mention" />;
}
