/** The picture as it will be: ground, components and mask, drawn in points and scaled to the screen. */
import { Fragment, memo, useState } from 'react';
import { type LayoutRectangle, StyleSheet, View } from 'react-native';

import { ComingPicture } from '@/platform/ComingPicture';
import { system } from '@/platform/system';
import { pictureSource } from '@/templates/pictures';
import { Screen } from '@/theme/Screen';

import type { RendererProps } from '../../component';
import { useBench, useStateOf } from '../../workbench/bench';
import { defaultPicture } from '../document/documentEdits';
import type { DocumentComponent, PhotoDocument } from '../document/types';
import { kindOf } from '../kinds/kinds';
import type { CanvasEditor } from './CanvasEditor';
import { MaskOverlay } from './MaskOverlay';

/**
 * Browsers paint pictures in whole points: else the ground would show beside a photo, also in half a one. Phones have to have each pixel of
 * the document: else they would stretch its finished picture, which takes the memory of a second one.
 */
const side = (points: number) => (system.isBrowser ? Math.floor(points + 0.01) : points);

export function DocumentView() {
  const canvas = useBench<CanvasEditor>();
  const document = useStateOf(canvas, (state) => state.document);
  const selectedId = useStateOf(canvas, (state) => state.selectedId);
  const initialized = useStateOf(canvas, (state) => state.initialized);
  const page = usePage(document);
  const { width, height, scale } = canvas.metrics();
  const { autoResize, backgroundColor, backgroundImage, maskLayer } = document;
  const photo = defaultPicture(document);
  const { keepView } = canvas;

  function takeMeasure(layout: LayoutRectangle) {
    const side = autoResize && Math.round(layout[autoResize] * Screen.pixelRatio);
    if (side && side !== document[autoResize]) canvas.takeMeasure({ [autoResize]: side });
  }

  return (
    <View style={[styles.scaled, { transform: [{ scale }] }]}>
      <View
        ref={keepView}
        collapsable={false}
        onLayout={autoResize && (({ nativeEvent }) => takeMeasure(nativeEvent.layout))}
        style={[
          styles.document,
          autoResize !== 'width' && { width: side(width) },
          autoResize !== 'height' && { height: side(height) },
          autoResize === 'width' && styles.row,
          !backgroundImage && { backgroundColor },
        ]}
      >
        {backgroundImage && (
          <ComingPicture source={pictureSource(backgroundImage)} resizeMode="repeat" style={styles.ground} />
        )}
        {document.components.map(
          (record) =>
            record &&
            (initialized || record.type !== 'art-text') && (
              <Fragment key={record.id}>
                <CanvasComponent
                  component={record}
                  // Its look stands in the document.
                  page={record.type === 'watermark' ? document : page}
                  isSelected={record.id === selectedId}
                />
                {record === photo && maskLayer?.parameter && <MaskOverlay mask={maskLayer} canvas={document} />}
              </Fragment>
            ),
        )}
      </View>
    </View>
  );
}

/** Draws one component. It isn't drawn again until its own record changes, or the canvas around it. */
const CanvasComponent = memo(function CanvasComponent(props: RendererProps<DocumentComponent>) {
  const Renderer = kindOf(props.component)?.Component;
  return Renderer ? <Renderer {...props} /> : null;
});

/**
 * The document for the renderers, which read its size, ground and mask. It stays the same one while only
 * components change, so that a change of one doesn't draw all others again.
 */
function usePage(document: PhotoDocument): PhotoDocument {
  const [page, setPage] = useState(document);
  const isSame = ([key, value]: [string, unknown]) =>
    key === 'components' || key === 'watermark' || page[key as keyof PhotoDocument] === value;
  if (Object.keys(page).length === Object.keys(document).length && Object.entries(document).every(isSame)) return page;
  setPage(document);
  return document;
}

const styles = StyleSheet.create({
  scaled: { position: 'absolute', left: 0, top: 0, transformOrigin: 'top left' },
  document: { overflow: 'hidden' },
  row: { flexDirection: 'row' },
  ground: { position: 'absolute', left: 0, top: 0, width: '100%', height: '100%' },
});
