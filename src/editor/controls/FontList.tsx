import { StyleSheet } from 'react-native';


import { FontTiles, type FontTilesProps } from '@/content/fonts/FontTiles';

import type { EditCallback } from '../component';
import { ControlRow } from './ControlRow';

interface Props extends Omit<FontTilesProps, 'onChoose' | 'isBehind'> {
  /** Gets `{ font }`, always final. */
  onChange?: EditCallback;
  showSubject?: boolean;
  subject?: string;
}

/** The fonts for a component. */
export function FontList({ onChange, showSubject, subject, ...fonts }: Props) {
  const list = <FontTiles {...fonts} isBehind={showSubject} onChoose={(font) => onChange?.({ font }, true)} />;
  if (!showSubject) return list;
  return (
    <ControlRow subject={subject} style={styles.row} moreStyle={styles.noMore}>
      {list}
    </ControlRow>
  );
}

const styles = StyleSheet.create({
  row: { paddingRight: 0 },
  noMore: { display: 'none' },
});
