import { createRef } from 'react';
import { View } from 'react-native';

import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import type { NoParams } from '@/services/navigation/routes';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { CodeField } from '@/widgets/form/CodeField';
import { FormButton } from '@/widgets/form/FormButton';
import type { FieldHandle } from '@/widgets/form/FormField';
import { FormLogo, FormPage } from '@/widgets/form/FormPage';
import { FormScreen } from '@/widgets/form/FormScreen';
import { MobileField } from '@/widgets/form/MobileField';
import { digitsOf } from '@/widgets/form/mobileNumber';
import { formToast } from '@/widgets/form/notices';

interface State {
  txtMobile: string;
  txtCode: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    forgetPwd: NoParams;
  }
}

/** Whoever forgot the password proves the mobile number first. */
export default class ForgetPwd extends FormScreen<object, State> {
  private code = createRef<FieldHandle>();

  constructor(props: object) {
    super(props, { txtMobile: '', txtCode: '' });
  }

  checkVerify = () => {
    const mobile = digitsOf(this.state.txtMobile);
    const code = this.state.txtCode.trim();
    if (!Tools.isMobileValid(mobile)) return formToast('请输入正确的手机号码');
    if (!code) return formToast('请输入验证码');
    return this.send(async () => {
      await post({ url: API.resetpwdCheckVerify, data: { mobile, code }, alertOnError: false });
      this.navigator.push('forgetPwd2', { mobile, code });
    });
  };

  override getView() {
    const { txtMobile, txtCode } = this.state;
    return (
      <FormPage>
        <FormLogo />
        <View style={[AuthFormStyles.loginBox, { marginTop: 0 }]}>
          <MobileField
            value={txtMobile}
            onChangeText={(text) => this.setState({ txtMobile: text })}
            next={this.code}
          />
          <CodeField
            ref={this.code}
            url={API.resetpwdSendVerify}
            mobile={txtMobile}
            send={this.send}
            // A countdown says it too.
            onSent={(timeCheck) => timeCheck || formToast('验证码已发送')}
            value={txtCode}
            onChangeText={(text) => this.setState({ txtCode: text })}
            onSubmit={this.checkVerify}
          />
        </View>
        <FormButton title="下一步" isActive={txtMobile !== '' && txtCode !== ''} onPress={this.checkVerify} />
      </FormPage>
    );
  }
}
