import type { ReactNode } from 'react';

import type { SentenceRecord } from '@/api/sentences';

import type { StylePanelProps } from '../component';
import { fontPage } from './FontList';
import { PanelPages } from './PanelPages';
import { TextField } from './TextField';

interface Props extends Pick<StylePanelProps, 'component' | 'onDataUpdate'> {
  /** Opens the panel on the page with the text field. */
  startsWithWords?: boolean;
  /** Called when the user chooses a sentence from the library. */
  onSentence?: (sentence: SentenceRecord) => void;
  /** The controls for the style of the text. */
  children: ReactNode;
}

/** The panel of a text, with pages for its style, its font and its content. */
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
