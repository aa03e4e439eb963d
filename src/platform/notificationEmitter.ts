import type { NativeEvents } from './contracts';
import { nativeLog } from './nativeLog';

export interface NotificationEmitter extends NativeEvents {
  /** Resolves with the data of the notification that opened the app. Later calls don't return it again. */
  getNotificationExtras(): Promise<unknown>;
  getPushServiceDeviceId(): Promise<string>;
}

/**
 * The app contains no push SDK, so no notification opens it. Taps on notifications can be fired manually through
 * `nativeLog`.
 */
export const notificationEmitter: NotificationEmitter = {
  addListener: nativeLog.addListener,
  getNotificationExtras: async () => null,
  async getPushServiceDeviceId() {
    throw new Error('There is no push service');
  },
};
