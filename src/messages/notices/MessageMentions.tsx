import type { NoParams } from '@/services/navigation/routes';

import Messages from './Messages';

declare module '@/services/navigation/routes' {
  interface Routes {
    messageMentions: NoParams;
  }
}

/** Lists the notices about comments and works that mention the user. */
export default function MessageMentions() {
  return <Messages filter="mention" />;
}
