/*
 * Supplies the shared order page with the texts of a donation, its amount and the medal that the
 * donor gains. After the payment, it passes the ids on to the result screen.
 */
import { Image, StyleSheet } from 'react-native';

import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Colors } from '@/theme/Colors';
import medal from '~assets/images/medal.png';

import { OrderPage } from './OrderPage';

interface Props {
  /** The amount of the donation in yuan. */
  amount: number;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    donateOrder: Props;
  }
}

export default function DonateOrder({ amount }: Props) {
  const navigator = useNavigator();
  const gain = (
    <>
      <Text style={styles.gain}>永久捐赠勋章</Text>
      <Image source={medal} style={styles.medal} tintColor={Colors.goldenYellow} />
    </>
  );
  // The result replaces this screen instead of being pushed onto it, so going back doesn't lead to
  // an order that is already paid.
  return (
    <OrderPage
      title="捐赠"
      label="捐赠金额"
      gain={gain}
      amount={amount}
      onPaid={({ orderId, tradeNo }) => navigator.replace('donateResult', { orderid: orderId, tradeno: tradeNo })}
    />
  );
}

const styles = StyleSheet.create({
  gain: { fontSize: 14, color: Colors.grey },
  medal: { width: 13, height: 14, marginLeft: 4 },
});
