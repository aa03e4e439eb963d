import { useRef, useState } from 'react';
import { View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Text } from '@/kit/Text';
import type { NoParams } from '@/services/navigation/routes';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { FormButton } from '@/widgets/form/FormButton';
import { type FieldHandle, FormField } from '@/widgets/form/FormField';
import { FormPage } from '@/widgets/form/FormPage';
import { faultOfNewPassword, NewPasswordFields } from '@/widgets/form/NewPasswordFields';
import { formToast } from '@/widgets/form/notices';
import { useSend } from '@/widgets/form/useSend';

import { useFinish } from './useFinish';

declare module '@/services/navigation/routes' {
  interface Routes {
    changePassword: NoParams;
  }
}

export default function ChangePassword() {
  const finish = useFinish();
  const oldField = useRef<FieldHandle>(null);
  const { send, isSending } = useSend(oldField);
  const [oldPassword, setOldPassword] = useState('');
  const [typed, setTyped] = useState({ txtPassword: '', txtConfirmPassword: '' });

  function update() {
    const fault = oldPassword.trim() ? faultOfNewPassword(typed) : '请输入旧密码';
    if (fault) return formToast(fault);
    send(async () => {
      await User.changePassword({ oldPassword: oldPassword.trim(), newPassword: typed.txtPassword.trim() });
      finish('密码更改成功');
    });
  }

  const isWhole = oldPassword !== '' && typed.txtPassword !== '' && typed.txtConfirmPassword !== '';
  return (
    <BasePage navItems={{ title: { text: '修改密码' } }} isLoading={isSending}>
      <FormPage>
        <View style={AuthFormStyles.loginBox}>
          <FormField
            ref={oldField}
            isSecret
            autoComplete="current-password"
            placeholder="请输入旧密码"
            value={oldPassword}
            onChangeText={setOldPassword}
          />
          <NewPasswordFields
            {...typed}
            placeholders={['请输入新密码', '请确认新密码']}
            onChange={setTyped}
            onSubmit={update}
          />
          <Text style={[AuthFormStyles.headerText2, { marginTop: 20, fontSize: 13, lineHeight: 20 }]}>
            温馨提示：如果您没有设置过密码，请退出登录，然后在登录页面点“忘记密码”重新设置密码
          </Text>
        </View>
        <FormButton title="保存" isActive={isWhole} onPress={update} />
      </FormPage>
    </BasePage>
  );
}
