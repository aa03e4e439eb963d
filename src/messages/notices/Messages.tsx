import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { NoticeRecord } from '@/api/notices';
import { BarButton } from '@/kit/BarButton';
import { BasePage } from '@/kit/BasePage';
import { NoData } from '@/kit/NoData';
import { OptionSheet } from '@/kit/OptionSheet';
import { Reload } from '@/kit/Reload';
import { useFocus } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { useAppEvent } from '@/kit/useAppEvent';
import { ask } from '@/models/ask';
import { followCache } from '@/models/followCache';
import { Notification } from '@/models/Notification';
import { alerts } from '@/platform/alerts';
import { API } from '@/services/endpoints';
import { rememberSender } from '@/services/sender';
import { hideBanner } from '@/services/toasts';
import { Theme } from '@/theme/Theme';
import { RefreshableView } from '@/widgets/RefreshableView';
import { usePagedList } from '@/widgets/usePagedList';

import { MessageItem } from './MessageItem';
import { type NoticeFilter, noticeKinds } from './noticeKinds';
import { groupLive, toRow } from './rows';

interface Props {
  filter?: NoticeFilter;
  /** Live notices that another screen has collected, instead of all notices of a kind. */
  messages?: NoticeRecord[];
}

declare module '@/services/navigation/routes' {
  interface Routes {
    messages: Props;
  }
}

/** Lists the user's notices. */
export default function Messages({ filter, messages }: Props) {
  if (messages) return <LiveNotices key={messages.at(-1)?.objId} notices={messages} />;
  // The route can be opened from outside the app with any value for `filter`.
  const known = filter && Object.hasOwn(noticeKinds, filter) ? filter : 'comment';
  return <NoticesOfKind key={known} filter={known} />;
}

/** Milliseconds until new notices are marked as read. */
const READING = 3000;

function NoticesOfKind({ filter }: { filter: NoticeFilter }) {
  const { title, type } = noticeKinds[filter];
  useFocus(hideBanner);

  async function markAllRead(alertOnError: boolean): Promise<void> {
    // The service marks mentions as read when it returns their list.
    if (type !== 'mention') await post({ url: API.messages.setAllRead, data: { type }, alertOnError });
    EventEmitter.emit('on-system-notification', true);
  }
  async function fetchPage(page: number) {
    const checkSender = rememberSender();
    const { messages = [] } = await ask(API.messages.list, { type, page });
    for (const { from_user } of messages) if (from_user) followCache.set(from_user, from_user.hasFollowed === true);
    // Marks the notices as read, even if the user has left the screen by then. If the request fails, they stay unread.
    const markSeen = async () => {
      checkSender();
      await markAllRead(false);
    };
    if (page === 1) setTimeout(() => void markSeen().catch(() => undefined), READING);
    return messages.map(toRow);
  }
  const { list, loader, props } = usePagedList(fetchPage, filter);
  const catchUp = (notice: unknown) => {
    // The event `on-system-notification` has no argument if a screen only requests current counts, and the argument
    // true if notices were read or deleted, for example on this screen. In both cases there are no new notices.
    if (notice && notice !== true) void loader.catchUp();
  };
  useAppEvent('on-system-notification', catchUp);
  useAppEvent('works-like', catchUp);
  useAppEvent('works-comment', catchUp);
  useAppEvent('news-missed', () => void loader.catchUp());
  useAppEvent('user-blocked', () => void loader.readAgain());
  useAppEvent('user-unblocked', () => void loader.readAgain());

  async function readAll() {
    try {
      await markAllRead(true);
      loader.edit((rows) => rows.map((row) => ({ ...row, status: 'read' })));
    } catch {
      // The request has already shown the error to the user.
    }
  }
  async function removeAll() {
    try {
      await post({ url: API.messages.deleteAll, data: { type: filter } });
      // A page that is still loading contains deleted notices, and new ones may have arrived.
      loader.forget();
      void loader.load();
      EventEmitter.emit('on-system-notification', true);
    } catch {
      // The request has already shown the error to the user.
    }
  }
  const askToRemoveAll = () =>
    alerts.show('清空确认', `确信清空全部的${title}消息吗？`, [
      { text: '取消' },
      { text: '确认清空', onPress: () => void removeAll() },
    ]);
  const showActions = () =>
    OptionSheet.show([
      { subject: '设为全部已读', onPress: () => void readAll() },
      { subject: '清空所有', onPress: askToRemoveAll },
    ]);

  const isEmpty = list.items.length === 0;
  const more = !isEmpty && <BarButton icon="ios-more" label="更多操作" size={32} onPress={showActions} />;
  return (
    <BasePage
      navItems={{ title: { text: title }, rightItem: { component: more } }}
      statusBarStyle="default"
      isLoading={list.request?.reason === 'load'}
    >
      {isEmpty && !list.request && list.failure !== undefined && <Reload onReload={() => void loader.load()} />}
      {isEmpty && !list.request && list.failure === undefined && (
        <NoData type="text" text="目前没有该类别的消息" style={styles.empty} onReload={() => void loader.load()} />
      )}
      {!isEmpty && (
        <RefreshableView
          {...props}
          keepsLine
          style={styles.list}
          renderItem={({ item }) => <MessageItem item={item} onDelete={() => loader.remove(item.key)} />}
        />
      )}
    </BasePage>
  );
}

function LiveNotices({ notices }: { notices: NoticeRecord[] }) {
  const [rows] = useState(() => groupLive(notices));
  useEffect(() => {
    const read = notices.flatMap(({ message, objId }) => (message ? { type: message.type, objId } : []));
    // If the notices can't be marked as read, they appear again at the next start.
    Notification.setRead(read).then(
      () => EventEmitter.emit('on-system-notification', true),
      () => undefined,
    );
  }, [notices]);
  return (
    <BasePage navItems={{ title: { text: '消息' } }} statusBarStyle="default">
      {rows.length === 0 ? (
        <View style={styles.empty}>
          <Text style={styles.hint}>目前没有新消息</Text>
        </View>
      ) : (
        <RefreshableView style={styles.list} data={rows} renderItem={({ item }) => <MessageItem item={item} />} />
      )}
    </BasePage>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1, backgroundColor: Theme.background },
  empty: { paddingTop: 160, alignItems: 'center', backgroundColor: Theme.background },
  hint: { fontSize: 16, color: Theme.common.fontColor },
});
