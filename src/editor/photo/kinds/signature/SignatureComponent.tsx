import { StyleSheet, View } from 'react-native';

import { ScaledPicture } from '@/platform/ScaledPicture';
import { pictureSource } from '@/templates/pictures';

import type { RendererProps } from '../../../component';
import { inPoints } from '../../../layout/lengths';
import { ComponentFrame } from '../../../workbench/ComponentFrame';
import { useFont } from '../../../workbench/documentFonts';
import { useComponentEdits } from '../../../workbench/useComponentEdits';
import { PlacedTexts } from '../PlacedTexts';
import type { SignatureRecord } from './record';
import { layOutSignature } from './signatureLayouts';
import { SignatureStylePanel } from './SignatureStylePanel';

export function SignatureComponent(props: RendererProps<SignatureRecord>) {
  const { signatureType, data, viewbox = { width: 200, height: 100 } } = props.component;
  const { frame, style } = useComponentEdits(props, (panel) => <SignatureStylePanel {...panel} />, {
    keyboardOffset: 330,
  });
  const font = useFont(data.font);
  const { width = 0, height = 0 } = inPoints(style);
  /**
   * The size for which the picture is downloaded. It is taken from the document, which doesn't change during a drag.
   * Otherwise each size during the drag would download another copy.
   */
  const pixels = { width: props.component.style.width ?? 0, height: props.component.style.height ?? 0 };
  const color = style.color || '#fff';
  const layout = layOutSignature({ signatureType, viewbox, text: data.text, fontSize: style.fontSize });
  return (
    <ComponentFrame {...frame}>
      <View style={styles.box}>
        <View style={styles.picture}>
          <ScaledPicture
            source={pictureSource(data.uri ?? '')}
            resizeMode="contain"
            pixels={pixels}
            tintColor={color}
            style={{ width, height }}
          />
        </View>
        <PlacedTexts {...layout} width={(width * layout.box.width) / viewbox.width} color={color} font={font} />
      </View>
    </ComponentFrame>
  );
}

const styles = StyleSheet.create({
  box: { alignItems: 'center' },
  picture: { position: 'absolute', bottom: 0 },
});
