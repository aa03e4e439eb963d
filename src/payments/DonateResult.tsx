/*
 * Follows the payment with `usePaymentResult` and shows its state until it is paid, then renders
 * `Thanks`. The thanks and the list of donors lie in one tall column, and a tap on the visible
 * part of the list slides the column up. `isList` is kept in the screen, not in `Thanks`, because
 * the title changes with it.
 */
import { useState } from 'react';
import { ActivityIndicator, Animated, Image, StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import medal from '~assets/images/donor_medal.png';

import { DonationsBelow } from './DonateList';
import { usePaymentResult } from './usePaymentResult';

interface Props {
  orderid: number;
  tradeno?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    donateResult: Props;
  }
}

/** A screen that shows whether a donation has been paid. It then thanks the user and shows the list of donors. */
export default function DonateResult({ orderid, tradeno }: Props) {
  const outcome = usePaymentResult({ kind: 'donation', orderId: orderid, tradeNo: tradeno });
  const [isList, setList] = useState(false);
  // Without an outcome there is just the spinner. An open payment adds a text to it, and a closed
  // one shows its text alone, since there is nothing left to wait for.
  return (
    <BasePage navItems={{ title: { text: isList ? '捐赠名单' : '支付结果' } }} statusBarStyle="default">
      {outcome?.state === 'paid' ? (
        <Thanks amount={outcome.amount} isList={isList} onList={() => setList(true)} />
      ) : (
        <View role="status" style={styles.waiting}>
          {outcome?.state !== 'closed' && <ActivityIndicator size="large" color={Colors.grey} />}
          {outcome && <Text style={styles.state}>{outcome.state === 'open' ? '支付结果确认中' : '没有收到付款'}</Text>}
        </View>
      )}
    </BasePage>
  );
}

interface ThanksProps {
  /**
   * Comes from the outcome of the payment, not from the route's params.
   */
  amount: number;
  /** Whether the list of donors has replaced the thanks. */
  isList: boolean;
  onList: () => void;
}

function Thanks({ amount, isList, onList }: ThanksProps) {
  const height = Screen.bodyHeight;
  const [place] = useState(() => new Animated.Value(0));
  // The top of the list within the column. It is unknown until the first layout, and the cover
  // isn't rendered before then.
  const [listTop, setListTop] = useState<number>();
  // `onList` removes the cover, so a second tap can't start the animation again. `listTop` is set,
  // because only the cover calls this. If it is 500, the column moves up by 500 and the list
  // begins at the top of the page.
  function showList() {
    onList();
    Animated.timing(place, { toValue: -listTop!, duration: 300, useNativeDriver: true }).start();
  }
  // The medal and the thanks each take 2/7 of the height. With a height of 700 that is 400
  // together, which leaves 300 for the note, the heading and the first donors.
  const band = [styles.band, { height: (2 / 7) * height }];
  // The list is as high as the whole body, so it fills the page after the slide. Until then, the
  // transparent cover lies over its visible part and takes the touches, so a tap there raises the
  // list instead of reaching its rows.
  return (
    <View style={styles.page}>
      <Animated.View style={{ transform: [{ translateY: place }] }}>
        <View style={band}>
          <Image source={medal} style={styles.medal} />
        </View>
        <View style={band}>
          <Text style={styles.thanks}>谢谢</Text>
          <Text style={styles.text}>
            您已成功捐赠 <Text style={styles.amount}>{amount}</Text> 元
          </Text>
          <Text style={styles.text}>成为Quillet社区的捐赠人</Text>
        </View>
        <Text style={styles.note}>（勋章可在设置内选择是否显示）</Text>
        <Text style={styles.heading}>捐赠名单</Text>
        <View onLayout={({ nativeEvent }) => setListTop(nativeEvent.layout.y)}>
          <DonationsBelow height={height} />
        </View>
      </Animated.View>
      {!isList && listTop !== undefined && (
        <Touchable style={[styles.cover, { top: listTop }]} aria-label="查看捐赠名单" onPress={showList} />
      )}
    </View>
  );
}

/**
 * `overflow: 'hidden'` on the page clips the column, which is taller than the page.
 */
const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden', backgroundColor: Theme.background },
  waiting: { flex: 1, alignItems: 'center', paddingTop: 100, backgroundColor: Theme.background },
  state: { marginTop: 24, fontSize: 20, color: Theme.common.fontColor },
  band: { alignItems: 'center', justifyContent: 'center' },
  medal: { width: 79, height: 91 },
  thanks: { fontSize: 36, color: Theme.common.fontColor },
  text: { marginTop: 10, fontSize: 16, color: Theme.common.fontColor },
  amount: { fontSize: 28, color: Colors.red },
  note: {
    paddingBottom: 16,
    fontSize: 12,
    textAlign: 'center',
    color: Colors.grey,
    borderBottomWidth: 1,
    borderBottomColor: Theme.common.borderColor,
  },
  heading: { paddingVertical: 14, fontSize: 18, textAlign: 'center', color: Colors.grey },
  cover: { position: 'absolute', left: 0, right: 0, bottom: 0 },
});
