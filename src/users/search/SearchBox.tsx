/*
 * Binds the text field to the state from useSearch: typing and clearing change only the text, not
 * the results, and focusing opens the history panel. Submitting calls start without an argument,
 * so that it uses the typed text.
 */
import { StyleSheet } from 'react-native';

import { Screen } from '@/theme/Screen';
import { SearchRow } from '@/widgets/SearchForm';

import type { useSearch } from './useSearch';

interface Props {
  search: ReturnType<typeof useSearch>;
  placeholder?: string;
}

/** The text field in the navigation bar of search screens. */
export function SearchBox({ search, placeholder }: Props) {
  const { text, setText, start } = search;
  return (
    <SearchRow
      text={text}
      placeholder={placeholder}
      autoFocus={search.keywords === ''}
      style={styles.bar}
      onChangeText={setText}
      onClear={() => setText('')}
      onFocus={() => search.showHistory(true)}
      onSubmit={() => start()}
    />
  );
}

const styles = StyleSheet.create({ bar: { width: Screen.width - 44, marginLeft: 44 } });
