/*
 * Shows the chosen avatar, or a plus sign if there is none, and lets the user pick a square
 * picture. The picture is converted to Base64 and handed to the parent, which keeps it and passes
 * it back as `uri`.
 */
import { StyleSheet } from 'react-native';

import { Icons } from '@/kit/Icons';
import { useNavigator } from '@/kit/screenHooks';
import { Touchable } from '@/kit/Touchable';
import type { PictureReference } from '@/models/pickedPictures';
import { RetriedImage } from '@/platform/RetriedImage';
import { Theme } from '@/theme/Theme';
import { chooseSquare } from '@/widgets/choosePictures';
import { formToast } from '@/widgets/form/notices';
import { avatarContent } from '@/widgets/uploadAvatar';

interface Props {
  /** The URL of the chosen avatar, or an empty string. */
  uri: string;
  /** Called with the chosen picture as Base64. */
  setAvatar: (avatar: string) => void;
}

/**
 * An empty string stays empty, so callers can test the result or fall back with `||`. "abc"
 * becomes "data:image/jpeg;base64,abc".
 */
export const avatarAddress = (avatar: string) => avatar && `data:image/jpeg;base64,${avatar}`;

/** The round button with which new users choose their avatar. */
export function RegisterAvatarPicker({ uri, setAvatar }: Props) {
  const navigator = useNavigator();
  // If the conversion fails, `setAvatar` isn't called, so the previous picture stays.
  const take = (picture: PictureReference) =>
    void avatarContent(picture).then(setAvatar, () => formToast('图片处理失败了，请重新选择一张图片'));
  return (
    <Touchable style={styles.circle} accessibilityLabel="设置头像" onPress={() => void chooseSquare(navigator, take)}>
      {uri ? (
        <RetriedImage source={{ uri }} style={styles.picture} />
      ) : (
        <Icons.Ionicons name="md-add" size={45} color={Theme.common.fontColor} />
      )}
    </Touchable>
  );
}

/**
 * The radius is half of 120, which makes a circle, and `overflow` cuts off the picture's corners.
 */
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
