import { useRef, useState } from 'react';
import { View } from 'react-native';

import type { ThirdPartyProfile } from '@/api/account';
import { BasePage } from '@/kit/BasePage';
import { ask } from '@/models/ask';
import { visibleText } from '@/services/characters';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { CodeField } from '@/widgets/form/CodeField';
import { FormButton, FormLink } from '@/widgets/form/FormButton';
import { type FieldHandle, FormField } from '@/widgets/form/FormField';
import { FormHeader, FormPage } from '@/widgets/form/FormPage';
import { MobileField } from '@/widgets/form/MobileField';
import { digitsOf } from '@/widgets/form/mobileNumber';
import { formToast } from '@/widgets/form/notices';
import { useSend } from '@/widgets/form/useSend';

import { awaitSignIn, handleResponse } from './signIn';

interface Props {
  /** The user's profile at another company, such as WeChat, which isn't linked to an account of the app yet. */
  profile: ThirdPartyProfile;
  from?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    loginBindAccount: Props;
  }
}

/**
 * Links an account at another company to a mobile number. If the number has no account in the app, a new one is
 * created.
 */
export default function LoginBindAccount({ profile, from }: Props) {
  const codeField = useRef<FieldHandle>(null);
  const { send, isSending } = useSend(codeField);
  // Some servers don't return the user's name at the other company.
  const [username, setUsername] = useState<string>(profile.username ?? '');
  const [mobile, setMobile] = useState('');
  const [code, setCode] = useState('');
  const mobileField = useRef<FieldHandle>(null);

  const signIn = (proof: object, isSkipped = false) =>
    send(async () => {
      const answer = await awaitSignIn(ask(API.loginThirdParty, { ...profile, ...proof }), digitsOf(mobile));
      const { subject, message } = answer;
      if (answer.user && subject && message) Tools.alert(subject, message);
      handleResponse(isSkipped ? { ...answer, newUser: false } : answer, from);
    });

  function bind() {
    const wish = { username: visibleText(username), mobile: digitsOf(mobile), code: code.trim() };
    if (!wish.username) return formToast('请输入昵称');
    if (!Tools.isMobileValid(wish.mobile)) return formToast('请输入正确的手机号码');
    if (!wish.code) return formToast('请输入验证码');
    signIn({ ...wish, checkUsername: true });
  }

  return (
    <BasePage navItems={{}} statusBarStyle="default" isLoading={isSending}>
      <FormPage>
        <FormHeader title="绑定手机号" line="以后也可以用手机号登录" />
        <View style={AuthFormStyles.loginBox}>
          <FormField
            autoComplete="nickname"
            placeholder="设置昵称（20字以内）"
            value={username}
            onChangeText={setUsername}
            next={mobileField}
          />
          <MobileField ref={mobileField} value={mobile} onChangeText={setMobile} />
          <CodeField
            ref={codeField}
            url={API.sendVerify}
            mobile={mobile}
            onSent={() => formToast('手机验证码已发送')}
            value={code}
            onChangeText={setCode}
            onSubmit={bind}
          />
        </View>
        <FormButton title="确定" isActive={mobile !== '' && code !== ''} onPress={bind} />
        {profile.openid_type === 'apple' && (
          <View style={{ alignItems: 'center', marginTop: 20 }}>
            <FormLink title="跳过" onPress={() => signIn({ skipBind: true }, true)} />
          </View>
        )}
      </FormPage>
    </BasePage>
  );
}
