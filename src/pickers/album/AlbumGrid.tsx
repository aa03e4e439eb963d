import { useEffect, useMemo, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { PickedImage, PickerParams } from '@/models/pickedPictures';
import { album } from '@/platform/album';
import { toastUnkept, whyUnkept } from '@/services/storageFull';
import { groupArray } from '@/services/tools/lists';
import { Theme } from '@/theme/Theme';
import { RefreshableView } from '@/widgets/RefreshableView';
import { usePagedList } from '@/widgets/usePagedList';

import { albumPages } from './albumPages';
import { AssetItem, GAP, tileSide } from './AssetItem';
import type { Selection } from './Selection';

interface Props extends Pick<PickerParams, 'assetType' | 'skipGifs'> {
  /** The album whose pictures are shown. By default, the pictures of all albums are shown. */
  albumId?: string;
  selection?: Selection;
  /** Called when the user taps a picture. `tile` is the pressed view, from which the full-screen viewer opens. */
  onPress: (item: PickedImage, tile: View) => void;
}

/**
 * The first cell of the grid. It adds files to the album in browsers, and gives the app access to more photos on
 * phones. Only shown if `album.canAdd` is true.
 */
const addTile = { id: 'add' };

type Cell = PickedImage | typeof addTile;

function rowsOf(images: PickedImage[], canAdd: boolean) {
  const cells: Cell[] = canAdd ? [addTile, ...images] : images;
  return groupArray(cells, 3).map((row) => ({ id: row[0].id, cells: row }));
}

/** The pictures of an album, newest first, in rows of three. */
export function AlbumGrid({ assetType = 'Photos', skipGifs, albumId, selection, onPress }: Props) {
  const { list, loader, props } = usePagedList(albumPages({ assetType, skipGifs, albumId }), albumId);
  const hasLoaded = list.page > 0;
  const canAdd = album.canAdd && !albumId && hasLoaded;
  const isEmpty = hasLoaded && !canAdd && list.items.length === 0;
  const notice = isEmpty ? '相册是空的' : whyUnkept(list.failure);
  const rows = useMemo(() => rowsOf(list.items, canAdd), [list.items, canAdd]);

  useEffect(() => (hasLoaded ? album.onChange(() => void loader.catchUp()) : undefined), [hasLoaded, loader]);

  const [isAdding, setAdding] = useState(false);

  /** Adds pictures to the album and selects them immediately, in the order in which the user picked them. */
  async function addPictures() {
    if (isAdding) return;
    setAdding(true);
    const { added, failure } = await album.add(assetType, { areStill: skipGifs });
    if (failure) toastUnkept(failure, '有文件打不开，请换一个');
    await loader.refresh();
    selection?.add(loader.list.items.filter(({ id }) => added.some((one) => one.id === id)).reverse());
    setAdding(false);
  }

  return (
    <RefreshableView
      // The key resets the scroll position when the user opens another album.
      key={albumId}
      style={styles.list}
      data={rows}
      renderItem={({ item: { cells } }) => (
        <View style={styles.row}>
          {cells.map((cell) =>
            'uri' in cell ? (
              <AssetItem key={cell.id} item={cell} selection={selection} onPress={onPress} />
            ) : (
              <AddTile
                key={cell.id}
                title={assetType === 'Videos' ? '添加视频' : '添加图片'}
                isAdding={isAdding}
                onPress={addPictures}
              />
            ),
          )}
        </View>
      )}
      ListHeaderComponent={() => (notice ? <Text style={styles.empty}>{notice}</Text> : null)}
      windowSize={5}
      endReachedInterval={0}
      allowInfinite={list.hasMore}
      isInfiniting={list.request !== null}
      onInfinite={loader.loadMore}
      onRetry={props.onRetry}
    />
  );
}

interface AddTileProps {
  title: string;
  /** Whether files are being added, which takes a while if they are large. */
  isAdding: boolean;
  onPress: () => void;
}

function AddTile({ title, isAdding, onPress }: AddTileProps) {
  const side = tileSide();
  return (
    <Touchable style={[styles.add, { width: side, height: side }]} onPress={onPress}>
      {isAdding ? (
        <ActivityIndicator size="large" color={Theme.common.fontColorLight} />
      ) : (
        <Icons.Ionicons name="ios-add" size={44} color={Theme.common.fontColorLight} />
      )}
      <Text style={styles.addText}>{isAdding ? '正在添加…' : title}</Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1, backgroundColor: Theme.background },
  row: { flexDirection: 'row' },
  empty: { marginTop: 120, textAlign: 'center', fontSize: 14, color: Theme.common.fontColorLight },
  add: {
    marginLeft: GAP,
    marginTop: GAP,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Theme.backgroundLight,
  },
  addText: { fontSize: 12, color: Theme.common.fontColorLight },
});
