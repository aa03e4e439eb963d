/*
 * Runs one search and shows its results in five tabs, which share the keywords from useSearch. The
 * segment state is the link between the tab titles and the pager: a tap on a title sets it and
 * turns the page, and a swipe sets it through onPageChange. The history panel lies over the
 * results while hasHistory is true, and choosing something there starts the next search.
 */
import { useIsFocused } from '@react-navigation/native';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { PhotoList } from '@/pickers/library/PhotoList';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { Pager, type PagerHandle } from '@/widgets/Pager';

import { UserList } from '../UserList';
import { AllResults } from './AllResults';
import { SearchBox } from './SearchBox';
import { SearchStart } from './SearchStart';
import { TopicResults } from './TopicResults';
import { useSearch } from './useSearch';
import { WorksResults } from './WorksResults';

interface Props {
  keywords?: string;
}

/**
 * Merges the parameters of this screen into the shared Routes interface, so that the compiler
 * knows them under the name "search".
 */
declare module '@/services/navigation/routes' {
  interface Routes {
    search: Props;
  }
}

const titles = ['综合', '用户', '内容', '图库', '话题'];
/**
 * The indexes come from the order of the titles: all is 0, users 1, works 2, photos 3 and topics
 * 4. The pages in the pager must keep the same order.
 */
const [all, users, works, photos, topics] = titles.keys();

/** The search screen for works, users, photos and topics. */
export default function Search({ keywords: initialKeywords }: Props) {
  // The initial keywords count only on the first render. With them the screen opens on results,
  // without them on the history panel.
  const search = useSearch('', initialKeywords);
  const { keywords, hasHistory, start } = search;
  const pager = useRef<PagerHandle>(null);
  const [segment, setSegment] = useState(all);
  const isInFront = useIsFocused();
  const [isLoading, setLoading] = useState(false);

  function choose(chosen: number) {
    setSegment(chosen);
    pager.current?.turnTo(chosen, false);
  }
  // Only the chosen tab may control the loading indicator. When the segment changes, the effect in
  // useResults switches the indicator off for the old tab before the new tab reports its own
  // state.
  const resultsOf = (index: number) => ({ keywords, setLoading: index === segment ? setLoading : undefined });

  // Once a search has run, the keywords never become empty again, since start ignores blank text.
  // The pager therefore stays mounted under the history panel and keeps its tab.
  return (
    <BasePage
      navItems={{ title: { component: <SearchBox search={search} /> } }}
      statusBarStyle="default"
      isLoading={isLoading}
    >
      {keywords !== '' && (
        <>
          <View role="tablist" style={styles.titles}>
            {titles.map((title, index) => (
              <Touchable
                key={title}
                role="tab"
                aria-selected={index === segment}
                style={styles.title}
                onPress={() => choose(index)}
              >
                <Text style={[styles.titleText, index === segment && styles.chosen]}>{title}</Text>
                <View style={[styles.line, index === segment && styles.chosenLine]} />
              </Touchable>
            ))}
          </View>
          <Pager ref={pager} style={styles.pages} onPageChange={setSegment}>
            <AllResults {...resultsOf(all)} showUsers={() => choose(users)} showPhotos={() => choose(photos)} />
            <UserList keywords={keywords} />
            <WorksResults {...resultsOf(works)} isFocused={isInFront && segment === works} />
            <PhotoList tag={keywords.replaceAll('#', '')} photoLibraryMode />
            <TopicResults {...resultsOf(topics)} />
          </Pager>
        </>
      )}
      {hasHistory && <SearchStart kind="" onSearch={start} />}
    </BasePage>
  );
}

const styles = StyleSheet.create({
  titles: { flexDirection: 'row', justifyContent: 'center', height: 44, backgroundColor: Theme.backgroundLight },
  title: { width: 64, alignItems: 'center', justifyContent: 'flex-end' },
  titleText: { fontSize: 15, lineHeight: 21, color: Colors.grey },
  chosen: { fontWeight: 'bold', color: Theme.common.fontColor },
  line: { width: 20, height: 3, marginVertical: 5, borderRadius: 2 },
  chosenLine: { backgroundColor: Colors.goldenYellow },
  pages: { flex: 1 },
});
