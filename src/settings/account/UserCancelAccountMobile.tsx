import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useNavigator, useReturn } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { leastWithdrawal, priceOf } from '@/payments/amounts';
import { elapsed } from '@/platform/clock';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { FormButton } from '@/widgets/form/FormButton';
import { FormLogo, FormPage } from '@/widgets/form/FormPage';
import { MobileField } from '@/widgets/form/MobileField';
import { digitsOf } from '@/widgets/form/mobileNumber';
import { formToast } from '@/widgets/form/notices';
import { requestCode } from '@/widgets/form/requestCode';
import { useSend } from '@/widgets/form/useSend';

interface Props {
  /** The mobile number of the account, 11 digits. An empty string until the profile has been loaded. */
  mobile: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    userCancelAccountMobile: Props;
  }
}

/** The first of three steps to close an account: the user enters the account's mobile number. */
export default function UserCancelAccountMobile({ mobile }: Props) {
  const navigator = useNavigator();
  const { send, isSending } = useSend();
  const [typed, setTyped] = useState('');
  /** The time from which another code can be requested, in milliseconds of `elapsed()`. */
  const nextAt = useRef(0);
  const { value, refresh } = useLoad(() => ask(API.users.walletInfo));
  useReturn(refresh);
  const balance = value?.balance ?? 0;
  const canWithdraw = balance >= leastWithdrawal;

  function next() {
    if (canWithdraw) return formToast('请先提现，再注销账号');
    const digits = digitsOf(typed);
    if (!Tools.isMobileValid(digits)) return formToast('请输入正确的手机号码');
    // Until the profile has been loaded, only the service can check whether the number is correct.
    if (mobile && digits !== mobile) return formToast('手机号和注册的不一致');
    const showCodeScreen = () =>
      navigator.push('userCancelAccountSMS', { mobile: digits, wait: Math.ceil((nextAt.current - elapsed()) / 1000) });
    // A user who comes back from the next step still has a valid code, and can't request another one yet.
    if (nextAt.current > elapsed()) return showCodeScreen();
    send(async () => {
      const answer = await requestCode(API.sendVerify, digits);
      if (!answer) return;
      nextAt.current = elapsed() + (answer.timeCheck ?? 60) * 1000;
      showCodeScreen();
    });
  }

  return (
    <BasePage navItems={{ title: { text: '注销账号' } }} statusBarStyle="default" isLoading={isSending}>
      <FormPage>
        <FormLogo />
        {balance > 0 && (
          <Touchable style={styles.wallet} onPress={() => navigator.push('walletIndex')}>
            <Text style={styles.text}>
              钱包里还有 <Text style={styles.red}>{priceOf(balance)}</Text>
            </Text>
            <Text style={styles.text}>
              {canWithdraw ? '请先提现，再注销账号' : `不满${leastWithdrawal}元不能提现，注销后无法找回`}
            </Text>
          </Touchable>
        )}
        <View style={[AuthFormStyles.loginBox, { marginTop: 0 }]}>
          <MobileField autoFocus value={typed} onChangeText={setTyped} onSubmit={next} />
        </View>
        <FormButton title="下一步" isActive={typed !== ''} onPress={next} />
      </FormPage>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  wallet: { alignItems: 'center', marginBottom: 20 },
  text: { fontSize: 15, lineHeight: 24, color: Colors.grey },
  red: { color: Colors.red },
});
