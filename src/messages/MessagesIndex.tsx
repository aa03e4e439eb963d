import { useRef, useState } from 'react';
import { StyleSheet } from 'react-native';

import type { NoticeGroup } from '@/api/notices';
import { BarButton } from '@/kit/BarButton';
import { BasePage } from '@/kit/BasePage';
import { useBack, useFocus, useNavigator } from '@/kit/screenHooks';
import { useAppEvent } from '@/kit/useAppEvent';
import { useLate } from '@/kit/useLate';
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
  /** Whether the screen is shown as a tab. */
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

/**
 * Returns the rows of the list. Pinned conversations come first. Otherwise rows are sorted by date, the latest first.
 */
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

/**
 * Returns a function that sends a request and calls `take` with the response, unless the function was called again or
 * another user has signed in meanwhile.
 */
function useLatestOnly<Answer>(request: () => Promise<Answer>, take: (answer: Answer) => void) {
  const turn = useRef(0);
  return async () => {
    const [now, userId] = [++turn.current, User.isLogin && User.user_id];
    if (!userId) return;
    // If the request fails, it is repeated with the next event that reports new messages or notices.
    const answer = await request().catch(() => undefined);
    if (answer && now === turn.current && User.isLogin && User.user_id === userId) take(answer);
  };
}

/**
 * Milliseconds that the row of mentions waits for the conversations. Shown alone, it would move when they arrive, and
 * the user would tap another row.
 */
const PATIENCE = 2000;

/** The messages tab, with the user's conversations and buttons for all kinds of notices. */
export default function MessagesIndex({ isAtIndex }: Props) {
  const navigator = useNavigator();
  const [conversations, setConversations] = useState<ChatConversation[]>();
  const [groups, setGroups] = useState<NoticeGroup[]>([]);
  const [isRefreshing, setRefreshing] = useState(false);
  const loadConversations = useLatestOnly(() => IMClient.getConversations(), setConversations);
  const loadGroups = useLatestOnly(
    () => ask(API.messages.groups, { type: 'index' }),
    // The list contains only mentions, because the other kinds of notices have buttons above it.
    ({ messages = [] }) => setGroups(messages.filter(({ type }) => type === 'mention')),
  );
  const load = () => Promise.all([loadConversations(), loadGroups()]);

  /** Whether the tab was opened. Nothing is loaded before, and no loading indicator must run on an invisible screen. */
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
  const isLate = useLate(isLoading, PATIENCE) === true;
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
        data={listEntries(conversations ?? [], conversations || isLate ? groups : [])}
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
