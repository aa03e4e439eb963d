/*
 * Draws the payment form for a single order and carries out the payment. The button hands `pay` to
 * `send`; `pay` waits for `tellEarlier`, gives its result to `payOrder` and then sorts the
 * outcome. A paid or pending order goes to `onPaid`, so the parent decides what follows, while
 * other ends only produce a message and leave the form open for another attempt.
 */
import { type ReactNode, useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import type { PayMethod } from '@/api/payments';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { reasonOf } from '@/models/ask';
import { alerts } from '@/platform/alerts';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { useSend } from '@/widgets/form/useSend';
import alipay from '~assets/images/alipay.png';
import wechat from '~assets/images/wechat_pay.png';

import { priceOf } from './amounts';
import { payOrder, type Receiver, tellEarlier } from './orders';
import { ChoiceRow, Row, SumBar } from './Rows';
import type { OpenOrder } from './unfinished';

interface Props {
  title: string;
  /** `label` says what the amount is for, `gain` what the user receives for it. */
  label: string;
  gain: ReactNode;
  /** The amount of the order in yuan. */
  amount: number;
  /**
   * Passed on unchanged to both `tellEarlier` and `payOrder`. For a tip it holds the ids of the
   * author and the work.
   */
  receiver?: Receiver;
  /** Called when the payment SDK reports that the order is paid or that the payment is pending. */
  onPaid: (order: OpenOrder) => void;
}

const tellFailure = (failure: unknown) => Tools.alert('提示信息', reasonOf(failure, '创建订单失败了，请稍后重试'));

/** The screen on which the user checks the amount of an order, selects a payment method and pays. */
export function OrderPage({ title, label, gain, amount, receiver, onPaid }: Props) {
  const navigator = useNavigator();
  // Alipay is preselected, so `pay` has a method even if the user never touches the rows.
  const [method, setMethod] = useState<PayMethod>('alipay');
  const { send, isSending } = useSend();

  async function pay() {
    // `isWanted` is a function because the user may leave the screen during the requests:
    // visibility has to be read at the time of the call, not when the payment starts.
    const purpose = { receiver, isWanted: () => navigator.isVisible() };
    const consent = await tellEarlier(purpose);
    // Without consent, `payOrder` isn't called, and the falsy `result` ends `pay` without a
    // message.
    const result = consent && (await payOrder(method, amount, consent, purpose));
    if (!result) return;
    const { end, order } = result;
    // A pending payment is treated like a paid one here. Only a cancelled Alipay payment gets the
    // short toast; a WeChat payment that ends as cancelled gets the same alert as a failure.
    if (end === 'paid' || end === 'pending') onPaid(order);
    else if (end === 'cancelled' && method === 'alipay') Tools.toast('支付已取消', { position: 'center' });
    else alerts.show('支付失败了', '您可以稍后重试');
  }

  const choice = (value: PayMethod, name: string, picture: ImageSourcePropType, height: number) => (
    <ChoiceRow label={name} isChosen={method === value} onPress={() => setMethod(value)}>
      <Image source={picture} style={[styles.logo, { height }]} />
    </ChoiceRow>
  );
  return (
    <BasePage navItems={{ title: { text: title } }} statusBarStyle="default" isLoading={isSending}>
      <View style={styles.page}>
        <Row style={styles.first}>
          <Text style={styles.text}>
            {label} <Text style={styles.red}> {priceOf(amount)} </Text>
          </Text>
          {gain}
        </Row>
        <Row>
          <Text style={styles.text}>支付方式</Text>
        </Row>
        {choice('alipay', '支付宝', alipay, 28)}
        {choice('wechat', '微信支付', wechat, 24)}
      </View>
      <SumBar sum={amount} button="支付" onPress={() => send(pay, tellFailure)} />
    </BasePage>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  first: { marginBottom: 10 },
  text: { flex: 1, fontSize: 16, color: Theme.common.fontColor },
  red: { color: Colors.red },
  logo: { width: 28, marginRight: 12 },
});
