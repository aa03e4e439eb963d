import { StyleSheet, View } from 'react-native';

import { ScaledPicture } from '@/platform/ScaledPicture';
import { pictureSource } from '@/templates/pictures';

import type { RendererProps } from '../../../component';
import { inPoints } from '../../../layout/lengths';
import { ComponentFrame } from '../../../workbench/ComponentFrame';
import { useFont } from '../../../workbench/documentFonts';
import { useComponentEdits } from '../../../workbench/useComponentEdits';
import { PlacedTexts } from '../PlacedTexts';
import { layOutDate, usualPicture } from './dateLayouts';
import { DateStylePanel } from './DateStylePanel';
import type { DateRecord } from './record';

/** A date, in some layouts drawn over the element's picture. */
export function DateComponent(props: RendererProps<DateRecord>) {
  const { dateType, data, viewbox = usualPicture } = props.component;
  const { frame, style } = useComponentEdits(props, (panel) => <DateStylePanel {...panel} />);
  const font = useFont(data.font);
  const { width = 0, height = 0 } = inPoints(style);
  /** Points per unit of the `viewbox`, in which the layout is measured. */
  const unit = width / viewbox.width;
  /**
   * The size for which the picture is downloaded. It is taken from the document, which doesn't change during a drag.
   * Otherwise each size during the drag would download another copy.
   */
  const pixels = { width: props.component.style.width ?? 0, height: props.component.style.height ?? 0 };
  const color = style.color || '#fff';
  const { hasPicture, ...layout } = layOutDate({
    ...data,
    dateType,
    picture: { width: viewbox.width, height: height / unit || viewbox.height },
  });
  return (
    <ComponentFrame {...frame}>
      <View>
        {hasPicture && (
          <View style={styles.picture}>
            <ScaledPicture
              source={pictureSource(data.uri ?? '')}
              resizeMode="contain"
              pixels={pixels}
              tintColor={color}
              style={{ width: '100%', height: '100%' }}
            />
          </View>
        )}
        <PlacedTexts
          {...layout}
          width={hasPicture ? width : layout.box.width * unit}
          color={color}
          font={data.font ? font : undefined}
        />
      </View>
    </ComponentFrame>
  );
}

const styles = StyleSheet.create({ picture: StyleSheet.absoluteFill });
