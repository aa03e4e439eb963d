import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { elapsed } from '@/platform/clock';
import { keyboard } from '@/platform/keyboard';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { FormButton, FormLink } from '@/widgets/form/FormButton';
import { type FieldHandle, FormField } from '@/widgets/form/FormField';
import { FormLogo, FormPage } from '@/widgets/form/FormPage';
import { MobileField } from '@/widgets/form/MobileField';
import { digitsOf } from '@/widgets/form/mobileNumber';
import { formToast } from '@/widgets/form/notices';
import { requestCode } from '@/widgets/form/requestCode';
import { useSend } from '@/widgets/form/useSend';

import { signInWithPassword } from './signIn';

interface Props {
  from?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    register: Props;
  }
}

const secondsUntil = (time: number) => Math.ceil((time - elapsed()) / 1000);

/**
 * The screen to sign in with a mobile number, and either a code from a text message or a password. A code can also
 * create a new account.
 */
export default function Register({ from }: Props) {
  const navigator = useNavigator();
  const mobileField = useRef<FieldHandle>(null);
  const passwordField = useRef<FieldHandle>(null);
  const { send, isSending } = useSend(passwordField);
  // Apart from `send`, so that a user who doesn't want to wait for the code can sign in with the password meanwhile.
  const { send: sendForCode, isSending: isRequestingCode } = useSend(passwordField);
  const [isBySms, setBySms] = useState(true);
  const [typedMobile, setMobile] = useState('');
  const [password, setPassword] = useState('');
  /** The mobile number to which the last code was sent, and when another code can be requested. */
  const sent = useRef({ mobile: '', nextAt: 0, isEarlier: false });

  function changeWay() {
    setBySms(!isBySms);
    if (typedMobile) keyboard.dismiss();
    else mobileField.current?.focus();
  }

  function showForgetPwd() {
    // Clears the wrong password, so that the field is empty when the user returns with a new one.
    setPassword('');
    navigator.push('forgetPwd', { typed: typedMobile });
  }

  function submit() {
    const mobile = digitsOf(typedMobile);
    if (!Tools.isMobileValid(mobile)) formToast('请输入正确的手机号码');
    else if (isBySms) sendCode(mobile);
    else if (!password.trim()) formToast('请输入密码');
    else send(() => signInWithPassword(mobile, password.trim(), from));
  }

  /** Whether the user hasn't chosen to enter a password instead. The password field only exists in that case. */
  const isCodeWanted = () => !passwordField.current;

  function sendCode(mobile: string) {
    // The last code is still valid, and another one can't be requested yet. So the user can enter the last one.
    if (sent.current.mobile === mobile && secondsUntil(sent.current.nextAt) > 0) return showCodeScreen();
    sendForCode(async () => {
      let isEarlier = false;
      const answer = await requestCode(API.sendVerify, mobile, undefined, isCodeWanted).catch((failure) => {
        // The server refuses to send another code so soon, so a code has been sent. Either the response was lost, or
        // the user requested the code on another device.
        isEarlier = Boolean(failure?.timeCheck);
        if (isEarlier) return failure;
        throw failure;
      });
      if (!answer) return;
      sent.current = { mobile, nextAt: elapsed() + (answer.timeCheck ?? 60) * 1000, isEarlier };
      if (isCodeWanted()) showCodeScreen();
    });
  }

  function showCodeScreen() {
    const { nextAt, isEarlier } = sent.current;
    navigator.push('loginSMS', { mobile: typedMobile, from, wait: secondsUntil(nextAt), isEarlier });
  }

  return (
    <BasePage navItems={{}} statusBarStyle="default" isLoading={isSending || isRequestingCode}>
      <FormPage>
        <FormLogo />
        <View style={[AuthFormStyles.loginBox, styles.fields]}>
          <MobileField
            ref={mobileField}
            autoFocus
            autoComplete={isBySms ? 'tel' : 'username'}
            value={typedMobile}
            onChangeText={setMobile}
            next={isBySms ? undefined : passwordField}
            onSubmit={submit}
          />
          {isBySms ? (
            <View style={styles.links}>
              <View />
              <FormLink title="账号密码登录" onPress={changeWay} />
            </View>
          ) : (
            <>
              <FormField
                ref={passwordField}
                isSecret
                autoFocus={typedMobile !== ''}
                autoComplete="current-password"
                placeholder="输入密码"
                value={password}
                onChangeText={setPassword}
                onSubmit={submit}
              />
              <View style={styles.links}>
                <FormLink title="忘记密码？" onPress={showForgetPwd} />
                <FormLink title="短信验证码登录" onPress={changeWay} />
              </View>
            </>
          )}
        </View>
        <FormButton
          title={isBySms ? '获取验证码' : '确定'}
          isActive={typedMobile !== '' && (isBySms || password !== '')}
          onPress={submit}
        />
      </FormPage>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  fields: { marginTop: 0 },
  links: { flexDirection: 'row', justifyContent: 'space-between', marginTop: 10 },
});
