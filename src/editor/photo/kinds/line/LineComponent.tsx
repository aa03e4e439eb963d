import { StyleSheet, View } from 'react-native';

import { ComingPicture } from '@/platform/ComingPicture';
import { pictureSource } from '@/templates/pictures';
import { Screen } from '@/theme/Screen';

import type { RendererProps } from '../../../component';
import { opacityOf } from '../../../controls/colorValue';
import { inPoints } from '../../../layout/lengths';
import { useBench } from '../../../workbench/bench';
import { ComponentFrame } from '../../../workbench/ComponentFrame';
import { useComponentEdits } from '../../../workbench/useComponentEdits';
import { ImageStylePanel } from '../image/ImageStylePanel';
import { type LineRecord, piecesOf } from './record';

export function LineComponent(props: RendererProps<LineRecord>) {
  const { frame, style, data } = useComponentEdits(props, (panel) => <ImageStylePanel {...panel} />);
  const { width, height } = inPoints(style);
  const { count, piece } = piecesOf({ width, height });
  const isSolid = (style.opacity ?? 1) === 1 && (opacityOf(style.tintColor) ?? 100) === 100;
  // Adjacent pieces overlap, because the background would show between them: by one pixel of the finished picture, or
  // by two thirds of a pixel of the screen if that is more, as on screens with few pixels. Transparent pieces don't
  // overlap: the overlap would be darker.
  const pixelOfScreen = useBench().density() / Screen.pixelRatio;
  const overlap = isSolid ? Math.max(1, (2 / 3) * pixelOfScreen) / Screen.pixelRatio : 0;
  return (
    <ComponentFrame {...frame} label="线条">
      <View style={[styles.box, { width, height, opacity: style.opacity }]}>
        {Array.from({ length: count }, (_, index) => (
          <ComingPicture
            key={index}
            source={pictureSource(data.uri ?? '')}
            resizeMode="cover"
            tintColor={style.tintColor ?? '#fff'}
            style={[styles.piece, { ...piece, width: piece.width + overlap, marginLeft: -overlap }]}
          />
        ))}
      </View>
    </ComponentFrame>
  );
}

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  piece: { flexShrink: 0 },
});
