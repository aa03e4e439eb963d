/*
 * Shows the font list with the component's current font chosen, in a page whose fixed height is
 * that of the sheet less 50.
 */
import { StyleSheet, View } from 'react-native';

import { localFont } from '@/content/fonts/fontChoices';

import type { ComponentRecord, EditCallback } from '../component';
import { SHEET_HEIGHT } from '../workbench/EditorSheet';
import { FontList } from './FontList';

interface Props {
  component: ComponentRecord;
  onChange?: EditCallback;
}

/** The fonts for a component, which scroll below the panel's header. */
export function FontPage({ component, onChange }: Props) {
  const { font } = component.data;
  // A font stored as an object is passed on as it is. A name is looked up with localFont, and
  // undefined counts as "default".
  return (
    <View style={styles.page}>
      <FontList value={typeof font === 'object' ? font : localFont(font ?? 'default')} onChange={onChange} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { height: SHEET_HEIGHT - 50 } });
