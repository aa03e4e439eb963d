import { useState } from 'react';

import { Screen } from '@/theme/Screen';
import { SearchRow } from '@/widgets/SearchForm';

interface Props {
  /** The initial text of the search field. */
  keywords?: string;
  onSearch: (keywords: string) => void;
  /** Whether the list is a tab of the home screen. Tabs have no back button, so the search field is wider. */
  isAtIndex?: boolean;
}

/** The search field in the navigation bar of template lists. An empty text isn't submitted. */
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
