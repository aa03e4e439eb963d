import { View } from 'react-native';

import { OptionSheet } from '@/kit/OptionSheet';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { ask } from '@/models/ask';
import type { PictureReference } from '@/models/pickedPictures';
import { files } from '@/platform/files';
import { picker } from '@/platform/picker';
import { API } from '@/services/endpoints';
import { Navigator } from '@/services/navigation/Navigator';
import { Permissions } from '@/services/Permissions';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';

async function save(uri: string) {
  const base64Str = await files.readBase64(uri).catch(() => null);
  if (!base64Str) {
    Tools.alert('图片处理失败了', '请重新选择一张图片');
    return;
  }
  try {
    const { user } = await ask(API.users.changeCover, { base64Str });
    User.saveToken(user);
  } catch (failure) {
    Tools.alert('保存封面失败了', (failure as { message?: string }).message || '服务器出错了');
  }
}

/** Lets the user choose a picture and the part of it for the cover. `onChosen` gets its address before it is saved. */
export async function changeCover(onChosen: (uri: string) => void): Promise<void> {
  const _parent = {
    setImage({ uri }: PictureReference) {
      if (!uri) return;
      onChosen(uri);
      void save(uri);
    },
  };
  async function choose(source: 'camera' | 'library') {
    // A picker that fails has nothing to give.
    const image = await picker[source]().catch(() => null);
    if (image)
      new Navigator().push('imageEditor', { image, _parent, resizeMode: 'cover', resizeSize: 1024, picType: 'JPEG' });
  }

  Siblings.destroy();
  // A refusal has been explained.
  const isAllowed = await Permissions.requestPhotos().then(
    () => true,
    () => false,
  );
  if (!isAllowed) return;
  OptionSheet.show([
    {
      subject: '拍照',
      onPress: () =>
        Permissions.requestCamera().then(
          () => choose('camera'),
          () => undefined,
        ),
    },
    { subject: '从相册中选取', onPress: () => void choose('library') },
  ]);
}

/** What a tap on one's own cover shows. */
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
