import dayjs from 'dayjs';
import { Image, StyleSheet, View } from 'react-native';

import type { MoodLikeRecord } from '@/api/moods';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { ask } from '@/models/ask';
import { PlainImage } from '@/platform/PlainImage';
import { charactersOf } from '@/services/characters';
import { API } from '@/services/endpoints';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { EmptyList } from '@/widgets/EmptyList';
import { PostDate } from '@/widgets/PostDate';
import { RefreshableView } from '@/widgets/RefreshableView';
import { usePagedList } from '@/widgets/usePagedList';
import liked from '~assets/images/mood_wall_liked.png';

import { moodColor, moodIcon, writing } from './look';
import { MoodAvatar } from './MoodAvatar';
import { authorName, showAuthor } from './moods';

const sides = {
  got: { url: API.moodWall.myLiked, empty: '您还没有收到过同感' },
  given: { url: API.moodWall.myLikes, empty: '您还没有点过同感' },
};

type Side = keyof typeof sides;

/** Lists likes for moods, the latest first: those that the user has received, or those that the user has given. */
export function SympathyList({ side }: { side: Side }) {
  const { url, empty } = sides[side];
  const { list, loader, props } = usePagedList((page) => ask(url, { page }).then(({ result }) => result));
  if (list.items.length === 0) return <EmptyList list={list} loader={loader} type="text" text={empty} />;
  return <RefreshableView {...props} style={styles.list} renderItem={({ item }) => <Row like={item} side={side} />} />;
}

const LONGEST = 28;

/** Returns the beginning of a mood as a single line. Emojis aren't split. */
function shorten(text = ''): string {
  const characters = charactersOf(text.replace(/\r?\n|\r/g, ' '));
  return characters.length > LONGEST ? `${characters.slice(0, LONGEST).join('')}...` : characters.join('');
}

function Row({ like, side }: { like: MoodLikeRecord; side: Side }) {
  const navigator = useNavigator();
  const { mid, cover_uid: uid, current_mood: kind, content, likes, created_at: time } = like;
  const showPerson = like.is_anonymous ? undefined : () => showAuthor(navigator, { ...like, uid });
  const showMood = () => navigator.push('moodWallDetail', { moodId: mid });
  return (
    <View style={styles.row}>
      <Touchable aria-label={authorName(like)} onPress={showPerson}>
        <MoodAvatar of={like} size={64} style={styles.avatar} />
      </Touchable>
      <Touchable style={styles.info} onPress={showMood}>
        <Text style={styles.name} numberOfLines={1} onPress={showPerson}>
          {authorName(like)}
        </Text>
        {side === 'given' && (
          <View>
            <Text style={styles.text}>{`\u2003\u00a0\u00a0${shorten(content)}`}</Text>
            <PlainImage source={moodIcon(kind)} style={styles.inline} />
          </View>
        )}
        <View style={styles.foot}>
          <Image source={liked} style={styles.hearts} />
          {side === 'given' && likes > 0 && <Text style={styles.count}>{likes}</Text>}
        </View>
        <PostDate date={dayjs(time).unix()} textStyle={styles.time} />
      </Touchable>
      {side === 'got' && (
        <Touchable style={[styles.mood, { backgroundColor: moodColor(kind) }]} onPress={showMood}>
          <PlainImage source={moodIcon(kind)} style={styles.icon} />
          <Text withoutScale style={styles.moodText} numberOfLines={2}>
            {content}
          </Text>
        </Touchable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { width: Screen.width, height: Screen.bodyHeight, backgroundColor: Theme.backgroundLight },
  row: {
    flexDirection: 'row',
    paddingVertical: 15,
    marginHorizontal: 20,
    borderBottomWidth: 1,
    borderBottomColor: Colors.border,
  },
  avatar: { borderRadius: 6 },
  info: { flex: 1, marginHorizontal: 10, alignItems: 'flex-start' },
  name: { maxWidth: '100%', fontSize: 16, lineHeight: 22, color: Theme.common.fontColor },
  text: { fontSize: 15, lineHeight: 25, color: Theme.common.fontColor },
  inline: { position: 'absolute', left: 0, top: 4, width: 18, height: 18 },
  foot: { flexDirection: 'row', alignItems: 'center', height: 22 },
  hearts: { width: 22, height: 16 },
  count: { marginLeft: 6, fontSize: 13, color: Colors.grey },
  time: { fontSize: 12, color: Colors.grey },
  mood: { width: 64, height: 64, padding: 5, borderRadius: 4 },
  icon: { width: 20, height: 20, marginBottom: 3 },
  moodText: { fontSize: 10, lineHeight: 14, color: writing },
});
