import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';
import cross from '~assets/images/close2.png';
import card from '~assets/images/sign_background.png';

export interface CheckInRecord {
  /** The number of consecutive days on which the user has checked in. */
  sign_day?: number;
  this_day_sign_in?: boolean | number;
}

/** The daily check-in: the number of consecutive days, and a button until the user has checked in today. */
export function CheckInModal({ signRecord }: { signRecord: CheckInRecord }) {
  const [record, setRecord] = useState(signRecord);
  const [isSending, setSending] = useState(false);
  const days = record.sign_day ?? 0;

  async function checkIn() {
    if (isSending) return;
    setSending(true);
    try {
      const { data } = await ask(API.checkIn, { user_id: User.user_id });
      setRecord(data);
    } catch (failure: any) {
      Tools.toast(failure?.msg || '打卡出了点问题，请重试', { position: 'center' });
    }
    setSending(false);
  }

  return (
    <View style={styles.screen}>
      <View>
        <Image source={card} style={styles.card} />
        <View style={styles.status}>
          {record.this_day_sign_in ? (
            <>
              <Text style={styles.streak}>
                连续签到第<Text style={styles.days}>{days}</Text>天
              </Text>
              <Text style={styles.note}>今日已签到</Text>
            </>
          ) : (
            <>
              <Touchable onPress={checkIn} style={styles.button}>
                <Text style={styles.buttonText}>立即签到</Text>
              </Touchable>
              {days > 0 && <Text style={styles.note}>已连续签到{days}天</Text>}
            </>
          )}
        </View>
      </View>
      <View style={styles.close}>
        <Touchable onPress={() => Siblings.destroy()}>
          <Image source={cross} style={styles.cross} />
        </Touchable>
      </View>
    </View>
  );
}

const cardWidth = Screen.width - 96;
const ink = '#23262b';
const red = '#c0392b';

const styles = StyleSheet.create({
  screen: { width: Screen.width, height: Screen.height, alignItems: 'center', justifyContent: 'center' },
  card: { width: cardWidth, height: cardWidth * 1.08 },
  status: { position: 'absolute', bottom: 16, width: cardWidth, minHeight: 72, alignItems: 'center' },
  button: {
    width: cardWidth - 64,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: red,
  },
  buttonText: { fontSize: 17, color: '#fff' },
  streak: { fontSize: 18, lineHeight: 40, color: ink },
  days: { fontSize: 26, lineHeight: 40, color: red },
  note: { marginTop: 8, fontSize: 13, color: '#23262b99' },
  close: { marginTop: 60 },
  cross: { width: 43, height: 43 },
});
