import { useRef, useState } from 'react';
import { View } from 'react-native';

import { signOut } from '@/account/signOut';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { Works } from '@/models/Works';
import { keyboard } from '@/platform/keyboard';
import { visibleText } from '@/services/characters';
import { API } from '@/services/endpoints';
import { Navigator } from '@/services/navigation/Navigator';
import { isAnswered } from '@/services/openReply';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { ActionSheet, type ActionSheetHandle } from '@/widgets/ActionSheet';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { FormButton } from '@/widgets/form/FormButton';
import { FormField } from '@/widgets/form/FormField';
import { FormLogo, FormPage } from '@/widgets/form/FormPage';
import { formToast } from '@/widgets/form/notices';
import { useSend } from '@/widgets/form/useSend';

interface Props {
  mobile: string;
  code: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    userCancelAccountReason: Props;
  }
}

/** The screens that are of no use without an account. They are still open if the user has gone back meanwhile. */
const accountScreens = [
  'userSettings',
  'userAccount',
  'userCancelAccountMobile',
  'userCancelAccountSMS',
  'userCancelAccountReason',
] as const;

/** The last of three steps to close an account: the user gives a reason and confirms. */
export default function UserCancelAccountReason({ mobile, code }: Props) {
  const navigator = useNavigator();
  const sheet = useRef<ActionSheetHandle>(null);
  const { send, isSending } = useSend();
  const [reason, setReason] = useState('');
  const { value, refresh } = useLoad(() => ask(API.users.walletInfo));
  const balance = value?.balance ?? 0;

  /** Whether the response to an earlier request was lost, so that the account may already be closed. */
  const isUnsure = useRef(false);

  /**
   * Asks the service whether the account no longer exists. An expired sign-in doesn't prove it, because a new password
   * on another device also ends the sign-in.
   */
  const isClosed = (user_id: number) => ask(API.users.info, { user_id }).then(({ user }) => !user, isAnswered);

  const cancel = () =>
    send(async () => {
      const { user_id } = User;
      // Closing an account signs out all its devices and notifies them. Disconnect before, because the notification is
      // only meant for the other devices.
      IMClient.logout();
      try {
        const isDone = isUnsure.current && (await isClosed(user_id));
        if (!isDone) await ask(API.users.cancelAccount, { mobile, code, reason, balance });
      } catch (failure) {
        isUnsure.current ||= !isAnswered(failure);
        if (isAnswered(failure) || !(await isClosed(user_id))) {
          // The balance of the wallet may have changed in the meantime.
          refresh();
          IMClient.login({ chatId: User.getChatId() }).catch(() => undefined);
          throw failure;
        }
      }
      Works.forgetBy(user_id);
      // Somebody else may have signed in before the response.
      if (User.user_id !== user_id) return;
      signOut(navigator);
      new Navigator().close(accountScreens);
      Tools.toast('账号已注销');
    });

  function confirm() {
    if (!visibleText(reason)) return formToast('请输入注销原因，以便我们改进我们的服务');
    keyboard.dismiss();
    sheet.current?.toggleActionSheet('show', [{ subject: '确认', color: Colors.red, onPress: cancel }], {
      subject: '确认注销账号？',
      description: `注销后将无法登录账号，作品、评论和收藏也会一起删除${balance ? `，钱包里的${balance.toFixed(2)}元也无法找回` : ''}`,
    });
  }

  return (
    <BasePage navItems={{ title: { text: '注销账号' } }} statusBarStyle="default" isLoading={isSending}>
      <FormPage>
        <FormLogo />
        <View style={[AuthFormStyles.loginBox, { marginTop: 0 }]}>
          <FormField
            autoFocus
            placeholder="请输入注销原因"
            value={reason}
            onChangeText={setReason}
            onSubmit={confirm}
          />
        </View>
        <FormButton title="确定注销" isActive={reason !== ''} onPress={confirm} />
      </FormPage>
      <ActionSheet ref={sheet} />
    </BasePage>
  );
}
