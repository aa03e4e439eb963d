import { BasePage } from '@/kit/BasePage';
import { useBack, useNavigator } from '@/kit/screenHooks';

import { Sentences } from './Sentences';
import { SentenceSearchForm, SentenceSearchHistory, useSentenceSearch } from './SentenceSearchForm';
import { type SetSentence, useSentenceTarget } from './useSentenceTarget';

interface Props {
  setSentence?: SetSentence;
  /** Whether the screen is a tab of the home screen. */
  isAtIndex?: boolean;
  /** Whether to list only verses. */
  poemMode?: boolean;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    sentenceSearch2: Props;
  }
}

/** The sentence library as a single list with a search field. */
export default function SentenceSearch2({ setSentence, isAtIndex, poemMode }: Props) {
  const navigator = useNavigator();
  useBack(() => {
    if (isAtIndex) navigator.push('IndexDiscover');
    return isAtIndex;
  });
  const search = useSentenceSearch();
  const form = <SentenceSearchForm search={search} isAtIndex={isAtIndex} hasFavorites />;
  return (
    <BasePage navItems={{ title: { component: form }, leftItem: { hide: isAtIndex } }} statusBarStyle="default">
      <Sentences
        shelf="library"
        keyword={search.keyword}
        poemMode={poemMode}
        onSelect={useSentenceTarget(setSentence)}
        onTag={search.search}
      />
      <SentenceSearchHistory search={search} />
    </BasePage>
  );
}
