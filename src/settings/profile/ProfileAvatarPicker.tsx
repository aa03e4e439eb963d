import { ActivityIndicator, Image, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { OptionSheet } from '@/kit/OptionSheet';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useUser } from '@/models/useRecords';
import { alerts } from '@/platform/alerts';
import { picker } from '@/platform/picker';
import { API } from '@/services/endpoints';
import { Images, type PictureRecord } from '@/services/Images';
import { Permissions } from '@/services/Permissions';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';
import blank from '~assets/images/empty.png';

const largestSide = 1024;

async function upload({ uri }: PictureRecord) {
  let base64Str: string;
  try {
    const picture = await Images.resizeImage({ uri, resizeSize: largestSide, quality: 90 });
    base64Str = picture.base64!.replace(/^data:.*?base64,/, '');
  } catch {
    return alerts.show('图片处理失败了', '请重新选择一张图片');
  }
  Siblings.show(<Working />, { top: Screen.navBarHeight });
  try {
    const { user } = await post({ url: API.changeAvatar, data: { base64Str }, alertOnError: false });
    User.saveToken(user);
    EventEmitter.emit(`user-update-${user.user_id}`, user);
    Tools.toast('头像保存成功', { position: -(Screen.height / 2 + 60) });
  } catch (failure: any) {
    alerts.show('保存头像失败了', failure?.message || '服务器出错了');
  } finally {
    Siblings.destroy();
  }
}

/** The user's picture; a tap takes or chooses another one, which is framed and kept at once. */
export function ProfileAvatarPicker() {
  const navigator = useNavigator();
  const avatar = useUser()?.avatar ?? '';
  const isOwn = avatar !== '' && !avatar.includes('default');

  async function choose(source: 'camera' | 'library') {
    const image = await picker[source]().catch(() => null);
    if (!image) return;
    const setImage = (framed: PictureRecord) => void upload(framed);
    navigator.push('imageEditor', { image, _parent: { setImage }, resizeMode: 'cover', resizeSize: largestSide, picType: 'JPEG' });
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

function Working() {
  return (
    <Touchable accessible={false} style={styles.working} onPress={() => undefined}>
      <ActivityIndicator size="large" color={Theme.common.fontColor} />
      <Text style={styles.workingText}>正在更新头像</Text>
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
  working: { width: Screen.width, height: Screen.height, paddingTop: 100, alignItems: 'center' },
  workingText: { marginTop: 16, fontSize: 14, color: Theme.common.fontColor },
});
