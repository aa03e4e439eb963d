import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { NoticeRecord } from '@/api/notices';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import { Notification } from '@/models/Notification';
import { avatarCopy } from '@/platform/pictureCopies';
import { RetriedImage } from '@/platform/RetriedImage';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

const isSame = (one: NoticeRecord, other: NoticeRecord) =>
  (one.objId && one.objId === other.objId) || JSON.stringify(one) === JSON.stringify(other);

/** Whether the user's notification settings allow this notice. There are no settings while nobody is signed in. */
function isWanted({ message }: NoticeRecord): boolean {
  const { alertConfig } = User;
  if (!alertConfig) return false;
  if (message?.type === 'works-comment') return alertConfig.alert_comment;
  return message?.type !== 'works-like' || alertConfig.alert_like;
}

/** The service returns at most this many unread notices: the latest ones, oldest first. */
const MOST_RETURNED = 100;

/** A button with the number of new likes and comments on the user's works. It opens the list of these notices. */
export function NewMessagesBar() {
  const navigator = useNavigator();
  const [notices, setNotices] = useState<NoticeRecord[]>([]);
  const take = (notice: NoticeRecord) => {
    if (!notice || !isWanted(notice)) return;
    setNotices((held) => (held.some((other) => isSame(other, notice)) ? held : [...held, notice]));
  };
  /** Removes these notices, but none that has arrived since. */
  const drop = (read: NoticeRecord[]) => setNotices((held) => held.filter((notice) => !read.includes(notice)));
  /** Removes all notices that aren't among these unread ones, but none that has arrived since. */
  function dropOthers(unread: NoticeRecord[]) {
    const isTooOld = ({ objId }: NoticeRecord) => unread.length >= MOST_RETURNED && objId < unread[0].objId;
    drop(notices.filter((notice) => !isTooOld(notice) && !unread.some((other) => isSame(other, notice))));
  }
  useAppEvent('works-comment', take);
  useAppEvent('works-like', take);

  const asking = useRef<ReturnType<typeof setTimeout>>(undefined);
  const leaving = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => [asking, leaving].forEach(({ current }) => clearTimeout(current)), []);
  /**
   * Loads notices that arrived while the app was closed, and removes those that the service no longer returns, because
   * a comment was deleted or its author blocked. The bar moves the works below it, so it should appear with them, and
   * not when the user is about to tap one. The short delay combines events that come together.
   */
  function askLater() {
    clearTimeout(asking.current);
    asking.current = setTimeout(async () => {
      const { token } = User;
      const unread = await Notification.getNotifications().catch(() => undefined);
      if (!unread || User.token !== token) return;
      dropOthers(unread);
      unread.forEach(take);
    }, 100);
  }
  /** Removes notices that the user has already read on another screen. */
  async function dropRead() {
    dropOthers(await Notification.getNotifications().catch(() => notices));
  }
  useAppEvent('on-system-notification', (notice) => {
    if (notice === true && notices.length > 0) void dropRead();
  });
  useAppEvent('user-login', askLater);
  useAppEvent('startup-user-login', askLater);
  useAppEvent('news-missed', askLater);
  useAppEvent('user-blocked', askLater);
  useAppEvent('user-unblocked', askLater);
  useAppEvent('user-logout', () => {
    clearTimeout(asking.current);
    setNotices([]);
  });

  if (notices.length === 0) return null;
  const open = () => {
    navigator.push('messages', { messages: notices });
    leaving.current = setTimeout(() => drop(notices), 2000);
  };
  const { avatar } = notices.at(-1)!.from ?? {};
  return (
    <View style={styles.band}>
      <Touchable style={styles.button} onPress={open}>
        {avatar && <RetriedImage source={{ uri: avatarCopy(avatar) }} style={styles.avatar} />}
        <Text style={styles.text}>{notices.length}条新消息</Text>
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  band: {
    alignItems: 'center',
    padding: 10,
    borderBottomWidth: 1,
    borderBottomColor: Theme.common.borderColor,
    backgroundColor: Theme.backgroundLight,
  },
  button: {
    minWidth: 100,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    padding: 7,
    borderRadius: 4,
    backgroundColor: Colors.goldenYellow,
  },
  avatar: { width: 18, height: 18, marginRight: 6, borderRadius: 2 },
  text: { fontSize: 13, color: '#191a1d' },
});
