import type { NativeTools } from './contracts';
import { nativeLog } from './nativeLog';

/** Operations of the tools module that need the analytics or the push kit, which no machine has here. */
export const recordedTools: Partial<NativeTools> = {
  UMengProfileLogin: (id, provider) => nativeLog.record('UMeng', 'ProfileLogin', id, provider),
  UMengEvent: (name, params) => nativeLog.record('UMeng', 'Event', name, params),
  UMengBeginLogPageView: (page) => nativeLog.record('UMeng', 'BeginLogPageView', page),
  UMengEndLogPageView: (page) => nativeLog.record('UMeng', 'EndLogPageView', page),
  turnOnPushService: async () => nativeLog.record('push', 'turnOn'),
  turnOffPushService: async () => nativeLog.record('push', 'turnOff'),
  startAPNS: () => nativeLog.record('push', 'startAPNS'),
};
