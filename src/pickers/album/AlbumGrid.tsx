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
  /** All albums when absent. */
  albumId?: string;
  selection?: Selection;
  /** `tile` lies where the picture is seen. */
  onPress: (item: PickedImage, tile: View) => void;
}

/** Stands before the pictures where the machine's own can be added to the album. */
const addTile = { id: 'add' };

type Cell = PickedImage | typeof addTile;

function rowsOf(images: PickedImage[], canAdd: boolean) {
  const cells: Cell[] = canAdd ? [addTile, ...images] : images;
  return groupArray(cells, 3).map((row) => ({ id: row[0].id, cells: row }));
}

/** The pictures of an album, the newest first, three to a row. */
export function AlbumGrid({ assetType = 'Photos', skipGifs, albumId, selection, onPress }: Props) {
  const { list, loader, props } = usePagedList(albumPages({ assetType, skipGifs, albumId }), albumId);
  const hasLoaded = list.page > 0;
  const canAdd = album.canAdd && !albumId && hasLoaded;
  const isEmpty = hasLoaded && !canAdd && list.items.length === 0;
  const notice = isEmpty ? '相册是空的' : whyUnkept(list.failure);
  const rows = useMemo(() => rowsOf(list.items, canAdd), [list.items, canAdd]);

  useEffect(() => (hasLoaded ? album.onChange(() => void loader.catchUp()) : undefined), [hasLoaded, loader]);

  const [isAdding, setAdding] = useState(false);

  /** Whoever adds pictures wants them, so they are chosen at once, in the order in which they were given. */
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
      // A new album begins at its top.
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
  /** Large files take their time. */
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
