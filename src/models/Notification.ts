import { API } from '@/services/endpoints';

import { ask } from './ask';
import { modelOf } from './Model';
import type { UserRecord } from './records';

interface NotificationRecord {
  /** What happened, such as a like or a comment, and to which work. */
  message: { type: string; works?: { id: number } };
  /** Id of the like, comment or whatever the notice is about. */
  objId: number;
  from: UserRecord;
}

export class Notification extends modelOf<NotificationRecord>() {
  /** What the user has not read yet. */
  static async getNotifications(): Promise<Notification[]> {
    const { notifications = [] } = await ask(API.messages.getNotifications);
    return notifications.map((record: NotificationRecord) => new Notification(record));
  }

  static async setRead(message: { type: string; objId: number }[]) {
    const reply = await ask(API.messages.setReadNotifications, { message });
    return reply.message;
  }
}
