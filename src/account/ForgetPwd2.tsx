import { useRef, useState } from 'react';
import { View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { FormButton } from '@/widgets/form/FormButton';
import { FormLogo, FormPage } from '@/widgets/form/FormPage';
import { faultOfNewPassword, NewPasswordFields } from '@/widgets/form/NewPasswordFields';
import { formToast } from '@/widgets/form/notices';
import { useSend } from '@/widgets/form/useSend';

import { AccountLine } from './AccountLine';

interface Props {
  /** The 11-digit mobile number, and the code that confirmed it. */
  mobile: string;
  code: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    forgetPwd2: Props;
  }
}

/** The second step to reset a forgotten password: the user sets a new password, and then signs in with it. */
export default function ForgetPwd2({ mobile, code }: Props) {
  const navigator = useNavigator();
  const { send, isSending } = useSend();
  const [typed, setTyped] = useState({ txtPassword: '', txtConfirmPassword: '' });
  const isReset = useRef(false);

  function reset() {
    const fault = faultOfNewPassword(typed);
    if (fault) return formToast(fault);
    if (isReset.current) return;
    send(async () => {
      const data = { mobile, code, password: typed.txtPassword.trim() };
      await ask(API.resetpwd, data).catch(async (failure) => {
        // If the response was lost, the password may have been changed already. Signing in with the new password shows
        // whether it was.
        const isSet = await ask(API.login, { mobile, password: data.password }).then(Boolean, () => false);
        if (!isSet) throw failure;
      });
      isReset.current = true;
      formToast('密码重置成功，请使用新密码登录');
      navigator.close(['forgetPwd', 'forgetPwd2']);
    });
  }

  return (
    <BasePage navItems={{}} statusBarStyle="default" isLoading={isSending}>
      <FormPage>
        <FormLogo />
        <AccountLine mobile={mobile} />
        <View style={[AuthFormStyles.loginBox, { marginTop: 10 }]}>
          <NewPasswordFields
            {...typed}
            placeholders={['请输入新密码', '请确认新密码']}
            onChange={setTyped}
            onSubmit={reset}
          />
        </View>
        <FormButton
          title="重置密码"
          isActive={typed.txtPassword !== '' && typed.txtConfirmPassword !== ''}
          onPress={reset}
        />
      </FormPage>
    </BasePage>
  );
}
