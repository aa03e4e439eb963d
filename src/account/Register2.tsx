import { createRef } from 'react';
import { View } from 'react-native';

import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { FormButton } from '@/widgets/form/FormButton';
import { type FieldHandle, FormField } from '@/widgets/form/FormField';
import { FormPage } from '@/widgets/form/FormPage';
import { FormScreen } from '@/widgets/form/FormScreen';
import { faultOfNewPassword } from '@/widgets/form/newPassword';
import { formToast } from '@/widgets/form/notices';

import { AccountLine } from './AccountLine';
import { RegisterAvatarPicker } from './RegisterAvatarPicker';

interface Props {
  /** 11 digits. */
  mobile: string;
  /** Checked already; the server wants to see it again. */
  code: string;
  from?: string;
}

interface State {
  txtUsername: string;
  txtPassword: string;
  txtConfirmPassword: string;
  avatar: string;
}

function faultOfUsername(username: string): string | null {
  if (!username) return '请输入昵称';
  return username.length > 12 ? '昵称请不要超过12个字' : null;
}

/** Makes the account for a mobile number that has none. */
export default class Register2 extends FormScreen<Props, State> {
  private password = createRef<FieldHandle>();
  private confirmation = createRef<FieldHandle>();
  private isRegistered = false;

  constructor(props: Props) {
    super(props, { txtUsername: '', txtPassword: '', txtConfirmPassword: '', avatar: '' });
  }

  register = () => {
    const { txtUsername, txtPassword, txtConfirmPassword, avatar } = this.state;
    const username = txtUsername.trim();
    const password = txtPassword.trim();
    const fault = faultOfUsername(username) ?? faultOfNewPassword(password, txtConfirmPassword.trim());
    if (fault) return formToast(fault);
    if (this.isRegistered) return;
    return this.send(async () => {
      const { mobile, code, from } = this.props;
      const data = { mobile, code, username, password, avatar };
      const answer = await post({ url: API.register, data, alertOnError: false });
      const { user, subject, message } = answer;
      if (!user?.token) throw answer;
      this.isRegistered = true;
      if (subject && message) Tools.alert(subject, message);
      AppStore.dispatch(StoreActions.userActions.saveUser({ user, isLogin: true }));
      IMClient.login({ chatId: user.chatId }).catch(() => undefined);
      this.navigator.push('register3', { from });
    });
  };

  override getView() {
    const { txtUsername, txtPassword, txtConfirmPassword, avatar } = this.state;
    return (
      <FormPage>
        <RegisterAvatarPicker avatar={avatar} setAvatar={(picture) => this.setState({ avatar: picture })} />
        <AccountLine mobile={this.props.mobile} />
        <View style={[AuthFormStyles.loginBox, { marginTop: 10 }]}>
          <FormField
            autoComplete="nickname"
            placeholder="设置昵称（12字以内）"
            value={txtUsername}
            onChangeText={(text) => this.setState({ txtUsername: text })}
            next={this.password}
          />
          <FormField
            ref={this.password}
            isSecret
            autoComplete="new-password"
            placeholder="请输入登录密码"
            value={txtPassword}
            onChangeText={(text) => this.setState({ txtPassword: text })}
            next={this.confirmation}
          />
          <FormField
            ref={this.confirmation}
            isSecret
            autoComplete="new-password"
            placeholder="再输入一次登录密码"
            value={txtConfirmPassword}
            onChangeText={(text) => this.setState({ txtConfirmPassword: text })}
            onSubmit={this.register}
          />
        </View>
        <FormButton
          title="确定"
          isActive={txtUsername !== '' && txtPassword !== '' && txtConfirmPassword !== ''}
          onPress={this.register}
        />
      </FormPage>
    );
  }
}
