import { View } from 'react-native';

import type { PersonalDetails } from '@/api/people';
import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { useNavigator } from '@/kit/screenHooks';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { useUser } from '@/models/useRecords';
import { API } from '@/services/endpoints';
import { rememberSender } from '@/services/sender';
import { Tools } from '@/services/Tools';
import { useSend } from '@/widgets/form/useSend';
import { platforms } from '@/widgets/socialPlatforms';

import { SettingGroup, SettingList, SettingRow } from '../SettingRow';
import { ProfileAvatarPicker } from './ProfileAvatarPicker';
import { loadProfile, type ProfileData, type ProfileProps } from './useProfileChange';

interface Props {
  /** Shows the profile as an application for a verified account (the "v" beside a name). */
  applyV?: boolean;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    profile: Props;
  }
}

const accountNames = ({ social_contact_list: accounts = [] }: PersonalDetails) =>
  accounts.flatMap(({ type, account }) => (account && platforms[type] ? [platforms[type].word] : [])).join(', ');

/** Returns which detail is missing for the application, or undefined if the profile is complete. */
function faultOfApplication({ user, details }: ProfileData): string | undefined {
  if (!User.avatar || User.avatar.includes('user-default-avatar.png')) return '请设置头像';
  if (!user.sex) return '请选择您的性别';
  if (!details.location_info?.location) return '请填写您的所在地';
  if (!user.birthday) return '请填写您的生日';
  return user.introduction?.trim() ? undefined : '请介绍一下自己吧';
}

/** The screen where users edit their profile. */
export default function Profile({ applyV }: Props) {
  const navigator = useNavigator();
  const isSignedIn = useUser() !== undefined;
  const { value: profile, isLoading, hasFailed, reload } = useLoad(loadProfile, String(isSignedIn));
  const { send, isSending } = useSend();

  function apply() {
    if (!profile) return;
    const fault = faultOfApplication(profile);
    if (fault) return Tools.alert(fault);
    send(async () => {
      const checkSender = rememberSender();
      // Another device may have changed the profile since this page opened.
      const { username, location, introduction, birthday, sex } = (await ask(API.profile)).user;
      checkSender();
      await ask(API.profileSave, { username, location, introduction, birthday, sex, applyV: true });
      navigator.replace('applyV');
    });
  }

  const navItems = applyV
    ? { title: { text: '申请加V' }, rightItem: { text: '提交申请' }, onRight: apply }
    : { title: { text: '账号设置' } };
  return (
    <BasePage navItems={navItems} statusBarStyle="default" isLoading={isLoading || isSending}>
      {hasFailed && !profile ? (
        <Reload onReload={reload} />
      ) : (
        <SettingList>
          <ProfileAvatarPicker />
          {profile && <ProfileRows profile={profile} _parent={{ reload }} />}
          <View style={{ height: 100 }} />
        </SettingList>
      )}
    </BasePage>
  );
}

/** Each row opens a screen that edits one detail and saves it immediately. */
function ProfileRows({
  profile: { user, details },
  _parent,
}: Pick<ProfileProps, '_parent'> & { profile: ProfileData }) {
  const navigator = useNavigator();
  const { location_info: region, universitie_info: school, user_information_info: personal } = details;
  const birthday = personal?.birthday ?? user.birthday;
  const to = { _parent, user, userInformationInfo: personal, locationInfo: region, universityInfo: school };
  return (
    <>
      <SettingRow label="昵称" value={user.username} onPress={() => navigator.push('profileUsername', to)} />
      <SettingRow
        label="简介"
        value={user.introduction || '简介让大家快速认识你'}
        isHint={!user.introduction}
        onPress={() => navigator.push('profileIntro', to)}
      />
      <SettingRow
        label="性别"
        value={personal?.gender ? (personal.gender === 'male' ? '男' : '女') : '请选择'}
        isHint={!personal?.gender}
        onPress={() => navigator.push('profileGender', to)}
      />
      <SettingRow
        label="生日"
        value={birthday || '请选择'}
        isHint={!birthday}
        onPress={() => navigator.push('profileBirthday', to)}
      />
      <SettingRow
        label="地区"
        value={region?.location || '请选择您所在的地区'}
        isHint={!region?.location}
        onPress={() => navigator.push('profileLocation', to)}
      />
      <SettingRow
        label="学校"
        value={school?.universitie_name || '请选择学校'}
        isHint={!school?.universitie_name}
        onPress={() => navigator.push('profileCollege', to)}
      />
      <SettingGroup>
        <SettingRow
          label="社交账号"
          value={accountNames(details) || '请设置社交信息'}
          isHint={!accountNames(details)}
          onPress={() =>
            navigator.push('profileSocial', {
              _parent,
              socialContactList: details.social_contact_list ?? [],
            })
          }
        />
      </SettingGroup>
    </>
  );
}
