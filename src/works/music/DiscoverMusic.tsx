import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { keyboard } from '@/platform/keyboard';
import { SearchForm } from '@/widgets/SearchForm';

import { type MusicCategory, MusicCategories } from './MusicCategories';
import { MusicList, type MusicListHandle, type MusicListProps } from './MusicList';

/** The whole music library, which can be searched by keyword or by category. */
export function DiscoverMusic(props: Omit<MusicListProps, 'type'>) {
  const list = useRef<MusicListHandle>(null);
  const [category, setCategory] = useState<MusicCategory>();

  function searchKeywords(keywords: string) {
    keyboard.dismiss();
    setCategory(undefined);
    list.current?.search({ keywords });
  }

  function searchCategory(chosen: MusicCategory) {
    setCategory(chosen);
    list.current?.search({ tags: chosen.category_tags });
  }

  return (
    <View style={styles.page}>
      <SearchForm onSearch={searchKeywords} />
      <MusicCategories selected={category} onSelect={searchCategory} />
      <MusicList ref={list} {...props} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
