import { API } from '@/services/endpoints';

import { TextEditor } from './TextEditor';
import { profileAround, type ProfileProps, useProfileChange } from './useProfileChange';

declare module '@/services/navigation/routes' {
  interface Routes {
    profileIntro: ProfileProps;
  }
}

export default function ProfileIntro(props: ProfileProps) {
  const { change, finish, isLoading } = useProfileChange(props);
  const save = (introduction: string) =>
    change(async () => {
      const { user } = await post({ url: API.profileSave, data: { ...profileAround(props), introduction } });
      User.saveToken(user);
    }, finish);
  return (
    <TextEditor
      multiline
      title="简介编辑"
      placeholder="点击填写个人兴趣爱好、生活方式等"
      value={props.user.introduction}
      longest={100}
      isLoading={isLoading}
      onSave={save}
    />
  );
}
