import { useRef, useState } from 'react';
import { View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { CodeField } from '@/widgets/form/CodeField';
import { FormButton } from '@/widgets/form/FormButton';
import type { FieldHandle } from '@/widgets/form/FormField';
import { FormHeader, FormPage } from '@/widgets/form/FormPage';
import { digitsOf } from '@/widgets/form/mobileNumber';
import { formToast } from '@/widgets/form/notices';
import { useSend } from '@/widgets/form/useSend';

import { awaitSignIn, handleResponse } from './signIn';

interface Props {
  /** The mobile number to which the code was sent, with the spaces that the user typed. */
  mobile: string;
  from?: string;
  /** Seconds until another code can be requested. */
  wait?: number;
  /** Whether no new code was sent, because the code that the user requested shortly before is still valid. */
  isEarlier?: boolean;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    loginSMS: Props;
  }
}

/**
 * The screen on which the user enters the code from a text message. The code signs the user in or, if the number has no
 * account, starts the registration.
 */
export default function LoginSMS({ mobile, from, wait = 60, isEarlier }: Props) {
  const navigator = useNavigator();
  const codeField = useRef<FieldHandle>(null);
  const { send, isSending } = useSend(codeField);
  const [typed, setTyped] = useState('');

  function signIn() {
    const proof = { mobile: digitsOf(mobile), code: typed.trim() };
    if (!proof.code) return formToast('请输入验证码');
    send(async () => {
      const answer = await awaitSignIn(ask(API.checkVerify, proof), proof.mobile);
      if (answer.user) handleResponse(answer, from);
      else navigator.push('register2', { ...proof, from });
    });
  }

  return (
    <BasePage navItems={{}} statusBarStyle="default" isLoading={isSending}>
      <FormPage>
        <View style={{ marginTop: 30 }}>
          <FormHeader
            title={isEarlier ? '请输入刚才收到的验证码' : '验证码已发送'}
            line={isEarlier ? `+86 ${mobile}` : `至+86 ${mobile}`}
          />
        </View>
        <View style={AuthFormStyles.loginBox}>
          <CodeField
            ref={codeField}
            autoFocus
            url={API.sendVerify}
            mobile={mobile}
            wait={wait}
            onSent={() => formToast('手机验证码已发送')}
            value={typed}
            onChangeText={setTyped}
            onSubmit={signIn}
          />
        </View>
        <FormButton title="确定" isActive={typed !== ''} onPress={signIn} />
      </FormPage>
    </BasePage>
  );
}
