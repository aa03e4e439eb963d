import { useRef, useState } from 'react';

import type { Media } from '@/api/music';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import { SegmentTitle, type SegmentTitleHandle } from '@/widgets/SegmentTitle';

import { CurrentMusic } from './music/CurrentMusic';
import { DiscoverMusic } from './music/DiscoverMusic';
import { MusicList, type MusicListHandle } from './music/MusicList';

interface Props {
  /** Called with the chosen music, or with null when the user removes the current music. */
  onSelected: (music: Media | null) => void;
  currentMusic?: Media | null;
}

const titleStyles = {
  textStyle: { active: { fontSize: 18, color: Theme.common.fontColor } },
  lineStyle: { active: { width: 40 } },
};

declare module '@/services/navigation/routes' {
  interface Routes {
    musicIndex: Props;
  }
}

/** The music library: all music on the first page, the user's favourites on the second. */
export default function MusicIndex({ onSelected, currentMusic }: Props) {
  const navigator = useNavigator();
  const title = useRef<SegmentTitleHandle>(null);
  const pager = useRef<PagerHandle>(null);
  const favorites = useRef<MusicListHandle>(null);
  const [current, setCurrent] = useState(currentMusic ?? null);
  const [isLoading, setLoading] = useState(true);

  function showPage(page: number) {
    title.current?.onSegmentFocus(page);
    if (page === 1) favorites.current?.reload();
  }
  function choose(music: Media) {
    onSelected(music);
    navigator.pop();
  }
  function cancel() {
    setCurrent(null);
    onSelected(null);
  }

  const titles = (
    <SegmentTitle
      ref={title}
      items={['发现音乐', '我的收藏'].map((text) => ({ title: text, ...titleStyles }))}
      itemWidth={120}
      switchSegment={(index) => pager.current?.turnTo(index)}
    />
  );
  return (
    <BasePage navItems={{ title: { component: titles } }} statusBarStyle="default" isLoading={isLoading}>
      <Pager ref={pager} style={{ height: Screen.bodyHeight }} onPageChange={showPage}>
        <DiscoverMusic onSelected={choose} setLoading={setLoading} />
        <MusicList ref={favorites} type="favorite" onSelected={choose} setLoading={setLoading} />
      </Pager>
      {current && <CurrentMusic music={current} onCancel={cancel} />}
    </BasePage>
  );
}
