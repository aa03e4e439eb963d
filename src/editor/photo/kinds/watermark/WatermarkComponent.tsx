/*
 * Draws the signature from two sources: its text and style key come from the user's settings,
 * while its size, colour, opacity and font belong to the open document. Nothing is drawn until the
 * settings have been loaded.
 */
import { View } from 'react-native';

import { nameToTraditional } from '@/services/traditionalChinese';
import { Screen } from '@/theme/Screen';

import type { RendererProps } from '../../../component';
import { useBench } from '../../../workbench/bench';
import { ComponentFrame } from '../../../workbench/ComponentFrame';
import { textInFont, useFont } from '../../../workbench/documentFonts';
import type { PhotoDocument } from '../../document/types';
import { watermarkScale, type WatermarkRecord } from './record';
import { signatureOf, useWatermarkSettings } from './settings';
import { SignatureStyles } from './SignatureStyles';

/** The user's signature on a picture. A tap opens the tool that edits it. */
export function WatermarkComponent(props: RendererProps<WatermarkRecord>) {
  // A document without a `watermark` gets the usual size of 65. At a width of 1080, the scale is 3
  // × 1080 × 65 / 40000 = 5.265 document pixels, which a pixel ratio of 3 turns into 1.755.
  const { width, watermark: { size, color, opacity, font: chosenFont } = {} } = props.page as PhotoDocument;
  const bench = useBench();
  const settings = useWatermarkSettings();
  const font = useFont(chosenFont);
  // This return must stay below the hooks, since React needs the same hooks in every render.
  if (!settings) return null;

  const words = signatureOf(settings);
  // `read` has replaced unknown style keys with `Watermark0`, so this lookup finds a component.
  const Signature = SignatureStyles[settings.watermarkType];
  return (
    <ComponentFrame {...props} label={`签名 ${words}`} onFocus={() => bench.openTool('签名')}>
      <View style={{ opacity }}>
        <Signature
          scale={watermarkScale(width, size) / Screen.pixelRatio}
          style={{ color, fontFamily: chosenFont && font.family }}
        >
          {textInFont(words, font, nameToTraditional)}
        </Signature>
      </View>
    </ComponentFrame>
  );
}
