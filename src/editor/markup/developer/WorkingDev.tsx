import { StyleSheet, View } from 'react-native';

import PhotoWorking from '@/editor/markup/PhotoWorking';
import type { MarkupParams } from '@/editor/markup/screen/useWork';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Screen } from '@/theme/Screen';

declare module '@/services/navigation/routes' {
  interface Routes {
    workingDev: MarkupParams;
  }
}

/**
 * Shows a template that is being developed in the markup editor. The button 刷新 (refresh) downloads its latest version.
 */
export default function WorkingDev(params: MarkupParams) {
  const navigator = useNavigator();
  const onRight = () => navigator.replace('templateDevPC');
  return (
    <BasePage navItems={{ title: { text: '模板开发' }, rightItem: { text: '刷新' }, onRight }}>
      <View style={styles.editor}>
        <PhotoWorking {...params} isNested />
      </View>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  // The title bar of this screen covers the editor's own.
  editor: { flex: 1, marginTop: -Screen.navBarHeight },
});
