import type { ReactNode } from 'react';

import type { SentenceRecord } from '@/api/sentences';

import type { StylePanelProps } from '../component';
import { fontPage } from './FontList';
import { PanelPages } from './PanelPages';
import { TextField } from './TextField';

interface Props extends Pick<StylePanelProps, 'component' | 'onDataUpdate'> {
  /** Opens on the words. */
  startsWithWords?: boolean;
  /** Hears of a sentence that was chosen for the words. */
  onSentence?: (sentence: SentenceRecord) => void;
  /** The controls of the text's look. */
  children: ReactNode;
}

/** The panel of a text: its look, its font and its words. */
export function TextPanel({ component, onDataUpdate, startsWithWords = false, onSentence, children }: Props) {
  const words = (
    <TextField
      name="text"
      subject="文本内容"
      multiline
      value={component.data.text ?? ''}
      onSentence={onSentence}
      onChange={onDataUpdate}
    />
  );
  return (
    <PanelPages
      first={startsWithWords ? 2 : 0}
      pages={[
        { label: '样式', content: children },
        fontPage(component, onDataUpdate),
        { label: '文本', isLate: true, content: words },
      ]}
    />
  );
}
