import { Image, StyleSheet, View } from 'react-native';

import type { UserRecord } from '@/api/people';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import laurel from '~assets/images/rank_icon.png';

import { RefreshableView } from './RefreshableView';
import { showUser, UserAvatar } from './UserAvatar';

interface RankEntry {
  user: UserRecord;
  /** The position in the ranking, 0 if the user isn't ranked, or undefined until the position is known. */
  rank?: number;
  /** The score with its unit. */
  score: string;
}

interface Props {
  entries: RankEntry[];
  /** The signed-in user's own position, shown below the list. */
  own?: RankEntry;
}

/** A ranking of users. */
export const RankList = ({ entries, own }: Props) => (
  <View style={styles.page}>
    <RefreshableView
      data={entries.map((entry) => ({ ...entry, id: entry.user.user_id }))}
      renderItem={({ item }) => <RankRow {...item} />}
      footerHeight={own && FOOTER}
    />
    {own && (
      <View style={styles.own}>
        <RankRow {...own} />
      </View>
    )}
  </View>
);

/** The colours of the laurels for the first three positions: gold, silver and bronze. */
const medals = ['#f4b245', '#afafaf', '#c56528'];

/** The service only counts positions up to this one. All others are shown as "200+". */
const COUNTED = 200;
export const placeText = (rank: number) => (rank > COUNTED ? `${COUNTED}+` : `${rank}`);

function RankRow({ user, rank, score }: RankEntry) {
  const medal = medals[(rank ?? 0) - 1];
  return (
    <Touchable style={styles.row} onPress={() => showUser(user)}>
      <View style={styles.place}>
        {medal && <Image source={laurel} style={styles.laurel} tintColor={medal} />}
        {rank !== undefined && (
          <Text maxScale={1} style={rank === 0 ? styles.unlisted : styles.number}>
            {rank === 0 ? '未上榜' : placeText(rank)}
          </Text>
        )}
      </View>
      <UserAvatar user={user} width={48} vIconSize={10} />
      <Text style={styles.name} numberOfLines={1}>
        {user.username}
      </Text>
      <Text style={styles.score}>{score}</Text>
    </Touchable>
  );
}

const HEIGHT = 72;
const FOOTER = HEIGHT + (Screen.isIPhoneX ? 18 : 0);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  row: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 12 },
  place: { minWidth: 44, height: 25, alignItems: 'center', justifyContent: 'center' },
  laurel: { position: 'absolute', width: 28, height: 25 },
  number: { fontSize: 16, color: Theme.common.fontColor },
  unlisted: { fontSize: 12, color: Colors.grey },
  name: { flex: 1, marginHorizontal: 10, fontSize: 17, color: Theme.common.fontColor },
  score: { fontSize: 15, color: Colors.grey },
  own: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: FOOTER,
    backgroundColor: Theme.backgroundLight,
    shadowColor: '#000',
    shadowOpacity: 0.5,
    shadowRadius: 6,
  },
});
