import { StyleSheet, View } from 'react-native';

import { Colors } from '@/theme/Colors';

import { useBench, useBenchState } from './bench';
import { GuideLines } from './GuideLines';

/**
 * Excludes these marks from pictures captured in browsers, so that the capture can run while a component is selected.
 * Phones capture after the selection has been cleared.
 */
const notCaptured = { dataSet: { captured: 'no' } } as object;

/**
 * The parts of the selection that rotate with the component: its border, and guide lines through its centre while it is
 * dragged.
 */
export function SelectionMarks({
  scale,
}: {
  /** The factor by which the canvas is scaled on the screen. */ scale: number;
}) {
  const bench = useBench();
  const isDragging = useBenchState((state) => state.movement?.isDragging);
  const { box } = bench.state;
  const density = bench.density();
  return (
    <>
      <View pointerEvents="none" {...notCaptured} style={[styles.border, { borderWidth: 1 / scale }]} />
      {isDragging && box && <GuideLines width={box.width / density} height={box.height / density} shrunkBy={scale} />}
    </>
  );
}

const styles = StyleSheet.create({
  border: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0, borderColor: Colors.goldenYellow },
});
