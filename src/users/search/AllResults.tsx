import { type ReactNode, useCallback, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import type { UserRecord } from '@/api/people';
import type { LibraryPhoto } from '@/api/photos';
import type { WorksRecord } from '@/api/works';
import { LoadingIndicator } from '@/kit/LoadingIndicator';
import { useNavigator } from '@/kit/screenHooks';
import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { EmptyList } from '@/widgets/EmptyList';
import { RefreshableView } from '@/widgets/RefreshableView';
import { useDeletedWorks } from '@/widgets/useDeletedWorks';
import { worksRow } from '@/works/card/tileLayout';
import { WorksGridItem, type WorksRow } from '@/works/card/WorksGridItem';

import { UserCard } from './UserCard';
import { type ResultsProps, useResults } from './useResults';

type FoundUser = UserRecord & { works?: WorksRecord[] };

interface FoundStrip {
  key: string;
  itemFullSpan: true;
  users?: FoundUser[];
  photos?: LibraryPhoto[];
}

/** The keys contain the keywords, so that the strips of a new search start at their first picture. */
function stripsOf(keywords: string, users: FoundUser[], photos: LibraryPhoto[]): FoundStrip[] {
  return [
    ...(users.length > 0 ? [{ key: `users-${keywords}`, itemFullSpan: true as const, users }] : []),
    ...(photos.length > 0 ? [{ key: `photos-${keywords}`, itemFullSpan: true as const, photos }] : []),
  ];
}

interface Props extends ResultsProps {
  showUsers: () => void;
  showPhotos: () => void;
}

/** The best results of all kinds: a few users and photos, and works below them. */
export function AllResults({ showUsers, showPhotos, ...props }: Props) {
  const { keywords } = props;
  const navigator = useNavigator();
  useEffect(() => Tools.UMeng.Event('SearchIndex'), []);
  const {
    list,
    loader,
    props: listProps,
    isFirst,
  } = useResults<WorksRow | FoundStrip>(async (page) => {
    const data = { page, keywords, tags: keywords, type: 'keywords' };
    const { users, photos, works = [] } = await post({ url: API.searchAll, data });
    const strips = page === 1 ? stripsOf(keywords, users ?? [], photos ?? []) : [];
    return { items: [...strips, ...works.map((record) => worksRow(record, true))], hasMore: works.length > 0 };
  }, props);
  useDeletedWorks(loader.remove);
  const showDetail = useCallback(
    (item: WorksRecord) => navigator.push('fullScreenWorks', { item, type: 'keywords', tags: keywords }),
    [navigator, keywords],
  );

  if (isFirst) return <LoadingIndicator size="large" color={Colors.grey} />;
  if (list.items.length === 0) return <EmptyList list={list} loader={loader} text="没有搜索到相关内容" />;

  const draw = (row: WorksRow | FoundStrip) => {
    if ('id' in row) return <WorksGridItem item={row} showDetail={showDetail} />;
    const { users, photos } = row;
    return users ? (
      <Section title="可能感兴趣的人" onMore={showUsers}>
        {users.map((user) => (
          <UserCard key={user.user_id} item={user} navigator={navigator} />
        ))}
      </Section>
    ) : (
      <Section title="图库（可商用）" onMore={showPhotos}>
        {photos!.map((photo, index) => (
          <Touchable
            key={photo.id}
            aria-label={`第${index + 1}张图片`}
            onPress={() => navigator.push('photoDetail', { image: photo })}
          >
            <RetriedImage source={{ uri: photo.imageMedium }} style={styles.photo} />
          </Touchable>
        ))}
      </Section>
    );
  };
  return (
    <RefreshableView
      {...listProps}
      key={keywords}
      style={styles.list}
      enableGrid
      numColumns={2}
      footerHeight={50}
      renderItem={({ item }) => draw(item)}
    />
  );
}

function Section({ title, onMore, children }: { title: string; onMore: () => void; children: ReactNode }) {
  return (
    <View style={styles.section}>
      <View style={styles.header}>
        <Text style={styles.title}>{title}</Text>
        <Touchable hitSlop={12} onPress={onMore}>
          <Text style={styles.more}>查看更多</Text>
        </Touchable>
      </View>
      <Strip contentContainerStyle={styles.strip}>{children}</Strip>
    </View>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  section: { paddingBottom: 14 },
  header: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    height: 50,
    paddingHorizontal: 16,
  },
  title: { fontSize: 16, fontWeight: 'bold', color: Theme.common.fontColor },
  more: { fontSize: 13, color: Colors.grey },
  strip: { gap: 12, paddingLeft: 16, paddingRight: 20 },
  photo: { width: 158, height: 220, borderRadius: 6, backgroundColor: Theme.backgroundLight },
});
