import { useEffect, useEffectEvent, useRef, useState } from 'react';

import type { ProfileChange, ProfileRecord } from '@/api/account';
import type { PersonalDetails } from '@/api/people';
import { useClose } from '@/kit/screenHooks';
import { inTurn } from '@/platform/promises';
import { API } from '@/services/endpoints';
import { rememberSender } from '@/services/sender';
import { unsentTexts } from '@/services/unsentTexts';
import { useUnsaved } from '@/widgets/form/useUnsaved';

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

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

/**
 * The text of a form that edits the profile: a string, or a record of strings if there are several fields. `first` is
 * the text in the profile. The form asks before it closes, unless its text is the one that has been saved or is being
 * saved. If saving fails after the user has left the form, it offers the text the next time it opens.
 */
export function useProfileText<Text extends string | object>(
  name: string,
  first: Text,
  { _parent }: Pick<ProfileProps, '_parent'>,
) {
  const close = useClose();
  const { change, isLoading } = useProfileChange({ _parent });
  const [text, setText] = useState(first);
  const latest = useRef(first);
  const [saved, setSaved] = useState(first);
  const [sent, setSent] = useState(first);
  const onPop = useUnsaved(!isSame(text, isLoading ? sent : saved));

  function write(typed: Text) {
    latest.current = typed;
    setText(typed);
  }

  /** Whether the open form shows the stored text, which then doesn't come back once the user has left the form. */
  const isOffered = useRef(false);
  const offer = useEffectEvent((stored: Text | undefined) => {
    if (stored === undefined || !isSame(latest.current, first)) return;
    isOffered.current = true;
    write(stored);
  });
  useEffect(() => {
    void unsentTexts.restore<Text>(name).then(offer);
    return () => {
      if (isOffered.current) unsentTexts.set(name, undefined);
    };
  }, [name]);

  async function send(request: () => Promise<unknown>) {
    isOffered.current = false;
    try {
      await unsentTexts.send(name, text, request);
    } catch (failure) {
      isOffered.current = true;
      throw failure;
    }
  }

  /** Saves the text with `request`, and closes the form unless the user has continued to write. */
  function save(request: () => Promise<unknown>, onSaved?: () => void) {
    if (isLoading && isSame(text, sent)) return;
    setSent(text);
    void change(
      () => send(request),
      () => {
        setSaved(text);
        onSaved?.();
        if (isSame(text, latest.current)) close();
      },
    );
  }
  return { text, write, save, onPop, change, isLoading };
}
