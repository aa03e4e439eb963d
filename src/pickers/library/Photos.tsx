import { useState } from 'react';

import { BasePage } from '@/kit/BasePage';
import { SearchForm } from '@/widgets/SearchForm';

import type { PhotoTarget } from './choosePhoto';
import { PhotoList } from './PhotoList';

interface Props extends PhotoTarget {
  /** The tag whose photos are listed. If it is undefined, the screen has a search field. */
  tag?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    photos: Props;
  }
}

/** A screen with the library photos for a tag, or with a photo search. */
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
