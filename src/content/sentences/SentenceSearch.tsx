import { useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import type { SentenceRecord } from '@/api/sentences';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import editCircle from '~assets/images/edit_circle.png';

import { SentenceCategories } from './SentenceCategories';
import { Sentences } from './Sentences';
import { SentenceSearchForm, SentenceSearchHistory, useSentenceSearch } from './SentenceSearchForm';
import { type SetSentence, useSentenceTarget } from './useSentenceTarget';

interface Props {
  /** Called with the chosen sentence. Without this callback, the sentence starts a new picture. */
  setSentence?: SetSentence;
  /** Sentences that match the user's picture. They are listed first. */
  sentences?: SentenceRecord[];
  /** The screen opens with the search results for this keyword. */
  keyword?: string;
  /** Whether the screen opens with the user's favourites. */
  loadFavorite?: boolean;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    sentenceSearch: Props;
  }
}

const titles = ['句子库', '收藏', '原创'];
const [library, favorites, own] = titles.keys();

/**
 * A screen on which users find sentences for their pictures: in the library, in their favourites and among those they
 * wrote themselves.
 */
export default function SentenceSearch({ setSentence, sentences = [], keyword: firstKeyword, loadFavorite }: Props) {
  const navigator = useNavigator();
  const pager = useRef<PagerHandle>(null);
  const [segment, setSegment] = useState(loadFavorite ? favorites : library);
  /** The id of the last visible category, which is shown again when a search ends. */
  const [category, setCategory] = useState<number>();
  const search = useSentenceSearch(firstKeyword);
  const { keyword } = search;

  function show(chosen: number) {
    setSegment(chosen);
    pager.current?.turnTo(chosen, false);
  }
  function searchTag(tag: string) {
    show(library);
    search.search(tag);
  }
  /**
   * Shows the user's own sentences after a new one was saved. Ends the search first, because the new sentence may not
   * contain the keyword.
   */
  function showWritten() {
    search.search('');
    show(own);
  }
  function write() {
    if (User.isLogin) navigator.push('sentenceEdit', { onSaved: showWritten });
    else navigator.push('preLogin');
  }

  const cards = { onSelect: useSentenceTarget(setSentence), onTag: searchTag };
  const matches = sentences.map((sentence, index) => ({ id: -1 - index, ...sentence }));
  return (
    <BasePage navItems={{ title: { component: <SentenceSearchForm search={search} /> } }} statusBarStyle="default">
      <Pager ref={pager} startPage={segment} style={styles.page} onPageChange={setSegment}>
        {keyword === '' ? (
          <SentenceCategories {...cards} key="library" matches={matches} shownId={category} onShow={setCategory} />
        ) : (
          <Sentences {...cards} key="library" shelf="library" keyword={keyword} />
        )}
        <Sentences {...cards} key="favorites" shelf="favorites" keyword={keyword} />
        <Sentences {...cards} key="own" shelf="own" keyword={keyword} />
      </Pager>
      <View role="tablist" style={styles.segments}>
        {titles.map((title, index) => (
          <Touchable
            key={title}
            role="tab"
            aria-selected={index === segment}
            style={[styles.segment, index === segment && styles.active]}
            onPress={() => show(index)}
          >
            <Text maxScale={1} style={[styles.title, index === segment && styles.activeTitle]}>
              {title}
            </Text>
          </Touchable>
        ))}
      </View>
      <Touchable aria-label="新建句子" style={styles.write} onPress={write}>
        <Image source={editCircle} style={styles.pencil} />
      </Touchable>
      <SentenceSearchHistory search={search} />
    </BasePage>
  );
}

const bottom = Screen.isIPhoneX ? 30 : 20;

const styles = StyleSheet.create({
  page: { flex: 1 },
  segments: {
    position: 'absolute',
    left: 20,
    right: 20,
    bottom,
    flexDirection: 'row',
    height: 40,
    padding: 3,
    borderRadius: 20,
    backgroundColor: '#2b2d30',
    boxShadow: '0 2px 12px #00000080',
  },
  segment: { flex: 1, alignItems: 'center', justifyContent: 'center', borderRadius: 17 },
  active: { backgroundColor: Colors.goldenYellow },
  title: { fontSize: 14, color: Theme.common.fontColorLight },
  activeTitle: { color: '#191a1d' },
  write: { position: 'absolute', right: 20, bottom: bottom + 54 },
  pencil: { width: 54, height: 54 },
});
