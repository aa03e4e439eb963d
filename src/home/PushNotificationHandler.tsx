import { useEffect } from 'react';

import { ask } from '@/models/ask';
import { appState } from '@/platform/appState';
import { notificationEmitter } from '@/platform/notificationEmitter';
import { API } from '@/services/endpoints';
import { openFromOutside } from '@/services/navigation/outside';
import { rememberSender } from '@/services/sender';
import { Screen } from '@/theme/Screen';

import { targetOf } from './pushRoutes';

/** Opens the right screen when the user taps a push notification. Renders nothing. */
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
      // On iOS, a tap on a notification that brings the app to the foreground triggers `NotificationReminder` instead.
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

/**
 * Returns the notification that opened the app. Android provides the whole notification as a JSON string, iOS only its
 * extras.
 */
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
    // A malformed notification opens no screen.
  }
}

/**
 * Registers this device for the push notifications of the signed-in user. If the request fails, the next start of the
 * app repeats it.
 */
async function bindDevice(): Promise<void> {
  if (!User.isLogin) return;
  const checkSender = rememberSender();
  try {
    const pushDeviceId = await notificationEmitter.getPushServiceDeviceId();
    const { user } = await User.getProfile();
    checkSender();
    const data = { pushDeviceId, userId: User.userid, username: User.username, mobile: user.mobile };
    await ask(API.users.bindPushDeviceId, data);
  } catch {
    // The device has no push service or no network connection.
  }
}
