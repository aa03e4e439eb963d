import { useState } from 'react';

import type { ProfileChange, ProfileRecord } from '@/api/account';
import type { PersonalDetails } from '@/api/people';
import { inTurn } from '@/platform/promises';
import { API } from '@/services/endpoints';
import { rememberSender } from '@/services/sender';

/** The props of all screens that edit a detail of the profile. */
export interface ProfileProps {
  /** The profile screen, which reloads after each change. */
  _parent: { reload(): void };
  user: ProfileRecord;
  userInformationInfo?: PersonalDetails['user_information_info'];
  locationInfo?: PersonalDetails['location_info'];
  universityInfo?: PersonalDetails['universitie_info'];
}

export interface ProfileData {
  user: ProfileRecord;
  details: PersonalDetails;
}

export async function loadProfile(): Promise<ProfileData> {
  const [{ user }, { data = {} }] = await Promise.all([
    post({ url: API.profile }),
    post({ url: API.commonData.socialContactInfo, data: { userId: User.userid } }),
  ]);
  EventEmitter.emit(`user-update-${user.user_id}`, user);
  return { user, details: data };
}

/**
 * Saves a change of the profile. The service expects the complete profile, so the other fields are loaded first:
 * another device may have changed them.
 */
export async function saveProfile(change: Partial<ProfileChange>): Promise<void> {
  const checkSender = rememberSender();
  const { user, details } = await loadProfile();
  checkSender();
  const { location_info: region, user_information_info: personal } = details;
  const known: ProfileChange = {
    username: user.username,
    introduction: user.introduction ?? '',
    location: region?.locations_id,
    birthday: personal?.birthday ?? user.birthday ?? undefined,
    sex: personal?.gender ?? user.sex ?? undefined,
    applyV: false,
  };
  const saved = await post({ url: API.profileSave, data: { ...known, ...change } });
  User.saveToken(saved.user);
}

/**
 * Saves changes one after the other, so that the user's last choice is stored last, and reloads the profile after each.
 * If a request fails, it has already shown the error to the user.
 */
export function useProfileChange({ _parent }: Pick<ProfileProps, '_parent'>) {
  const [running, setRunning] = useState(0);
  async function change(request: () => Promise<unknown>, onDone: () => void) {
    const checkSender = rememberSender();
    setRunning((count) => count + 1);
    const isSaved = await inTurn('profile', () => {
      checkSender();
      return request();
    }).then(
      () => true,
      () => false,
    );
    setRunning((count) => count - 1);
    if (!isSaved) return;
    onDone();
    _parent.reload();
  }
  return { change, isLoading: running > 0 };
}
