import { type ReactElement, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { LibraryPhoto } from '@/api/photos';
import { LoadingIndicator } from '@/kit/LoadingIndicator';
import { NoData } from '@/kit/NoData';
import { Reload } from '@/kit/Reload';
import { useFocus, useNavigator } from '@/kit/screenHooks';
import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { useAppEvent } from '@/kit/useAppEvent';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { Settings } from '@/services/Settings';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import type { ListSettings } from '@/widgets/list/RowList.types';
import { PhotoTile, STRIP, StripTile, tileHeight } from '@/widgets/PhotoTile';
import { RefreshableView } from '@/widgets/RefreshableView';
import { usePagedList } from '@/widgets/usePagedList';

import { choosePhoto, type PhotoTarget } from './choosePhoto';
import { recentPhotos } from './recentPhotos';

interface Props extends PhotoTarget, Pick<ListSettings, 'onScroll'> {
  /**
   * A category, a tag or a search term. With null, nothing is shown, because the user hasn't searched for anything yet.
   */
  tag: string | null;
  /** Whether to list the user's favourite photos instead of those for `tag`. */
  favorite?: boolean;
  /** A view above the photos that scrolls with them. */
  header?: ReactElement;
  /** Whether the list begins with the photos that the user has used most recently. */
  hasRecent?: boolean;
}

interface Row {
  id: string | number;
  height: number;
  photo: LibraryPhoto;
}

/** Whether a photo has the thumbnail and the size that the list needs to show it. */
const isWhole = ({ imageThumb, width, height }: LibraryPhoto) => Boolean(imageThumb) && width > 0 && height > 0;

const toRows = (photos: LibraryPhoto[] = []): Row[] =>
  photos.filter(isWhole).map((photo) => ({ id: photo.id, height: tileHeight(photo), photo }));

const keyOf = (tag: string) => `photo-library-${tag}`;

async function askPage(tag: string, page: number, from?: string): Promise<LibraryPhoto[] | undefined> {
  const { photos } = await ask(API.getPhotoLibrary, { page, tag, from });
  if (page === 1 && photos?.length) Settings.setItem(keyOf(tag), { photos }).catch(() => undefined);
  return photos;
}

const askFavorites = async (page: number) => (await ask(API.photos.favorites, { page })).photos;

/**
 * A list of library photos in two columns. The previous results for a category are shown until the service responds.
 */
export function PhotoList({ tag, favorite, header, hasRecent, onScroll, ...target }: Props) {
  const navigator = useNavigator();
  const question = favorite ? 'favorites' : tag;
  const { list, loader, props } = usePagedList<Row>(async (page) => {
    const photos = favorite ? await askFavorites(page) : await askPage(tag ?? '', page, target.from);
    return { items: toRows(photos), hasMore: Boolean(photos?.length) };
  }, question);
  useAppEvent('favorite-removed', () => favorite && loader.noteGone());

  const [kept, setKept] = useState<{ tag: string; rows: Row[] }>();
  useEffect(() => {
    if (!tag || favorite) return;
    const show = (stored: { photos?: LibraryPhoto[] } | null) => setKept({ tag, rows: toRows(stored?.photos) });
    Settings.getAnswer<{ photos?: LibraryPhoto[] }>(keyOf(tag)).then(show, () => undefined);
  }, [tag, favorite]);

  const isOpening = list.page === 0;
  const rows = isOpening && kept && kept.tag === tag ? kept.rows : list.items;
  const choose = (photo: LibraryPhoto) =>
    choosePhoto(photo, favorite ? { ...target, photoLibraryMode: true } : target, navigator);

  if (question === null) return null;
  if (rows.length === 0 && !header) {
    if (isOpening && list.failure === undefined) return <LoadingIndicator size="large" color={Colors.grey} />;
    if (list.failure !== undefined) return <Reload onReload={() => void loader.load()} />;
    return <NoData text={favorite ? '没有收藏的图片' : '没有搜索到图片'} onReload={() => void loader.load()} />;
  }
  return (
    <RefreshableView
      key={question}
      {...props}
      data={rows}
      enableGrid
      numColumns={2}
      style={styles.list}
      onScroll={onScroll}
      ListHeaderComponent={() => header ?? (hasRecent ? <RecentPhotos onPress={choose} /> : null)}
      renderItem={({ item: { photo } }) => (
        <PhotoTile label="图片" address={photo.imageThumb} {...sizeOf(photo)} onPress={() => choose(photo)} />
      )}
    />
  );
}

const sizeOf = ({ width, height }: LibraryPhoto) => ({ width, height });

function RecentPhotos({ onPress }: { onPress: (photo: LibraryPhoto) => void }) {
  const [photos, setPhotos] = useState<LibraryPhoto[]>([]);
  useFocus(() => void recentPhotos.read().then(setPhotos));
  if (photos.length === 0) return null;
  return (
    <Strip contentContainerStyle={styles.recent}>
      <View style={styles.caption}>
        <Text style={styles.captionText}>最近使用</Text>
      </View>
      {photos.map((photo) => (
        <StripTile key={photo.id} address={photo.imageThumb} {...sizeOf(photo)} onPress={() => onPress(photo)} />
      ))}
    </Strip>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1, backgroundColor: Theme.background },
  recent: { gap: 8, height: STRIP + 16, paddingRight: 10 },
  caption: { width: 30, height: STRIP, alignItems: 'center', justifyContent: 'center', paddingLeft: 8 },
  captionText: { width: 16, fontSize: 14, lineHeight: 20, color: Theme.common.fontColor },
});
