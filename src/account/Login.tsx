import { createRef } from 'react';
import { View } from 'react-native';

import { Tools } from '@/services/Tools';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { FormButton } from '@/widgets/form/FormButton';
import { type FieldHandle, FormField } from '@/widgets/form/FormField';
import { FormLink } from '@/widgets/form/FormLink';
import { FormLogo, FormPage } from '@/widgets/form/FormPage';
import { FormScreen } from '@/widgets/form/FormScreen';
import { MobileField } from '@/widgets/form/MobileField';
import { digitsOf } from '@/widgets/form/mobileNumber';
import { formToast } from '@/widgets/form/notices';

import { signInWithPassword } from './signIn';

interface State {
  txtMobile: string;
  txtPassword: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    login: { from?: string };
  }
}

/** Signs in by mobile number and password. */
export default class Login extends FormScreen<{ from?: string }, State> {
  private password = createRef<FieldHandle>();

  constructor(props: { from?: string }) {
    super(props, { txtMobile: '', txtPassword: '' });
  }

  login = () => {
    const mobile = digitsOf(this.state.txtMobile);
    const password = this.state.txtPassword.trim();
    if (!Tools.isMobileValid(mobile)) return formToast('请输入正确的手机号码');
    if (!password) return formToast('请输入密码');
    return this.send(() => signInWithPassword(mobile, password, this.props.from));
  };

  showForgetPwd = () => {
    // Back from there with a new password, nobody wants to delete the wrong one.
    this.setState({ txtPassword: '' });
    this.navigator.push('forgetPwd');
  };

  showRegister = () => {
    if (this.navigator.getPrevious() === 'register') this.navigator.pop();
    else this.navigator.push('register', { from: this.props.from });
  };

  override getView() {
    const { txtMobile, txtPassword } = this.state;
    return (
      <FormPage>
        <FormLogo />
        <View style={[AuthFormStyles.loginBox, { marginTop: 0 }]}>
          <MobileField
            autoComplete="username"
            placeholder="请输入手机号"
            value={txtMobile}
            onChangeText={(text) => this.setState({ txtMobile: text })}
            next={this.password}
          />
          <FormField
            ref={this.password}
            isSecret
            autoComplete="current-password"
            placeholder="请输入密码"
            value={txtPassword}
            onChangeText={(text) => this.setState({ txtPassword: text })}
            onSubmit={this.login}
          />
          <View style={{ alignItems: 'flex-end', marginTop: 10 }}>
            <FormLink title="忘记密码？" onPress={this.showForgetPwd} />
          </View>
        </View>
        <FormButton title="登录" isActive={txtMobile !== '' && txtPassword !== ''} onPress={this.login} />
        <View style={{ alignItems: 'center', marginTop: 20 }}>
          <FormLink title="注册账号" onPress={this.showRegister} />
        </View>
      </FormPage>
    );
  }
}
