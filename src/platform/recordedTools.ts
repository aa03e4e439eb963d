import type { NativeTools } from './contracts';
import { nativeLog } from './nativeLog';

/**
 * The operations of the native module that would need the analytics or push SDK. The app contains neither, so the calls
 * are recorded in `nativeLog`.
 */
export const recordedTools: Partial<NativeTools> = {
  UMengProfileLogin: (id, provider) => nativeLog.record('UMeng', 'ProfileLogin', id, provider),
  UMengEvent: (name, params) => nativeLog.record('UMeng', 'Event', name, params),
  UMengBeginLogPageView: (page) => nativeLog.record('UMeng', 'BeginLogPageView', page),
  UMengEndLogPageView: (page) => nativeLog.record('UMeng', 'EndLogPageView', page),
  turnOnPushService: async () => nativeLog.record('push', 'turnOn'),
  turnOffPushService: async () => nativeLog.record('push', 'turnOff'),
  startAPNS: () => nativeLog.record('push', 'startAPNS'),
};
