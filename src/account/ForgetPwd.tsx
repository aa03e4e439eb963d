import { useRef, useState } from 'react';
import { View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { CodeField } from '@/widgets/form/CodeField';
import { FormButton } from '@/widgets/form/FormButton';
import type { FieldHandle } from '@/widgets/form/FormField';
import { FormLogo, FormPage } from '@/widgets/form/FormPage';
import { MobileField } from '@/widgets/form/MobileField';
import { digitsOf } from '@/widgets/form/mobileNumber';
import { formToast } from '@/widgets/form/notices';
import { useSend } from '@/widgets/form/useSend';

interface Props {
  /** The mobile number that the user entered in the sign-in form. */
  typed?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    forgetPwd: Props;
  }
}

/**
 * The first step to reset a forgotten password: the user confirms the mobile number with a code from a text message.
 */
export default function ForgetPwd({ typed = '' }: Props) {
  const navigator = useNavigator();
  const codeField = useRef<FieldHandle>(null);
  const { send, isSending } = useSend(codeField);
  const [mobile, setMobile] = useState(typed);
  const [code, setCode] = useState('');

  function goOn() {
    const proof = { mobile: digitsOf(mobile), code: code.trim() };
    if (!Tools.isMobileValid(proof.mobile)) return formToast('请输入正确的手机号码');
    if (!proof.code) return formToast('请输入验证码');
    send(async () => {
      await ask(API.resetpwdCheckVerify, proof);
      navigator.push('forgetPwd2', proof);
    });
  }

  return (
    <BasePage navItems={{}} statusBarStyle="default" isLoading={isSending}>
      <FormPage>
        <FormLogo />
        <View style={[AuthFormStyles.loginBox, { marginTop: 0 }]}>
          <MobileField autoFocus={!typed} value={mobile} onChangeText={setMobile} next={codeField} />
          <CodeField
            ref={codeField}
            autoFocus={Boolean(typed)}
            url={API.resetpwdSendVerify}
            mobile={mobile}
            // If the response contains a waiting time, the countdown already shows that the code was sent.
            onSent={(timeCheck) => timeCheck || formToast('验证码已发送')}
            value={code}
            onChangeText={setCode}
            onSubmit={goOn}
          />
        </View>
        <FormButton title="下一步" isActive={mobile !== '' && code !== ''} onPress={goOn} />
      </FormPage>
    </BasePage>
  );
}
