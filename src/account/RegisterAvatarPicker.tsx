import { Image } from 'react-native';

import { Icons } from '@/kit/Icons';
import { OptionSheet } from '@/kit/OptionSheet';
import { Touchable } from '@/kit/Touchable';
import type { PickedPicture } from '@/platform/contracts';
import { files } from '@/platform/files';
import { picker } from '@/platform/picker';
import { pictures } from '@/platform/pictures';
import { Permissions } from '@/services/Permissions';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';
import { formToast } from '@/widgets/form/notices';

interface Props {
  /** The address of the picture; empty until there is one. */
  uri: string;
  /** Gets the chosen picture as Base64. */
  setAvatar: (avatar: string) => void;
}

export const avatarAddress = (avatar: string) => avatar && `data:image/jpeg;base64,${avatar}`;

/** The round button that holds the new person's picture. */
export function RegisterAvatarPicker({ uri, setAvatar }: Props) {
  async function choose(source: 'camera' | 'library') {
    try {
      const picture = await picker[source]();
      if (picture) setAvatar(await squarePicture(picture));
    } catch {
      formToast('图片处理失败了，请重新选择一张图片');
    }
  }

  const showImagePicker = () =>
    Permissions.requestPhotos().then(
      () =>
        OptionSheet.show([
          // A refusal is explained here as well.
          { subject: '拍照', onPress: () => Permissions.requestCamera().then(() => choose('camera'), () => undefined) },
          { subject: '从相册中选取', onPress: () => choose('library') },
        ]),
      // The refusal has been explained.
      () => undefined,
    );

  return (
    <Touchable style={styles.circle} accessibilityLabel="设置头像" onPress={showImagePicker}>
      {uri ? (
        <Image source={{ uri }} style={styles.picture} />
      ) : (
        <Icons.Ionicons name="md-add" size={45} color={Theme.common.fontColor} />
      )}
    </Touchable>
  );
}

const largestSide = 1024;

/** The middle square of a picture, as a Base64 JPEG. */
async function squarePicture({ uri, width, height }: PickedPicture): Promise<string> {
  const side = Math.min(width, height);
  const area = { x: (width - side) / 2, y: (height - side) / 2, width: side, height: side };
  const size = Math.min(side, largestSide);
  const square = await pictures.crop(uri, area, { format: 'JPEG', quality: 90, scaleTo: { width: size, height: size } });
  return files.readBase64(square.uri);
}

const styles = StyleSheet.create({
  circle: {
    width: 120,
    height: 120,
    margin: 20,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 60,
    overflow: 'hidden',
    backgroundColor: Theme.searchBox.background,
  },
  picture: { width: 120, height: 120 },
});
