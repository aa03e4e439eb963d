import { type ReactNode, useState } from 'react';
import { Image, type ImageSourcePropType, View } from 'react-native';

import type { PayMethod } from '@/api/payments';
import { BasePage } from '@/kit/BasePage';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { reasonOf } from '@/models/ask';
import { alerts } from '@/platform/alerts';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';
import { CheckMark } from '@/widgets/form/CheckBox';
import { useSend } from '@/widgets/form/useSend';
import alipay from '~assets/images/alipay.png';
import wechat from '~assets/images/wechat_pay.png';

import { payOrder, type Receiver } from './orders';
import type { OpenOrder } from './unfinished';

interface Props {
  title: string;
  /** What the amount is, and what it brings. */
  label: string;
  gain: ReactNode;
  /** In yuan. */
  amount: number;
  receiver?: Receiver;
  /** An order that may be paid already: it is looked after before another one is made. */
  unsure?: OpenOrder;
  /** The payment kit has done its part. */
  onPaid: (order: OpenOrder) => void;
}

const tellFailure = (failure: unknown) => Tools.alert('提示信息', reasonOf(failure, '创建订单失败了，请稍后重试'));

/** The last look at an amount, and the way to pay it. */
export function OrderPage({ title, label, gain, amount, receiver, unsure, onPaid }: Props) {
  const [method, setMethod] = useState<PayMethod>('alipay');
  const { send, isSending } = useSend();

  async function pay() {
    if (unsure) return onPaid(unsure);
    const { end, order } = await payOrder(method, amount, receiver);
    if (end === 'paid' || end === 'pending') onPaid(order);
    else if (end === 'cancelled' && method === 'alipay') Tools.toast('支付已取消', { position: 'center' });
    else alerts.show('支付失败了', '您可以稍后重试');
  }

  const methodRow = (value: PayMethod, name: string, picture: ImageSourcePropType, width: number, height: number) => (
    <Touchable role="radio" aria-checked={method === value} style={styles.row} onPress={() => setMethod(value)}>
      <View style={styles.logo}>
        <Image source={picture} style={{ width, height }} />
      </View>
      <Text style={styles.text}>{name}</Text>
      <CheckMark checked={method === value} size={18} />
    </Touchable>
  );
  return (
    <BasePage navItems={{ title: { text: title } }} statusBarStyle="default" isLoading={isSending}>
      <View style={styles.page}>
        <View style={[styles.row, styles.first]}>
          <Text style={styles.text}>
            {label} <Text style={styles.red}> ¥ {amount} </Text>
          </Text>
          {gain}
        </View>
        <View style={styles.row}>
          <Text style={styles.text}>支付方式</Text>
        </View>
        {methodRow('alipay', '支付宝', alipay, 28, 28)}
        {methodRow('wechat', '微信支付', wechat, 28, 24)}
        <View style={styles.foot}>
          <Text style={[styles.text, styles.total]}>
            总计：<Text style={styles.red}>¥ {amount}</Text>
          </Text>
          <Touchable style={styles.pay} onPress={() => send(pay, tellFailure)}>
            <Text style={styles.payText}>支付</Text>
          </Touchable>
        </View>
      </View>
    </BasePage>
  );
}

const below = Screen.isIPhoneX ? 30 : 0;

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 54,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: Theme.common.borderColor,
    backgroundColor: Theme.backgroundLight,
  },
  first: { marginBottom: 10 },
  text: { flex: 1, fontSize: 16, color: Theme.common.fontColor },
  red: { color: Colors.red },
  logo: { width: 40 },
  foot: {
    position: 'absolute',
    bottom: 0,
    left: 0,
    right: 0,
    height: 54 + below,
    flexDirection: 'row',
    backgroundColor: Theme.backgroundLight,
  },
  total: { flex: 3, lineHeight: 54, paddingLeft: 16 },
  pay: { flex: 2, height: 54 + below, paddingBottom: below, alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.red },
  payText: { fontSize: 18, color: '#fffffe' },
});
