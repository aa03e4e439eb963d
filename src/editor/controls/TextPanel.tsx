import type { ReactNode } from 'react';
import { View } from 'react-native';

import type { StylePanelProps } from '../component';
import { FontPage } from './FontList';
import { PanelPages } from './PanelPages';
import { TextField } from './TextField';

interface Props extends Pick<StylePanelProps, 'component' | 'onDataUpdate'> {
  /** Opens on the words. */
  startsWithWords?: boolean;
  /** The controls of the text's look. */
  children: ReactNode;
}

/** The panel of a text: its look, its font and its words. */
export function TextPanel({ component, onDataUpdate, startsWithWords = false, children }: Props) {
  const words = (
    <TextField name="text" subject="文本内容" multiline value={component.data.text ?? ''} onChange={onDataUpdate} />
  );
  return (
    <View>
      <PanelPages
        first={startsWithWords ? 2 : 0}
        rightIcon="md-checkmark"
        pages={[
          { label: '样式', content: children },
          { label: '字体', content: <FontPage component={component} onChange={onDataUpdate} />, isLate: true },
          { label: '文本', content: words },
        ]}
      />
    </View>
  );
}
