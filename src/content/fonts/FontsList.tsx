import { StyleSheet, View } from 'react-native';

import type { FontRecord } from '@/api/fonts';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { toast } from '@/services/tools/feedback';

import { FontStrip } from './FontStrip';

interface Props {
  /**
   * Called with the chosen font. Undefined if the screen wasn't opened to format a text, for example when a notice
   * opens it.
   */
  onChoose?: (font: FontRecord) => void;
  selectedFont?: FontRecord;
  /** If set, only these fonts are listed. */
  supportedFonts?: FontRecord[];
}

declare module '@/services/navigation/routes' {
  interface Routes {
    fontsList: Props;
  }
}

/** A screen with the list of fonts. */
export default function FontsList({ onChoose, selectedFont, supportedFonts }: Props) {
  const navigator = useNavigator();
  function choose(font: FontRecord) {
    if (!onChoose) return toast('编辑图片上的文字时，就能用这个字体');
    onChoose(font);
    navigator.pop();
  }
  return (
    <BasePage navItems={{ title: { text: '字体' } }}>
      <View style={styles.page}>
        <FontStrip fonts={supportedFonts} value={selectedFont} onChoose={choose} />
      </View>
    </BasePage>
  );
}

const styles = StyleSheet.create({ page: { paddingTop: 20 } });
