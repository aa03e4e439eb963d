/*
 * Loads the wallet and leads to its log and to the withdrawal form. The screen stores no balance
 * of its own: the number, the colour of the button and the response to a press all derive from the
 * loaded `value`. The same `reload` serves the `works-tip` event, the retry view and the
 * withdrawal form, which receives it through `_parent`.
 */
import { Image, StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import type { NoParams } from '@/services/navigation/routes';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import purse from '~assets/images/purse.png';

import { leastWithdrawal } from './amounts';

declare module '@/services/navigation/routes' {
  interface Routes {
    walletIndex: NoParams;
  }
}

/** The user's wallet, with the balance and a button to withdraw money. */
export default function WalletIndex() {
  const navigator = useNavigator();
  const { value, isLoading, hasFailed, reload } = useLoad(() => ask(API.users.walletInfo));
  useAppEvent('works-tip', reload);

  // A missing or unreadable balance becomes 0, so the comparison and `toFixed` below always get a
  // number. Use `value`, not `balance`, to tell whether anything has been loaded.
  const balance = Number(value?.balance) || 0;
  // A balance of exactly the minimum is enough.
  const canWithdraw = balance >= leastWithdrawal;
  // The grey button still reacts to presses, so that the user learns why nothing can be withdrawn.
  // `value` is checked first because a balance that hasn't loaded counts as 0 and would otherwise
  // be reported as too low.
  function withdraw() {
    if (!value) Tools.toast('正在加载…', { position: 'center' });
    else if (canWithdraw) navigator.push('walletWithdraw', { balance, _parent: { reload } });
    else Tools.toast(`余额大于${leastWithdrawal}元才能申请提现`, { position: 'center' });
  }
  // The retry view only appears if there is no `value` to show; with one, a failed reload leaves
  // the balance on the screen. Before the first response the balance reads `--` rather than 0.00,
  // which would look like an empty wallet.
  return (
    <BasePage
      navItems={{ title: { text: '' }, rightItem: { text: '明细' }, onRight: () => navigator.push('walletLog') }}
      statusBarStyle="default"
      isLoading={isLoading}
    >
      {hasFailed && !value ? (
        <Reload onReload={reload} />
      ) : (
        <View style={styles.page}>
          <Image source={purse} style={styles.purse} />
          <Text style={styles.name}>钱包余额</Text>
          <Text style={styles.balance}>
            <Text style={styles.sign}>¥</Text> {value ? balance.toFixed(2) : '--'}
          </Text>
          <Touchable style={[styles.button, !canWithdraw && styles.grey]} onPress={withdraw}>
            <Text style={styles.buttonText}>提现</Text>
          </Touchable>
          <Text style={styles.note}>{`（满${leastWithdrawal}元即可申请提现）`}</Text>
        </View>
      )}
    </BasePage>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', paddingTop: 70, backgroundColor: Theme.background },
  purse: { width: 80, height: 80 },
  name: { marginTop: 16, fontSize: 16, color: Theme.common.fontColor },
  balance: { marginTop: 20, fontSize: 40, color: Theme.common.fontColor },
  sign: { fontSize: 24 },
  button: {
    width: 200,
    height: 48,
    marginTop: 60,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.red,
  },
  grey: { backgroundColor: Colors.greyishBrown },
  buttonText: { fontSize: 18, color: '#fff' },
  note: { marginTop: 14, fontSize: 13, color: Colors.grey },
});
