/*
 * Shows in a dark box how the payment of a tip has ended. `showTipResult` puts the box over the
 * current screen, while the default export is a route; both render `TipResult`, which takes the
 * outcome from `usePaymentResult` and picks its content by `state`. A paid tip closes the box by
 * itself after a moment; in other states the user closes it with the button.
 */
import { useEffect, useEffectEvent } from 'react';
import { ActivityIndicator, Image, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { useClose } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Siblings } from '@/services/Siblings';
import { Screen } from '@/theme/Screen';
import check from '~assets/images/check.png';

import type { OpenOrder } from './unfinished';
import { usePaymentResult } from './usePaymentResult';

interface Props {
  orderid: number;
  tradeno?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    tipResult: Props;
  }
}

/** Shows the result of a tip as an overlay on the order's screen. `onPaid` is called when the tip has been paid. */
export function showTipResult({ orderId, tradeNo, worksId }: OpenOrder, onPaid: () => void): void {
  // `close` refers to `id`, which gets its value only when `Siblings.show` returns, so it must not
  // be called before then.
  const close = () => Siblings.close(id);
  const result = <TipResult orderid={orderId} tradeno={tradeNo} worksId={worksId} onPaid={onPaid} onClose={close} />;
  const id = Siblings.show(result, { backgroundColor: 'transparent' });
}

/** Shows whether a tip has been paid, as a screen of its own. */
export default function TipResultScreen(props: Props) {
  // As a route there is neither `worksId` nor `onPaid`, so a paid tip just closes the screen.
  return <TipResult {...props} onClose={useClose()} />;
}

interface ResultProps extends Props {
  worksId?: number;
  onPaid?: () => void;
  onClose: () => void;
}

function TipResult({ orderid, tradeno, worksId, onPaid, onClose }: ResultProps) {
  const outcome = usePaymentResult({ kind: 'tip', orderId: orderid, tradeNo: tradeno, worksId });
  // Undefined until there is an outcome. The spinner then stands alone; the text about
  // confirmation joins it once there is a state without content of its own.
  const state = outcome?.state;

  // As an effect event, this reads `onPaid` and `onClose` without making them dependencies, so a
  // render with new callbacks doesn't restart the timers.
  const finish = useEffectEvent(() => {
    if (state !== 'paid') return undefined;
    // `onPaid` runs after half a second, while the box is still visible, and the box closes 1.5
    // seconds later. If the box is unmounted earlier, the cleanup cancels whatever hasn't run yet.
    const timers = [setTimeout(() => onPaid?.(), 500), setTimeout(onClose, 2000)];
    return () => timers.forEach(clearTimeout);
  });
  useEffect(() => finish(), [state]);

  return (
    <View style={[styles.layer, { height: Screen.bodyHeight }]}>
      <View role="status" style={styles.box}>
        {state === 'paid' ? (
          <>
            <Image source={check} style={styles.check} tintColor="#fff" />
            <Text style={styles.text}>打赏成功</Text>
          </>
        ) : state === 'closed' ? (
          <Text style={styles.text}>没有收到付款</Text>
        ) : outcome?.state === 'returned' ? (
          <Text style={styles.reason}>{outcome.reason}</Text>
        ) : (
          <>
            <ActivityIndicator size="large" color="#fff" />
            {state && <Text style={styles.text}>支付结果确认中</Text>}
          </>
        )}
        {state !== 'paid' && (
          <Touchable style={styles.close} aria-label="关闭" hitSlop={10} onPress={onClose}>
            <Icons.Ionicons name="md-close" size={24} color="#fff" />
          </Touchable>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { width: '100%', alignItems: 'center', justifyContent: 'center' },
  box: {
    width: 200,
    height: 200,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 18,
    backgroundColor: '#2b2c31f5',
  },
  check: { width: 64, height: 44 },
  text: { fontSize: 20, color: '#fff' },
  reason: { marginHorizontal: 12, fontSize: 16, lineHeight: 26, textAlign: 'center', color: '#fff' },
  close: { position: 'absolute', top: 10, right: 10 },
});
