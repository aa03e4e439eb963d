import { createRef } from 'react';

import { Base, type SceneProps } from '@/kit/Base';
import type { Media } from '@/models/records';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import { SegmentTitle, type SegmentTitleHandle } from '@/widgets/SegmentTitle';

import { CurrentMusic } from './music/CurrentMusic';
import { DiscoverMusic } from './music/DiscoverMusic';
import { MusicList, type MusicListHandle } from './music/MusicList';

interface Props {
  /** Gets the chosen music, or null when the current one is given up. */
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
export default class MusicIndex extends Base<Props, { currentMusic: Media | null }> {
  private title = createRef<SegmentTitleHandle>();
  private pager = createRef<PagerHandle>();
  private favorites = createRef<MusicListHandle>();

  override statusBarStyle = 'default' as const;
  override navItems = {
    title: {
      component: (
        <SegmentTitle
          ref={this.title}
          items={['发现音乐', '我的收藏'].map((title) => ({ title, ...titleStyles }))}
          itemWidth={120}
          switchSegment={(index) => this.pager.current?.turnTo(index)}
        />
      ),
    },
  };

  constructor(props: Props & SceneProps) {
    super(props, { currentMusic: props.currentMusic ?? null, isLoading: true });
  }

  private setListLoading = (isLoading: boolean) => this.loading(isLoading);

  private onPageChange = (page: number) => {
    this.title.current?.onSegmentFocus(page);
    if (page === 1) this.favorites.current?.reload();
  };

  private choose = (music: Media) => {
    this.props.onSelected(music);
    this.navigator.pop();
  };

  private cancel = () => {
    this.setState({ currentMusic: null });
    this.props.onSelected(null);
  };

  override getView() {
    const { currentMusic } = this.state;
    const lists = { onSelected: this.choose, setLoading: this.setListLoading };
    return (
      <>
        <Pager ref={this.pager} style={{ height: Screen.bodyHeight }} onPageChange={this.onPageChange}>
          <DiscoverMusic {...lists} />
          <MusicList ref={this.favorites} type="favorite" {...lists} />
        </Pager>
        {currentMusic && <CurrentMusic music={currentMusic} onCancel={this.cancel} />}
      </>
    );
  }
}
