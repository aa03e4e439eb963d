import type { ProfileChange, ProfileRecord } from '@/api/account';
import type { PersonalDetails } from '@/api/people';
import { useNavigator } from '@/kit/screenHooks';
import { Tools } from '@/services/Tools';
import { useSend } from '@/widgets/form/useSend';

/** What every screen behind the profile is given. */
export interface ProfileProps {
  /** The profile: it loads again after each change. */
  _parent: { reload(): void };
  user: ProfileRecord;
  userInformationInfo?: PersonalDetails['user_information_info'];
  locationInfo?: PersonalDetails['location_info'];
  universityInfo?: PersonalDetails['universitie_info'];
}

/** What a new name or introduction is sent with. The two are as they are now, not as they were when the profile opened. */
export const profileAround = ({ user, userInformationInfo, locationInfo }: ProfileProps): ProfileChange => ({
  username: User.username,
  introduction: User.introduction,
  location: locationInfo?.locations_id,
  birthday: userInformationInfo?.birthday ?? user.birthday ?? undefined,
  sex: userInformationInfo?.gender ?? user.sex ?? undefined,
  applyV: false,
});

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
