import { View } from 'react-native';

import type { LoginRecord } from '@/models/records';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { FormField } from '@/widgets/form/FormField';
import { FormHeader, FormPage } from '@/widgets/form/FormPage';
import { FormScreen } from '@/widgets/form/FormScreen';
import { formToast } from '@/widgets/form/notices';

import { faultOfUsername } from './faultOfUsername';
import { avatarAddress, RegisterAvatarPicker } from './RegisterAvatarPicker';
import { type Sex, SexChoice } from './SexChoice';
import { handleResponse } from './signIn';

interface Props {
  /** Not signed in yet: going back leaves everything as it was. */
  user: LoginRecord;
  from?: string;
}

interface State {
  txtUsername: string;
  sex: Sex | '';
  avatar: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    profileModal: Props;
  }
}

/** Somebody without a name and picture of their own chooses them here, and is signed in then. */
export default class ProfileModal extends FormScreen<Props, State> {
  override navItems = { rightItem: { text: '完成' } };

  constructor(props: Props) {
    super(props, { txtUsername: '', sex: '', avatar: '' });
  }

  /** The picture that the person has had; the one that everybody begins with is none. */
  private get ownAvatar() {
    const { avatar } = this.props.user;
    return avatar.includes('user-default-avatar.png') ? '' : avatar;
  }

  private ask(url: string, data: object) {
    const { user_id: userid, token } = this.props.user;
    return new Promise<any>((success, error) =>
      Tools.post({ url, data, _user: { userid, token }, alertOnError: false, success, error }),
    );
  }

  override onRight() {
    const { user, from } = this.props;
    const { txtUsername, sex, avatar } = this.state;
    const username = txtUsername.trim();
    const fault = faultOfUsername(username);
    if (fault) return formToast(fault);
    if (username === user.username) return formToast('请更改您的昵称');
    if (!user.sex && !sex) return formToast('请选择您的性别');
    if (!avatar && !this.ownAvatar) return formToast('请设置头像');
    this.send(async () => {
      if (avatar) await this.ask(API.changeAvatar, { base64Str: avatar });
      await handleResponse(await this.ask(API.profileSave, { username, sex: sex || user.sex }), from);
    });
  }

  override getView() {
    const { user } = this.props;
    const { txtUsername, sex, avatar } = this.state;
    return (
      <FormPage>
        <FormHeader title="请完善您的信息" line={`您现在的昵称是“${user.username}”`} />
        <RegisterAvatarPicker
          uri={avatarAddress(avatar) || this.ownAvatar}
          setAvatar={(picture) => this.setState({ avatar: picture })}
        />
        <View style={[AuthFormStyles.loginBox, { marginTop: 10 }]}>
          <FormField
            autoComplete="nickname"
            placeholder="设置昵称（12字以内）"
            value={txtUsername}
            onChangeText={(text) => this.setState({ txtUsername: text })}
          />
        </View>
        {!user.sex && <SexChoice sex={sex} onSelect={(chosen) => this.setState({ sex: chosen })} />}
      </FormPage>
    );
  }
}
