import { StyleSheet, View } from 'react-native';

import { chosenFont } from '@/content/fonts/fontChoices';
import { FontTiles, type FontTilesProps } from '@/content/fonts/FontTiles';

import type { ComponentRecord, EditCallback } from '../component';
import { SHEET_HEIGHT } from '../workbench/EditorSheet';
import { ControlRow } from './ControlRow';
import type { PanelPage } from './PanelPages';

interface Props extends Omit<FontTilesProps, 'onChoose' | 'isBehind'> {
  /** Called with `{ font }` when the user chooses a font. */
  onChange?: EditCallback;
  showSubject?: boolean;
  subject?: string;
}

/** The list of fonts from which the user chooses one for a component. */
export function FontList({ onChange, showSubject, subject, ...fonts }: Props) {
  const list = <FontTiles {...fonts} isBehind={showSubject} onChoose={(font) => onChange?.({ font }, true)} />;
  if (!showSubject) return list;
  return (
    <ControlRow subject={subject} style={styles.row} moreStyle={styles.noMore}>
      {list}
    </ControlRow>
  );
}

/** Returns the font that the user has chosen for a component. */
export const fontOf = ({ data: { font } }: ComponentRecord) => chosenFont(font);

interface FontPageProps {
  component: ComponentRecord;
  onChange?: EditCallback;
}

const FontPage = ({ component, onChange }: FontPageProps) => (
  <View style={styles.page}>
    <FontList value={fontOf(component)} onChange={onChange} />
  </View>
);

/** The page of a panel with the list of fonts, which scrolls below the panel's header. */
export const fontPage = (component: ComponentRecord, onChange?: EditCallback): PanelPage => ({
  label: '字体',
  isLate: true,
  content: <FontPage component={component} onChange={onChange} />,
});

const styles = StyleSheet.create({
  page: { height: SHEET_HEIGHT - 50 },
  row: { paddingRight: 0 },
  noMore: { display: 'none' },
});
