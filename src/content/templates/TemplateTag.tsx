import { Image } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Screen } from '@/theme/Screen';
import { StyleSheet } from '@/theme/StyleSheet';
import { FadingBar, useBarFade } from '@/widgets/FadingBar';

import type { TemplateTarget } from './chosenTemplate';
import { TemplateGrid } from './TemplateGrid';
import { TemplateSearchBar } from './TemplateSearchBar';

interface Props extends TemplateTarget {
  /** A section, a tag or words to look for. */
  selectCategory?: string;
  /** Lies above the templates, with a bar over it that comes with scrolling. */
  backgroundImage?: string;
  subject?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    templateTag: Props;
  }
}

/** All templates of a section, or those that were looked for. */
export default function TemplateTag({ selectCategory = '', backgroundImage, subject = '', ...given }: Props) {
  const navigator = useNavigator();
  const { opacity, follow } = useBarFade();
  const target = { startFromTemplate: given.startFromTemplate, _parent: given._parent };
  const search = (keywords: string) => navigator.replace('templateTag', { selectCategory: keywords, ...target });

  const title = <TemplateSearchBar key={selectCategory} keywords={selectCategory} onSearch={search} />;
  return (
    <BasePage navBarHidden={Boolean(backgroundImage)} navItems={{ title: { component: title } }} statusBarStyle="default">
      <TemplateGrid
        {...target}
        tag={selectCategory}
        header={backgroundImage ? <Image source={{ uri: backgroundImage }} style={styles.header} /> : undefined}
        onScroll={backgroundImage ? ({ nativeEvent }) => follow(nativeEvent.contentOffset.y) : undefined}
      />
      {backgroundImage && <FadingBar title={subject} opacity={opacity} onBack={() => navigator.pop()} />}
    </BasePage>
  );
}

const styles = StyleSheet.create({
  header: { width: Screen.width, height: Screen.navBarHeight + 100, marginBottom: 5 },
});
