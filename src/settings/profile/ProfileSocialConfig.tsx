/*
 * Edits or clears the user's account on one social network. The form keeps its two texts as one
 * record in `useProfileText`, which sends it, closes the form after a successful save and has the
 * parent reload. Clearing goes through `change` of the same hook, so it takes its turn behind a
 * save that is still running, and both show the same loading state.
 */
import { StyleSheet, View } from 'react-native';

import type { SocialAccount } from '@/api/people';
import { BasePage } from '@/kit/BasePage';
import { useClose } from '@/kit/screenHooks';
import { TextInput } from '@/kit/TextInput';
import { alerts } from '@/platform/alerts';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { FormButton } from '@/widgets/form/FormButton';
import { platforms } from '@/widgets/socialPlatforms';

import { SettingCaption, SettingList } from '../SettingRow';
import { useProfileText } from './useProfileChange';

interface Props {
  _parent: { reload(): void };
  /** The user's account on this social network. Undefined if the user hasn't entered one. */
  accountConfig?: SocialAccount;
  type: SocialAccount['type'];
}

declare module '@/services/navigation/routes' {
  interface Routes {
    profileSocialConfig: Props;
  }
}

export default function ProfileSocialConfig({ _parent, accountConfig, type }: Props) {
  const close = useClose();
  // The hook compares texts by their JSON, so a missing account becomes two empty strings, which
  // equal the untouched form. Spreading `text` in the fields below keeps the order of the keys, on
  // which that comparison depends.
  const first = { account: accountConfig?.account ?? '', digital_id: accountConfig?.digital_id ?? '' };
  // The name contains the network, so a text whose saving failed comes back only in the form for
  // the same network.
  const { text, write, save, onPop, change, isLoading } = useProfileText(`profile ${type}`, first, { _parent });
  const { word, hasNumber } = platforms[type];

  // The request names the network by `type` and sends both texts. `digital_id` may be empty, as
  // the button needs only the account name.
  const doSubmit = () => save(() => post({ url: API.commonData.editSocialAccount, data: { ...text, type } }));

  function onRight() {
    // What counts is the stored account, not the typed text: without a record there is no `id` to
    // delete.
    if (!accountConfig) return Tools.alert('还未设置账号信息');
    const { id } = accountConfig;
    // `close` runs only if the deletion succeeds; after a failure the form stays open.
    const deleteConfig = () => change(() => post({ url: API.commonData.deleteSocialAccount, data: { id } }), close);
    alerts.show('确定清空账号？', '您确定要清空账号信息么？', [
      { text: '取消' },
      { text: '确定', onPress: deleteConfig },
    ]);
  }

  const field = { placeholderTextColor: Colors.grey, style: styles.field };
  return (
    <BasePage
      navItems={{ title: { text: '添加账号' }, rightItem: { text: '清空账号' }, onRight, onPop }}
      statusBarStyle="default"
      isLoading={isLoading}
    >
      <SettingList>
        <SettingCaption>{`${word}昵称`}</SettingCaption>
        <TextInput
          {...field}
          placeholder={`请输入您的${word}昵称`}
          value={text.account}
          onChangeText={(account) => write({ ...text, account })}
        />
        {hasNumber && (
          <>
            <SettingCaption>{`${word}号`}</SettingCaption>
            <TextInput
              {...field}
              placeholder={`请输入您的${word}号`}
              value={text.digital_id}
              onChangeText={(digital_id) => write({ ...text, digital_id })}
            />
          </>
        )}
        <View style={{ height: 30 }} />
        <FormButton title="保存" isActive={text.account !== ''} onPress={doSubmit} />
      </SettingList>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  field: {
    height: 52,
    paddingHorizontal: 16,
    marginBottom: 10,
    fontSize: 16,
    color: Theme.setting.fontColor,
    backgroundColor: Theme.backgroundLight,
  },
});
