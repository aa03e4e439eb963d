/** The component for photos, stickers, logos and frames. */
import { StyleSheet, View } from 'react-native';

import { PictureShadow } from '@/platform/PictureShadow';
import { ScaledPicture } from '@/platform/ScaledPicture';
import { pictureSource } from '@/templates/pictures';
import { Screen } from '@/theme/Screen';

import type { BoxStyle, RendererProps, StylePanelProps } from '../../../component';
import { ComponentFrame } from '../../../workbench/ComponentFrame';
import { useComponentEdits } from '../../../workbench/useComponentEdits';
import { ImageStylePanel } from './ImageStylePanel';
import { borderEdits, pictureLayout, shadowEdits, shadowOf } from './pictureGeometry';
import type { ImageRecord, ShadowStyle } from './record';
import { StickerEditPanel } from './StickerEditPanel';

/**
 * Lengths from the document pass through `pictureLayout` and `shadowOf`, which turn them into
 * points for this screen. The layers are then drawn from back to front: shadow, picture, covering
 * colour, mask pictures, border. Changes go the other way, from the panel's callbacks through
 * `edits` into the record.
 */
export function ImageComponent(props: RendererProps<ImageRecord>) {
  const { component, page } = props;
  // Pictures with mask pictures have no style panel.
  const edits = useComponentEdits(props, component.data.maskImage ? undefined : stylePanel);
  const { style, containerStyle, shadowStyle, data } = edits;

  // This has to be a function declaration, because it is hoisted and already used in the hook call
  // above. The callbacks use `edits`, so they can only run after that call has returned.
  function stylePanel(panel: StylePanelProps<ImageRecord>) {
    const { elementId, name } = component;
    // The three callbacks must come after the spread to replace those of the panel.
    // `onStyleUpdate` is passed on unchanged.
    const callbacks = {
      ...panel,
      onContainerStyleUpdate: changeBorder,
      onShadowStyleUpdate: changeShadow,
      onDataUpdate: changeData,
    };
    // The name is checked first, so a logo that has an `elementId` still gets the logo settings.
    if (name === 'logo') return <StickerEditPanel {...callbacks} subject="LOGO编辑" />;
    return elementId ? <StickerEditPanel {...callbacks} subject="贴纸编辑" /> : <ImageStylePanel {...callbacks} />;
  }

  function changeBorder(change: BoxStyle, final?: boolean) {
    // The edit is calculated from the record that is passed in, not from `component`, because the
    // new size depends on the previous border. Two changes in a row would otherwise both start
    // from the same size.
    edits.edit((record) => borderEdits(record, change), final);
  }

  function changeShadow(change: ShadowStyle, final?: boolean) {
    edits.edit((record) => shadowEdits(record, change), final);
  }

  /** Changes the picture or the colour that covers it. Any change other than that colour removes it. */
  function changeData(change: Partial<ImageRecord['data']>, final?: boolean) {
    // `maskType` comes last so that it wins over one in `change`. `maskColor` itself isn't
    // deleted.
    edits.onDataUpdate({ ...change, maskType: change.maskColor ? 'color' : '' }, final);
  }

  const { box, border, outerCorner, inset, corner } = pictureLayout(style, containerStyle, Screen.pixelRatio);
  // The shadow is scaled with the size of the picture without its border, and is undefined if its
  // radius is 0.
  const shadow = shadowOf(shadowStyle, style, Screen.pixelRatio);
  const picture = {
    source: pictureSource(data.uri ?? ''),
    resizeMode: data.resizeMode || 'cover',
    // The size for which the picture is downloaded. It is taken from the document, which doesn't change during a pinch
    // or a drag. Otherwise each size in between would download another copy.
    pixels: { width: component.style.width, height: component.style.height },
    tintColor: style.tintColor,
  };
  // Shared by the picture, its masks and its shadow. The shadow replaces the size and corners with
  // those of the outer edge, so that it includes the border.
  const filling = { width: '100%', height: '100%', opacity: style.opacity, borderRadius: corner } as const;
  // The order of the URIs is the drawing order, with the last one on top. A URI must not contain a
  // comma itself.
  const masks: string[] = data.maskImage ? data.maskImage.split(',') : [];
  const firstMaskTint =
    data.maskTintColor === 'templateBackgroundColor' ? (page.backgroundColor ?? '#fff') : data.maskTintColor;

  return (
    <ComponentFrame {...edits.frame} label={component.elementId ? '贴纸' : '照片'} onScale={edits.scale('style')}>
      <View style={box}>
        {shadow && (
          <PictureShadow
            picture={{ ...picture, style: { ...filling, ...box, borderRadius: outerCorner } }}
            shadow={shadow}
          />
        )}
        <View style={[styles.layer, { left: inset, top: inset, right: inset, bottom: inset }]}>
          <ScaledPicture {...picture} style={filling} />
          {!component.canChangeColor && data.maskType === 'color' && data.maskColor && (
            <View style={[styles.layer, { borderRadius: corner, backgroundColor: data.maskColor }]} />
          )}
          {masks.map((uri, index) => (
            <View key={index} style={[styles.layer, styles.mask]}>
              <ScaledPicture
                source={pictureSource(uri)}
                resizeMode={data.maskResizeMode || 'stretch'}
                pixels={picture.pixels}
                tintColor={index === 0 ? firstMaskTint : undefined}
                style={filling}
              />
            </View>
          ))}
        </View>
        {border > 0 && (
          <View
            style={[
              styles.layer,
              { borderWidth: border, borderColor: containerStyle.borderColor, borderRadius: outerCorner },
            ]}
          />
        )}
      </View>
    </ComponentFrame>
  );
}

/**
 * `layer` fills its parent. It has to come first in a style array, because later entries override
 * its edges.
 */
const styles = StyleSheet.create({
  layer: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 },
  // The masks are slightly larger than the picture. Otherwise the picture's edge would show around them on a scaled
  // canvas.
  mask: { left: -1, top: -1, right: -1, bottom: -1 },
});
