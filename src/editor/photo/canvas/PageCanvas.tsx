/** What is seen of one page of the editor, and what its fingers reach. */
import { useEffect } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { TextsToCome } from '@/templates/artText/ArtTextRenderer';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';

import { BenchContext, useBench, useBenchState } from '../../workbench/bench';
import { GuideLines } from '../../workbench/GuideLines';
import { SelectionHandles } from '../../workbench/SelectionHandles';
import { UndoRedoBar } from '../../workbench/UndoRedoBar';
import type { CanvasEditor } from './CanvasEditor';
import { DocumentView } from './DocumentView';
import { pictureActions } from './pictureActions';

export function PageCanvas({ canvas }: { canvas: CanvasEditor }) {
  useEffect(() => {
    void canvas.initialize();
    return () => {
      // It comes back without handles and in its place. Nothing is left that could slide there.
      canvas.slide.setValue(0);
      canvas.select('');
    };
  }, [canvas]);

  return (
    <BenchContext value={canvas}>
      <Touchable accessible={false} style={styles.area} onPress={canvas.clearSelected}>
        <DisplayBox />
        <View style={styles.history}>
          <UndoRedoBar />
        </View>
      </Touchable>
    </BenchContext>
  );
}

function DisplayBox() {
  const canvas = useBench<CanvasEditor>();
  useBenchState(({ document }) => document.width / document.height);
  const isDragging = useBenchState((state) => state.movement?.isDragging);
  const { virtualWidth: width, virtualHeight: height } = canvas.metrics();
  return (
    <Animated.View style={[styles.box, { width, height, transform: [{ translateY: canvas.slide }] }]}>
      {/* Without the last row of pixels that the photo covers only in part. */}
      <View style={[styles.document, { height: Math.floor(height * Screen.pixelRatio) / Screen.pixelRatio }]}>
        <TextsToCome value={canvas.textsToCome}>
          <DocumentView />
        </TextsToCome>
      </View>
      {isDragging && <GuideLines width={width} height={height} color={Colors.goldenYellow} opacity={0.6} />}
      <SelectionHandles actionsFor={(id) => pictureActions(canvas, id)} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  area: { flex: 1, alignItems: 'center' },
  box: { marginTop: 15 },
  document: { overflow: 'hidden' },
  history: { position: 'absolute', left: 5, bottom: 10, width: Screen.width, height: 45 },
});
