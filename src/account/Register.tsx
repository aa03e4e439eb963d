import { createRef } from 'react';
import { Keyboard, View } from 'react-native';

import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { StyleSheet } from '@/theme/StyleSheet';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { FormButton } from '@/widgets/form/FormButton';
import { type FieldHandle, FormField } from '@/widgets/form/FormField';
import { FormLink } from '@/widgets/form/FormLink';
import { FormLogo, FormPage } from '@/widgets/form/FormPage';
import { FormScreen } from '@/widgets/form/FormScreen';
import { MobileField } from '@/widgets/form/MobileField';
import { digitsOf } from '@/widgets/form/mobileNumber';
import { formToast } from '@/widgets/form/notices';
import { requestCode } from '@/widgets/form/requestCode';

import { signInWithPassword } from './signIn';

interface State {
  /** With blanks between its groups. */
  txtMobile: string;
  txtPassword: string;
  loginType: 'sms' | 'password';
}

declare module '@/services/navigation/routes' {
  interface Routes {
    register: { from?: string };
  }
}

/** Signs in by mobile number: with a code, which also makes new accounts, or with the password. */
export default class Register extends FormScreen<{ from?: string }, State> {
  private password = createRef<FieldHandle>();
  /** The last code, and when the next one may be asked for. */
  private sent = { mobile: '', nextAt: 0, isEarlier: false };

  constructor(props: { from?: string }) {
    super(props, { txtMobile: '', txtPassword: '', loginType: 'sms' });
  }

  switchLoginMode = () => {
    this.setState({ loginType: this.state.loginType === 'sms' ? 'password' : 'sms' });
    Keyboard.dismiss();
  };

  showForgetPwd = () => {
    // Back from there with a new password, nobody wants to delete the wrong one.
    this.setState({ txtPassword: '' });
    this.navigator.push('forgetPwd');
  };

  buttonClick = () => {
    const { txtMobile, txtPassword, loginType } = this.state;
    const mobile = digitsOf(txtMobile);
    const password = txtPassword.trim();
    if (!Tools.isMobileValid(mobile)) formToast('请输入正确的手机号码');
    else if (loginType === 'sms') this.sendVerify(mobile);
    else if (!password) formToast('请输入密码');
    else this.send(() => signInWithPassword(mobile, password, this.props.from));
  };

  sendVerify(mobile: string) {
    // Somebody who comes back still holds a code that is good, and would get no other one yet.
    if (this.sent.mobile === mobile && this.sent.nextAt > Date.now()) return this.showCodeScreen();
    return this.send(async () => {
      let isEarlier = false;
      const answer = await requestCode(API.sendVerify, mobile).catch((failure) => {
        // Too early for another code, so one has arrived: only the answer was lost, or another phone asked for it.
        isEarlier = Boolean(failure?.timeCheck);
        if (isEarlier) return failure;
        throw failure;
      });
      if (!answer) return;
      this.sent = { mobile, nextAt: Date.now() + (answer.timeCheck ?? 60) * 1000, isEarlier };
      this.showCodeScreen();
    });
  }

  private showCodeScreen() {
    const wait = Math.ceil((this.sent.nextAt - Date.now()) / 1000);
    this.navigator.push('loginSMS', { mobile: this.state.txtMobile, from: this.props.from, wait, isEarlier: this.sent.isEarlier });
  }

  override getView() {
    const { txtMobile, txtPassword, loginType } = this.state;
    const isSms = loginType === 'sms';
    return (
      <FormPage>
        <FormLogo />
        <View style={[AuthFormStyles.loginBox, styles.fields]}>
          <MobileField
            autoComplete={isSms ? 'tel' : 'username'}
            value={txtMobile}
            onChangeText={(text) => this.setState({ txtMobile: text })}
            next={isSms ? undefined : this.password}
            onSubmit={this.buttonClick}
          />
          {isSms ? (
            <View style={styles.links}>
              <View />
              <FormLink title="帐号密码登录" onPress={this.switchLoginMode} />
            </View>
          ) : (
            <>
              <FormField
                ref={this.password}
                isSecret
                autoComplete="current-password"
                placeholder="输入密码"
                value={txtPassword}
                onChangeText={(text) => this.setState({ txtPassword: text })}
                onSubmit={this.buttonClick}
              />
              <View style={styles.links}>
                <FormLink title="忘记密码？" onPress={this.showForgetPwd} />
                <FormLink title="短信验证码登录" onPress={this.switchLoginMode} />
              </View>
            </>
          )}
        </View>
        <FormButton
          title={isSms ? '获取验证码' : '确定'}
          isActive={txtMobile !== '' && (isSms || txtPassword !== '')}
          onPress={this.buttonClick}
        />
      </FormPage>
    );
  }
}

const styles = StyleSheet.create({
  fields: { marginTop: 0 },
  links: { flexDirection: 'row', justifyContent: 'space-between', marginTop: 10 },
});
