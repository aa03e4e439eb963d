import { useState } from 'react';
import { View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { LoadingIndicator } from '@/kit/LoadingIndicator';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { SentenceRecord } from '@/api/sentences';
import { Sentence } from '@/models/Sentence';
import { API } from '@/services/endpoints';
import { Colors } from '@/theme/Colors';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';
import { EmptyList } from '@/widgets/EmptyList';
import { RefreshableView } from '@/widgets/RefreshableView';
import { SearchForm } from '@/widgets/SearchForm';
import { usePagedList } from '@/widgets/usePagedList';

interface Props {
  /** Takes the chosen sentence; without it a new picture begins with that. */
  setSentence?: (sentence: SentenceRecord) => void;
  /** Those that suit the picture. They come first. */
  sentences?: SentenceRecord[];
  isAIText?: boolean;
  /** Looked for at once. */
  keyword?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    sentenceSearch: Props;
  }
}

type Row = SentenceRecord & { id: number };

const library = (keyword: string, page: number) =>
  post({ url: API.sentences, data: { keyword, page } }).then(({ sentences }) => (sentences ?? []) as Row[]);

/** Where people find words for their pictures. */
export default function SentenceSearch({ setSentence, sentences = [], isAIText, keyword: firstKeyword = '' }: Props) {
  const navigator = useNavigator();
  const [keyword, setKeyword] = useState(firstKeyword);
  const isMatched = sentences.length > 0 && keyword === '';

  const { list, loader, props } = usePagedList((page) => {
    if (!isMatched) return library(keyword, page);
    return page === 1 ? Promise.resolve(sentences as Row[]) : library('', page - 1);
  }, keyword);

  function choose(sentence: SentenceRecord) {
    if (!setSentence) return navigator.push('photoIdentify', { sentence });
    setSentence(sentence);
    navigator.pop();
  }

  return (
    <BasePage navItems={{ title: { text: '句子库' } }}>
      <SearchForm onSearch={(words) => setKeyword(words.trim())} />
      {list.items.length > 0 ? (
        <RefreshableView
          {...props}
          style={styles.list}
          ListHeaderComponent={() =>
            isMatched && isAIText ? <Text style={styles.matched}>为这张图片挑选的句子</Text> : null
          }
          renderItem={({ item }) => <SentenceRow sentence={item} onPress={() => choose(item)} />}
        />
      ) : list.request ? (
        <LoadingIndicator size="small" color={Colors.grey} />
      ) : (
        <EmptyList list={list} loader={loader} text="没有搜索到结果" />
      )}
    </BasePage>
  );
}

function SentenceRow({ sentence, onPress }: { sentence: SentenceRecord; onPress: () => void }) {
  const author = new Sentence(sentence).getAuthorSource();
  return (
    <Touchable style={styles.row} onPress={onPress}>
      <Text style={styles.content}>{sentence.content}</Text>
      {!!author && (
        <View style={styles.byline}>
          <Text style={styles.author}>{author}</Text>
        </View>
      )}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  matched: { paddingHorizontal: 20, paddingTop: 14, fontSize: 13, color: Colors.orangeyYellow },
  row: { marginHorizontal: 20, paddingVertical: 18, borderBottomWidth: 1, borderBottomColor: Theme.common.borderColor },
  content: { fontSize: 16, lineHeight: 26, color: Theme.common.fontColor },
  byline: { alignItems: 'flex-end', marginTop: 8 },
  author: { fontSize: 13, color: Theme.common.fontColorLight },
});
