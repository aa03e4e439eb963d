import { useState } from 'react';

import { Screen } from '@/theme/Screen';
import { SearchRow } from '@/widgets/SearchForm';

interface Props {
  /** What the field begins with. */
  keywords?: string;
  onSearch: (keywords: string) => void;
  /** A tab has no way back, whose place the field takes. */
  isAtIndex?: boolean;
}

/** The field in the navigation bar of template lists. Words alone are searched for. */
export function TemplateSearchBar({ keywords = '', onSearch, isAtIndex }: Props) {
  const [text, setText] = useState(keywords);
  const left = isAtIndex ? 15 : 44;
  return (
    <SearchRow
      text={text}
      placeholder="请输入模板关键词"
      style={{ width: Screen.width - left, marginLeft: left }}
      onChangeText={setText}
      onClear={() => setText('')}
      onSubmit={() => text.trim() && onSearch(text.trim())}
    />
  );
}
