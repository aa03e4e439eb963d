/*
 * Draws a sheet with two buttons that differ only in the alignment they pass on: the shared `add`
 * creates the text, gives it to the canvas and closes the sheet.
 */
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Theme } from '@/theme/Theme';
import across from '~assets/images/pe_toolbar_text.png';
import upright from '~assets/images/pe_toolbar_text_vertical.png';

import { EditorSheet } from '../../workbench/EditorSheet';
import { createArtText } from '../kinds/artText/record';
import type { SheetProps } from './tool';
import { useToolSheet } from './useToolSheet';

/** The distance by which the panel slides up when it opens, in points. See `useToolSheet`. */
const rise = 350;

/** Adds a horizontal or vertical text. */
export function NewTextPanel(props: SheetProps) {
  // Nothing has to be loaded, so no callback for the opening is passed.
  const { sheet, hide } = useToolSheet(props, rise);

  // Without an alignment the new text is added as it was created. With one, the style is copied
  // and `textAlign` comes last, so it replaces the default and the other properties stay. A
  // vertical text is thus the same kind of component, with `vertical_right` as its alignment.
  function add(textAlign?: string) {
    const text = createArtText();
    props.canvas().onAddComponent(textAlign ? { ...text, style: { ...text.style, textAlign } } : text);
    hide();
  }

  // The first handler is wrapped in a function so that nothing `Touchable` may pass on a press can
  // end up as `textAlign`.
  return (
    <EditorSheet ref={sheet} showHeader onHide={hide}>
      <View style={styles.items}>
        <Item title="新建文本" icon={across} onPress={() => add()} />
        <Item title="竖排文本" icon={upright} onPress={() => add('vertical_right')} />
      </View>
    </EditorSheet>
  );
}

function Item({ title, icon, onPress }: { title: string; icon: ImageSourcePropType; onPress: () => void }) {
  return (
    <Touchable style={styles.item} onPress={onPress}>
      <Image source={icon} tintColor={Theme.common.fontColor} style={styles.icon} />
      <Text maxScale={1} style={styles.title}>
        {title}
      </Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  items: { flexDirection: 'row', justifyContent: 'space-evenly', paddingTop: 20 },
  item: { alignItems: 'center', padding: 15 },
  icon: { width: 28, height: 28 },
  title: { marginTop: 10, fontSize: 12, color: Theme.common.fontColor },
});
