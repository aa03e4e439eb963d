import { useState } from 'react';

import { Screen } from '@/theme/Screen';
import { SearchField } from '@/widgets/SearchField';

/** Reports each keyword that is searched for, and nothing when the field is cleared. */
export function KeywordSearchBar({ onSearch }: { onSearch: (keyword: string) => void }) {
  const [text, setText] = useState('');

  function submit() {
    const keyword = text.trim();
    if (keyword) onSearch(keyword);
  }

  function clear() {
    setText('');
    onSearch('');
  }

  return (
    <SearchField
      value={text}
      aria-label="搜索贴纸"
      placeholder="请输入关键词"
      style={{ width: Screen.width - 150, height: 32 }}
      onChangeText={setText}
      onSubmitEditing={submit}
      onClear={clear}
    />
  );
}
