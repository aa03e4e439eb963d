import { useNavigator } from '@/kit/screenHooks';
import { Tools } from '@/services/Tools';
import { useSend } from '@/widgets/form/useSend';

import type { ProfileData } from './Profile';

/** What every screen behind the profile is given. */
export interface ProfileProps {
  /** The profile: it loads again after each change. */
  _parent: { reload(): void };
  profile: ProfileData;
}

/** Saves changes one at a time. The profile loads again after each; a failure has been told by then. */
export function useProfileChange({ _parent }: Pick<ProfileProps, '_parent'>) {
  const navigator = useNavigator();
  const { send, isSending } = useSend();
  const change = (request: () => Promise<unknown>, onDone: () => void) =>
    send(
      async () => {
        await request();
        onDone();
        _parent.reload();
      },
      () => undefined,
    );
  /** For a screen that ends with its one change. */
  function finish() {
    Tools.toast('修改完成.');
    navigator.pop();
  }
  return { change, finish, isLoading: isSending };
}
