import { useEffect } from 'react';

import type { UserRecord } from '@/api/people';
import { SharedRecords, useShared } from '@/models/SharedRecords';
import type { ChatConversation } from '@/services/chat/ChatConversation';

/** The people whom the user talks to; null for those who are gone. */
const partners = new SharedRecords<UserRecord | null>();

/**
 * Who is shown at the other end: as `told` until it is known. Of somebody who has closed the account a name may be left,
 * but no page.
 */
export function shownPartner(
  known: UserRecord | null | undefined,
  told: Partial<UserRecord> = {},
): Partial<UserRecord> {
  return known === null ? { username: '对方已注销账号', ...told, user_id: 0 } : (known ?? told);
}

/** Who sits at the other end, as of now; the one known before until that is answered. */
export function usePartner(conversation: ChatConversation | undefined): UserRecord | null | undefined {
  useEffect(() => {
    if (!conversation) return;
    const userId = conversation.getUserId();
    conversation.getUserInfo().then(
      ({ user }) => partners.set(userId, user ?? null),
      (failure) => {
        if (failure?.message === '没有找到该用户') partners.set(userId, null);
      },
    );
  }, [conversation]);
  return useShared(partners, conversation?.getUserId() ?? '');
}
