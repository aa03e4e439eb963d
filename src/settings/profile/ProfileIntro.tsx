import { TextEditor } from './TextEditor';
import { type ProfileProps, saveProfile } from './useProfileChange';

declare module '@/services/navigation/routes' {
  interface Routes {
    profileIntro: ProfileProps;
  }
}

export default function ProfileIntro({ user, _parent }: ProfileProps) {
  return (
    <TextEditor
      multiline
      title="简介编辑"
      placeholder="点击填写个人兴趣爱好、生活方式等"
      value={user.introduction}
      longest={100}
      _parent={_parent}
      save={(introduction) => saveProfile({ introduction })}
    />
  );
}
