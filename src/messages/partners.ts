import { useEffect } from 'react';

import type { UserRecord } from '@/api/people';
import { SharedRecords, useShared } from '@/models/SharedRecords';
import type { ChatConversation } from '@/services/chat/ChatConversation';

/** The cache of users who the signed-in user chats with. Null for deleted accounts. */
const partners = new SharedRecords<UserRecord | null>();

/**
 * Returns the user to show as the other user of a chat: `told` until the service has returned the user. For a deleted
 * account, only a name may be left, and no page can be opened.
 */
export function shownPartner(
  known: UserRecord | null | undefined,
  told: Partial<UserRecord> = {},
): Partial<UserRecord> {
  return known === null ? { username: '对方已注销账号', ...told, user_id: 0 } : (known ?? told);
}

/** Loads the other user of a conversation. Returns the cached user until the response has arrived. */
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
