/*
 * Combines several lists of favourites in a pager with a title bar of tabs. Control runs in a
 * circle: a tap on a tab turns the pager, and the pager reports the page it shows, which updates
 * the state and the highlighted tab. Swiping enters the same circle at the pager.
 */
import { useRef, useState } from 'react';
import { StyleSheet } from 'react-native';

import { Sentences } from '@/content/sentences/Sentences';
import { useSentenceTarget } from '@/content/sentences/useSentenceTarget';
import { favorites, TemplateGrid } from '@/content/templates/TemplateGrid';
import { BasePage } from '@/kit/BasePage';
import { PhotoList } from '@/pickers/library/PhotoList';
import type { NoParams } from '@/services/navigation/routes';
import { Theme } from '@/theme/Theme';
import { WorksResults } from '@/users/search/WorksResults';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import { SegmentTitle, type SegmentTitleHandle } from '@/widgets/SegmentTitle';

declare module '@/services/navigation/routes' {
  interface Routes {
    favorites: NoParams;
  }
}

/** The user's favourites, with a tab for each kind. The pro edition has no tab for works by other users. */
export default function Favorites() {
  const bar = useRef<SegmentTitleHandle>(null);
  const pager = useRef<PagerHandle>(null);
  // Fixed when the page mounts, so that the number of tabs and the meaning of a page's index can't
  // change while it is open.
  const [isPro] = useState(() => globalThis.isAppPro === true);
  const [page, setPage] = useState(0);
  const makePicture = useSentenceTarget();
  // Called by the pager, not by the tabs. The page number is also kept in state because the list
  // of works needs to know whether it is in view.
  function showPage(shown: number) {
    setPage(shown);
    bar.current?.onSegmentFocus(shown);
  }

  // The titles must have the same order as the pager's children below, since only the index
  // connects them. Index 1 is the photos with four tabs, but the sentences with three.
  const titles = isPro ? ['图片', '句子', '模板'] : ['作品', '图片', '句子', '模板'];
  const title = (
    <SegmentTitle
      ref={bar}
      items={titles.map((each) => ({ title: each }))}
      switchSegment={(chosen) => pager.current?.turnTo(chosen)}
    />
  );
  return (
    <BasePage navItems={{ title: { component: title } }} statusBarStyle="default">
      <Pager ref={pager} style={styles.page} neighbours={titles.length} onPageChange={showPage}>
        {!isPro && <WorksResults key="works" favorite keywords="" isFocused={page === 0} />}
        <PhotoList key="photos" favorite tag={null} />
        <Sentences key="sentences" shelf="favorites" onSelect={makePicture} />
        <TemplateGrid key="templates" tag={favorites} startFromTemplate />
      </Pager>
    </BasePage>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: Theme.backgroundLight } });
