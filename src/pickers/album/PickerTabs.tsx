import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';

import type { SceneProps } from '@/kit/Base';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { PickerParams } from '@/models/pickedPictures';
import { Navigator } from '@/services/navigation/Navigator';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { handOverPicture } from '../handOver';
import { systemPicture } from './systemPicture';

interface Props extends PickerParams, SceneProps {
  Album: ComponentType<PickerParams & SceneProps>;
}

/** The ways to a picture, in a bar at the foot: the album, and the camera, which is no page but opens at once. */
export function PickerTabs({ Album, ...params }: Props) {
  async function takePhoto() {
    const picture = await systemPicture('camera');
    if (picture) handOverPicture(picture, undefined, params, new Navigator());
  }

  return (
    <View style={styles.page}>
      <View style={styles.page}>
        <Album {...params} />
      </View>
      <View role="tablist" style={styles.bar}>
        <View role="tab" aria-selected style={styles.tab}>
          <Text style={[styles.title, styles.selected]}>相册</Text>
        </View>
        <Touchable role="tab" aria-selected={false} style={styles.tab} onPress={takePhoto}>
          <Text style={styles.title}>拍照</Text>
        </Touchable>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  bar: { flexDirection: 'row', height: Screen.tabbarHeight, backgroundColor: Theme.backgroundLight },
  tab: { flex: 1, height: 54, alignItems: 'center', justifyContent: 'center' },
  title: { fontSize: 15, color: Theme.tabBar.fontColor },
  selected: { color: Theme.tabBar.fontColorActive },
});
