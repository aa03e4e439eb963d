/** Photos, stickers, logos and frames. */
import { StyleSheet, View } from 'react-native';

import { PictureShadow } from '@/platform/PictureShadow';
import { ScaledPicture } from '@/platform/ScaledPicture';
import { pictureSource } from '@/templates/pictures';
import { Screen } from '@/theme/Screen';

import { ComponentFrame } from '../document/ComponentFrame';
import type { RendererProps, StylePanelProps, StyleRecord } from '../document/types';
import { ImageStylePanel } from './ImageStylePanel';
import { borderEdits, pictureLayout, shadowOf } from './pictureGeometry';
import { StickerEditPanel } from './StickerEditPanel';
import { useComponentEdits } from './useComponentEdits';

/**
 * Draws from the values in `edits`, whereas `scale` and the `pixels` of the picture read the
 * record in `component`. Gestures reach `scale` through the frame, and the panels reach the same
 * `edits` through the callbacks that `openPanel` gives them.
 */
export function ImageComponent(props: RendererProps) {
  const { component, template } = props;
  const edits = useComponentEdits(props, openPanel);
  const { style, containerStyle, shadowStyle, data } = edits;

  // The order of the checks matters. A picture with a mask image gets no panel, and one that is
  // open is closed. The name is tested before `elementId`, so a logo from the library still gets
  // the logo panel; other library elements count as stickers, and the rest as photos.
  function openPanel(panel: StylePanelProps) {
    const { elementId, name } = component;
    if (data.maskImage) {
      EventEmitter.emit('pe-hide-editor');
      return null;
    }
    const callbacks = { ...panel, onContainerStyleUpdate: changeBorder, onDataUpdate: changeData };
    if (name === 'logo') return <StickerEditPanel {...callbacks} subject="LOGO编辑" />;
    return elementId ? <StickerEditPanel {...callbacks} subject="贴纸编辑" /> : <ImageStylePanel {...callbacks} />;
  }

  // Passes a function instead of changed values, because `borderEdits` works out the new values
  // from the whole record.
  function changeBorder(change: StyleRecord, final?: boolean) {
    edits.edit((record) => borderEdits(record, change), final);
  }

  /** The colour mask goes with any other change. */
  function changeData(change: StyleRecord, final?: boolean) {
    // A change with a `maskColor` sets `maskType` to 'color'. One with only a new `uri` sets it to
    // '', and the colour layer below is no longer drawn.
    edits.onDataUpdate({ ...change, maskType: change.maskColor ? 'color' : '' }, final);
  }

  // Both sides take the same factor, which keeps the proportions. A picture of 200 by 100 with
  // factor 1.5 becomes 300 by 150, and the frame gets back 200 by 100, the size before this
  // change.
  function scale(factor: number, final: boolean) {
    const { width, height } = component.style;
    edits.onStyleUpdate({ width: width * factor, height: height * factor }, final);
    return { width, height };
  }

  // The shadow and the border use `outerCorner`, while the picture and its masks use `corner`, so
  // the rounding fits on both sides of the border.
  const { box, border, picture, corner, outerCorner } = pictureLayout(style, containerStyle, Screen.pixelRatio);
  const shadow = shadowOf(shadowStyle, style, Screen.pixelRatio);
  const drawn = {
    source: pictureSource(data.uri ?? ''),
    resizeMode: data.resizeMode || 'cover',
    // Its size while it is pinched or stretched is not worth another copy.
    pixels: { width: component.style.width, height: component.style.height },
    tintColor: style.tintColor,
  };
  const look = { opacity: style.opacity, borderRadius: corner };
  // A comma separates the addresses, so none may contain one. For 'a,b', b is drawn over a, and
  // only a gets the tint.
  const masks: string[] = data.maskImage ? data.maskImage.split(',') : [];
  const firstMaskTint =
    data.maskTintColor === 'templateBackgroundColor' ? (template.backgroundColor ?? '#fff') : data.maskTintColor;

  return (
    <ComponentFrame {...edits.frame} onScale={scale}>
      <View style={box}>
        {shadow && (
          <PictureShadow picture={{ ...drawn, style: { ...box, ...look, borderRadius: outerCorner } }} shadow={shadow} />
        )}
        <View
          style={[
            box,
            styles.border,
            { borderWidth: border, borderColor: containerStyle.borderColor, borderRadius: outerCorner },
          ]}
        >
          <ScaledPicture {...drawn} style={{ ...picture, ...look }} />
          {!component.canChangeColor && data.maskType === 'color' && data.maskColor && (
            <View style={[styles.mask, picture, { borderRadius: corner, backgroundColor: data.maskColor }]} />
          )}
          {masks.map((uri, place) => (
            <View key={place} style={styles.mask}>
              <ScaledPicture
                source={pictureSource(uri)}
                resizeMode={data.maskResizeMode || 'stretch'}
                pixels={drawn.pixels}
                tintColor={place === 0 ? firstMaskTint : undefined}
                style={{ ...picture, ...look }}
              />
            </View>
          ))}
        </View>
      </View>
    </ComponentFrame>
  );
}

/**
 * Absolute positions stack the layers: the bordered box covers the shadow, and each mask covers
 * the picture instead of following below it.
 */
const styles = StyleSheet.create({
  border: { position: 'absolute', left: 0, top: 0 },
  mask: { position: 'absolute', left: 0, top: 0 },
});
