import { useEffect } from 'react';

import { ask } from '@/models/ask';
import { appState } from '@/platform/appState';
import { notificationEmitter } from '@/platform/notificationEmitter';
import { API } from '@/services/endpoints';
import { openFromOutside } from '@/services/navigation/outside';
import { Screen } from '@/theme/Screen';

import { targetOf } from './pushRoutes';

/** Opens the screen that a tapped push notification names. Draws nothing. */
export function PushNotificationHandler() {
  useEffect(() => {
    let isChecking = false;

    function checkOpening() {
      if (isChecking) return;
      isChecking = true;
      setTimeout(async () => {
        openNotification(await openingNotification());
        isChecking = false;
      }, 500);
    }

    checkOpening();
    const binding = setTimeout(bindDevice, 3000);
    const removals = [
      notificationEmitter.addListener('NotificationReminder', openNotification),
      // iOS reports a tap that brings the app back by the event above.
      appState.onChange((state) => {
        if (Screen.isAndroid && state === 'active') checkOpening();
      }),
    ];
    return () => {
      clearTimeout(binding);
      removals.forEach((remove) => remove());
    };
  }, []);
  return null;
}

/** The notification by which the app was opened. Android keeps it whole, as JSON text; iOS its extras. */
async function openingNotification(): Promise<unknown> {
  try {
    const extras = await notificationEmitter.getNotificationExtras();
    return Screen.isAndroid ? JSON.parse(String(extras)) : { extras };
  } catch {
    return null;
  }
}

function openNotification(notification: unknown) {
  try {
    const target = targetOf(notification);
    if (target) openFromOutside(...target);
  } catch {
    // A garbled notification opens nothing.
  }
}

/** Tells the server which phone is the signed-in user's. The next start tries again. */
async function bindDevice(): Promise<void> {
  if (!User.isLogin) return;
  try {
    const pushDeviceId = await notificationEmitter.getPushServiceDeviceId();
    const { user } = await User.getProfile();
    const data = { pushDeviceId, userId: User.userid, username: User.username, mobile: user.mobile };
    await ask(API.users.bindPushDeviceId, data);
  } catch {
    // There is no push service, or no network.
  }
}
