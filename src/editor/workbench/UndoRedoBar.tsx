import { type ImageSourcePropType, StyleSheet, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { system } from '@/platform/system';
import { TintedImage } from '@/platform/TintedImage';
import redo from '~assets/images/pe_toolbar_redo.png';
import undo from '~assets/images/pe_toolbar_undo.png';

import { useBench, useBenchState } from './bench';

/** The undo and redo buttons of the surrounding workbench. */
export function UndoRedoBar() {
  const bench = useBench();
  const canUndo = useBenchState(bench.canUndo);
  const canRedo = useBenchState(({ at, steps }) => at < steps.length - 1);
  return (
    <View style={styles.bar}>
      <HistoryButton label="撤销" picture={undo} possible={canUndo} onPress={bench.undo} />
      <HistoryButton label="重做" picture={redo} possible={canRedo} onPress={bench.redo} />
    </View>
  );
}

interface ButtonProps {
  label: string;
  picture: ImageSourcePropType;
  possible: boolean;
  onPress: () => void;
}

function HistoryButton({ label, picture, possible, onPress }: ButtonProps) {
  return (
    <Touchable everyTap aria-label={label} style={styles.button} onPress={onPress}>
      <TintedImage
        source={picture}
        tintColor={possible ? '#fff' : '#5f5f5f'}
        style={[styles.picture, system.isBrowser && styles.through]}
      />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row' },
  button: { width: 40, height: 42, alignItems: 'center', justifyContent: 'center' },
  picture: { width: 18, height: 18 },
  /**
   * Passes presses on to the button. A press takes the focus from a text field, whose text can then enable the button
   * and so replace its picture. Browsers send no click if the pressed element has been replaced.
   */
  through: { pointerEvents: 'none' } as object,
});
