/*
 * Shows the pictures of one kind as square tiles, five to a row, after a tile that opens the
 * upload screen. The pictures and the functions to reload and delete them come from
 * `useOwnPictures`, so this component keeps no state of its own. A tap hands the picture to the
 * caller. If loading has failed, a reload button replaces the whole grid, including the tile for
 * adding.
 */
import { Image, ScrollView, StyleSheet, View } from 'react-native';

import type { OwnPicture } from '@/api/ownPictures';
import { Reload } from '@/kit/Reload';
import { Touchable } from '@/kit/Touchable';
import { RetriedImage } from '@/platform/RetriedImage';
import { Navigator } from '@/services/navigation/Navigator';
import { pictureSource } from '@/templates/pictures';
import { Screen } from '@/theme/Screen';
import deleteMark from '~assets/images/btn_delete_top.png';
import addIcon from '~assets/images/pe_toolbar_add.png';

import { kinds, type OwnPictureKind, titleOf, useOwnPictures } from './kinds';

interface Props {
  kind: OwnPictureKind;
  onChoose: (picture: OwnPicture) => void;
}

/** The user's own QR codes, logos or stickers in an editor panel, with a button to add more. */
export function OwnPictureGrid({ kind, onChoose }: Props) {
  const { subject, uploader } = kinds[kind];
  // `reload` has two uses: it retries after a failure, and the upload screen calls it after
  // saving, so that the list is fetched again. Only pictures with an id above 0 get a delete
  // button that calls `askToRemove`.
  const { pictures, hasFailed, reload, askToRemove } = useOwnPictures(kind);
  if (hasFailed) return <Reload onReload={reload} />;
  return (
    <ScrollView contentContainerStyle={styles.grid}>
      <Touchable
        aria-label={`添加${subject}`}
        style={styles.tile}
        onPress={() => new Navigator().push(uploader, { onReload: reload })}
      >
        <Image source={addIcon} style={styles.add} />
      </Touchable>
      {pictures.map((picture, index) => (
        <View key={picture.id}>
          <Touchable aria-label={titleOf(kind, picture, index)} style={styles.tile} onPress={() => onChoose(picture)}>
            <RetriedImage source={pictureSource(picture.url)} resizeMode="contain" style={styles.picture} />
          </Touchable>
          {picture.id > 0 && (
            <Touchable
              aria-label={`删除${subject}${index + 1}`}
              style={styles.remove}
              onPress={() => askToRemove(picture)}
            >
              <Image source={deleteMark} style={styles.mark} />
            </Touchable>
          )}
        </View>
      ))}
    </ScrollView>
  );
}

const gap = 12;
/**
 * Subtracts the padding of 15 on both sides and the four gaps between five tiles. On a screen 375
 * points wide, (375 - 30 - 48) / 5 = 59.4, which becomes 59. Rounding up to 60 would need 348 of
 * the 345 available points, and the fifth tile would wrap.
 */
const side = Math.floor((Screen.width - 30 - 4 * gap) / 5);

/**
 * The delete button has a touch area of 32 points around a mark of 16. It extends 10 points beyond
 * the tile's corner, which is less than the gap of 12, so it doesn't cover the neighbouring tile.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap, paddingHorizontal: 15, paddingVertical: 12 },
  tile: {
    width: side,
    height: side,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 6,
    backgroundColor: '#2b2c31',
  },
  add: { width: 28, height: 28 },
  picture: { width: side - 8, height: side - 8 },
  remove: {
    position: 'absolute',
    right: -10,
    top: -10,
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
  },
  mark: { width: 16, height: 16 },
});
