/*
 * Draws a seal as a tinted stone with characters over it, and connects it to its edit panel.
 * `useComponentEdits` supplies the styles to draw and the `edit` function. Data changes from the
 * panel pass through `changeData`, which can add a new character colour before they reach the
 * record.
 */
import { StyleSheet, View } from 'react-native';

import { ComingPicture } from '@/platform/ComingPicture';
import { pictureSource } from '@/templates/pictures';
import { SealText } from '@/templates/SealText';

import type { RendererProps } from '../../../component';
import { inPoints } from '../../../layout/lengths';
import { ComponentFrame } from '../../../workbench/ComponentFrame';
import { useFont } from '../../../workbench/documentFonts';
import { useComponentEdits } from '../../../workbench/useComponentEdits';
import { colorOnStone, stoneOf, type YinzhangRecord } from './record';
import { SealEditPanel } from './SealEditPanel';

export function SealComponent(props: RendererProps<YinzhangRecord>) {
  const { component } = props;
  // The panel callback can refer to `changeData` here because function declarations are hoisted.
  // `changeData` itself needs the `edit` that this call returns, so it must not run before then.
  const { frame, style, containerStyle, edit, scale } = useComponentEdits(
    props,
    (panel) => <SealEditPanel {...panel} onDataUpdate={changeData} />,
    { keyboardOffset: 330 },
  );
  const { text, font, shapeIndex } = component.data;
  const { family } = useFont(font);

  /** If the user chooses another stone, the characters change their colour if they would be unreadable on it. */
  function changeData(data: Partial<YinzhangRecord['data']>, final?: boolean) {
    edit((record) => {
      // The comparison is with undefined because 0 is a valid stone. Changes of text or font leave
      // the colour alone.
      if (data.shapeIndex === undefined) return { data };
      // White characters (`#ffffff`) become `#c53127` on stone 8, whereas `#ffd012` stays as it
      // is.
      return { data, style: { color: colorOnStone(record.style.color, data.shapeIndex) } };
    }, final);
  }

  // An unknown or absent index gives the first stone. Image and text both use this result, so they
  // can't disagree about the shape.
  const stone = stoneOf(shapeIndex);
  // Missing lengths count as 0. The characters are sized by the shorter side: a box of 120 × 90
  // gives 90.
  const { width = 0, height = 0 } = inPoints(containerStyle);
  return (
    <ComponentFrame {...frame} onScale={scale('containerStyle')}>
      <View style={[styles.seal, { width, height }]}>
        <ComingPicture
          source={pictureSource(stone.image)}
          resizeMode="contain"
          tintColor={containerStyle.tintColor}
          style={[styles.stone, { width, height }]}
        />
        <SealText
          text={text}
          family={family}
          color={style.color}
          shapeIndex={stone.index}
          size={Math.min(width, height)}
        />
      </View>
    </ComponentFrame>
  );
}

const styles = StyleSheet.create({
  seal: { alignItems: 'center', justifyContent: 'center' },
  stone: { position: 'absolute', left: 0, top: 0 },
});
