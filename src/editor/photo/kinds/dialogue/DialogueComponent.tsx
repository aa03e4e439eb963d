import { StyleSheet, Text, type TextStyle, View } from 'react-native';

import { ComingPicture } from '@/platform/ComingPicture';
import { pictureSource } from '@/templates/pictures';
import { Screen } from '@/theme/Screen';

import type { RendererProps } from '../../../component';
import { inPoints } from '../../../layout/lengths';
import { ComponentFrame } from '../../../workbench/ComponentFrame';
import { textInFont, useFont } from '../../../workbench/documentFonts';
import { useComponentEdits } from '../../../workbench/useComponentEdits';
import { DialogueStylePanel } from './DialogueStylePanel';
import { bubbleEdits, type DialogueRecord, layOutWords } from './record';

export function DialogueComponent(props: RendererProps<DialogueRecord>) {
  const { component } = props;
  const { text = '', font: chosenFont, backgroundImage } = component.data;
  const { frame, style, containerStyle, edit, scale } = useComponentEdits(
    props,
    (panel) => <DialogueStylePanel {...panel} onDataUpdate={changeData} />,
    { keyboardOffset: Screen.isIPhoneX ? 430 : 420 },
  );
  const font = useFont(chosenFont);

  function changeData(data: Partial<DialogueRecord['data']>, final?: boolean) {
    edit((record) => (data.item ? bubbleEdits(record, data.item) : { data }), final);
  }

  const { width = 0, height = 0 } = inPoints(containerStyle);
  return (
    <ComponentFrame {...frame} onScale={scale('containerStyle')}>
      <View style={[styles.bubble, { width, height }]}>
        <ComingPicture
          source={pictureSource(backgroundImage)}
          resizeMode="contain"
          tintColor={containerStyle.tintColor}
          style={[styles.picture, { width, height }]}
        />
        {/* React Native's own `Text`: the kit's `Text` depends on the screen width and the user's text size, but a picture must look the same on every device. */}
        <Text
          allowFontScaling={false}
          style={[
            styles.words,
            {
              fontFamily: font.family,
              fontWeight: (font.fontWeight ?? 'normal') as TextStyle['fontWeight'],
              color: style.color,
              ...layOutWords(text, style, width),
            },
          ]}
        >
          {textInFont(text, font)}
        </Text>
      </View>
    </ComponentFrame>
  );
}

const styles = StyleSheet.create({
  bubble: { alignItems: 'center', justifyContent: 'center' },
  picture: { position: 'absolute', left: 0, top: 0 },
  words: { textAlign: 'center', includeFontPadding: false },
});
