import { FlatList, StyleSheet, type View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { PickedImage, PickerParams } from '@/models/pickedPictures';
import { album } from '@/platform/album';
import { toast } from '@/services/tools/feedback';
import { Theme } from '@/theme/Theme';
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

/** The pictures of an album, the newest first, three to a row. */
export function AlbumGrid({ assetType = 'Photos', skipGifs, albumId, selection, onPress }: Props) {
  const { list, loader } = usePagedList(albumPages({ assetType, skipGifs, albumId }), albumId);
  const hasAddTile = album.canAdd && !albumId && list.page > 0;
  const cells: (PickedImage | typeof addTile)[] = hasAddTile ? [addTile, ...list.items] : list.items;
  const rowHeight = tileSide() + GAP;

  /** Whoever adds pictures wants them, so they are chosen at once. */
  async function addPictures() {
    try {
      const added = new Set((await album.add(assetType)).map(({ id }) => id));
      await loader.refresh();
      selection?.add(loader.list.items.filter(({ id }) => added.has(id)));
    } catch {
      toast('这个文件打不开，请换一个');
    }
  }

  return (
    <FlatList
      // A new album begins at its top.
      key={albumId}
      style={styles.list}
      data={cells}
      numColumns={3}
      keyExtractor={({ id }) => id}
      getItemLayout={(_, row) => ({ index: row, length: rowHeight, offset: rowHeight * row })}
      renderItem={({ item }) =>
        'uri' in item ? (
          <AssetItem item={item} selection={selection} onPress={onPress} />
        ) : (
          <AddTile title={assetType === 'Videos' ? '添加视频' : '添加图片'} onPress={addPictures} />
        )
      }
      ListEmptyComponent={list.page > 0 ? <Text style={styles.empty}>相册是空的</Text> : null}
      windowSize={7}
      onEndReachedThreshold={0.5}
      onEndReached={loader.loadMore}
    />
  );
}

function AddTile({ title, onPress }: { title: string; onPress: () => void }) {
  const side = tileSide();
  return (
    <Touchable style={[styles.add, { width: side, height: side }]} onPress={onPress}>
      <Icons.Ionicons name="ios-add" size={44} color={Theme.common.fontColorLight} />
      <Text style={styles.addText}>{title}</Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1, backgroundColor: Theme.background },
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
