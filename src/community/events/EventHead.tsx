import { type ReactNode } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import type { TalkSubject } from '@/api/events';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { useUser } from '@/models/useRecords';
import { avatarCopy } from '@/platform/pictureCopies';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import { openFromOutside } from '@/services/navigation/outside';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { placeText } from '@/widgets/RankList';
import prizeIcon from '~assets/images/prize.png';
import rankIcon from '~assets/images/rank.png';
import searchIcon from '~assets/images/search.png';

import { isOver } from './daysLeft';

interface Props {
  topic: TalkSubject;
  subject: string;
  /** Changes with each refresh, so that the viewer's rank is loaded again. */
  rankTurn: number;
  onHeight: (height: number) => void;
}

/** The header above the works of an event, with its picture and the viewer's rank. */
export function EventHead({ topic, subject, rankTurn, onHeight }: Props) {
  const picture = Screen.isNotch ? topic.bangs_img : topic.top_img;
  return (
    // Browsers report a height of 0 while another screen covers this one.
    <View onLayout={({ nativeEvent: { layout } }) => layout.height > 0 && onHeight(layout.height)}>
      {picture ? (
        <View>
          <RetriedImage source={{ uri: picture }} style={styles.picture} />
          <View style={[styles.picture, styles.shade]} />
        </View>
      ) : null}
      {topic.is_top === 2 && <RankBar key={rankTurn} topic={topic} subject={subject} />}
      {topic.tops?.startsWith('中华之美') && <CollectionBar count={topic.works_count} />}
      <View style={styles.gap} />
    </View>
  );
}

/** The viewer's own rank, with buttons for the complete ranking and the list of winners. */
function RankBar({ topic, subject }: Pick<Props, 'topic' | 'subject'>) {
  const navigator = useNavigator();
  const viewer = useUser();
  const isRunning = !isOver(topic);
  const { value: own, refresh } = useLoad(
    async () => (viewer ? ask(API.topicWorksRank, { topic_id: topic.id }) : undefined),
    viewer?.user_id,
  );
  useAppEvent('works-like', refresh);
  return (
    <Bar
      buttons={
        <>
          <IconButton
            label="排行榜"
            icon={rankIcon}
            onPress={() => navigator.push('worksEventLikes', { subject: `${subject}排行榜`, topic })}
          />
          {!isRunning && topic.winning_url ? (
            <IconButton
              label="获奖名单"
              icon={prizeIcon}
              onPress={() =>
                openFromOutside('webview', { url: topic.winning_url, title: '获奖名单', hideNavBar: false })
              }
            />
          ) : null}
        </>
      }
    >
      {viewer ? (
        <>
          <RetriedImage source={{ uri: avatarCopy(viewer.avatar) }} style={styles.avatar} />
          <Text style={styles.light}>
            <Text style={styles.number}>{own?.scores ?? 0}</Text> 赞·当前排名第{' '}
            <Text style={styles.number}>{own?.rank ? placeText(own.rank) : '--'}</Text> 名
          </Text>
        </>
      ) : (
        <Text style={styles.light}>看看谁的作品最受喜欢</Text>
      )}
    </Bar>
  );
}

function CollectionBar({ count }: { count: number }) {
  const navigator = useNavigator();
  return (
    <Bar
      buttons={
        <IconButton label="搜索入选作品" icon={searchIcon} onPress={() => navigator.push('searchZhonghua', {})} />
      }
    >
      <Text style={styles.light}>
        <Text style={styles.number}>{count}</Text> 篇作品入选
      </Text>
    </Bar>
  );
}

const Bar = ({ children, buttons }: { children: ReactNode; buttons: ReactNode }) => (
  <View style={styles.bar}>
    <View style={styles.own}>{children}</View>
    {buttons}
  </View>
);

const IconButton = ({ label, icon, onPress }: { label: string; icon: ImageSourcePropType; onPress: () => void }) => (
  <Touchable aria-label={label} style={styles.button} onPress={onPress}>
    <Image source={icon} style={styles.icon} resizeMode="contain" />
  </Touchable>
);

const styles = StyleSheet.create({
  picture: { width: Screen.width, height: Screen.navBarHeight + 120 },
  /** Darkens the picture, so that white text on it stays readable. */
  shade: { position: 'absolute', top: 0, left: 0, backgroundColor: 'rgba(0, 0, 0, 0.25)' },
  gap: { height: 8, backgroundColor: Theme.background },
  bar: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 15,
    paddingRight: 5,
    backgroundColor: Theme.backgroundLight,
  },
  own: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  avatar: { width: 28, height: 28, marginRight: 8, borderRadius: 14 },
  light: { fontSize: 14, color: Colors.grey },
  number: { fontSize: 18, color: Theme.common.fontColor },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 24, height: 24 },
});
