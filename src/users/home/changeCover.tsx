import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { ask, reasonOf } from '@/models/ask';
import { API } from '@/services/endpoints';
import { Navigator } from '@/services/navigation/Navigator';
import { isAnswered } from '@/services/openReply';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Theme } from '@/theme/Theme';
import { chooseSquare } from '@/widgets/choosePictures';
import { avatarContent } from '@/widgets/uploadAvatar';

async function save(uri: string) {
  const base64Str = await avatarContent({ uri }).catch(() => null);
  if (!base64Str) {
    Tools.alert('图片处理失败了', '请重新选择一张图片');
    return;
  }
  try {
    const { user } = await ask(API.users.changeCover, { base64Str });
    if (user) User.saveToken(user);
  } catch (failure) {
    Tools.alert('保存封面失败了', reasonOf(failure, isAnswered(failure) ? '服务器出错了' : '网络似乎不太给力～'));
  }
}

/** Lets the user choose and crop a cover picture. `onChosen` is called with its URI before the picture is uploaded. */
export function changeCover(onChosen: (uri: string) => void): void {
  Siblings.destroy();
  void chooseSquare(new Navigator(), ({ uri }) => {
    if (!uri) return;
    onChosen(uri);
    void save(uri);
  });
}

/** Shows a button to change the cover, after the user has tapped their own cover. */
export function offerNewCover(onPress: () => void): void {
  Siblings.show(
    <View style={styles.page} pointerEvents="box-none">
      <Touchable style={styles.box} onPress={onPress}>
        <Text style={styles.text}>更换封面图片</Text>
      </Touchable>
    </View>,
    null,
    () => Siblings.destroy(),
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  box: { paddingHorizontal: 34, paddingVertical: 16, borderRadius: 8, backgroundColor: Theme.actionSheet.background },
  text: { fontSize: 16, color: Theme.actionSheet.fontColor },
});
