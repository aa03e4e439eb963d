import type { NoticeRecord } from '@/api/notices';
import { API } from '@/services/endpoints';

import { ask } from './ask';
import { modelOf } from './Model';

export class Notification extends modelOf<NoticeRecord>() {
  /** Requests all unread notifications. */
  static async getNotifications(): Promise<Notification[]> {
    const { notifications = [] } = await ask(API.messages.getNotifications);
    return notifications.map((record: NoticeRecord) => new Notification(record));
  }

  static async setRead(message: { type: string; objId: number }[]) {
    const reply = await ask(API.messages.setReadNotifications, { message });
    return reply.message;
  }
}
