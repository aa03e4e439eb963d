import { useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { useFocus, useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import { TypingScroll } from '@/kit/TypingScroll';
import { ask, reasonOf } from '@/models/ask';
import { useUserId } from '@/models/useRecords';
import { API } from '@/services/endpoints';
import { isAnswered } from '@/services/openReply';
import { sendOnce } from '@/services/sendOnce';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { formToast } from '@/widgets/form/notices';
import { useSend } from '@/widgets/form/useSend';
import alipay from '~assets/images/alipay.png';

import { feeOf, leastWithdrawal, priceOf, toCents, withdrawalCents } from './amounts';
import { Row, SumBar } from './Rows';
import { useBubble } from './useBubble';

interface Props {
  /** The balance of the wallet, in yuan. */
  balance?: number;
  /**
   * The screen of the wallet, which reloads the balance after each request. Even if a withdrawal is refused, the
   * balance may be lower than the one shown.
   */
  _parent?: { reload(): void };
}

declare module '@/services/navigation/routes' {
  interface Routes {
    walletWithdraw: Props;
  }
}

/** The minimum amount of a withdrawal, in cents. */
const least = toCents(leastWithdrawal);
const tooLittle = `最低提现金额${leastWithdrawal}元`;

const mayBeThere = {
  title: '可能已经申请了',
  text: '上次提现没有收到答复。可以先在钱包的明细里看看，以免重复提现',
  repeat: '再次申请',
};

/** The number of withdrawals since the app was opened. */
let withdrawals = 0;

/**
 * The screen to withdraw money from the wallet. It closes if another user signs in, who has a different wallet and
 * payment account.
 */
export default function WalletWithdraw(props: Props) {
  const userId = useUserId();
  const [owner] = useState(userId);
  return userId === owner ? <Withdrawal {...props} /> : <Closing />;
}

function Closing() {
  const navigator = useNavigator();
  // If the sign-in screen covers this one, `useFocus` waits until the sign-in screen has closed.
  useFocus(() => void navigator.popN(1));
  return <BasePage navItems={{ title: { text: '提现' } }} statusBarStyle="default" />;
}

function Withdrawal({ balance, _parent }: Props) {
  const navigator = useNavigator();
  const [amount, setAmount] = useState(balance ? priceOf(balance) : '');
  const [account, setAccount] = useState('');
  const { send, isSending } = useSend();
  const { area, show, bubble } = useBubble();
  const info = useRef<View>(null);
  const [earlier] = useState(() => withdrawals);

  const cents = withdrawalCents(amount);
  const fee = cents !== undefined && cents >= least ? feeOf(cents) : undefined;

  function write(typed: string) {
    const text = typed.startsWith('¥') ? typed : `¥ ${typed}`;
    const isEmpty = text.trim() === '¥';
    setAmount(isEmpty ? '' : text);
    if (!isEmpty && (withdrawalCents(text) ?? 0) < least) formToast(tooLittle);
  }

  async function apply() {
    if (cents === undefined) return formToast('请输入要提现的金额');
    if (cents < least) return formToast(tooLittle);
    if (balance && cents > toCents(balance)) return formToast(`提现金额不能大于${balance.toFixed(2)}元`);
    const to = account.trim();
    if (!to) return formToast('请输入正确的支付宝账号');
    // The user had left another form before its response, and this one still shows the former balance.
    if (withdrawals !== earlier) return formToast('刚才的提现已经申请成功，请在钱包里查看');
    const withdrawal = { amount: (cents / 100).toFixed(2), account: to };
    // If there was no response, the next attempt has the same id, even with another amount, so that the money isn't
    // withdrawn twice. It only counts as a new withdrawal once the balance has changed.
    await sendOnce(
      { subject: 'withdrawal', balance },
      (sendId) => ask(API.users.walletWithdraw, { ...withdrawal, sendId }),
      mayBeThere,
    ).finally(() => _parent?.reload());
    withdrawals++;
    if (!navigator.isVisible()) formToast('申请提交成功');
    navigator.replace('walletWithdrawDone');
  }
  const tellFailure = (failure: unknown) =>
    formToast(isAnswered(failure) ? reasonOf(failure, '提交申请出错了，请重试') : '没有收到答复，请在钱包里查看');

  return (
    <BasePage navItems={{ title: { text: '提现' } }} statusBarStyle="default" isLoading={isSending}>
      <View ref={area} style={styles.page}>
        <TypingScroll style={styles.page}>
          <Row>
            <Text style={styles.text}>提现金额</Text>
            <TextInput
              aria-label="提现金额"
              value={amount}
              onChangeText={write}
              placeholder="请输入提现金额"
              placeholderTextColor={Colors.grey}
              keyboardType="decimal-pad"
              style={[styles.field, styles.right, amount !== '' && styles.red]}
            />
          </Row>
          <Row>
            <Text style={styles.text}>平台服务费</Text>
            <Text style={[styles.field, styles.right, fee === undefined && styles.grey]}>
              {fee === undefined ? '扣除费用' : priceOf(fee / 100)}
            </Text>
          </Row>
          <View style={styles.gap} />
          <Row>
            <Text style={styles.text}>提现到</Text>
            <View style={styles.target}>
              <Image source={alipay} style={styles.alipay} />
              <Text style={styles.text}>支付宝</Text>
            </View>
          </Row>
          <Row>
            <TextInput
              aria-label="支付宝账号"
              value={account}
              onChangeText={setAccount}
              placeholder="填写支付宝账号"
              placeholderTextColor={Colors.grey}
              autoCapitalize="none"
              maxLength={100}
              style={styles.field}
            />
          </Row>
        </TypingScroll>
        <SumBar
          sum={fee === undefined ? 0 : (cents! - fee) / 100}
          button="申请提现"
          onPress={() => send(apply, tellFailure)}
        >
          <Touchable
            aria-label="服务费说明"
            hitSlop={10}
            onPress={() => show('平台收取30%服务费后，将提现到指定账户', info)}
          >
            <View ref={info} style={styles.info}>
              <Icons.Ionicons name="ios-information-circle-outline" size={20} color={Colors.grey} />
            </View>
          </Touchable>
        </SumBar>
        {bubble}
      </View>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  gap: { height: 8 },
  text: { fontSize: 16, color: Theme.common.fontColor },
  field: { flex: 1, fontSize: 16, color: Theme.common.fontColor },
  right: { textAlign: 'right' },
  red: { color: Colors.red },
  grey: { color: Colors.grey },
  target: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' },
  alipay: { width: 28, height: 28, marginRight: 8 },
  info: { width: 20, height: 20, marginLeft: 6 },
});
