import { StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { useNavigator } from '@/kit/screenHooks';
import { Touchable } from '@/kit/Touchable';
import { useUser } from '@/models/useRecords';
import { RetriedImage } from '@/platform/RetriedImage';
import { Colors } from '@/theme/Colors';
import { chooseSquare } from '@/widgets/choosePictures';
import { uploadAvatar } from '@/widgets/uploadAvatar';
import blank from '~assets/images/empty.png';

/**
 * The user's avatar. After a tap, the user takes or chooses a new picture and crops it, and it is uploaded immediately.
 */
export function ProfileAvatarPicker() {
  const navigator = useNavigator();
  const avatar = useUser()?.avatar ?? '';
  const isOwn = avatar !== '' && !avatar.includes('default');

  return (
    <Touchable
      style={styles.picture}
      accessibilityLabel="更换头像"
      onPress={() => void chooseSquare(navigator, (square) => void uploadAvatar(square))}
    >
      <RetriedImage source={isOwn ? { uri: avatar } : blank} style={styles.image} />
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
