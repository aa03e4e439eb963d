/*
 * Shows element pictures in a grid of five columns, filled either by a search with a tag or from
 * the photo editor's stored list of recent choices. Both grids only load their records and hand
 * them to one shared list, which draws the tiles and reports a tap through onSelect. Neither grid
 * stores a choice itself; the recent one reads storage again when an app event announces a change.
 */
import { FlatList, Image, StyleSheet } from 'react-native';

import type { ElementRecord } from '@/api/catalogue';
import { Reload } from '@/kit/Reload';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import { useLoad } from '@/kit/useLoad';
import { RetriedImage } from '@/platform/RetriedImage';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import add from '~assets/images/pe_toolbar_add.png';

import { getElements, getLatest } from './elementLists';

interface Props {
  onSelect: (element: ElementRecord) => void;
}

/** The elements of a category, or those that match a search term. */
export function ElementGrid({ tag, onSelect, onCustom }: Props & { tag: string; onCustom?: () => void }) {
  const { value, hasFailed, isLoading, reload } = useLoad(() => getElements(tag), tag);
  if (hasFailed) return <Reload onReload={reload} />;
  return (
    <Tiles
      elements={value ?? []}
      hint={isLoading ? '正在加载…' : '没有找到相关的贴纸'}
      onSelect={onSelect}
      onCustom={onCustom}
    />
  );
}

/** The elements that the user has chosen most recently. */
export function LatestGrid({ onSelect }: Props) {
  const { value = [], refresh } = useLoad(() => getLatest('photo'));
  // keepLatest emits this event after its write to storage has finished, so the new read finds the
  // latest element at the front.
  useAppEvent('pe-elements-recent-update', refresh);
  return <Tiles elements={value} onSelect={onSelect} />;
}

type Tile = ElementRecord | 'custom';

interface TilesProps extends Props {
  elements: ElementRecord[];
  /** The text that is shown if there are no elements. */
  hint?: string;
  /** Opens the user's own stickers. With this callback, the grid begins with a button for them. */
  onCustom?: () => void;
}

function Tiles({ elements, hint, onSelect, onCustom }: TilesProps) {
  // With the button, the list has at least one entry, so the hint can appear only without
  // onCustom. In the keys, a record without an id falls back to its position in this combined
  // list.
  const tiles: Tile[] = onCustom ? ['custom', ...elements] : elements;
  return (
    <FlatList
      data={tiles}
      numColumns={columns}
      keyExtractor={(tile, index) => String(tile === 'custom' ? tile : (tile.id ?? index))}
      keyboardShouldPersistTaps="handled"
      style={styles.grid}
      contentContainerStyle={styles.rows}
      columnWrapperStyle={styles.row}
      ListEmptyComponent={<Text style={styles.hint}>{hint}</Text>}
      renderItem={({ item }) =>
        item === 'custom' ? (
          <Touchable aria-label="我的贴纸" style={styles.tile} onPress={() => onCustom?.()}>
            <Image source={add} style={styles.add} />
          </Touchable>
        ) : (
          <Touchable aria-label={item.name} style={styles.tile} onPress={() => onSelect(item)}>
            <RetriedImage source={{ uri: item.imageThumb }} resizeMode="contain" style={styles.picture} />
          </Touchable>
        )
      }
    />
  );
}

const columns = 5;
const gap = 8;
/**
 * The 30 is the padding of 15 on both sides. At a screen width of 390, 390 - 30 - 32 leaves 328,
 * and a fifth of that is rounded down from 65.6 to 65. Rounding up could make five tiles wider
 * than the row.
 */
const side = Math.floor((Screen.width - 30 - (columns - 1) * gap) / columns);

const styles = StyleSheet.create({
  grid: { flex: 1 },
  rows: { gap, paddingHorizontal: 15, paddingVertical: 8 },
  row: { gap },
  tile: {
    width: side,
    height: side,
    borderRadius: 6,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#2b2c31',
  },
  picture: { width: side - 14, height: side - 14 },
  add: { width: 28, height: 28 },
  hint: { marginTop: 50, fontSize: 13, textAlign: 'center', color: Theme.common.fontColorLight },
});
