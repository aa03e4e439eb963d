import { View } from 'react-native';

import { API } from '@/services/endpoints';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { FormButton } from '@/widgets/form/FormButton';
import { FormLogo, FormPage } from '@/widgets/form/FormPage';
import { FormScreen } from '@/widgets/form/FormScreen';
import { faultOfNewPassword, type NewPassword, NewPasswordFields } from '@/widgets/form/NewPasswordFields';
import { formToast } from '@/widgets/form/notices';

import { AccountLine } from './AccountLine';

interface Props {
  /** 11 digits, with the code that proved them. */
  mobile: string;
  code: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    forgetPwd2: Props;
  }
}

/** Sets the new password. The user then signs in with it. */
export default class ForgetPwd2 extends FormScreen<Props, NewPassword> {
  private isReset = false;

  constructor(props: Props) {
    super(props, { txtPassword: '', txtConfirmPassword: '' });
  }

  resetpwd = () => {
    const fault = faultOfNewPassword(this.state);
    if (fault) return formToast(fault);
    if (this.isReset) return;
    return this.send(async () => {
      const { mobile, code } = this.props;
      const password = this.state.txtPassword.trim();
      await post({ url: API.resetpwd, data: { mobile, code, password }, alertOnError: false });
      this.isReset = true;
      formToast('密码重置成功，请使用新密码登录');
      this.navigator.popN(2);
    });
  };

  override getView() {
    const { txtPassword, txtConfirmPassword } = this.state;
    return (
      <FormPage>
        <FormLogo />
        <AccountLine mobile={this.props.mobile} />
        <View style={[AuthFormStyles.loginBox, { marginTop: 10 }]}>
          <NewPasswordFields
            {...this.state}
            placeholders={['请输入新密码', '请确认新密码']}
            onChange={(typed) => this.setState(typed)}
            onSubmit={this.resetpwd}
          />
        </View>
        <FormButton
          title="重置密码"
          isActive={txtPassword !== '' && txtConfirmPassword !== ''}
          onPress={this.resetpwd}
        />
      </FormPage>
    );
  }
}
