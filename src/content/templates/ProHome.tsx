/*
 * Builds a home screen from a search field, a block of feature buttons and the template sections.
 * The sections come from `useTemplateGroups` and pass through `useGrowing`, which only ever
 * appends. Searching or asking for more of a section opens the tag screen, while pressing a
 * template opens the preview, whose choice goes to `applyTemplate`. The feature buttons run
 * through one `start` function that deals with photo access before it opens anything.
 */
import { useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import type { TemplateGroup, TemplateRecord } from '@/api/templates';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import type { Navigator } from '@/services/navigation/Navigator';
import { isAllowed, Permissions } from '@/services/Permissions';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { RefreshableView } from '@/widgets/RefreshableView';
import { SearchField } from '@/widgets/SearchField';
import words from '~assets/images/pro_priv_icon3.png';
import library from '~assets/images/pro_priv_icon4.png';
import sentences from '~assets/images/pro_priv_icon5.png';
import video from '~assets/images/pro_priv_icon6.png';
import retouch from '~assets/images/pro_priv_icon7.png';
import templates from '~assets/images/pro_priv_icon8.png';

import { applyTemplate } from './chosenTemplate';
import { useTemplateGroups } from './templateGroups';
import { showTemplate } from './TemplatePreview';
import { TemplateStrip } from './TemplateStrip';

/**
 * Shared by the tag screen, the template list and `applyTemplate`, so a template is handled alike
 * whichever way the user reached it.
 */
const target = { startFromTemplate: true };

/** The home screen of the professional edition, with buttons to start a new picture and the template catalogue. */
export default function ProHome() {
  const navigator = useNavigator();
  const { groups, isLoading, isRefreshing, reload, refresh } = useTemplateGroups();
  // The list below shows `rows`, not `groups`, so a reload or refresh doesn't reorder what the
  // user is looking at.
  const rows = useGrowing(groups);
  // Asks for the groups again once somebody has logged in.
  useAppEvent('user-login', reload);

  const showAll = (selectCategory: string) => navigator.push('templateTag', { selectCategory, ...target });
  const show = (template: TemplateRecord, shownCopy: string) =>
    showTemplate({ template, shownCopy, onChoose: (chosen) => applyTemplate(chosen, target, navigator) }, navigator);
  // The feature buttons are the header of the list and scroll away with it. Groups that have a
  // `type` are rendered as nothing, though they remain in the data.
  return (
    <BasePage
      navItems={{ title: { component: <Search onSearch={showAll} /> }, leftItem: { hide: true }, style: styles.bar }}
      statusBarStyle="default"
      isLoading={isLoading}
      isRefreshing={isRefreshing}
    >
      <RefreshableView
        data={rows}
        style={styles.list}
        onRefresh={refresh}
        isRefreshing={isRefreshing}
        footerHeight={40}
        ListHeaderComponent={() => <Features navigator={navigator} />}
        renderItem={({ item: { category, total, templates: some, type } }) =>
          type ? null : (
            <TemplateStrip
              title={category}
              total={total}
              templates={some}
              onPress={show}
              onMore={() => showAll(category)}
            />
          )
        }
      />
    </BasePage>
  );
}

/** Keeps the visible sections unchanged while the screen is open. New sections are added below them. */
function useGrowing(groups: TemplateGroup[]): TemplateGroup[] {
  const [shown, setShown] = useState(groups);
  // With sections 1 and 2 on screen and an answer of 3 and 2, only 3 is fresh, and the result is
  // 1, 2, 3. A known section keeps its old templates even if the answer holds newer ones, and a
  // section that is absent from the answer stays.
  const fresh = groups.filter(({ id }) => !shown.some((known) => known.id === id));
  // Setting state during rendering makes React render again right away, without showing the
  // intermediate result. The condition is what ends this: on the next pass the new ids are known,
  // so nothing is fresh. Without it, the component would render endlessly.
  if (fresh.length > 0) setShown([...shown, ...fresh]);
  return shown;
}

function Search({ onSearch }: { onSearch: (keywords: string) => void }) {
  // The text lives here rather than in `ProHome`, so typing doesn't render the whole screen again.
  // Text that is blank after trimming isn't submitted.
  const [text, setText] = useState('');
  return (
    <SearchField
      value={text}
      placeholder="搜索中国风试试"
      style={styles.search}
      onChangeText={setText}
      onClear={() => setText('')}
      onSubmitEditing={() => text.trim() && onSearch(text.trim())}
    />
  );
}

interface Feature {
  title: string;
  icon: ImageSourcePropType;
  /**
   * The name of the analytics event. Features with an event also need access to the photo album, which the user is
   * asked for first.
   */
  event?: string;
  /**
   * Gets the navigator as an argument because the features are defined outside any component,
   * where hooks can't be called.
   */
  open: (navigator: Navigator) => void;
}

/**
 * The buttons appear in this order, three to a row. The title also serves as the React key, so it
 * must be unique.
 */
const features: Feature[] = [
  {
    title: '智能图片加字',
    icon: words,
    event: 'StartImage',
    open: (navigator) => navigator.push('imagePicker', { startFromPhotos: true }),
  },
  {
    title: '高端模板定制',
    icon: templates,
    event: 'StartTemplate',
    open: (navigator) => navigator.push('templateList', target),
  },
  {
    title: '高清修图美化',
    icon: retouch,
    event: 'StartPhotoEditor',
    open: (navigator) => navigator.push('imagePickerLocal', { startFromPhotoEditor: true }),
  },
  { title: '商用高清图库', icon: library, open: (navigator) => navigator.push('photoLibrary', { from: 'explore' }) },
  { title: '百万经典文案', icon: sentences, open: (navigator) => navigator.push('sentenceSearch', {}) },
  { title: '超长视频编辑', icon: video, event: 'StartVideo', open: () => EventEmitter.emit('present-video') },
];

function Features({ navigator }: { navigator: Navigator }) {
  // The order matters: a refused permission ends the function before the event is counted and
  // before a screen opens. Features without an event, such as the photo library, skip both steps
  // and open directly.
  async function start({ event, open }: Feature) {
    if (event) {
      if (!(await isAllowed(Permissions.requestPhotos()))) return;
      Tools.UMeng.Event(event);
    }
    open(navigator);
  }
  return (
    <View style={styles.features}>
      {features.map((feature) => (
        <Touchable key={feature.title} style={styles.feature} onPress={() => void start(feature)}>
          <Image source={feature.icon} style={styles.icon} />
          <Text maxScale={1.1} style={styles.caption}>
            {feature.title}
          </Text>
        </Touchable>
      ))}
    </View>
  );
}

/**
 * Three features of 33.3% take up 99.9% of the width, so they fit in one row and the fourth wraps
 * to the next.
 */
const styles = StyleSheet.create({
  bar: { backgroundColor: '#f9d04a' },
  search: { width: Screen.width - 30 },
  list: { flex: 1, backgroundColor: Theme.background },
  features: { flexDirection: 'row', flexWrap: 'wrap', paddingBottom: 14, backgroundColor: Theme.backgroundLight },
  feature: { width: '33.3%', alignItems: 'center', marginTop: 20 },
  icon: { width: 54, height: 54 },
  caption: { marginTop: 10, fontSize: 13, color: Theme.common.fontColor },
});
