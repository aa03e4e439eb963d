import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icons, type IoniconName } from '@/kit/Icons';
import { Touchable } from '@/kit/Touchable';
import { Screen } from '@/theme/Screen';

import { useBench } from './bench';
import { UndoRedoBar } from './UndoRedoBar';

interface Props {
  rightIcon?: IoniconName;
  hideRightIcon?: boolean;
  /** Called by the close button. By default it closes the panel that is open on the workbench. */
  onHide?: () => void;
  /** The title of the panel, or its tabs. */
  children?: ReactNode;
}

/** The header of a panel with undo and redo, the title and a close button. */
export function SheetHeader({ rightIcon, hideRightIcon, onHide, children }: Props) {
  const bench = useBench();
  const hide = onHide ?? bench.closePanel;
  return (
    <View style={[styles.header, Screen.isZoomed && styles.high]}>
      <UndoRedoBar />
      <View style={[styles.main, Screen.isZoomed && styles.below]}>{children}</View>
      {!hideRightIcon && (
        <Touchable aria-label="关闭" style={styles.button} onPress={hide}>
          {rightIcon && <Icons.Ionicons name={rightIcon} size={20} color="#fff" />}
        </Touchable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', height: 42, alignItems: 'center', overflow: 'hidden', paddingHorizontal: 5 },
  main: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  high: { flexWrap: 'wrap', justifyContent: 'space-between', height: 84 },
  below: { order: 1, flexBasis: '100%' } as object,
  button: { width: 44, height: 42, alignItems: 'center', justifyContent: 'center' },
});
