/*
 * Shows the albums in a sheet and reports the tapped one through `onSelect`; the parent decides
 * with `isOpen` when the sheet closes. Each opening loads the albums with their covers, shows
 * them, and then fills in the counts one by one. Albums and counts stay in state while the sheet
 * is closed, so the next opening starts with the earlier values until new ones arrive.
 */
import { useEffect, useState } from 'react';
import { Animated, Image, ScrollView, StyleSheet } from 'react-native';

import { FrontView } from '@/kit/FrontView';
import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { AssetType } from '@/models/pickedPictures';
import { album } from '@/platform/album';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

export interface AlbumGroup {
  /** The id of the album. Undefined for the entry that contains the pictures of all albums. */
  id?: string;
  name: string;
}

interface CoveredGroup extends AlbumGroup {
  /** The URL of the thumbnail of the album's newest picture. */
  cover: string;
}

/**
 * The keys must be in lower case, because `friendlyName` converts the title before the lookup:
 * "Camera" becomes "camera" and then "相机". Titles without an entry are shown unchanged.
 */
const friendlyNames: Record<string, string> = { camera: '相机', weixin: '微信', screenshot: '截屏' };

const friendlyName = (name: string) => friendlyNames[name.toLowerCase()] ?? name;

export const wholeAlbum = (assetType: AssetType): AlbumGroup => ({
  name: assetType === 'Videos' ? '所有视频' : '所有图片',
});

/** Returns the albums that contain pictures. */
async function loadGroups(type: AssetType): Promise<CoveredGroup[]> {
  const albums = await album.albums();
  // The entry for all albums comes first, so it is the top row and also the first to be counted.
  const groups = [wholeAlbum(type), ...albums.map(({ id, title }) => ({ id, name: friendlyName(title) }))];
  // The covers are requested at the same time, and `Promise.all` keeps the order of the albums. If
  // one request fails, the whole load fails and the sheet keeps its previous list.
  const covered = groups.map(async (group) => {
    const { assets } = await album.assets({ type, albumId: group.id, first: 1 });
    return { ...group, cover: assets[0]?.thumb };
  });
  // An album without pictures has no cover and is dropped. This applies to the entry for all
  // albums too, so the result can be empty.
  return (await Promise.all(covered)).filter(({ cover }) => cover);
}

interface Props {
  assetType: AssetType;
  selected: AlbumGroup;
  isOpen: boolean;
  onSelect: (group: AlbumGroup) => void;
  onHide: () => void;
}

/** The list of albums, in a sheet that slides up over the pictures. */
export function AlbumGroups({ assetType, selected, isOpen, onSelect, onHide }: Props) {
  const [groups, setGroups] = useState<CoveredGroup[]>([]);
  /** The number of pictures in each album that has been counted, by the album's id. */
  const [counts, setCounts] = useState<ReadonlyMap<string | undefined, number>>(new Map());
  // The initializer runs once, so all renders share one animated value and a running animation
  // isn't lost.
  const [position] = useState(() => new Animated.Value(0));

  useEffect(() => {
    if (!isOpen) return;
    // Belongs to one run of the effect. After closing and reopening, the old loop still sees its
    // own `false` and stops, while the new one goes on.
    let isWanted = true;
    async function load() {
      const loaded = await loadGroups(assetType);
      setGroups(loaded);
      // Counts one album after another, because phones take a while for each large one.
      for (const { id } of loaded) {
        // Closing doesn't interrupt a count that is already running. Its result is still stored,
        // and the loop stops here before the next album.
        if (!isWanted) return;
        const count = await album.count(assetType, id).catch(() => undefined);
        // Copies the map, because React skips the update if it gets the same object again. A
        // failed count leaves the earlier number, if any, and the loop continues.
        if (count !== undefined) setCounts((known) => new Map(known).set(id, count));
      }
    }
    load().catch(() => undefined);
    return () => void (isWanted = false);
  }, [isOpen, assetType]);

  // At the first opening the sheet waits below the screen until there are rows to show. The dark
  // mask depends on `isOpen` alone, so the user can already close the sheet meanwhile.
  const canOpen = isOpen && groups.length > 0;
  useEffect(() => {
    Animated.timing(position, { toValue: canOpen ? 1 : 0, duration: 300, useNativeDriver: true }).start();
  }, [position, canOpen]);

  // At 0 the sheet is moved down by a full screen height, which hides it whatever its own height
  // is. At 0.5 it is half a screen height below its final place, and at 1 it has arrived.
  const translateY = position.interpolate({ inputRange: [0, 1], outputRange: [Screen.height, 0] });
  return (
    <FrontView isOpen={isOpen} style={styles.layer} pointerEvents={isOpen ? 'box-none' : 'none'}>
      {isOpen && <Touchable aria-label="关闭" style={styles.mask} onPress={onHide} />}
      <Animated.View style={[styles.sheet, { transform: [{ translateY }] }]}>
        <ScrollView bounces={false}>
          {groups.map((group) => (
            <Touchable key={group.id ?? 'all'} style={styles.row} onPress={() => onSelect(group)}>
              <Image source={{ uri: group.cover }} style={styles.cover} />
              <Text numberOfLines={1} style={styles.name}>
                {group.name}
              </Text>
              <Text style={styles.count}>
                {counts.has(group.id) && `${counts.get(group.id)}${assetType === 'Videos' ? '个' : '张'}`}
              </Text>
              {group.id === selected.id && (
                <Icons.Ionicons name="ios-checkmark-circle" size={22} color={Colors.goldenYellow} />
              )}
            </Touchable>
          ))}
        </ScrollView>
      </Animated.View>
    </FrontView>
  );
}

/**
 * The sheet grows with its rows up to 150 points less than the screen's height, and then scrolls.
 * The strip above it leaves the mask reachable for closing. The layer clips the sheet while it is
 * moved down.
 */
const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, overflow: 'hidden', justifyContent: 'flex-end' },
  mask: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.5)' },
  sheet: {
    maxHeight: Screen.height - 150,
    borderTopLeftRadius: 10,
    borderTopRightRadius: 10,
    overflow: 'hidden',
    backgroundColor: Theme.backgroundLight,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, height: 80, paddingHorizontal: 15 },
  cover: { width: 50, height: 50, borderRadius: 4 },
  name: { flexShrink: 1, fontSize: 16, color: Theme.common.fontColor },
  /** The minimum width keeps the end of a long name in place when the number appears. */
  count: { flexGrow: 1, minWidth: 45, fontSize: 13, color: Theme.common.fontColorLight },
});
