import { useState } from 'react';
import { StyleSheet } from 'react-native';

import type { UserRecord } from '@/api/people';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import type { MentionRecord } from '@/models/mentionMarkup';
import { Colors } from '@/theme/Colors';
import { EmptyList } from '@/widgets/EmptyList';
import { RefreshableView } from '@/widgets/RefreshableView';
import { SearchForm } from '@/widgets/SearchForm';
import { usePagedList } from '@/widgets/usePagedList';

import { isTitle, mentionPages } from './mentionPages';
import { UserRow } from './UserRow';

interface Props {
  onUserSelected?: (user: MentionRecord) => void;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    selectAtUsers: Props;
  }
}

/** The screen where the user chooses whom to mention in a text. */
export default function SelectAtUsers({ onUserSelected }: Props) {
  const navigator = useNavigator();
  const [keywords, setKeywords] = useState('');
  const { list, loader, props } = usePagedList(mentionPages(keywords), keywords);

  function choose({ user_id: id, username }: UserRecord) {
    onUserSelected?.({ id, username });
    navigator.pop();
  }

  return (
    <BasePage navItems={{ title: { text: '搜索用户' } }}>
      <SearchForm placeholder="搜索昵称" onSearch={(words) => setKeywords(words.trim())} />
      {list.items.length > 0 ? (
        <RefreshableView
          {...props}
          key={keywords}
          style={styles.list}
          footerHeight={80}
          renderItem={({ item }) =>
            isTitle(item) ? (
              <Text style={styles.title}>{item.title}</Text>
            ) : (
              <UserRow user={item} onPress={() => choose(item)} />
            )
          }
        />
      ) : (
        <EmptyList list={list} loader={loader} text="没有找到用户，请换个关键词试试" />
      )}
    </BasePage>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  title: { paddingHorizontal: 16, paddingTop: 16, paddingBottom: 6, fontSize: 13, color: Colors.grey },
});
