import { memo, useSyncExternalStore } from 'react';

import { Icons } from '@/kit/Icons';
import { useNavigator } from '@/kit/screenHooks';
import { alerts } from '@/platform/alerts';
import type { ChatConversation } from '@/services/chat/ChatConversation';
import type { ChatMessage } from '@/services/chat/realtime';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { UserAvatar } from '@/widgets/UserAvatar';

import { Talk } from './chat/Talk';
import { MessageRow } from './MessageRow';
import { shownPartner, usePartner } from './partners';
import { showPointMenu } from './PointMenu';

function lineOf({ text, attributes: { attachment } }: Pick<ChatMessage, 'text' | 'attributes'>): string {
  if (!attachment) return text;
  return attachment.type === 'image' ? '[图片]' : '未知的消息类型';
}

const tellFailure = () => Tools.toast('操作失败，请检查网络');

function askToRemove(conversation: ChatConversation): void {
  const remove = () =>
    void conversation
      .remove()
      .then(() => Talk.forget(conversation.partner))
      .catch(tellFailure);
  alerts.show('删除聊天', '删除后，将清空该聊天的消息记录', [{ text: '取消' }, { text: '删除', onPress: remove }]);
}

/** A row with a conversation. The other user may have deleted their account. */
export const ConversationItem = memo(function ConversationItem({ conversation }: { conversation: ChatConversation }) {
  const navigator = useNavigator();
  useSyncExternalStore(conversation.onChange, () => conversation.version);
  const { lastMessage } = conversation;
  // The last message contains its sender's name and avatar, which are shown until the service has returned the user.
  const told = lastMessage?.from === conversation.partner ? lastMessage.attributes.fromUser : undefined;
  const partner = shownPartner(usePartner(conversation), told);

  const isPinned = conversation.isPinned();
  const showMenu = (point: { x: number; y: number }) =>
    showPointMenu(point, [
      {
        text: isPinned ? '取消置顶' : '置顶该聊天',
        onPress: () => void conversation.setPinned(!isPinned).catch(tellFailure),
      },
      { text: '删除该聊天', onPress: () => askToRemove(conversation) },
    ]);
  return (
    <MessageRow
      picture={<UserAvatar user={partner} width={44} style={{ width: 44, height: 44, paddingLeft: 0 }} />}
      title={partner.username}
      line={lastMessage && lineOf(lastMessage)}
      date={lastMessage && Number(lastMessage.timestamp) / 1000}
      unread={conversation.getUnreadCount()}
      mark={conversation.muted && <Icons.Ionicons name="md-notifications-off" size={18} color={Colors.grey} />}
      isPinned={isPinned}
      onPress={() => navigator.push('chat', { toUser: { ...partner, chatId: conversation.partner } })}
      onLongPress={showMenu}
    />
  );
});
