import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';

import type { UserRecord } from '@/api/people';
import { BarButton } from '@/kit/BarButton';
import { BasePage } from '@/kit/BasePage';
import { NoData } from '@/kit/NoData';
import { useClose, useFocus, useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { useAppEvent } from '@/kit/useAppEvent';
import { useUserId } from '@/models/useRecords';
import { alerts } from '@/platform/alerts';
import { charactersOf } from '@/services/characters';
import { Theme } from '@/theme/Theme';
import { MessageInput } from '@/widgets/MessageInput';
import { footHeight } from '@/widgets/messageInput/barLayout';
import { RefreshableView, type RefreshableViewHandle } from '@/widgets/RefreshableView';

import { useFocusMarker } from '../focusMarker';
import { Unreachable } from '../hints';
import { shownPartner, usePartner } from '../partners';
import { ChatMessage } from './ChatMessage';
import { Talk } from './Talk';

interface Props {
  /** The other user of the chat. */
  toUser: Partial<UserRecord> & Pick<UserRecord, 'chatId'>;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    chat: Props;
  }
}

/** A private chat with another user. */
export default function Chat({ toUser }: Props) {
  const navigator = useNavigator();
  const userId = useUserId();
  // The key resets the chat if another user signs in while the screen is open.
  if (userId) return <ChatWith key={userId} toUser={toUser} />;
  return (
    <BasePage navItems={{ title: { text: '对话' } }} statusBarStyle="default">
      <NoData text="登录后继续对话" button="登录" onReload={() => navigator.push('preLogin')} />
    </BasePage>
  );
}

function ChatWith({ toUser }: Props) {
  const navigator = useNavigator();
  const close = useClose();
  const [talk] = useState(() => Talk.with(toUser?.chatId ?? ''));
  const { lines, conversation, isLoading, isLoadingOlder, hasOlder } = useSyncExternalStore(talk.watch, talk.getState);
  const known = usePartner(conversation);
  const partner = shownPartner(known, toUser);
  const list = useRef<RefreshableViewHandle>(null);
  /** Scrolls to the latest message, so that users who have scrolled back can see the message that they send. */
  const showNewest = () => list.current?.scrollTo({ y: 0 });

  useEffect(() => {
    let isThere = true;
    talk.open().catch(() => {
      if (!isThere) return;
      if (IMClient.isRefused) alerts.show('现在不能聊天', '通知照常收到');
      else alerts.show('对话创建失败');
      close();
    });
    return () => {
      isThere = false;
      talk.close();
    };
  }, [talk, close]);

  useFocusMarker('chat');
  const isFocused = useIsFocused();
  useFocus(() => {
    talk.setInFront(true);
    return () => talk.setInFront(false);
  });
  useAppEvent('on-app-state', (state) => talk.setInFront(isFocused && state === 'active'));

  const name = charactersOf(partner.username ?? '');
  const title = name.length > 10 ? `${name.slice(0, 10).join('')}...` : name.join('') || '对话';
  const more = (
    <BarButton
      icon="ios-more"
      label="对话设置"
      size={32}
      onPress={() => conversation && navigator.push('settingsConversation', { conversation })}
    />
  );
  return (
    <BasePage
      navItems={{ title: { text: title }, rightItem: { component: more } }}
      statusBarStyle="default"
      isLoading={isLoading}
    >
      <View style={styles.body}>
        <View role="log" style={styles.list}>
          <RefreshableView
            ref={list}
            inverted
            style={styles.list}
            data={lines}
            renderItem={({ item }) => <ChatMessage line={item} talk={talk} partner={partner} />}
            allowInfinite={hasOlder}
            isInfiniting={isLoadingOlder}
            onInfinite={talk.loadOlder}
            endReachedInterval={0}
          />
          {!conversation && lines.length === 0 && <Unreachable />}
        </View>
        {known === null ? (
          <Text style={styles.gone}>对方已注销账号</Text>
        ) : (
          <MessageInput
            draftKey={`chat ${toUser?.chatId}`}
            keepsPanel
            sendsOnEnter
            sendMessage={(text) => {
              talk.say(text);
              showNewest();
              return true;
            }}
            sendImages={(pictures) => {
              talk.show(pictures);
              showNewest();
              return true;
            }}
          />
        )}
      </View>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  body: { flex: 1, backgroundColor: Theme.background },
  list: { flex: 1 },
  gone: { paddingTop: 16, paddingBottom: 16 + footHeight, fontSize: 13, textAlign: 'center', color: '#ffffff99' },
});
