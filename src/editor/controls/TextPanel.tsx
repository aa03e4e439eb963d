import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { StylePanelProps } from '../component';
import { FontPage } from './FontPage';
import { usePanelTab } from './panelTabs';
import { SegmentTabs } from './SegmentTabs';
import { SheetHeader } from './SheetHeader';
import { TextField } from './TextField';

const [STYLE, FONT, WORDS] = [0, 1, 2];
const segments = [
  { value: STYLE, label: '样式' },
  { value: FONT, label: '字体' },
  { value: WORDS, label: '文本' },
];

interface Props extends Pick<StylePanelProps, 'component' | 'onDataUpdate'> {
  /** Opens on the words. */
  startsWithWords?: boolean;
  /** The controls of the text's look. */
  children: ReactNode;
}

/** The panel of a text: its look, its font and its words. */
export function TextPanel({ component, onDataUpdate, startsWithWords = false, children }: Props) {
  const [segment, setSegment] = usePanelTab('text', startsWithWords ? WORDS : STYLE);
  /** They are asked for when somebody looks at them. */
  const [hasFonts, setHasFonts] = useState(segment === FONT);

  function onSegment(value: number) {
    setSegment(value);
    if (value === FONT) setHasFonts(true);
  }

  // All stay, so that each shows what the user has made of it.
  const page = (value: number) => segment !== value && styles.closed;
  return (
    <View>
      <SheetHeader rightIcon="md-checkmark">
        <SegmentTabs segments={segments} active={segment} onSelect={onSegment} />
      </SheetHeader>
      <View style={page(STYLE)}>{children}</View>
      <View style={page(FONT)}>{hasFonts && <FontPage component={component} onChange={onDataUpdate} />}</View>
      <View style={page(WORDS)}>
        <TextField name="text" subject="文本内容" multiline initValue={component.data.text ?? ''} onChange={onDataUpdate} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ closed: { display: 'none' } });
