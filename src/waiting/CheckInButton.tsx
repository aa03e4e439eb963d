import { useEffect } from 'react';
import { Image, StyleSheet } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { Navigator } from '@/services/navigation/Navigator';
import { Settings } from '@/services/Settings';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import badge from '~assets/images/btn_nft.png';

import { CheckInModal } from './CheckInModal';

const lastDayKey = 'sign-7days-start';

/** A button that opens the daily check-in. */
export function CheckInButton() {
  useEffect(() => {
    tellOfToday();
  }, []);
  return (
    <Touchable onPress={openCheckIn}>
      <Image source={badge} style={styles.badge} />
    </Touchable>
  );
}

const requestRecord = () => ask(API.checkInRecord, { user_id: User.user_id });

/** Notifies the service once a day that the user has opened the app. */
async function tellOfToday() {
  const today = Tools.formatDate(new Date());
  if ((await Settings.getItem(lastDayKey).catch(() => null)) === today) return;
  Settings.setItem(lastDayKey, today).catch(() => undefined);
  setTimeout(() => {
    if (User.isLogin) requestRecord().catch(() => undefined);
  }, 1000);
}

async function openCheckIn() {
  const screen = new Navigator();
  if (!User.isLogin) {
    screen.push('preLogin');
    return;
  }
  try {
    const { result, data } = await requestRecord();
    if (!result) throw new Error('The response contains no record');
    if (screen.isVisible()) Siblings.show(<CheckInModal signRecord={data} />);
  } catch {
    Tools.toast('获取签到记录出了点问题，请重试', { position: 'center' });
  }
}

const styles = StyleSheet.create({
  badge: { width: 25, height: 25 },
});
