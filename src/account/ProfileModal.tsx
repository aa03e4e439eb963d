import { useState } from 'react';
import { View } from 'react-native';

import type { LoginRecord } from '@/api/people';
import { BasePage } from '@/kit/BasePage';
import { faultOfUsername } from '@/models/faultOfUsername';
import { visibleText } from '@/services/characters';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { FormField } from '@/widgets/form/FormField';
import { FormHeader, FormPage } from '@/widgets/form/FormPage';
import { formToast } from '@/widgets/form/notices';
import { useSend } from '@/widgets/form/useSend';

import { avatarAddress, RegisterAvatarPicker } from './RegisterAvatarPicker';
import { type Sex, SexChoice } from './SexChoice';
import { awaitSignIn, handleResponse } from './signIn';

interface Props {
  /** The user's record. The user isn't signed in yet, so going back changes nothing. */
  user: LoginRecord;
  from?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    profileModal: Props;
  }
}

/** A screen for users who still have a default name or avatar. They are signed in after they have chosen their own. */
export default function ProfileModal({ user, from }: Props) {
  const { send, isSending } = useSend();
  const [typedName, setName] = useState('');
  const [sex, setSex] = useState<Sex | ''>('');
  const [avatar, setAvatar] = useState('');
  // The default avatar doesn't count as a picture of the user's own.
  const ownAvatar = user.avatar?.includes('user-default-avatar.png') ? '' : (user.avatar ?? '');

  const ask = (url: string, data: object) =>
    new Promise<any>((success, error) =>
      Tools.post({
        url,
        data,
        _user: { userid: user.user_id, token: user.token },
        alertOnError: false,
        success,
        error,
      }),
    );

  function finish() {
    const username = visibleText(typedName);
    const fault = faultOfUsername(username);
    if (fault) return formToast(fault);
    if (username === user.username) return formToast('请更改您的昵称');
    if (!user.sex && !sex) return formToast('请选择您的性别');
    if (!avatar && !ownAvatar) return formToast('请设置头像');
    const save = async () => {
      if (avatar) await ask(API.changeAvatar, { base64Str: avatar });
      // Some servers replace the whole profile. So the request includes the fields that don't change.
      const { location, birthday, introduction } = (await ask(API.profile, {})).user;
      const profile = { username, sex: sex || user.sex, location, birthday, introduction };
      return ask(API.profileSave, profile);
    };
    send(async () => handleResponse(await awaitSignIn(save()), from));
  }

  return (
    <BasePage
      navItems={{ rightItem: { text: '完成' }, onRight: finish }}
      statusBarStyle="default"
      isLoading={isSending}
    >
      <FormPage>
        <FormHeader title="请完善您的信息" line={user.username && `您现在的昵称是“${user.username}”`} />
        <RegisterAvatarPicker uri={avatarAddress(avatar) || ownAvatar} setAvatar={setAvatar} />
        <View style={[AuthFormStyles.loginBox, { marginTop: 10 }]}>
          <FormField
            autoComplete="nickname"
            placeholder="设置昵称（20字以内）"
            value={typedName}
            onChangeText={setName}
          />
        </View>
        {!user.sex && <SexChoice sex={sex} onSelect={setSex} />}
      </FormPage>
    </BasePage>
  );
}
