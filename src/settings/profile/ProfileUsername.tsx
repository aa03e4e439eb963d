import { API } from '@/services/endpoints';

import { TextEditor } from './TextEditor';
import { profileAround, type ProfileProps, useProfileChange } from './useProfileChange';

declare module '@/services/navigation/routes' {
  interface Routes {
    profileUsername: ProfileProps;
  }
}

export default function ProfileUsername(props: ProfileProps) {
  const { change, finish, isLoading } = useProfileChange(props);
  const save = (username: string) =>
    change(async () => {
      const { user } = await post({ url: API.profileSave, data: { ...profileAround(props), username } });
      User.saveToken(user);
    }, finish);
  return (
    <TextEditor
      title="昵称编辑"
      placeholder="请输入昵称"
      hint="请输入2-20个字符，不包括@<>/等无效字符"
      value={props.user.username}
      longest={20}
      isLoading={isLoading}
      onSave={save}
    />
  );
}
