import { useState } from 'react';

import type { GeoPoint } from '@/api/places';
import { BasePage } from '@/kit/BasePage';
import { Tools } from '@/services/Tools';
import { SearchForm } from '@/widgets/SearchForm';

import { UserList } from './UserList';

interface Props {
  /** Lists the users near this position instead of searching by name. */
  geolocation?: GeoPoint;
  focusTextInput?: boolean;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    userSearch: Props;
  }
}

/** The screen to search for users by name. */
export default function UserSearch({ geolocation, focusTextInput }: Props) {
  const [keywords, setKeywords] = useState('');

  function search(words: string) {
    Tools.UMeng.Event('SearchUsers');
    setKeywords(words.trim());
  }

  return (
    <BasePage navItems={{ title: { text: geolocation ? '附近用户' : '搜索用户' } }}>
      {!geolocation && <SearchForm placeholder="搜索昵称" autoFocus={focusTextInput} onSearch={search} />}
      <UserList keywords={keywords} geolocation={geolocation} />
    </BasePage>
  );
}
