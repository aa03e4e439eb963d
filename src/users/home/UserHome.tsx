import { useCallback, useRef, useState } from 'react';
import { ActivityIndicator, Image, StyleSheet, View } from 'react-native';

import type { UserRecord } from '@/api/people';
import type { WorksRecord } from '@/api/works';
import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { NoData } from '@/kit/NoData';
import { OptionSheet } from '@/kit/OptionSheet';
import { Reload } from '@/kit/Reload';
import { LoadingBar } from '@/kit/ScreenFrame';
import { useBack, useFocus, useNavigator, useReturn } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import { reasonOf } from '@/models/ask';
import { followCache } from '@/models/followCache';
import { useFollowed, useUser, useUserId } from '@/models/useRecords';
import { UserFollow } from '@/models/UserFollow';
import { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { FadingBar, useBarFade } from '@/widgets/FadingBar';
import { FollowButton } from '@/widgets/FollowButton';
import { RefreshableView, type RefreshableViewHandle } from '@/widgets/RefreshableView';
import { WorksGridItem } from '@/works/card/WorksGridItem';
import { blockAuthor, unblockUser } from '@/works/strangers';
import menuIcon from '~assets/images/btn_tags.png';
import settingsIcon from '~assets/images/home_menu_settings.png';

import { changeCover, offerNewCover } from './changeCover';
import { HomeHeader } from './HomeHeader';
import { HomeMenu } from './HomeMenu';
import { type HomeInfo, listOf, lists, useHomePage } from './useHomePage';

interface Props {
  /** The user whose page is shown. Defaults to the signed-in user. */
  _user?: Partial<UserRecord>;
  /** `onRefresh` is called after the user was blocked or unblocked. */
  _parent?: { onRefresh?(): void };
  isAtIndex?: boolean;
  /** Whether the page is shown beside the full-screen viewer, as the page of a work's author. */
  fullScreenMode?: boolean;
  /** When the viewer signed in, in milliseconds. */
  login?: number;
  /** The work that the user has just published. It determines which list is shown first. */
  published?: { public?: boolean };
}

declare module '@/services/navigation/routes' {
  interface Routes {
    userHome: Props;
    userIndex: Props;
    IndexUserHome: Props;
  }
}

/** A user's page. It is mounted anew for each user, so that it never shows data of the previous one. */
export default function UserHome(props: Props) {
  const ownId = useUserId();
  const userId = props._user?.user_id ?? ownId;
  if (userId === 0) return <GuestPage isAtIndex={props.isAtIndex} />;
  const page = <Page {...props} key={userId} userId={userId} isOwn={userId === ownId} />;
  if (props.fullScreenMode) return <View style={styles.page}>{page}</View>;
  return (
    <BasePage navBarHidden statusBarStyle="default">
      {page}
    </BasePage>
  );
}

/** Replaces the user's own page when their sign-in ends, for example in another browser tab. */
function GuestPage({ isAtIndex }: Pick<Props, 'isAtIndex'>) {
  const navigator = useNavigator();
  return (
    <BasePage navItems={{ title: { text: '我的' }, leftItem: { hide: isAtIndex } }} statusBarStyle="default">
      <NoData text="登录后就能看到自己的主页" button="登录" onReload={() => navigator.push('preLogin')} />
    </BasePage>
  );
}

interface PageProps extends Props {
  userId: number;
  isOwn: boolean;
}

const leastForV = { works: 50, fans: 100 };

function Page({ userId, isOwn, _user, _parent, isAtIndex = false, fullScreenMode, published }: PageProps) {
  const navigator = useNavigator();
  const { list, setList, info, setInfo, details, paged, renew } = useHomePage(userId, listOf(published));
  const signedIn = useUser();
  const isFollowed = useFollowed(userId);
  const [cover, setCover] = useState<string>();
  const fade = useBarFade();
  const view = useRef<RefreshableViewHandle>(null);
  const user = isOwn ? signedIn : (info?.user ?? _user);
  const isPro = globalThis.isAppPro === true;

  const isInFront = useRef(false);
  useAppEvent('user-follow', renew);
  useAppEvent('publish-works', (works) => {
    if (!isOwn) return;
    // Authors who have left the form while it was still publishing can be scrolling through this page.
    if (isInFront.current) return renew();
    setList(listOf(works));
    void paged.loader.load();
    view.current?.scrollTo({ y: 0, animated: false });
  });
  useAppEvent(`user-update-${userId}`, details.reload);
  useAppEvent('on-system-notification', (event) => isOwn && event === 'user-follows' && renew());

  useReturn(() => !fullScreenMode && renew());
  useFocus(() => {
    if (fullScreenMode) return;
    isInFront.current = true;
    if (isAtIndex) EventEmitter.emit('on-system-notification');
    return () => void (isInFront.current = false);
  });
  useBack(() => {
    if (!isAtIndex) return false;
    navigator.jumpTo(isPro ? 'IndexTabPro' : 'IndexTab');
    return true;
  });

  const showDetail = useCallback(
    (item: WorksRecord) => navigator.push('fullScreenWorks', { item, type: 'userHome', listType: list, userId }),
    [navigator, list, userId],
  );

  /**
   * Called by the settings screen, which covers this page, because only this page knows how many works and followers
   * the user has. Verified users can always open `applyV`, which shows their status.
   */
  function showApplyV() {
    const isFarEnough = info !== undefined && info.total >= leastForV.works && info.followeds >= leastForV.fans;
    if (user?.isV || isFarEnough) new Navigator().push('applyV');
    else Tools.toast('需要发布50个作品以上，并且粉丝数100以上才能申请加V', { position: 'center' });
  }
  const parent = { showApplyV };
  const chooseCover = () => changeCover(setCover);

  function showActions() {
    const setBlocked = (isBlacklist: boolean) => {
      setInfo((known) => known && { ...known, isBlacklist });
      void paged.loader.load();
      _parent?.onRefresh?.();
    };
    const person = { ..._user, ...info?.user } as UserRecord;
    const unfollow = () => void UserFollow.unFollow({ followId: userId }).catch(() => undefined);
    OptionSheet.show([
      info?.isBlacklist
        ? { subject: '取消屏蔽', onPress: () => unblockUser(person, () => setBlocked(false)) }
        : { subject: '屏蔽', onPress: () => blockAuthor(person, () => setBlocked(true)) },
      ...(isFollowed ? [{ subject: '取消关注', onPress: unfollow }] : []),
    ]);
  }

  const ownButtons = (
    <>
      <Touchable style={styles.button} onPress={() => navigator.push('profile', {})}>
        <Text style={styles.buttonText}>编辑资料</Text>
      </Touchable>
      <Touchable
        aria-label="设置"
        style={[styles.button, styles.roundButton]}
        onPress={() => navigator.push('userSettings', { _parent: parent })}
      >
        <Image source={settingsIcon} style={styles.settingsIcon} />
      </Touchable>
    </>
  );
  // Until the page knows whether the user is followed, the button would offer to follow people who are followed
  // already. Links such as mentions don't contain the `chatId`, which the button to write to them needs.
  const isKnown = info !== undefined || (isFollowed ? !!user?.chatId : followCache.get(userId) === false);
  const followButton = isKnown && !info?.isBlacklist && (
    <FollowButton
      followUser={{ username: '', ...user, user_id: userId }}
      icon={<Icons.Ionicons name="md-add" size={17} color="#191a1d" />}
      unfollowedText="已关注"
      showUnFollow
      showSendMessage
      containerStyle={[styles.button, styles.follow]}
      followedContainerStyle={styles.followed}
      followedBoxStyle={styles.button}
      sendMessageBoxStyle={styles.button}
      textStyle={styles.followText}
      unfollowTextStyle={styles.buttonText}
      followedTextStyle={styles.buttonText}
    />
  );

  const { items, request, failure } = paged.list;
  const isEmpty = items.length === 0;
  /** Why the list is empty, or why it couldn't be loaded, for example because the account was deleted. */
  const reason = failure === undefined ? info && whyEmpty(info, list, isOwn) : reasonOf(failure, '');
  const header = () => (
    <>
      <HomeHeader
        user={user}
        cover={cover}
        info={info}
        details={details.value}
        buttons={!isPro && (isOwn ? ownButtons : followButton)}
        coverButtons={isAtIndex && <CoverButtons onMenu={() => showMenu(parent)} onCover={chooseCover} />}
        onCover={isAtIndex ? () => offerNewCover(chooseCover) : undefined}
        onNameCard={() =>
          navigator.push('nameCard', {
            user: user as UserRecord,
            socialContactList: details.value?.social_contact_list,
          })
        }
        onFollows={(followType) =>
          navigator.push('userFollows', { followType, _user: isOwn ? undefined : { user_id: userId } })
        }
      />
      <ListTitles
        info={info}
        isOwn={isOwn}
        list={list}
        isLoading={!isEmpty && request?.reason === 'load'}
        onChoose={setList}
      />
      {isEmpty && request?.reason === 'load' && (
        <ActivityIndicator size="large" color={Colors.grey} style={styles.spinner} />
      )}
      {isEmpty && !request && failure !== undefined && !reason && <Reload onReload={() => void paged.loader.load()} />}
      {isEmpty && !request && reason && (
        <NoData type="text" text={reason} style={styles.nothing} onReload={() => void paged.loader.load()} />
      )}
    </>
  );
  return (
    <View style={styles.page}>
      <FadingBar
        title={isOwn ? '我的' : user?.username}
        opacity={fade.opacity}
        onBack={isAtIndex || fullScreenMode ? undefined : () => navigator.pop()}
        onMore={isOwn ? undefined : showActions}
      />
      <RefreshableView
        {...paged.props}
        // If there are no works, the header shows the loading indicator and the error.
        {...(isEmpty && { isInfiniting: false, onRetry: undefined })}
        ref={view}
        style={styles.list}
        enableGrid
        numColumns={2}
        footerHeight={70}
        refreshingPosition="absolute"
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => fade.follow(nativeEvent.contentOffset.y)}
        ListHeaderComponent={header}
        renderItem={({ item }) => <WorksGridItem item={item} showDetail={showDetail} />}
      />
    </View>
  );
}

const ownEmpty = [
  '还没有作品，写下你的第一幅吧',
  '还没有存证的作品',
  '还没有收藏，遇到喜欢的作品点一下星星',
  '没有私密作品，这里的作品只有你能看到',
];

function whyEmpty(info: HomeInfo, list: number, isOwn: boolean): string {
  if (isOwn) return ownEmpty[list];
  if (info.isBlacklist) return '你已屏蔽对方，取消屏蔽后可以看到作品';
  return info[lists[list].count] > 0
    ? '对方没有公开这里的作品'
    : ['还没有发布作品', '还没有存证的作品', '还没有收藏'][list];
}

const showMenu = (parent: { showApplyV(): void }) =>
  Siblings.show(<HomeMenu parent={parent} />, null, () => Siblings.destroy());

function CoverButtons({ onMenu, onCover }: { onMenu: () => void; onCover: () => void }) {
  return (
    <>
      <Touchable aria-label="菜单" style={[styles.coverButton, styles.menu]} hitSlop={10} onPress={onMenu}>
        <Image source={menuIcon} style={styles.menuIcon} />
      </Touchable>
      <Touchable style={[styles.coverButton, styles.coverChange]} hitSlop={10} onPress={onCover}>
        <Text style={styles.coverText}>更换背景</Text>
      </Touchable>
    </>
  );
}

interface TitlesProps {
  info?: HomeInfo;
  isOwn: boolean;
  list: number;
  /** Whether the rows below still belong to the previous list. */
  isLoading: boolean;
  onChoose: (list: number) => void;
}

/** The tabs of the lists with their counts. The tab for private works is visible only to the user themselves. */
function ListTitles({ info, isOwn, list, isLoading, onChoose }: TitlesProps) {
  const shown = isOwn ? lists : lists.slice(0, -1);
  const isEmpty = !info || (isOwn ? lists.every(({ count }) => info[count] === 0) : info.total === 0);
  if (isEmpty) return <View style={styles.noTitles} />;
  return (
    <View role="tablist" style={styles.titles}>
      {shown.map(({ title, count }, index) => (
        <Touchable
          key={title}
          role="tab"
          aria-selected={index === list}
          style={styles.title}
          onPress={() => onChoose(index)}
        >
          <Text style={[styles.titleText, index === list && styles.chosen]}>
            {title}({info[count]})
          </Text>
          <View style={[styles.line, index === list && styles.chosenLine]} />
        </Touchable>
      ))}
      <LoadingBar isLoading={isLoading} top={TITLES} />
    </View>
  );
}

/** The height of the list titles in points. */
const TITLES = 46;

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  list: { flex: 1 },
  spinner: { marginTop: 40 },

  coverButton: {
    position: 'absolute',
    top: Screen.navBarHeight - 40,
    height: 28,
    justifyContent: 'center',
    borderRadius: 14,
    backgroundColor: '#00000077',
  },
  menu: { left: 16, width: 28, alignItems: 'center' },
  menuIcon: { width: 12, height: 12 },
  coverChange: { right: 16, paddingHorizontal: 12 },
  coverText: { fontSize: 12, color: '#fff' },

  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    // Two buttons must fit beside the counts on the smallest phones.
    minWidth: Screen.width < 360 ? 56 : 74,
    height: 34,
    marginLeft: 8,
    paddingHorizontal: 8,
    borderRadius: 17,
    backgroundColor: '#2b2d30',
  },
  buttonText: { fontSize: 13, fontWeight: 'normal', color: Theme.common.fontColor },
  roundButton: { minWidth: 34, paddingHorizontal: 0 },
  settingsIcon: { width: 19, height: 19 },
  follow: { minWidth: 92, backgroundColor: Colors.goldenYellow },
  followText: { marginLeft: 2, fontSize: 14, fontWeight: 'bold', color: '#191a1d' },
  followed: { flexDirection: 'row' },

  nothing: { paddingVertical: 50, backgroundColor: Theme.background },
  noTitles: { height: 80 },
  titles: { flexDirection: 'row', justifyContent: 'space-around', height: TITLES, marginBottom: 5 },
  title: { alignItems: 'center', justifyContent: 'flex-end', paddingHorizontal: 6 },
  titleText: { fontSize: 14, lineHeight: 20, color: '#ffffff80' },
  chosen: { fontWeight: 'bold', color: Theme.common.fontColor },
  line: { width: 22, height: 3, marginTop: 6, marginBottom: 4, borderRadius: 2 },
  chosenLine: { backgroundColor: Colors.goldenYellow },
});
