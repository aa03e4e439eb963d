/**
 * Renders the document as it will be published: background, components and mask. The view has the size of the document
 * in points and is scaled to fit the screen.
 */
import { Fragment, memo, useState } from 'react';
import { type LayoutRectangle, StyleSheet, View } from 'react-native';

import { capturedView } from '@/platform/capturedView';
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
 * The width or height of the rendered document. Browsers draw pictures in whole points, so it is rounded down:
 * otherwise the background would show beside the photo. On phones it must be exact: otherwise the captured picture
 * would be scaled to the size of the document, which needs the memory of a second picture.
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
        {...capturedView}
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
                  // The style of a signature is stored in the document, so it must render again when the document
                  // changes.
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

/** Renders one component. Memoised, so that it renders again only when its own record or the page changes. */
const CanvasComponent = memo(function CanvasComponent(props: RendererProps<DocumentComponent>) {
  const Renderer = kindOf(props.component)?.Component;
  return Renderer ? <Renderer {...props} /> : null;
});

/** The fields of a document that change together with its components. */
const ofComponents = ['components', 'watermark', 'photoLayouts'];

/**
 * Returns the document for the `page` prop of the components, which read its size, background and mask. It stays the
 * same object while only components change, so that a change of one component doesn't render all others again.
 */
function usePage(document: PhotoDocument): PhotoDocument {
  const [page, setPage] = useState(document);
  const isSame = ([key, value]: [string, unknown]) =>
    ofComponents.includes(key) || page[key as keyof PhotoDocument] === value;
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
