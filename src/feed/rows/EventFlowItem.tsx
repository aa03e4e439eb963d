/*
 * Shows a cover picture in one of two layouts, as a tile in a grid or as a band across the screen.
 * Without chips the whole picture is one link, whose way comes from the row. With chips the
 * picture itself isn't touchable; a dark layer over it carries the title and a button for each
 * chip that leads somewhere.
 */
import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { RetriedImage } from '@/platform/RetriedImage';
import { Screen } from '@/theme/Screen';
import { GAP, tileWidth } from '@/works/card/tileLayout';

import type { FlowRow } from '../list/feedRows';
import { go, wayOfChip, wayOfRow } from '../targets';

interface Props {
  row: FlowRow;
  /** The layout of the surrounding list: "grid" for a tile between works in two columns. */
  listType: 'grid' | 'card';
}

/** A cover picture that opens a screen of the app, or has several links on it. */
export function EventFlowItem({ row, listType }: Props) {
  const isTile = listType === 'grid';
  const cover = row.images?.[isTile ? 'grid' : 'row'];
  // A tile's height includes the gap: its margin of GAP / 2 above and below adds up to the GAP
  // subtracted here, so the tile fills row.height exactly. A band keeps the cover's proportions:
  // 800 × 300 on a screen 400 points wide becomes 150 high.
  const height = isTile ? (row.height ?? 0) - GAP : cover && (Screen.width * cover.height) / cover.width;
  // Also catches a cover without a usable size, for which the division gives NaN or 0.
  if (!cover || !height || height <= 0) return null;

  // May be undefined for a type without a route. The picture is then still shown, but a tap does
  // nothing.
  const way = wayOfRow(row);
  const chips = row.tagsGroup ?? [];
  const size = { width: isTile ? tileWidth() : Screen.width, height };
  const picture = <RetriedImage source={{ uri: cover.source }} style={size} />;
  return (
    <View style={isTile ? styles.tile : styles.band}>
      {chips.length === 0 ? (
        <Touchable aria-label={row.title} onPress={() => way && go(way)}>
          {picture}
        </Touchable>
      ) : (
        <>
          {picture}
          <View style={styles.over}>
            <Text style={styles.title}>{row.title}</Text>
            {chips.map((chip) => {
              const wayOn = wayOfChip(chip);
              // A chip without a route is left out, so no button is without effect.
              if (!wayOn) return null;
              return (
                <Touchable
                  key={`${chip.tag_type} ${chip.title}`}
                  style={[styles.chip, row.type === 'photos' && styles.photos]}
                  onPress={() => go(wayOn)}
                >
                  <Text style={[styles.word, row.type === 'photos' && styles.photosWord]} numberOfLines={1}>
                    #{chip.title}
                  </Text>
                </Touchable>
              );
            })}
          </View>
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  tile: { margin: GAP / 2, borderRadius: 4, overflow: 'hidden' },
  band: { marginBottom: 8 },
  over: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#00000050',
  },
  title: { marginBottom: 16, fontSize: 14, color: '#fff' },
  chip: {
    width: '84%',
    height: 32,
    marginBottom: 8,
    paddingHorizontal: 16,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#FFD012',
  },
  word: { fontSize: 14, color: '#000' },
  photos: { backgroundColor: '#1298FF' },
  photosWord: { color: '#fff' },
});
