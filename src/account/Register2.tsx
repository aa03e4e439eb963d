/*
 * Collects a name, a password and an optional avatar for a mobile number, and sends them to the
 * server in one request. The button and the password fields both lead to `register`, which shows
 * the first fault as a toast and sends nothing. An answer with a user token hands control to
 * `beginSignUp`, and one without a token is thrown like a failed request.
 */
import { useRef, useState } from 'react';
import { View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { ask } from '@/models/ask';
import { faultOfUsername } from '@/models/faultOfUsername';
import { visibleText } from '@/services/characters';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { FormButton } from '@/widgets/form/FormButton';
import { type FieldHandle, FormField } from '@/widgets/form/FormField';
import { FormPage } from '@/widgets/form/FormPage';
import { faultOfNewPassword, NewPasswordFields } from '@/widgets/form/NewPasswordFields';
import { formToast } from '@/widgets/form/notices';
import { useSend } from '@/widgets/form/useSend';

import { AccountLine } from './AccountLine';
import { avatarAddress, RegisterAvatarPicker } from './RegisterAvatarPicker';
import { awaitSignIn, beginSignUp } from './signIn';

interface Props {
  /** The 11-digit mobile number of the new account. */
  mobile: string;
  /** The code from the text message. The server has already checked it, but requires it again for the registration. */
  code: string;
  from?: string;
}

declare module '@/services/navigation/routes' {
  // Merges this screen's props into the shared `Routes` type. It has no effect at run time.
  interface Routes {
    register2: Props;
  }
}

/** The screen to create an account for a new mobile number. */
export default function Register2({ mobile, code, from }: Props) {
  const { send, isSending } = useSend();
  const [typedName, setName] = useState('');
  const [typed, setTyped] = useState({ txtPassword: '', txtConfirmPassword: '' });
  // Base64 without the "data:" prefix, which `avatarAddress` adds for display. It stays empty if
  // no picture is chosen, and the registration is sent all the same.
  const [avatar, setAvatar] = useState('');
  const passwordField = useRef<FieldHandle>(null);
  // A ref rather than state, because `register` has to see the new value at once, without waiting
  // for another render.
  const isRegistered = useRef(false);

  function register() {
    const username = visibleText(typedName);
    // The password is checked after the name has passed, so the user sees one fault at a time.
    const fault = faultOfUsername(username) ?? faultOfNewPassword(typed);
    if (fault) return formToast(fault);
    if (isRegistered.current) return;
    send(async () => {
      const data = { mobile, code, username, password: typed.txtPassword.trim(), avatar };
      const answer = await awaitSignIn(ask(API.register, data), mobile);
      const { user, subject, message } = answer;
      if (!user?.token) throw answer;
      // Set before the steps that follow, so that the same code and number aren't registered again
      // if one of them fails or the user taps the button once more.
      isRegistered.current = true;
      if (subject && message) Tools.alert(subject, message);
      beginSignUp(user, from);
    });
  }

  // Compares the raw text, so a single space already counts as filled in. The real checks are in
  // `register`.
  const isWhole = typedName !== '' && typed.txtPassword !== '' && typed.txtConfirmPassword !== '';
  return (
    <BasePage navItems={{}} statusBarStyle="default" isLoading={isSending}>
      <FormPage>
        <RegisterAvatarPicker uri={avatarAddress(avatar)} setAvatar={setAvatar} />
        <AccountLine mobile={mobile} />
        <View style={[AuthFormStyles.loginBox, { marginTop: 10 }]}>
          <FormField
            autoComplete="nickname"
            placeholder="设置昵称（20字以内）"
            value={typedName}
            onChangeText={setName}
            next={passwordField}
          />
          <NewPasswordFields
            {...typed}
            ref={passwordField}
            placeholders={['请输入登录密码', '再输入一次登录密码']}
            onChange={setTyped}
            onSubmit={register}
          />
        </View>
        <FormButton title="确定" isActive={isWhole} onPress={register} />
      </FormPage>
    </BasePage>
  );
}
