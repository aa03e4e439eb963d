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
import { groupMobile } from '@/widgets/form/mobileNumber';
import { formToast } from '@/widgets/form/notices';
import { useSend } from '@/widgets/form/useSend';

interface Props {
  mobile: string;
  /** Seconds until another code can be requested. */
  wait?: number;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    userCancelAccountSMS: Props;
  }
}

/** The second of three steps to close an account: the user enters the code that was sent by SMS. */
export default function UserCancelAccountSMS({ mobile, wait = 60 }: Props) {
  const navigator = useNavigator();
  const codeField = useRef<FieldHandle>(null);
  const { send, isSending } = useSend(codeField);
  const [code, setCode] = useState('');

  function checkVerify() {
    if (!code.trim()) return formToast('请输入验证码');
    const data = { mobile, code: code.trim() };
    send(async () => {
      const { user } = await ask(API.checkVerify, { ...data, type: 'cancel-account' });
      if (user) navigator.push('userCancelAccountReason', data);
      else formToast('该手机号没有注册');
    });
  }

  return (
    <BasePage navItems={{ title: { text: '注销账号' } }} statusBarStyle="default" isLoading={isSending}>
      <FormPage>
        <FormHeader title="验证码已发送" line={`至+86 ${groupMobile(mobile)}`} />
        <View style={[AuthFormStyles.loginBox, { marginTop: 0 }]}>
          <CodeField
            ref={codeField}
            autoFocus
            url={API.sendVerify}
            mobile={mobile}
            wait={wait}
            value={code}
            onChangeText={setCode}
            onSent={() => formToast('手机验证码已发送')}
            onSubmit={checkVerify}
          />
        </View>
        <FormButton title="下一步" isActive={code !== ''} onPress={checkVerify} />
      </FormPage>
    </BasePage>
  );
}
