/** What is seen of one page of the editor, and what its fingers reach. */
import { useEffect, useLayoutEffect } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import { TextsToCome } from '@/templates/artText/ArtTextRenderer';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';

import { flushEdits } from '../../controls/pendingEdits';
import { UndoRedoBar } from '../../controls/UndoRedoBar';
import { CanvasContext } from '../../frame/ComponentFrame';
import { GuideLines } from '../../frame/GuideLines';
import { displayMetrics } from '../../layout/displayMetrics';
import type { CanvasEditor } from './CanvasEditor';
import { type CanvasHost, useCanvas } from './CanvasStore';
import { DocumentView } from './DocumentView';
import { SelectionHandles } from './SelectionHandles';

interface Props extends CanvasHost {
  canvas: CanvasEditor;
  /** The page on show: it alone answers undo and redo. */
  currentShow?: boolean;
}

/** Milliseconds after which texts are drawn. */
const startDelay = 300;

export function PageCanvas({ canvas, index, currentShow, onChange }: Props) {
  useLayoutEffect(() => canvas.setHost({ index, onChange }));

  useEffect(() => {
    canvas.updateTemplateHistory();
    const start = setTimeout(() => canvas.initialize(), startDelay);
    return () => {
      clearTimeout(start);
      // It comes back without handles and in its place. Nothing is left that could slide there.
      canvas.slide.setValue(0);
      canvas.onComponentSelected('');
    };
  }, [canvas]);

  useAppEvent('pe-reset-canvas', canvas.onCanvasReset);
  useAppEvent('pe-template-undo', () => currentShow && canvas.undo());
  useAppEvent('pe-template-redo', () => currentShow && canvas.redo());

  // What a control still holds back belongs to this page, and to the panel that is open.
  useEffect(() => (currentShow ? flushEdits : undefined), [currentShow]);
  useAppEvent('pe-hide-editor', () => {
    flushEdits();
    canvas.slideBack();
  });
  useAppEvent('pe-panel-raised', (top) => currentShow && canvas.onPanelRaised(top));
  useAppEvent('on-app-state', (state) => state === 'background' && flushEdits());

  return (
    <CanvasContext value={canvas}>
      <Touchable accessible={false} style={styles.area} onPress={canvas.clearSelected}>
        <DisplayBox canvas={canvas} />
        <View style={styles.history}>
          <UndoRedoBar />
        </View>
      </Touchable>
    </CanvasContext>
  );
}

function DisplayBox({ canvas }: { canvas: CanvasEditor }) {
  const { virtualWidth: width, virtualHeight: height } = displayMetrics(useCanvas(canvas, (state) => state.document));
  const isDragging = useCanvas(canvas, (state) => state.position?.isDragging);
  return (
    <Animated.View style={[styles.box, { width, height, transform: [{ translateY: canvas.slide }] }]}>
      {/* Without the last row of pixels that the photo covers only in part. */}
      <View style={[styles.document, { height: Math.floor(height * Screen.pixelRatio) / Screen.pixelRatio }]}>
        <TextsToCome value={canvas.textsToCome}>
          <DocumentView canvas={canvas} />
        </TextsToCome>
      </View>
      {isDragging && <GuideLines width={width} height={height} color={Colors.goldenYellow} opacity={0.6} />}
      <SelectionHandles canvas={canvas} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  area: { flex: 1, alignItems: 'center' },
  box: { marginTop: 15 },
  document: { overflow: 'hidden' },
  history: { position: 'absolute', left: 5, bottom: 10, width: Screen.width, height: 45 },
});
