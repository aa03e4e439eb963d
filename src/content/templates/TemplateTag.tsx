/*
 * Lists the templates of one category, tag or search term under a navigation bar that holds a
 * search field. The parameters split in two: the target values go unchanged to the grid and to
 * each further search, while the picture and the subject shape only this screen. With a background
 * picture, the regular bar gives way to one whose opacity follows the scroll offset of the grid. A
 * subject that contains 新年头像 adds a banner, which opens the share panel through its ref.
 */
import { useRef } from 'react';
import { StyleSheet } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Touchable } from '@/kit/Touchable';
import { deployment } from '@/platform/deployment';
import { RetriedImage } from '@/platform/RetriedImage';
import { Screen } from '@/theme/Screen';
import { FadingBar, useBarFade } from '@/widgets/FadingBar';
import { Share, type ShareRecord } from '@/widgets/Share';

import type { TemplateTarget } from './chosenTemplate';
import { TemplateGrid } from './TemplateGrid';
import { TemplateSearchBar } from './TemplateSearchBar';

interface Props extends TemplateTarget {
  /** A category, a tag or a search term, whose templates are listed. */
  selectCategory?: string;
  /** The URL of a picture above the templates. The navigation bar then only fades in when the user scrolls. */
  backgroundImage?: string;
  /**
   * The title of the fading bar, so it is only seen together with `backgroundImage`. It also
   * decides whether New Year sharing is offered.
   */
  subject?: string;
}

/**
 * Merges the parameters of this screen into the shared `Routes`. The key must stay equal to the
 * name that `search` passes to the navigator.
 */
declare module '@/services/navigation/routes' {
  interface Routes {
    templateTag: Props;
  }
}

/** A screen with all templates of a category, or with search results. */
export default function TemplateTag({ selectCategory = '', backgroundImage, subject = '', ...given }: Props) {
  const navigator = useNavigator();
  const panel = useRef<Share>(null);
  // Independent of `backgroundImage`: without a picture there is no fading bar, and the banner is
  // the only way to share.
  const isNewYear = subject.includes('新年头像');
  const share = () => panel.current?.toggleShare(newYearMessage(), { title: '分享给好友制作新年头像' });
  const { opacity, follow } = useBarFade();
  const { startFromTemplate, _parent, poemMode } = given;
  const target = { startFromTemplate, _parent, poemMode };
  // Replaces the screen instead of pushing another, so repeated searches don't pile up and going
  // back skips earlier results. The picture and the subject are left out, so results appear under
  // the regular bar.
  const search = (keywords: string) => navigator.replace('templateTag', { selectCategory: keywords, ...target });

  // The key makes a new search bar for each new term, so no state of the previous one survives.
  const title = <TemplateSearchBar key={selectCategory} keywords={selectCategory} onSearch={search} />;
  return (
    <BasePage
      navBarHidden={Boolean(backgroundImage)}
      navItems={{ title: { component: title } }}
      statusBarStyle="default"
    >
      {backgroundImage && (
        <FadingBar
          title={subject}
          opacity={opacity}
          onBack={() => navigator.pop()}
          onShare={isNewYear ? share : undefined}
        />
      )}
      <TemplateGrid
        {...target}
        tag={selectCategory}
        header={backgroundImage ? <RetriedImage source={{ uri: backgroundImage }} style={styles.header} /> : undefined}
        onScroll={backgroundImage ? ({ nativeEvent }) => follow(nativeEvent.contentOffset.y) : undefined}
      />
      {isNewYear && (
        <Touchable aria-label="分享新年头像" style={styles.invitation} onPress={share}>
          <RetriedImage
            source={{ uri: deployment.get('newYearInvitation') }}
            resizeMode="contain"
            style={styles.banner}
          />
        </Touchable>
      )}
      <Share ref={panel} />
    </BasePage>
  );
}

/**
 * A function, so the deployment's addresses are read when the user shares, not when the module
 * loads.
 */
const newYearMessage = (): ShareRecord => ({
  type: 'news',
  title: '新年好运，领取您的姓氏头像！',
  description: '领取您的姓氏头像！',
  url: deployment.get('newYearPage'),
  thumb: deployment.get('newYearThumbnail'),
  platforms: ['wechat', 'circle'],
});

const styles = StyleSheet.create({
  header: { width: Screen.width, height: Screen.navBarHeight + 100, marginBottom: 5 },
  invitation: { position: 'absolute', left: 32, right: 32, bottom: 20 },
  banner: { width: '100%', height: 55 },
});
