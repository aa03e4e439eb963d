import { StyleSheet, View } from 'react-native';

import { ComingPicture } from '@/platform/ComingPicture';
import { pictureSource } from '@/templates/pictures';

import type { RendererProps } from '../../../component';
import { ComponentFrame } from '../../../workbench/ComponentFrame';
import { useComponentEdits } from '../../../workbench/useComponentEdits';
import { inPoints } from '../../../layout/lengths';
import { ImageStylePanel } from '../image/ImageStylePanel';
import { type LineRecord, piecesOf } from './record';

export function LineComponent(props: RendererProps<LineRecord>) {
  const { frame, style, data } = useComponentEdits(props, (panel) => <ImageStylePanel {...panel} />);
  const { width, height } = inPoints(style);
  const { count, piece } = piecesOf({ width, height });
  return (
    <ComponentFrame {...frame}>
      <View style={[styles.box, { width, height, opacity: style.opacity }]}>
        {Array.from({ length: count }, (_, place) => (
          <ComingPicture
            key={place}
            source={pictureSource(data.uri ?? '')}
            resizeMode="cover"
            tintColor={style.tintColor ?? '#fff'}
            style={[styles.piece, piece]}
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
