import { Image, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { OptionSheet } from '@/kit/OptionSheet';
import { useNavigator } from '@/kit/screenHooks';
import { Touchable } from '@/kit/Touchable';
import { useUser } from '@/models/useRecords';
import { picker } from '@/platform/picker';
import type { PictureRecord } from '@/services/Images';
import { Permissions } from '@/services/Permissions';
import { Colors } from '@/theme/Colors';
import { StyleSheet } from '@/theme/StyleSheet';
import { uploadAvatar } from '@/widgets/uploadAvatar';
import blank from '~assets/images/empty.png';

const largestSide = 1024;

/** The user's picture; a tap takes or chooses another one, which is framed and kept at once. */
export function ProfileAvatarPicker() {
  const navigator = useNavigator();
  const avatar = useUser()?.avatar ?? '';
  const isOwn = avatar !== '' && !avatar.includes('default');

  async function choose(source: 'camera' | 'library') {
    const image = await picker[source]().catch(() => null);
    if (!image) return;
    const setImage = (framed: PictureRecord) => void uploadAvatar(framed);
    navigator.push('imageEditor', {
      image,
      _parent: { setImage },
      resizeMode: 'cover',
      resizeSize: largestSide,
      picType: 'JPEG',
    });
  }

  // Whoever refuses has been told what for.
  const refused = () => undefined;
  const showSources = () =>
    OptionSheet.show([
      { subject: '拍照', onPress: () => void Permissions.requestCamera().then(() => choose('camera'), refused) },
      { subject: '从相册中选取', onPress: () => void choose('library') },
    ]);

  return (
    <Touchable
      style={styles.picture}
      accessibilityLabel="更换头像"
      onPress={() => void Permissions.requestPhotos().then(showSources, refused)}
    >
      <Image source={isOwn ? { uri: avatar } : blank} style={styles.image} />
      {!isOwn && (
        <View style={styles.badge}>
          <Icons.Ionicons name="ios-camera" size={16} color={Colors.lightBlack} />
        </View>
      )}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  picture: { width: 80, height: 80, marginVertical: 24, alignSelf: 'center' },
  image: { width: 80, height: 80, borderRadius: 8 },
  badge: {
    position: 'absolute',
    right: -8,
    bottom: -8,
    width: 25,
    height: 25,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 13,
    backgroundColor: Colors.goldenYellow,
  },
});
