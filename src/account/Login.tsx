import { useRef, useState } from 'react';
import { View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Tools } from '@/services/Tools';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { FormButton, FormLink } from '@/widgets/form/FormButton';
import { type FieldHandle, FormField } from '@/widgets/form/FormField';
import { FormLogo, FormPage } from '@/widgets/form/FormPage';
import { MobileField } from '@/widgets/form/MobileField';
import { digitsOf } from '@/widgets/form/mobileNumber';
import { formToast } from '@/widgets/form/notices';
import { useSend } from '@/widgets/form/useSend';

import { Agreement } from './Agreement';
import { ShareLogin } from './ShareLogin';
import { signInWithPassword } from './signIn';

interface Props {
  from?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    login: Props;
  }
}

/** The screen to sign in with a mobile number and password. */
export default function Login({ from }: Props) {
  const navigator = useNavigator();
  const passwordField = useRef<FieldHandle>(null);
  const { send, isSending } = useSend(passwordField);
  const [mobile, setMobile] = useState('');
  const [password, setPassword] = useState('');
  const [isAgreed, setAgreed] = useState(false);

  function signIn() {
    if (!Tools.isMobileValid(digitsOf(mobile))) return formToast('请输入正确的手机号码');
    if (!password.trim()) return formToast('请输入密码');
    send(() => signInWithPassword(digitsOf(mobile), password.trim(), from));
  }

  function showForgetPwd() {
    // Clears the wrong password, so that the field is empty when the user returns with a new one.
    setPassword('');
    navigator.push('forgetPwd', { typed: mobile });
  }

  function showRegister() {
    if (navigator.getPrevious() === 'register') navigator.pop();
    else navigator.push('register', { from });
  }

  return (
    <BasePage navItems={{}} statusBarStyle="default" isLoading={isSending}>
      <FormPage>
        <FormLogo />
        <View style={[AuthFormStyles.loginBox, { marginTop: 0 }]}>
          <MobileField
            autoFocus
            autoComplete="username"
            placeholder="请输入手机号"
            value={mobile}
            onChangeText={setMobile}
            next={passwordField}
          />
          <FormField
            ref={passwordField}
            isSecret
            autoComplete="current-password"
            placeholder="请输入密码"
            value={password}
            onChangeText={setPassword}
            onSubmit={signIn}
          />
          <View style={{ alignItems: 'flex-end', marginTop: 10 }}>
            <FormLink title="忘记密码？" onPress={showForgetPwd} />
          </View>
        </View>
        <FormButton title="登录" isActive={mobile !== '' && password !== ''} onPress={signIn} />
        <View style={{ alignItems: 'center', marginTop: 20 }}>
          <FormLink title="注册账号" onPress={showRegister} />
        </View>
        <ShareLogin isAgreed={isAgreed} from={from} send={send} />
        <Agreement isAgreed={isAgreed} onChange={setAgreed} />
      </FormPage>
    </BasePage>
  );
}
