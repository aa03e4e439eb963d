import { StyleSheet, View } from 'react-native';

import type { NoticeGroup } from '@/api/notices';
import { Icons } from '@/kit/Icons';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { CountDisc } from './CountDisc';
import { MessageRow } from './MessageRow';
import { type NoticeFilter, noticeKinds } from './notices/noticeKinds';
import { useUnreadNotices } from './unread';

/** Buttons for the different kinds of notices, above the conversations. */
export function MessageActionsHeader() {
  const navigator = useNavigator();
  const unread = useUnreadNotices();
  return (
    <View style={styles.header}>
      {(['system', 'like', 'comment', 'followed'] as const).map((filter) => {
        const { title, count } = noticeKinds[filter];
        return (
          <Touchable key={filter} style={styles.button} onPress={() => navigator.push('messages', { filter })}>
            <View>
              <KindIcon filter={filter} size={side} />
              <CountDisc count={unread[count]} />
            </View>
            <Text withoutScale style={styles.label}>
              {title}
            </Text>
          </Touchable>
        );
      })}
    </View>
  );
}

function KindIcon({ filter, size }: { filter: NoticeFilter; size: number }) {
  const { icon, colour } = noticeKinds[filter];
  return (
    <View style={[styles.icon, { width: size, height: size, borderRadius: size * 0.3, backgroundColor: colour }]}>
      <Icons.Ionicons name={icon} size={size * 0.5} color={Theme.common.fontColor} />
    </View>
  );
}

const filters = Object.keys(noticeKinds) as NoticeFilter[];

/** A row with the latest notice of a kind, between the conversations. */
export function MessageGroupItem({ group }: { group: NoticeGroup }) {
  const navigator = useNavigator();
  const unread = useUnreadNotices();
  const filter = filters.find((each) => noticeKinds[each].type === group.type);
  if (!filter) return null;
  const { title, count } = noticeKinds[filter];
  return (
    <MessageRow
      picture={<KindIcon filter={filter} size={44} />}
      title={title}
      line={lineOf(group)}
      date={group.lastMessageAt}
      unread={unread[count]}
      onPress={() => navigator.push('messages', { filter })}
    />
  );
}

function lineOf({ type, relate_type, subject, from_user }: NoticeGroup): string {
  const name = from_user?.username;
  if (type === 'system' && relate_type !== 'followed') return subject ?? '';
  if (!name) return '';
  const deeds = {
    'works-comment': '评论了你',
    'works-like': '赞了你',
    mention: '@ 了你',
    system: '关注了你',
    followed: '关注了你',
  };
  return `${name} ${deeds[type]}`;
}

const side = Math.min((Screen.width - 136) / 4, 72);

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    justifyContent: 'space-around',
    paddingHorizontal: 16,
    paddingTop: 18,
    paddingBottom: 14,
  },
  button: { alignItems: 'center' },
  icon: { alignItems: 'center', justifyContent: 'center' },
  label: { marginTop: 8, fontSize: 13, color: Theme.common.fontColor },
});
