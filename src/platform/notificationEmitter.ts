import type { NativeEvents } from './contracts';
import { nativeLog } from './nativeLog';

export interface NotificationEmitter extends NativeEvents {
  /** Extras of the notification that opened the app; handed out once. */
  getNotificationExtras(): Promise<unknown>;
  getPushServiceDeviceId(): Promise<string>;
}

/** No push kit is built in: no notification opens the app, and taps are fired by hand through `nativeLog`. */
export const notificationEmitter: NotificationEmitter = {
  addListener: nativeLog.addListener,
  getNotificationExtras: async () => null,
  async getPushServiceDeviceId() {
    throw new Error('There is no push service');
  },
};
