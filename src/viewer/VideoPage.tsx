import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { GeoPoint } from '@/api/places';
import type { WorksRecord } from '@/api/works';
import { Icons } from '@/kit/Icons';
import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useUserId, useWorks } from '@/models/useRecords';
import { Works } from '@/models/Works';
import { textShadow } from '@/platform/textShadow';
import { charactersOf } from '@/services/characters';
import { Navigator } from '@/services/navigation/Navigator';
import { Screen } from '@/theme/Screen';
import { FollowButton } from '@/widgets/FollowButton';
import { tellFailure } from '@/widgets/form/notices';
import { MentionText } from '@/widgets/MentionText';
import { PostDate } from '@/widgets/PostDate';
import { showUser, UserAvatar } from '@/widgets/UserAvatar';
import { AnimatedHearts } from '@/works/card/AnimatedHearts';
import { CommentCountButton, LikeButton, ShareCountButton } from '@/works/card/countButtons';
import { FeaturedBadge } from '@/works/card/FeaturedBadge';
import { MakeSameButton } from '@/works/card/MakeSameButton';
import { showWorksActions } from '@/works/card/WorksActionSheet';
import { DistanceText, originals, placeText, showTag, ViewsText } from '@/works/card/worksTexts';
import { useMusic } from '@/works/music/useMusic';
import { MusicPill } from '@/works/music/WorksMusic';
import { shareWorks } from '@/works/share/shareWorks';
import heartOff from '~assets/images/heart2_off.png';
import heartOn from '~assets/images/heart2_on.png';
import speech from '~assets/images/message_square.png';
import arrow from '~assets/images/share4.png';

import { FeedPictures } from './FeedPictures';
import { FeedVideo } from './FeedVideo';
import { Shade } from './Shade';
import { useReading } from './useReading';

interface Props {
  worksId: number;
  isShown: boolean;
  /** The position of the viewer's device. */
  currentLocation?: GeoPoint;
  onAuthor: () => void;
  onComments: (worksId: number) => void;
  onDescription: (worksId: number) => void;
  /** Called with true to keep the feed from scrolling to another page, and with false to allow it again. */
  onHold: (isHeld: boolean) => void;
}

/** A page of the video feed with one work. */
export function VideoPage(props: Props) {
  const works = useWorks(props.worksId);
  if (works?.images?.[0]) return <WorksPage {...props} works={works} />;
  return (
    <View style={styles.page}>
      <Text style={styles.missing}>该作品无法显示，可能已被删除</Text>
    </View>
  );
}

function WorksPage(props: Props & { works: WorksRecord }) {
  const { works, isShown, currentLocation, onAuthor, onComments, onDescription, onHold } = props;
  const { id } = works;
  const [first] = works.images!;
  /** Whether the texts and buttons over the picture or video are hidden. */
  const [isPure, setPure] = useState(false);
  const [hasHearts, showHearts] = useState(false);

  useReading(works, isShown);

  function togglePure() {
    setPure(!isPure);
    onHold(!isPure);
  }
  function like() {
    if (isPure) return;
    if (!User.isLogin) {
      new Navigator().push('preLogin');
      return;
    }
    showHearts(true);
    if (!works.isDigg) void new Works(works).doLike('add').catch(tellFailure);
  }
  return (
    <View style={styles.page}>
      {first.video ? (
        <FeedVideo video={first} isShown={isShown} onDoublePress={like} onLongPress={togglePure} onSlide={onHold} />
      ) : (
        <FeedPictures works={works} isPure={isPure} onPure={togglePure} onDoublePress={like} />
      )}
      {!isPure && (
        <>
          {first.video && <Shade />}
          <Words {...{ works, isShown, currentLocation, onAuthor }} onDescription={() => onDescription(id)} />
          {works.user && (
            <Actions {...{ works, onAuthor }} onComments={() => onComments(id)} onAnimatedLike={showHearts} />
          )}
        </>
      )}
      {hasHearts && <AnimatedHearts onAnimatedLike={showHearts} />}
    </View>
  );
}

const LONGEST_NAME = 16;

function shorten(name = '') {
  const characters = charactersOf(name);
  return characters.length > LONGEST_NAME ? `${characters.slice(0, LONGEST_NAME).join('')}...` : name;
}

interface WordsProps {
  works: WorksRecord;
  isShown: boolean;
  currentLocation?: GeoPoint;
  onAuthor: () => void;
  onDescription: () => void;
}

function Words({ works, isShown, currentLocation, onAuthor, onDescription }: WordsProps) {
  const { id, user, forwardWorks, description, tags = [], status, original = 0, longitude, latitude } = works;
  const isOwn = useUserId() === user?.user_id;
  const music = useMusic(works);
  const forwarded = forwardWorks === 'deleted' ? undefined : forwardWorks;
  const hasPlace = longitude !== undefined && latitude !== undefined;
  const place = placeText(works);
  return (
    <View style={styles.words}>
      <MakeSameButton item={works} index={0} />
      {user && (
        <View style={styles.row}>
          <Touchable style={styles.author} onPress={onAuthor}>
            <Text style={styles.username} numberOfLines={1}>
              @{shorten(user.username)}
            </Text>
          </Touchable>
          <FollowButton followUser={user} containerStyle={styles.follow} textStyle={styles.followText} />
        </View>
      )}
      {forwarded?.user && (
        <Touchable onPress={() => showUser(forwarded.user)}>
          <Text style={styles.text}>转发 @{shorten(forwarded.user.username)} 的作品</Text>
        </Touchable>
      )}
      {description && (
        <Touchable onPress={onDescription}>
          <Text style={styles.text} numberOfLines={4}>
            <MentionText text={description} color="#fff" showDetail={false} />
          </Text>
        </Touchable>
      )}
      {(status === 1 || tags.length > 0) && (
        <Strip bounces={false} style={styles.tags}>
          {status === 1 && <FeaturedBadge style={styles.tag} />}
          {tags.map((tag) => (
            <Touchable key={tag} onPress={() => showTag(tag)}>
              <Text style={[styles.light, styles.tag]}># {tag}</Text>
            </Touchable>
          ))}
        </Strip>
      )}
      <View style={styles.facts}>
        {place && (
          <Text style={[styles.light, styles.place]} numberOfLines={1}>
            {place}
          </Text>
        )}
        {originals[original] && <Text style={styles.light}>{originals[original]}</Text>}
        {!works.public && <Text style={styles.light}>私密</Text>}
        {isOwn && <PostDate date={works.create_at} textStyle={styles.light} />}
        {works.public && <ViewsText worksId={id} textStyle={styles.light} />}
        {currentLocation && hasPlace && (
          <DistanceText currentLocation={currentLocation} item={{ longitude, latitude }} textStyle={styles.light} />
        )}
      </View>
      {music && <MusicPill music={music} isShown={isShown} />}
    </View>
  );
}

interface ActionsProps {
  works: WorksRecord;
  onAuthor: () => void;
  onComments: () => void;
  onAnimatedLike: (isShown: boolean) => void;
}

function Actions({ works, onAuthor, onComments, onAnimatedLike }: ActionsProps) {
  const { id: worksId, user } = works;
  const isOwn = useUserId() === user!.user_id;
  const look = {
    worksId,
    containerStyle: styles.action,
    textStyle: styles.count,
    iconStyle: styles.icon,
    resizeMode: 'contain',
  } as const;
  return (
    <View style={styles.actions}>
      <UserAvatar
        user={user}
        width={46}
        vIconSize={10}
        style={styles.avatar}
        avatarStyle={styles.ring}
        showUserIndex={onAuthor}
      />
      {works.public && (
        <>
          <LikeButton {...look} icon={heartOff} activeIcon={heartOn} onAnimatedLike={onAnimatedLike} />
          <CommentCountButton {...look} icon={speech} activeIcon={speech} onPress={onComments} />
        </>
      )}
      <ShareCountButton {...look} icon={arrow} iconOnly={!works.public} onPress={() => void shareWorks(works)} />
      {isOwn && (
        <Touchable style={styles.action} onPress={() => showWorksActions({ item: works })}>
          <Icons.Ionicons name="ios-create" size={28} color="#fff" />
          <Text style={styles.count}>编辑</Text>
        </Touchable>
      )}
    </View>
  );
}

const outline = textShadow({ color: '#00000090', radius: 3 });

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#000' },
  missing: { marginTop: Screen.height / 2 - 20, textAlign: 'center', fontSize: 15, color: '#ffffffa0' },
  words: { position: 'absolute', left: 15, bottom: 70, width: Screen.width - 100, alignItems: 'flex-start' },
  row: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center', marginBottom: 8 },
  author: { flexShrink: 1 },
  username: { ...outline, fontSize: 17, fontWeight: 'bold', color: '#fff' },
  follow: {
    height: 24,
    marginLeft: 10,
    paddingHorizontal: 10,
    borderRadius: 12,
    justifyContent: 'center',
    backgroundColor: '#fed714',
  },
  followText: { fontSize: 12, color: '#191a1d' },
  text: { ...outline, marginBottom: 8, fontSize: 14, lineHeight: 21, color: '#fff' },
  tags: { flexGrow: 0, maxWidth: '100%', marginBottom: 8 },
  tag: { marginRight: 10 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginBottom: 10 },
  place: { maxWidth: 160 },
  light: { ...outline, fontSize: 12, lineHeight: 18, color: '#ffffffd0' },
  actions: { position: 'absolute', right: 8, bottom: 70, width: 62, alignItems: 'center' },
  avatar: { paddingLeft: 0, marginBottom: 14 },
  ring: { borderWidth: 2, borderColor: '#fff' },
  action: { alignItems: 'center', marginBottom: 18 },
  icon: { width: 30, height: 27 },
  count: { ...outline, marginTop: 5, fontSize: 12, color: '#fff' },
});
