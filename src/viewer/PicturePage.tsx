import { memo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { UserRecord } from '@/api/people';
import type { WorksRecord } from '@/api/works';
import { CommentBar } from '@/comments/CommentBar';
import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { useBack } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { picturedWork } from '@/models/originals';
import { useUserId, useWorks } from '@/models/useRecords';
import { PlainImage } from '@/platform/PlainImage';
import { Navigator } from '@/services/navigation/Navigator';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { showUser, UserAvatar } from '@/widgets/UserAvatar';
import { AnimatedHearts } from '@/works/card/AnimatedHearts';
import { CommentCountButton, FavoriteButton, LikeButton, ShareCountButton } from '@/works/card/countButtons';
import { FollowPill } from '@/works/card/FollowPill';
import { showPictures } from '@/works/card/showPictures';
import { showWorksActions } from '@/works/card/WorksActionSheet';
import { useLikes } from '@/works/detail/LikesList';
import { MissingWorks } from '@/works/detail/MissingWorks';
import { RemarkScroll, type RemarkScrollHandle } from '@/works/detail/RemarkScroll';
import { useWorksComments } from '@/works/detail/useWorksComments';
import { useMusic } from '@/works/music/useMusic';
import { MusicBar } from '@/works/music/WorksMusic';
import { shareWorks } from '@/works/share/shareWorks';
import pencil from '~assets/images/edit5.png';
import heartOff from '~assets/images/heart2_off.png';
import heartOn from '~assets/images/heart2_on.png';
import speech from '~assets/images/message_square.png';
import arrow from '~assets/images/share4.png';
import starOff from '~assets/images/star_off.png';
import starOn from '~assets/images/star_on.png';

import { pagePicture, PagePictures } from './PagePictures';
import { PageTexts } from './PageTexts';
import { useReading } from './useReading';

interface Props {
  worksId: number;
  /** Whether the page has been visible for a moment. Only then are its comments loaded. */
  isShown: boolean;
  /** Disables swiping to other works while the user writes a comment. */
  setCanLeaf: (canLeaf: boolean) => void;
}

/** The full-screen page of a work with pictures. */
export const PicturePage = memo(function PicturePage(props: Props) {
  const works = useWorks(props.worksId);
  return works ? <WorksPage {...props} works={works} /> : <DeletedPage />;
});

export const DeletedPage = () => (
  <BasePage>
    <MissingWorks />
  </BasePage>
);

function WorksPage({ works, isShown, setCanLeaf }: Props & { works: WorksRecord }) {
  const { id, user } = works;
  const comments = useWorksComments(id, isShown);
  const likes = useLikes(id, isShown);
  const music = useMusic(works);
  const pictured = picturedWork(works);
  const scroll = useRef<RemarkScrollHandle>(null);
  const [pictureIndex, setPictureIndex] = useState(0);
  const [wantsToWrite, setWantsToWrite] = useState(false);
  const [hasHearts, showHearts] = useState(false);

  useReading(works, isShown);

  const write = (isOn: boolean) => {
    setWantsToWrite(isOn);
    setCanLeaf(!isOn);
  };
  const isWriting = isShown && (wantsToWrite || comments.answered !== undefined);
  const stopWriting = () => {
    comments.forgetAnswered();
    write(false);
  };
  useBack(() => {
    if (isWriting) stopWriting();
    return isWriting;
  });
  const share = () => void shareWorks(works, { currentImageIndex: pictureIndex });
  const count = { worksId: id, containerStyle: styles.slot, textStyle: styles.count, resizeMode: 'contain' } as const;
  return (
    <BasePage
      navItems={{
        title: { component: user && <Author user={user} /> },
        rightItem: { component: user && <BarActions works={works} onShare={share} /> },
      }}
      statusBarStyle="default"
    >
      <View style={styles.body}>
        <RemarkScroll ref={scroll} worksId={id} remarks={{ comments, likes }} canSwipe={false} hasLists={isShown}>
          <PagePictures
            works={pictured}
            isFeatured={works.status === 1}
            isShown={isShown}
            onTurn={setPictureIndex}
            onPress={(index) => void showPictures(pictured, index, pagePicture)}
          />
          <PageTexts works={works} pictureIndex={pictureIndex} />
        </RemarkScroll>
        {music && <MusicBar music={music} isShown={isShown} />}
        <View style={styles.foot}>
          <Touchable
            style={styles.write}
            onPress={() => (User.isLogin ? write(true) : new Navigator().push('preLogin'))}
          >
            <PlainImage source={pencil} style={styles.pencil} />
            <Text style={styles.hint} numberOfLines={1}>
              我也说一句~
            </Text>
          </Touchable>
          <LikeButton
            {...count}
            icon={heartOff}
            activeIcon={heartOn}
            iconStyle={styles.icon}
            onAnimatedLike={showHearts}
          />
          <FavoriteButton {...count} icon={starOff} activeIcon={starOn} iconStyle={styles.icon} />
          <CommentCountButton
            {...count}
            icon={speech}
            activeIcon={speech}
            iconStyle={styles.icon}
            onPress={() => scroll.current?.showRemarks(0)}
          />
        </View>
        {isWriting && (
          <CommentBar
            comments={comments}
            autoFocus
            onSending={(isReply) => scroll.current?.showSending(isReply)}
            onLeave={() => write(false)}
          />
        )}
      </View>
      {hasHearts && <AnimatedHearts onAnimatedLike={showHearts} />}
    </BasePage>
  );
}

const Author = ({ user }: { user: UserRecord }) => (
  <Touchable style={styles.author} onPress={() => showUser(user)}>
    <UserAvatar user={user} width={30} vIconSize={8} style={styles.avatar} />
    <Text style={styles.username} numberOfLines={1}>
      {user.username}
    </Text>
  </Touchable>
);

function BarActions({ works, onShare }: { works: WorksRecord; onShare: () => void }) {
  const isOwn = useUserId() === works.user!.user_id;
  return (
    <View style={styles.actions}>
      {isOwn ? (
        <Touchable aria-label="更多" style={styles.action} onPress={() => showWorksActions({ item: works })}>
          <Icons.Ionicons name="ios-more" size={30} color={Theme.navBar.fontColor} />
        </Touchable>
      ) : (
        <FollowPill user={works.user!} showSendMessage />
      )}
      <ShareCountButton
        worksId={works.id}
        icon={arrow}
        iconOnly
        iconStyle={styles.arrow}
        containerStyle={styles.action}
        onPress={onShare}
      />
    </View>
  );
}

const footHeight = 55 + (Screen.isIPhoneX ? 20 : 0);

const styles = StyleSheet.create({
  body: { flex: 1, backgroundColor: Theme.backgroundLight },
  author: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    maxWidth: Screen.width - 190,
    marginLeft: 48,
  },
  avatar: { paddingLeft: 0 },
  username: { flexShrink: 1, marginLeft: 2, fontSize: 15, fontWeight: 'bold', color: Theme.navBar.fontColor },
  actions: { flexDirection: 'row', alignItems: 'center' },
  action: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center', marginRight: -8 },
  arrow: { width: 19, height: 19 },
  foot: {
    height: footHeight,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 15,
    paddingRight: 6,
    paddingBottom: footHeight - 55,
    borderTopWidth: 1,
    borderTopColor: Theme.common.borderColor,
    backgroundColor: Theme.backgroundLight,
  },
  write: {
    flex: 1,
    height: 36,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 12,
    borderRadius: 18,
    backgroundColor: Theme.commentForm.inputBackground,
  },
  pencil: { width: 14, height: 14, marginRight: 6 },
  hint: { fontSize: 13, color: Colors.grey },
  slot: {
    minWidth: 54,
    marginLeft: 10,
    height: 55,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
  count: { marginLeft: 5, fontSize: 12, color: Theme.worksItem.fontColor },
  icon: { width: 19, height: 18 },
});
