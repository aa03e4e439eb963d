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
import { faultOfNewPassword, type NewPassword, NewPasswordFields } from '@/widgets/form/NewPasswordFields';
import { formToast } from '@/widgets/form/notices';

import { AccountLine } from './AccountLine';
import { faultOfUsername } from './faultOfUsername';
import { avatarAddress, RegisterAvatarPicker } from './RegisterAvatarPicker';

interface Props {
  /** 11 digits. */
  mobile: string;
  /** Checked already; the server wants to see it again. */
  code: string;
  from?: string;
}

interface State extends NewPassword {
  txtUsername: string;
  avatar: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    register2: Props;
  }
}

/** Makes the account for a mobile number that has none. */
export default class Register2 extends FormScreen<Props, State> {
  private password = createRef<FieldHandle>();
  private isRegistered = false;

  constructor(props: Props) {
    super(props, { txtUsername: '', txtPassword: '', txtConfirmPassword: '', avatar: '' });
  }

  register = () => {
    const { txtUsername, txtPassword, avatar } = this.state;
    const username = txtUsername.trim();
    const password = txtPassword.trim();
    const fault = faultOfUsername(username) ?? faultOfNewPassword(this.state);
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
        <RegisterAvatarPicker
          uri={avatarAddress(avatar)}
          setAvatar={(picture) => this.setState({ avatar: picture })}
        />
        <AccountLine mobile={this.props.mobile} />
        <View style={[AuthFormStyles.loginBox, { marginTop: 10 }]}>
          <FormField
            autoComplete="nickname"
            placeholder="设置昵称（12字以内）"
            value={txtUsername}
            onChangeText={(text) => this.setState({ txtUsername: text })}
            next={this.password}
          />
          <NewPasswordFields
            ref={this.password}
            txtPassword={txtPassword}
            txtConfirmPassword={txtConfirmPassword}
            placeholders={['请输入登录密码', '再输入一次登录密码']}
            onChange={(typed) => this.setState(typed)}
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
