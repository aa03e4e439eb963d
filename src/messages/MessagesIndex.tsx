import { useRef, useState } from 'react';
import { StyleSheet } from 'react-native';

import type { NoticeGroup } from '@/api/notices';
import { BarButton } from '@/kit/BarButton';
import { BasePage } from '@/kit/BasePage';
import { useBack, useFocus, useNavigator } from '@/kit/screenHooks';
import { useAppEvent } from '@/kit/useAppEvent';
import { ask } from '@/models/ask';
import type { ChatConversation } from '@/services/chat/ChatConversation';
import { API } from '@/services/endpoints';
import { Theme } from '@/theme/Theme';
import { RefreshableView } from '@/widgets/RefreshableView';

import { ConversationItem } from './ConversationItem';
import { useFocusMarker } from './focusMarker';
import { Hint, Unreachable } from './hints';
import { MessageActionsHeader, MessageGroupItem } from './NoticeGroups';

interface Props {
  /** The screen is a tab. */
  isAtIndex?: boolean;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    messagesIndex: Props;
    IndexMessages: Props;
  }
}

interface Entry {
  key: string;
  lastMessageAt: number;
  conversation?: ChatConversation;
  group?: NoticeGroup;
}

/** Pinned conversations first, each part with the newest above. */
function listEntries(conversations: ChatConversation[], groups: NoticeGroup[]): Entry[] {
  const talks = conversations.map((conversation) => ({
    key: `conversation ${conversation.id}`,
    lastMessageAt: conversation.lastMessageAt,
    conversation,
  }));
  const notices = groups.map((group) => ({ key: group.type, lastMessageAt: group.lastMessageAt, group }));
  const isPinned = ({ conversation }: Entry) => conversation?.isPinned() === true;
  return [...talks, ...notices].sort(
    (one, other) => Number(isPinned(other)) - Number(isPinned(one)) || other.lastMessageAt - one.lastMessageAt,
  );
}

/** Asks, and takes the answer unless something newer was asked meanwhile or the user has left. */
function useLatestOnly<Answer>(request: () => Promise<Answer>, take: (answer: Answer) => void) {
  const turn = useRef(0);
  return async () => {
    const [now, userId] = [++turn.current, User.isLogin && User.user_id];
    if (!userId) return;
    // What a failed request would have brought comes with the next event.
    const answer = await request().catch(() => undefined);
    if (answer && now === turn.current && User.isLogin && User.user_id === userId) take(answer);
  };
}

/** The user's conversations, and the ways to all notices. */
export default function MessagesIndex({ isAtIndex }: Props) {
  const navigator = useNavigator();
  const [conversations, setConversations] = useState<ChatConversation[]>();
  const [groups, setGroups] = useState<NoticeGroup[]>([]);
  const [isRefreshing, setRefreshing] = useState(false);
  const loadConversations = useLatestOnly(() => IMClient.getConversations(), setConversations);
  const loadGroups = useLatestOnly(
    () => ask(API.messages.groups, { type: 'index' }),
    // The others have buttons above.
    ({ messages = [] }) => setGroups(messages.filter(({ type }) => type === 'mention')),
  );
  const load = () => Promise.all([loadConversations(), loadGroups()]);

  /** Until then nothing is loaded, and no bar may run where nobody sees it. */
  const [isOpened, setOpened] = useState(false);
  useFocus(() => {
    setOpened(true);
    void load();
  });
  useFocusMarker('messagesIndex');
  useAppEvent('conversations-update', () => void loadConversations());
  useAppEvent('unread-messages-count-update', () => void loadConversations());
  useAppEvent('on-system-notification', () => void loadGroups());
  useAppEvent('news-missed', () => void loadGroups());
  useAppEvent('user-logout', () => {
    setConversations(undefined);
    setGroups([]);
  });
  useBack(() => {
    if (isAtIndex) navigator.push('IndexDiscover');
    return isAtIndex;
  });

  const isLoading = isOpened && User.isLogin && !conversations;
  const gear = (
    <BarButton icon="md-settings" label="消息设置" size={24} onPress={() => navigator.push('settingsNotification')} />
  );
  return (
    <BasePage
      navItems={{ title: { text: '消息' }, leftItem: { hide: isAtIndex }, rightItem: { component: gear } }}
      statusBarStyle="default"
      isLoading={isLoading}
    >
      <RefreshableView
        style={styles.list}
        data={listEntries(conversations ?? [], groups)}
        ListHeaderComponent={MessageActionsHeader}
        renderItem={({ item: { conversation, group } }) =>
          conversation ? <ConversationItem conversation={conversation} /> : <MessageGroupItem group={group!} />
        }
        isRefreshing={isRefreshing}
        onRefresh={() => {
          setRefreshing(true);
          void load().then(() => setRefreshing(false));
        }}
      />
      {conversations?.length === 0 && IMClient.isRefused && <Hint text={'现在不能聊天\n通知照常收到'} />}
      {conversations?.length === 0 && !IMClient.isRefused && groups.length === 0 && (
        <Hint text={'还没有对话\n关注别人之后，可以在对方的主页发消息'} />
      )}
      {isLoading && <Unreachable />}
    </BasePage>
  );
}

const styles = StyleSheet.create({ list: { flex: 1, backgroundColor: Theme.background } });
