import { StyleSheet, View } from 'react-native';

import { Colors } from '@/theme/Colors';

import { useBench, useBenchState } from './bench';
import { GuideLines } from './GuideLines';

/** Lets browsers make the finished picture while something is selected. Phones make it afterwards. */
const notCaptured = { dataSet: { captured: 'no' } } as object;

/** What turns with the selected component's drawing, on which it lies: a border, and the middle while it is dragged. */
export function SelectionMarks({ scale }: { /** What the canvas is scaled by. */ scale: number }) {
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
