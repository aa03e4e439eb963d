/*
 * Sets up `TextEditor` for the username, with at most 20 characters. `saveProfile` loads the
 * current profile first and sends it back with the new name.
 */
import { TextEditor } from './TextEditor';
import { type ProfileProps, saveProfile } from './useProfileChange';

declare module '@/services/navigation/routes' {
  interface Routes {
    profileUsername: ProfileProps;
  }
}

export default function ProfileUsername({ user, _parent }: ProfileProps) {
  return (
    <TextEditor
      title="昵称编辑"
      placeholder="请输入昵称"
      hint="请输入2-20个字符，不包括@<>/等无效字符"
      value={user.username}
      longest={20}
      _parent={_parent}
      save={(username) => saveProfile({ username })}
    />
  );
}
