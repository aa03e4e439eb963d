/** One page in the photo editor: the document with its selection handles, the pinch gesture, and undo and redo. */
import { memo, useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { ToCome } from '@/platform/ComingPicture';
import { Navigator } from '@/services/navigation/Navigator';
import { retouchPicture } from '@/services/retouchPicture';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import retouch from '~assets/images/pe_toolbar_edit_photo.png';
import replace from '~assets/images/pe_toolbar_replace.png';

import type { PictureRecord } from '../../component';
import { PhotoToCome } from '../../controls/PhotoToCome';
import type { MenuAction } from '../../workbench/ActionsMenu';
import { BenchContext, useBench, useBenchState } from '../../workbench/bench';
import { GuideLines } from '../../workbench/GuideLines';
import { PinchArea } from '../../workbench/PinchArea';
import { SelectionHandles } from '../../workbench/SelectionHandles';
import { UndoRedoBar } from '../../workbench/UndoRedoBar';
import { defaultPicture } from '../document/documentEdits';
import type { CanvasEditor } from './CanvasEditor';
import { DocumentView } from './DocumentView';

export const PageCanvas = memo(function PageCanvas({ canvas }: { canvas: CanvasEditor }) {
  useEffect(() => {
    void canvas.initialize();
    return () => {
      // Resets the page when it is unmounted, so that it is shown without a selection and at its usual position next
      // time. Without an animation, because the views no longer exist.
      canvas.slide.setValue(0);
      canvas.select('');
    };
  }, [canvas]);

  // Renders the canvas again when the window has another size, to which the canvas is scaled. In some browsers the
  // keyboard makes the window lower.
  const [, setWindow] = useState(Screen.dimensions);
  const fitWindow = () => setWindow(Screen.dimensions);

  return (
    <BenchContext value={canvas}>
      <PinchArea style={styles.whole}>
        <Touchable accessible={false} style={styles.area} onPress={canvas.clearSelected} onLayout={fitWindow}>
          <DisplayBox />
          <View style={styles.history}>
            <UndoRedoBar />
          </View>
        </Touchable>
      </PinchArea>
    </BenchContext>
  );
});

function DisplayBox() {
  const canvas = useBench<CanvasEditor>();
  useBenchState(({ document }) => document.width / document.height);
  const photo = useBenchState(({ document }) => defaultPicture(document)?.data.uri);
  const isDragging = useBenchState((state) => state.movement?.isDragging);
  const { virtualWidth: width, virtualHeight: height } = canvas.metrics();
  return (
    <Animated.View style={[styles.box, { width, height, transform: [{ translateY: canvas.slide }] }]}>
      {/* Clips the last row of pixels, which the photo covers only partly. */}
      <View style={[styles.document, { height: Math.floor(height * Screen.pixelRatio) / Screen.pixelRatio }]}>
        <ToCome value={canvas}>
          <DocumentView />
        </ToCome>
      </View>
      <PhotoToCome address={photo} />
      {isDragging && <GuideLines width={width} height={height} color={Colors.goldenYellow} opacity={0.6} />}
      <SelectionHandles actionsFor={(id) => pictureActions(canvas, id)} />
    </Animated.View>
  );
}

/** The menu items for photos, in addition to those for all components. */
function pictureActions(canvas: CanvasEditor, id: string | number): MenuAction[] {
  const component = canvas.find(id);
  if (component?.type !== 'image' || component.elementId) return [];
  return [
    {
      label: '替换',
      picture: replace,
      onPress: () =>
        new Navigator().push('imagePicker', {
          from: 'template',
          _parent: { selectImage: (picture: PictureRecord) => canvas.changePicture(id, picture) },
        }),
    },
    {
      label: '修图',
      picture: retouch,
      onPress: () =>
        retouchPicture({ uri: component.data.uri, ...component.viewbox }, (picture) => canvas.cropPicture(id, picture)),
    },
  ];
}

const styles = StyleSheet.create({
  whole: { flex: 1 },
  area: { flex: 1, alignItems: 'center' },
  box: { marginTop: 15 },
  document: { overflow: 'hidden' },
  history: { position: 'absolute', left: 5, bottom: 10, width: Screen.width, height: 45 },
});
