import { Image } from 'react-native';

import { Icons } from '@/kit/Icons';
import { OptionSheet } from '@/kit/OptionSheet';
import { useNavigator } from '@/kit/screenHooks';
import { Touchable } from '@/kit/Touchable';
import { picker } from '@/platform/picker';
import { Images, type PictureRecord } from '@/services/Images';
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
  const navigator = useNavigator();

  const tellFailure = () => formToast('图片处理失败了，请重新选择一张图片');
  /** `framed`: the square that the user has put the picture into. */
  const setImage = (framed: PictureRecord) =>
    void Images.resizeImage({ uri: framed.uri, resizeSize: largestSide, quality: 90 })
      .then(({ base64 }) => setAvatar(base64!.replace(/^data:.*?base64,/, '')))
      .catch(tellFailure);

  async function choose(source: 'camera' | 'library') {
    try {
      const image = await picker[source]();
      if (image)
        navigator.push('imageEditor', {
          image,
          _parent: { setImage },
          resizeMode: 'cover',
          resizeSize: largestSide,
          picType: 'JPEG',
        });
    } catch {
      tellFailure();
    }
  }

  const showImagePicker = () =>
    Permissions.requestPhotos().then(
      () =>
        OptionSheet.show([
          // A refusal is explained here as well.
          {
            subject: '拍照',
            onPress: () =>
              Permissions.requestCamera().then(
                () => choose('camera'),
                () => undefined,
              ),
          },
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
