import { useState } from 'react';

import { BasePage } from '@/kit/BasePage';
import { SearchForm } from '@/widgets/SearchForm';

import type { PhotoTarget } from './choosePhoto';
import { PhotoList } from './PhotoList';

interface Props extends PhotoTarget {
  /** The user types words when absent. */
  tag?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    photos: Props;
  }
}

/** The photos of one tag, or those that a search finds. */
export default function Photos({ tag, from, photoLibraryMode = true, _parent }: Props) {
  const [keywords, setKeywords] = useState('');
  const target = { from, photoLibraryMode, _parent };
  return (
    <BasePage navItems={{ title: { text: tag ?? '图库' } }}>
      {tag === undefined && (
        <SearchForm autoFocus placeholder="请输入图片关键词" onSearch={(typed) => setKeywords(typed.trim())} />
      )}
      <PhotoList tag={tag ?? (keywords || null)} {...target} />
    </BasePage>
  );
}
