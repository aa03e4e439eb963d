import { useRef, useState } from 'react';
import { View } from 'react-native';

import type { ProfileRecord } from '@/api/account';
import { BasePage } from '@/kit/BasePage';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { CodeField } from '@/widgets/form/CodeField';
import { FormButton } from '@/widgets/form/FormButton';
import type { FieldHandle } from '@/widgets/form/FormField';
import { FormHeader, FormPage } from '@/widgets/form/FormPage';
import { MobileField } from '@/widgets/form/MobileField';
import { digitsOf, groupMobile } from '@/widgets/form/mobileNumber';
import { formToast } from '@/widgets/form/notices';
import { useSend } from '@/widgets/form/useSend';

import { useFinish } from './useFinish';

interface Props {
  user?: Pick<ProfileRecord, 'mobile'>;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    changeMobile: Props;
  }
}

/** Changes the mobile number of the account. The user confirms the new number with a code sent by SMS. */
export default function ChangeMobile({ user }: Props) {
  const finish = useFinish();
  const codeField = useRef<FieldHandle>(null);
  const { send, isSending } = useSend(codeField);
  const [mobile, setMobile] = useState('');
  const [code, setCode] = useState('');

  function update() {
    const number = digitsOf(mobile);
    if (!Tools.isMobileValid(number)) return formToast('请输入正确的手机号码');
    if (!code.trim()) return formToast('请输入验证码');
    send(async () => {
      await ask(API.changeMobile, { mobile: number, code: code.trim() }).catch(async (failure) => {
        // The number may have been changed although the response was lost.
        const known = await ask(API.profile).catch(() => undefined);
        if (known?.user.mobile !== number) throw failure;
      });
      finish('手机号更改成功');
    });
  }

  return (
    <BasePage navItems={{ title: { text: '修改手机号' } }} isLoading={isSending}>
      <FormPage>
        <FormHeader
          title="输入新手机号"
          line={user && !user.mobile ? '以后也可以用手机号登录' : `预留手机号 ${groupMobile(user?.mobile ?? '') ?? ''}`}
        />
        <View style={[AuthFormStyles.loginBox, { marginTop: 10 }]}>
          <MobileField autoFocus placeholder="新手机号" value={mobile} onChangeText={setMobile} />
          <CodeField
            ref={codeField}
            url={API.changeMobileSendVerify}
            mobile={mobile}
            purpose="change-mobile"
            value={code}
            onChangeText={setCode}
            onSent={(timeCheck) => timeCheck || formToast('验证码已发送')}
            onSubmit={update}
          />
        </View>
        <FormButton title="保存" isActive={mobile !== '' && code !== ''} onPress={update} />
      </FormPage>
    </BasePage>
  );
}
