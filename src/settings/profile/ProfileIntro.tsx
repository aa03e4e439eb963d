import { API } from '@/services/endpoints';

import { TextEditor } from './TextEditor';
import { type ProfileProps, useProfileChange } from './useProfileChange';

declare module '@/services/navigation/routes' {
  interface Routes {
    profileIntro: ProfileProps;
  }
}

export default function ProfileIntro({ user: { introduction: known }, _parent }: ProfileProps) {
  const { change, finish, isLoading } = useProfileChange({ _parent });
  const save = (introduction: string) =>
    change(async () => {
      // The name is as it is now, not as it was when the profile opened.
      const { user } = await post({ url: API.profileSave, data: { username: User.username, introduction } });
      User.saveToken(user);
    }, finish);
  return (
    <TextEditor
      multiline
      title="简介编辑"
      placeholder="点击填写个人兴趣爱好、生活方式等"
      value={known}
      longest={100}
      isLoading={isLoading}
      onSave={save}
    />
  );
}
