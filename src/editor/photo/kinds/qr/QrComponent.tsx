import { StyleSheet, type TextStyle, View } from 'react-native';

import { Text } from '@/kit/Text';
import { ScaledPicture } from '@/platform/ScaledPicture';
import { pictureSource } from '@/templates/pictures';

import type { RendererProps } from '../../../component';
import { inPoints } from '../../../layout/lengths';
import { useBench } from '../../../workbench/bench';
import type { ComponentBench } from '../../../workbench/ComponentBench';
import { ComponentFrame } from '../../../workbench/ComponentFrame';
import { textInFont, useFont } from '../../../workbench/documentFonts';
import { useComponentEdits } from '../../../workbench/useComponentEdits';
import { QrStylePanel } from './QrStylePanel';
import { lineEdits, lineHeight, linePadding, type QrRecord } from './record';

export function QrComponent(props: RendererProps<QrRecord>) {
  const { component } = props;
  const bench = useBench<ComponentBench>();
  const { subject, description, font: chosenFont } = component.data;
  const { frame, style, textStyle, edit } = useComponentEdits(
    props,
    (panel) => <QrStylePanel {...panel} onDataUpdate={changeData} />,
    {
      keyboardOffset: 330,
    },
  );
  const font = useFont(chosenFont);

  /**
   * Changes the lines of text. The position is calculated from the last undo step, so that it doesn't depend on what
   * was typed in between.
   */
  const changeData = (data: Partial<QrRecord['data']>, final?: boolean) =>
    edit((record, page) => {
      const before = (bench.before(record.id) as QrRecord | undefined) ?? record;
      return lineEdits(before, { ...record.data, ...data }, page);
    }, final);

  function scale(factor: number, final: boolean) {
    const { width = 0, height = 0 } = component.style;
    const { fontSize } = component.textStyle ?? {};
    edit(
      () => ({
        style: { width: width * factor, height: height * factor },
        ...(fontSize && { textStyle: { fontSize: fontSize * factor } }),
      }),
      final,
    );
    return { width, height };
  }

  const { fontSize, ...look } = inPoints(textStyle);
  const letters = [
    styles.letters,
    look,
    // With this line height, `Text` makes the lines a whole number of points high. Otherwise the code between them
    // would be blurred.
    fontSize ? { fontSize, lineHeight: lineHeight * fontSize } : undefined,
    chosenFont && { fontFamily: font.family, fontWeight: font.fontWeight as TextStyle['fontWeight'] },
  ];
  const line = (text?: string) =>
    !!text && (
      <View style={styles.line}>
        <Text maxScale={1} style={letters}>
          {textInFont(text, font)}
        </Text>
      </View>
    );

  const { width = 0, height = 0 } = style;
  return (
    <ComponentFrame {...frame} label="二维码" onScale={scale}>
      <View style={styles.column}>
        {line(description)}
        <ScaledPicture
          source={pictureSource(component.uri)}
          resizeMode="contain"
          // The size for which the picture is downloaded. It is taken from the document, which doesn't change during a
          // pinch. Otherwise each size in between would download another copy.
          pixels={{ width: component.style.width ?? 0, height: component.style.height ?? 0 }}
          style={inPoints({ ...style, width, height })}
        />
        {line(subject)}
      </View>
    </ComponentFrame>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: 'center', justifyContent: 'center' },
  line: { paddingVertical: linePadding },
  letters: { textAlign: 'center', includeFontPadding: false },
});
