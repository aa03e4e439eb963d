import { StyleSheet, View } from 'react-native';

import type { FontRecord } from '@/api/fonts';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { toast } from '@/services/tools/feedback';

import { FontStrip } from './FontStrip';

interface Props {
  /** Absent when nobody waits for a font, as behind a notice. */
  onChoose?: (font: FontRecord) => void;
  selectedFont?: FontRecord;
  /** Only these. */
  supportedFonts?: FontRecord[];
}

declare module '@/services/navigation/routes' {
  interface Routes {
    fontsList: Props;
  }
}

/** The fonts on a screen of their own. */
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
