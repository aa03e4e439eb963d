/** The codes and the logos that the signed-in user keeps, to be put on pictures. */
import { Image, ScrollView, StyleSheet, View } from 'react-native';

import { useLoad } from '@/kit/useLoad';
import { Reload } from '@/kit/Reload';
import { Touchable } from '@/kit/Touchable';
import type { OwnPicture } from '@/api/ownPictures';
import type { LoginRecord } from '@/api/people';
import { useUserId } from '@/models/useRecords';
import { alerts } from '@/platform/alerts';
import { pictures } from '@/platform/pictures';
import { API } from '@/services/endpoints';
import { Navigator } from '@/services/navigation/Navigator';
import { pictureSource } from '@/templates/pictures';
import { Screen } from '@/theme/Screen';
import addIcon from '~assets/images/pe_toolbar_add.png';
import deleteMark from '~assets/images/btn_delete_top.png';

import { ImageComponentFactory, type ImageRecord } from '../kinds/image/record';
import { createQr, type QrRecord } from '../kinds/qr/record';

/**
 * What both grids need from the panel. They call `onSelectElement` first and `onHide` after it.
 */
interface Props {
  /** Takes a component for the canvas. */
  onSelectElement: (component: QrRecord | ImageRecord) => void;
  /** Closes the panel around them. */
  onHide: () => void;
}

/**
 * Supplies `OwnPictures` with what is particular to codes. The default code, if there is one,
 * comes before the user's own, and a missing list counts as empty.
 */
export function QrGrid({ onSelectElement, onHide }: Props) {
  function choose(code: OwnPicture) {
    onSelectElement(createQr(code));
    onHide();
  }
  return (
    <OwnPictures
      subject="二维码"
      read={({ defaultQR, qrs = [] }) => [...(defaultQR ? [defaultQR] : []), ...qrs]}
      remove={(id) => post({ url: API.deleteQR, data: { qr_id: id } })}
      uploader="qrUploader"
      onChoose={choose}
    />
  );
}

/**
 * The size for a logo that isn't measured or can't be.
 */
const unmeasured = { width: 200, height: 200 };

/**
 * Supplies `OwnPictures` with what is particular to logos, and finds out the size of a logo before
 * it is added.
 */
export function LogoGrid({ onSelectElement, onHide }: Props) {
  async function choose({ id, url }: OwnPicture) {
    // The id 0 is given in `read` below and marks the logo that comes with the app. That one skips
    // the measurement; if measuring another logo fails, it is still added, as 200 by 200.
    const viewbox = id === 0 ? unmeasured : await pictures.measure(url).catch(() => unmeasured);
    onSelectElement(ImageComponentFactory.create({ name: 'logo', uri: url, viewbox }));
    onHide();
  }
  // In `read`, `id` and `url` follow the spread so that they replace the values from the service.
  // The id 0 has two effects: `choose` doesn't measure the logo, and the grid offers no button to
  // delete it.
  return (
    <OwnPictures
      subject="LOGO"
      // The first one's picture comes with the app.
      read={({ defaultLogo, logos = [] }) => [...(defaultLogo ? [{ ...defaultLogo, id: 0, url: 'logo2' }] : []), ...logos]}
      remove={(id) => post({ url: API.deleteLogo, data: { logo_id: id } })}
      uploader="logoUploader"
      onChoose={(logo) => void choose(logo)}
    />
  );
}

interface OwnPicturesProps {
  subject: '二维码' | 'LOGO';
  /**
   * Picks the pictures out of the user's record. Their order here is their order in the grid.
   */
  read: (user: LoginRecord) => OwnPicture[];
  /**
   * Has to reject if the deletion fails, because the list is loaded again only after success.
   */
  remove: (id: number) => Promise<unknown>;
  /**
   * The route that the tile for adding opens.
   */
  uploader: 'qrUploader' | 'logoUploader';
  onChoose: (picture: OwnPicture) => void;
}

/**
 * The grid behind both kinds: it loads the user's record, shows the pictures that `read` takes
 * from it, and lets the user add, choose or delete one. The list is never edited here; after a
 * deletion it is loaded anew.
 */
function OwnPictures({ subject, read, remove, uploader, onChoose }: OwnPicturesProps) {
  const userId = useUserId();
  // Without a signed-in user the list is empty and no request is made.
  const { value = [], hasFailed, reload } = useLoad(
    async () => (userId ? read(await User.getUserInfo()) : []),
    userId,
  );

  // Nothing is deleted until the user confirms. If the request fails, the grid stays as it is.
  const askToRemove = ({ id }: OwnPicture) =>
    alerts.show(`删除${subject}`, `您确认要删除该${subject}吗？`, [
      { text: '取消' },
      // The request tells the user of its failure.
      { text: '确定', onPress: () => void remove(id).then(reload, () => undefined) },
    ]);

  // The offer to reload replaces the grid only if there is nothing to show. If loading fails while
  // `value` still has pictures, they stay usable.
  if (hasFailed && value.length === 0) return <Reload onReload={reload} />;
  // The uploader gets `reload`, with which it can refresh this grid. Pictures without a `subject`
  // are labelled by their place, counted from 1 and including the default one, such as 二维码1. Only
  // ids above 0 get a button to delete them.
  return (
    <ScrollView contentContainerStyle={styles.grid}>
      <Touchable
        aria-label={`添加${subject}`}
        style={styles.tile}
        onPress={() => new Navigator().push(uploader, { onReload: reload })}
      >
        <Image source={addIcon} style={styles.add} />
      </Touchable>
      {value.map((picture, place) => (
        <View key={picture.id}>
          <Touchable aria-label={picture.subject || `${subject}${place + 1}`} style={styles.tile} onPress={() => onChoose(picture)}>
            <Image source={pictureSource(picture.url)} resizeMode="contain" style={styles.picture} />
          </Touchable>
          {picture.id > 0 && (
            <Touchable aria-label={`删除${subject}${place + 1}`} style={styles.remove} onPress={() => askToRemove(picture)}>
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
 * Five tiles in a row, with four gaps and a padding of 15 on either side. At 375 points, (375 - 30
 * - 48) / 5 = 59.4 becomes 59; without rounding down, the fifth tile could wrap.
 */
const side = Math.floor((Screen.width - 30 - 4 * gap) / 5);

/**
 * The button to delete is 32 points wide around a mark of 16, to be easier to hit. It sticks out
 * of the tile by 10 points, less than the gap of 12, so it doesn't reach the next tile.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap, paddingHorizontal: 15, paddingVertical: 12 },
  tile: { width: side, height: side, alignItems: 'center', justifyContent: 'center', borderRadius: 6, backgroundColor: '#2b2c31' },
  add: { width: 28, height: 28 },
  picture: { width: side - 8, height: side - 8 },
  remove: { position: 'absolute', right: -10, top: -10, width: 32, height: 32, alignItems: 'center', justifyContent: 'center' },
  mark: { width: 16, height: 16 },
});
