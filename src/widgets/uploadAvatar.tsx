import { ActivityIndicator, StyleSheet } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { ask, reasonOf } from '@/models/ask';
import type { PictureReference } from '@/models/pickedPictures';
import { alerts } from '@/platform/alerts';
import { API } from '@/services/endpoints';
import { Images } from '@/services/Images';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

/**
 * Returns a picture in the format that the service requires for profile pictures and covers: Base64, and at most 1024
 * pixels, because phones freeze while they encrypt a large request.
 */
export async function avatarContent({ uri }: Pick<PictureReference, 'uri'>): Promise<string> {
  const { base64 } = await Images.resizeImage({ uri, resizeSize: 1024 });
  return base64!.replace(/^data:.*?base64,/, '');
}

/** Uploads a picture as the signed-in user's profile picture, and shows whether that succeeded. */
export async function uploadAvatar(picture: PictureReference) {
  let base64Str: string;
  try {
    base64Str = await avatarContent(picture);
  } catch {
    return alerts.show('图片处理失败了', '请重新选择一张图片');
  }
  const busy = Siblings.show(<Busy />, { top: Screen.navBarHeight });
  try {
    const { user } = await ask(API.changeAvatar, { base64Str });
    User.saveToken(user);
    EventEmitter.emit(`user-update-${user.user_id}`, user);
    Tools.toast('头像保存成功', { position: -(Screen.height / 2 + 60) });
  } catch (failure) {
    alerts.show('保存头像失败了', reasonOf(failure, '网络似乎不太给力～'));
  } finally {
    Siblings.close(busy);
  }
}

function Busy() {
  return (
    <Touchable accessible={false} style={styles.cover} onPress={() => undefined}>
      <ActivityIndicator size="large" color={Theme.common.fontColor} />
      <Text style={styles.text}>正在更新头像</Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  cover: { width: Screen.width, height: Screen.height, paddingTop: 100, alignItems: 'center' },
  text: { marginTop: 16, fontSize: 14, color: Theme.common.fontColor },
});
