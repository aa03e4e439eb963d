/*
 * Collects the sex, the date of birth and an optional invite code of a new account, and saves them
 * in one request. After the request succeeds, the screen is replaced with `register4`, which
 * receives the same `from`. If the request fails, the screen stays and keeps what was entered.
 * Until then there are two ways to go back, the button in the bar and that of the device, and both
 * are turned off.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import type { NavItems } from '@/kit/navItems';
import { useBack, useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { DateSelect } from '@/widgets/DateSelect';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { FormButton } from '@/widgets/form/FormButton';
import { FormField } from '@/widgets/form/FormField';
import { FormHeader, FormPage } from '@/widgets/form/FormPage';
import { formToast } from '@/widgets/form/notices';
import { useSend } from '@/widgets/form/useSend';

import { type Sex, SexChoice } from './SexChoice';
import { StepMark } from './StepMark';

interface Props {
  from?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    register3: Props;
  }
}

/** The first of two steps that complete a new account. Each step can be saved only once, so the user can't go back. */
export default function Register3({ from }: Props) {
  const navigator = useNavigator();
  const { send, isSending } = useSend();
  // The empty string means that nothing is chosen yet. `save` refuses it, and the button is
  // inactive until it changes.
  const [sex, setSex] = useState<Sex | ''>('');
  /** The date of birth in the format "1995-02-28". */
  const [birthday, setBirthday] = useState('');
  const [inviteCode, setInviteCode] = useState('');
  // Returning true marks the press as handled, so nothing else reacts to it.
  useBack(() => true);
  // Without a sign-in nothing can be saved, so the user could never leave this screen.
  useAppEvent('user-logout', () => void navigator.popBeforeLogin());

  // Months count from 0, so the last argument is 1 January 1990. Today's date is read at each tap,
  // so it's right even if the screen has been open since yesterday.
  const chooseBirthday = () =>
    DateSelect.selectDate((date) => setBirthday(Tools.formatDate(date)), 'date', new Date(), new Date(1990, 0, 1));

  // The invite code field also calls this when it's submitted, whatever the state of the button.
  // So the required values are checked here too.
  function save() {
    if (!sex) return formToast('请选择您的性别');
    if (!birthday) return formToast('请设置您的生日');
    send(async () => {
      // `inviteCode` is sent as typed, and as an empty string if the user left it out.
      await ask(API.profileSave2, { sex, birthday, inviteCode });
      // Replaces the screen instead of pushing another, so that this step is no longer in the
      // stack behind the next one.
      navigator.replace('register4', { from });
    });
  }

  // Hides the left item of the bar. `useBack` above covers the device's own back button, so both
  // are needed.
  const navItems: NavItems = { leftItem: { hide: true }, rightItem: { component: <StepMark text="1/2" /> } };
  return (
    <BasePage navItems={navItems} statusBarStyle="default" isLoading={isSending}>
      <FormPage>
        <FormHeader title="注册成功！欢迎来到Quillet" line="请完善您的资料" />
        <SexChoice sex={sex} onSelect={setSex} />
        <View style={AuthFormStyles.loginBox}>
          <Touchable style={AuthFormStyles.inputBox} onPress={chooseBirthday}>
            <Text
              withoutScale
              style={[AuthFormStyles.countryCodeText, styles.birthday, !birthday && styles.placeholder]}
            >
              {birthday || '设置生日'}
            </Text>
          </Touchable>
          <FormField
            autoComplete="off"
            placeholder="填写邀请码（非必填）"
            value={inviteCode}
            onChangeText={setInviteCode}
            onSubmit={save}
          />
        </View>
        <FormButton title="下一步" isActive={sex !== '' && birthday !== ''} onPress={save} />
      </FormPage>
    </BasePage>
  );
}

/**
 * `placeholder` is last in the style list of the birthday text, so its grey wins until a date is
 * chosen.
 */
const styles = StyleSheet.create({
  birthday: { flex: 1, paddingLeft: 5 },
  placeholder: { color: '#8a8a8a' },
});
