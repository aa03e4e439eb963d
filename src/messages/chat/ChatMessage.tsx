import dayjs from 'dayjs';
import { memo } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import type { UserRecord } from '@/api/people';
import { shapeOf } from '@/kit/pictureShape';
import { PrivateOverlay } from '@/kit/PrivateOverlay';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { PictureReference } from '@/models/pickedPictures';
import { useUser } from '@/models/useRecords';
import { clipboard } from '@/platform/clipboard';
import { serviceTime } from '@/platform/clock';
import { copyOf } from '@/platform/pictureCopies';
import { RetriedImage } from '@/platform/RetriedImage';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { isOurs } from '@/templates/outsidePictures';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { ImageLightBoxNew } from '@/widgets/ImageLightBoxNew';
import { UserAvatar } from '@/widgets/UserAvatar';

import { showPointMenu } from '../PointMenu';
import type { ChatLine } from './lines';
import type { Talk } from './Talk';

interface Props {
  line: ChatLine;
  talk: Talk;
  partner: Partial<UserRecord>;
}

/** A chat message, with its state while it is being sent. */
export const ChatMessage = memo(function ChatMessage({ line, talk, partner }: Props) {
  const user = useUser();
  const isOwn = line.from === user?.chatId;
  return (
    <Touchable accessible={false} onPress={() => EventEmitter.emit('hide-keyboard')}>
      {line.showsTime && <Text style={styles.time}>{timeText(line.time)}</Text>}
      <View style={[styles.row, isOwn && styles.ownRow]}>
        <UserAvatar user={isOwn ? user : partner} width={40} vIconSize={10} style={styles.avatar} />
        <Content line={line} isOwn={isOwn} onHold={(point) => showMenu(point, line, talk)} />
        <SendState line={line} onAgain={() => talk.sendAgain(line.key)} />
      </View>
      {line.sending === 'refused' && <Text style={styles.failure}>消息发送失败，对方拒绝接收</Text>}
      {line.sending === 'failed' && <Text style={styles.failure}>{line.failure || '消息发送失败，请检查网络'}</Text>}
    </Touchable>
  );
});

function timeText(time: number): string {
  const [date, now] = [dayjs(time), dayjs(serviceTime())];
  if (date.isSame(now, 'day')) return date.format('HH:mm');
  return date.format(date.isSame(now, 'year') ? 'MM-DD HH:mm' : 'YYYY-MM-DD');
}

/**
 * Returns the picture of a message. Pictures on third-party servers aren't loaded, because these servers would learn
 * who reads the chat.
 */
function pictureOf({ picture, attributes: { attachment } }: ChatLine): PictureReference | undefined {
  return picture ?? (attachment?.type === 'image' && isOurs(attachment.uri) ? attachment : undefined);
}

function showMenu(point: { x: number; y: number }, line: ChatLine, talk: Talk): void {
  const copy = () =>
    clipboard.setText(line.text).then(
      () => Tools.toast('已拷贝'),
      () => Tools.toast('拷贝失败，请重试'),
    );
  const remove = { text: '删除', onPress: () => void talk.remove(line) };
  showPointMenu(point, pictureOf(line) ? [remove] : [{ text: '拷贝', onPress: copy }, remove]);
}

interface ContentProps {
  line: ChatLine;
  isOwn: boolean;
  onHold: (point: { x: number; y: number }) => void;
}

function Content({ line, isOwn, onHold }: ContentProps) {
  const picture = pictureOf(line);
  if (!picture) {
    return (
      <Touchable accessible={false} style={[styles.bubble, isOwn && styles.ownBubble]} onLongPress={onHold}>
        <Text style={[styles.text, isOwn && styles.ownText]}>{line.text}</Text>
        <View style={[styles.tail, isOwn ? styles.ownTail : styles.partnerTail]} />
      </Touchable>
    );
  }
  const { uri } = picture;
  const { width, height } = shapeOf(picture);
  const enlarge = () => {
    EventEmitter.emit('hide-keyboard');
    Siblings.show(
      <PrivateOverlay>
        <ImageLightBoxNew
          image={{ url: uri, width: picture.width, height: picture.height }}
          thumbImage={{ url: smallCopy(picture) }}
          enableOrientation
          enableDownload
        />
      </PrivateOverlay>,
    );
  };
  const frame =
    width > height
      ? { width: 150, height: (150 * height) / width }
      : { width: 100, height: Math.min((100 * height) / width, 150) };
  return (
    <Touchable aria-label="查看图片" onPress={enlarge} onLongPress={onHold}>
      <RetriedImage source={{ uri: smallCopy(picture) }} resizeMode="cover" style={[styles.picture, frame]} />
    </Touchable>
  );
}

/** Returns the URL of a smaller version of the picture. Pictures that are still on the device have none. */
const smallCopy = ({ uri }: PictureReference) => (uri.startsWith('http') ? copyOf(uri, { width: 500 }) : uri);

function SendState({ line, onAgain }: { line: ChatLine; onAgain: () => void }) {
  if (!line.sending) return null;
  if (line.sending === 'waiting') return <ActivityIndicator size="small" color={Colors.grey} style={styles.state} />;
  return (
    <Touchable aria-label="重新发送" style={[styles.state, styles.again]} onPress={onAgain}>
      <Text withoutScale style={styles.mark}>
        !
      </Text>
    </Touchable>
  );
}

const green = '#A0E75A';

const styles = StyleSheet.create({
  time: { paddingTop: 18, paddingBottom: 4, fontSize: 12, textAlign: 'center', color: '#ffffff99' },
  row: { flexDirection: 'row', alignItems: 'flex-start', paddingHorizontal: 12, paddingVertical: 8 },
  ownRow: { flexDirection: 'row-reverse' },
  avatar: { width: 44, height: 44, paddingLeft: 0, alignItems: 'center', justifyContent: 'flex-start' },
  bubble: {
    maxWidth: Screen.width - 120,
    marginHorizontal: 8,
    paddingHorizontal: 12,
    paddingVertical: 9,
    borderRadius: 8,
    backgroundColor: '#26282d',
  },
  ownBubble: { backgroundColor: green },
  text: { fontSize: 16, lineHeight: 22, color: Theme.common.fontColor },
  ownText: { color: '#12200a' },
  tail: { position: 'absolute', top: 14, borderTopWidth: 5, borderBottomWidth: 5, borderColor: 'transparent' },
  partnerTail: { left: -6, borderRightWidth: 7, borderRightColor: '#26282d' },
  ownTail: { right: -6, borderLeftWidth: 7, borderLeftColor: green },
  picture: { marginHorizontal: 8, borderRadius: 8, backgroundColor: Theme.backgroundLight },
  state: { alignSelf: 'center', width: 22, height: 22, marginHorizontal: 4 },
  again: { alignItems: 'center', justifyContent: 'center', borderRadius: 11, backgroundColor: Colors.red },
  mark: { fontSize: 14, fontWeight: 'bold', color: Theme.common.fontColor },
  failure: { paddingBottom: 6, fontSize: 12, textAlign: 'center', color: '#ffffff99' },
});
