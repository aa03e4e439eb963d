import { View } from 'react-native';

import { API } from '@/services/endpoints';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { CodeField } from '@/widgets/form/CodeField';
import { FormButton } from '@/widgets/form/FormButton';
import { FormHeader, FormPage } from '@/widgets/form/FormPage';
import { FormScreen } from '@/widgets/form/FormScreen';
import { digitsOf } from '@/widgets/form/mobileNumber';
import { formToast } from '@/widgets/form/notices';

import { handleResponse } from './signIn';

interface Props {
  /** As the user typed it, with its blanks. A code was sent there. */
  mobile: string;
  from?: string;
  /** Seconds until the next code may be asked for. */
  wait?: number;
  /** No new code was sent: the one that somebody asked for a moment ago is good. */
  isEarlier?: boolean;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    loginSMS: Props;
  }
}

/** Takes the code that was sent: it signs in, or begins a new account. */
export default class LoginSMS extends FormScreen<Props, { txtCode: string }> {
  constructor(props: Props) {
    super(props, { txtCode: '' });
  }

  checkVerify = () => {
    const code = this.state.txtCode.trim();
    if (!code) return formToast('请输入验证码');
    return this.send(async () => {
      const { from } = this.props;
      const mobile = digitsOf(this.props.mobile);
      const answer = await post({ url: API.checkVerify, data: { mobile, code }, alertOnError: false });
      if (answer.user) await handleResponse(answer, from);
      else this.navigator.push('register2', { mobile, code, from });
    });
  };

  override getView() {
    const { mobile, wait = 60, isEarlier } = this.props;
    const { txtCode } = this.state;
    return (
      <FormPage>
        <View style={{ marginTop: 30 }}>
          <FormHeader
            title={isEarlier ? '请输入刚才收到的验证码' : '验证码已发送'}
            line={isEarlier ? `+86 ${mobile}，${wait}秒后可以重新获取` : `至+86 ${mobile}`}
          />
        </View>
        <View style={AuthFormStyles.loginBox}>
          <CodeField
            autoFocus
            url={API.sendVerify}
            mobile={mobile}
            wait={wait}
            send={this.send}
            onSent={() => formToast('手机验证码已发送')}
            value={txtCode}
            onChangeText={(text) => this.setState({ txtCode: text })}
            onSubmit={this.checkVerify}
          />
        </View>
        <FormButton title="确定" isActive={txtCode !== ''} onPress={this.checkVerify} />
      </FormPage>
    );
  }
}
