import { type ComponentType, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { SceneProps } from '@/kit/Base';
import { BasePage } from '@/kit/BasePage';
import { Kept } from '@/kit/Kept';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { PickerParams } from '@/models/pickedPictures';
import { keyboard } from '@/platform/keyboard';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { systemPicture } from '@/widgets/choosePictures';

import { handOverPicture } from '../handOver';
import { PhotoLibraryPage } from '../library/PhotoLibrary';

interface Props extends PickerParams, SceneProps {
  Album: ComponentType<PickerParams & SceneProps>;
}

const pages = [
  { name: 'library', title: '图库' },
  { name: 'album', title: '相册' },
] as const;

/**
 * A picker with tabs at the bottom for the album, the photo library and the camera. The camera opens immediately and
 * has no page.
 */
export function PickerTabs({ Album, ...params }: Props) {
  const navigator = useNavigator();
  const [page, setPage] = useState<'album' | 'library'>('album');
  const [wasInLibrary, setWasInLibrary] = useState(false);

  function open(name: typeof page) {
    keyboard.dismiss();
    setPage(name);
    if (name === 'library') setWasInLibrary(true);
  }

  async function takePhoto() {
    const picture = await systemPicture('camera');
    if (picture) handOverPicture(picture, undefined, params, navigator);
  }

  return (
    <View style={styles.reversed}>
      <View role="tablist" style={styles.bar}>
        {pages.map(({ name, title }) => (
          <Touchable key={name} role="tab" aria-selected={page === name} style={styles.tab} onPress={() => open(name)}>
            <Text style={[styles.title, page === name && styles.selected]}>{title}</Text>
          </Touchable>
        ))}
        <Touchable role="tab" aria-selected={false} style={styles.tab} onPress={takePhoto}>
          <Text style={styles.title}>拍照</Text>
        </Touchable>
      </View>
      {/* Both pages stay mounted, so that the selection in the album and the scroll position in the library aren't lost. */}
      <Kept isShown={page === 'album'} style={styles.page}>
        <Album {...params} />
      </Kept>
      {wasInLibrary && (
        <Kept isShown={page === 'library'} style={styles.page}>
          <BasePage navItems={{ title: { text: '图库' } }}>
            <PhotoLibraryPage from={params.from} _parent={params._parent} />
          </BasePage>
        </Kept>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  /**
   * The tab bar is displayed at the bottom, but receives keyboard focus before the pages, because the album may contain
   * thousands of photos.
   */
  reversed: { flex: 1, flexDirection: 'column-reverse' },
  page: { flex: 1 },
  bar: { flexDirection: 'row', height: Screen.tabbarHeight, backgroundColor: Theme.backgroundLight },
  tab: { flex: 1, height: 54, alignItems: 'center', justifyContent: 'center' },
  title: { fontSize: 15, color: Theme.tabBar.fontColor },
  selected: { color: Theme.tabBar.fontColorActive },
});
