import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import type { TalkPeriod } from '@/api/talks';
import { CommentBar } from '@/comments/CommentBar';
import { CommentList } from '@/comments/CommentList';
import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { Reload } from '@/kit/Reload';
import { useNavigator, useReturn } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import { useLoad } from '@/kit/useLoad';
import { avatarCopy } from '@/platform/pictureCopies';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { FadingBar, useBarFade } from '@/widgets/FadingBar';
import { ListsBelow, type ListsBelowHandle } from '@/widgets/ListsBelow';

import { OrderBar } from '../OrderBar';
import { useTexts } from './talkTexts';

interface Props {
  /** Links from outside the app only contain the id. */
  item: Pick<TalkPeriod, 'id'> & Partial<TalkPeriod>;
  /**
   * If set, the page opens scrolled down to the texts. "likes" shows the latest texts, any other value the most
   * popular.
   */
  initial?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    vellumoraDetail: Props;
  }
}

/** The picture of a week, with the lines of text that users have written about it. */
export default function VellumoraDetail(props: Partial<Props>) {
  const { item } = props;
  return item ? <TalkPage {...props} item={item} /> : <BasePage />;
}

function TalkPage({ item, initial }: Props) {
  const navigator = useNavigator();
  const id = Number(item.id);
  const {
    value = item,
    isLoading,
    hasFailed,
    reload,
  } = useLoad(() => post({ url: API.vellumora.info, data: { id } }).then(({ result }) => result), id);
  const fade = useBarFade();
  useReturn(reload);
  return (
    <BasePage navBarHidden statusBarStyle="default" isLoading={isLoading}>
      {isWhole(value) ? (
        <Period key={id} period={value} initial={initial} fade={fade} onChange={reload} />
      ) : (
        <>
          {hasFailed && <Reload onReload={reload} />}
          <FadingBar opacity={fade.opacity} onBack={() => navigator.pop()} />
        </>
      )}
    </BasePage>
  );
}

const isWhole = (period: Props['item']): period is TalkPeriod => period.inside_images_url !== undefined;

interface PeriodProps extends Pick<Props, 'initial'> {
  period: TalkPeriod;
  fade: ReturnType<typeof useBarFade>;
  /** Called when the counts in `period` are out of date. */
  onChange: () => void;
}

function Period({ period, initial, fade, onChange }: PeriodProps) {
  const navigator = useNavigator();
  const lists = useRef<ListsBelowHandle>(null);
  const hot = useTexts(period.id, 'hot', navigator);
  const latest = useTexts(period.id, 'latest', navigator);
  useAppEvent('vellumora-works-deleted', onChange);
  return (
    <View style={styles.page}>
      <FadingBar title={period.title} opacity={fade.opacity} onBack={() => navigator.pop()} />
      <ListsBelow
        ref={lists}
        initial={initial ? Number(initial === 'likes') : undefined}
        barHeight={Screen.navBarHeight}
        onScroll={fade.follow}
        titles={(segment, choose) => (
          <OrderBar order={segment} onChoose={choose}>
            <Touchable style={styles.earlier} onPress={() => navigator.push('vellumoraIndex')}>
              <Text style={styles.light}>往期活动 </Text>
              <Icons.Ionicons name="ios-arrow-forward" size={14} color={Colors.grey} />
            </Touchable>
          </OrderBar>
        )}
        lists={[hot, latest].map((texts) => ({
          loader: texts.loader,
          draw: (place) => <CommentList {...place} comments={texts} />,
        }))}
      >
        <Picture period={period} />
      </ListsBelow>
      <CommentBar
        comments={latest}
        placeholder={period.placeholder || '请输入内容'}
        navBarHidden
        onSending={() => lists.current?.showList(1)}
        onSent={() => {
          onChange();
          void hot.loader.catchUp();
        }}
      />
    </View>
  );
}

function Picture({ period }: { period: TalkPeriod }) {
  const navigator = useNavigator();
  const { image_user: photographer } = period;
  return (
    <View style={styles.talk}>
      <RetriedImage source={{ uri: period.inside_images_url }} style={styles.picture} />
      {period.images_introduce ? (
        <Touchable style={styles.story} onPress={() => navigator.push('vellumoraStory', { item: period })}>
          {photographer?.avatar ? (
            <>
              <RetriedImage source={{ uri: avatarCopy(photographer.avatar) }} style={styles.avatar} />
              <Text style={styles.onPicture}>{photographer.username}</Text>
            </>
          ) : null}
          <View style={styles.page} />
          <Text style={styles.onPicture}>查看图片故事</Text>
        </Touchable>
      ) : null}
      <View style={styles.words}>
        <Text style={styles.title}>
          第{period.number_periods}期·{period.title}
        </Text>
        <Text style={styles.explain}>{period.explain}</Text>
        <View style={styles.counts}>
          <Text style={styles.light}>{period.add_date}</Text>
          <Text style={styles.light}>{period.participation_number}条内容</Text>
        </View>
      </View>
      <View style={styles.gap} />
    </View>
  );
}

const height = 0.7 * Screen.width;

const styles = StyleSheet.create({
  page: { flex: 1 },
  talk: { backgroundColor: Theme.backgroundLight },
  picture: { width: Screen.width, height },
  story: {
    position: 'absolute',
    top: height - 44,
    left: 0,
    right: 0,
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 15,
    backgroundColor: '#00000060',
  },
  avatar: { width: 32, height: 32, marginRight: 8, borderRadius: 16, borderWidth: 1, borderColor: '#fff' },
  onPicture: { fontSize: 12, color: '#fff' },
  words: { padding: 15 },
  title: { fontSize: 18, color: Theme.common.fontColor },
  explain: { marginTop: 8, fontSize: 14, lineHeight: 22, color: Theme.common.fontColor },
  counts: { flexDirection: 'row', justifyContent: 'space-between', marginTop: 12 },
  light: { fontSize: 12, color: Colors.grey },
  gap: { height: 8, backgroundColor: Theme.background },
  earlier: {
    flex: 1,
    height: 43,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    paddingRight: 15,
  },
});
