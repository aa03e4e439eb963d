/*
 * Shows the template catalogue as strips, one for each category, below a strip of recently used
 * templates. It serves both as a screen of its own and as a tab of the home screen, where it holds
 * back the list until its first focus and only fetches a few pictures ahead. Focus also drives the
 * retry after a failed load and the reading of recent templates. A chosen template or a search
 * carries the `target` of the props along to the next step.
 */
import { useEffect, useState } from 'react';
import { Image, StyleSheet } from 'react-native';

import type { TemplateGroup, TemplateRecord } from '@/api/templates';
import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { useFocus, useNavigator } from '@/kit/screenHooks';
import { ask } from '@/models/ask';
import { copyOf } from '@/platform/pictureCopies';
import { API } from '@/services/endpoints';
import { Theme } from '@/theme/Theme';
import { RefreshableView } from '@/widgets/RefreshableView';

import { applyTemplate, recentTemplates, type TemplateTarget } from './chosenTemplate';
import { useTemplateGroups, withPicture } from './templateGroups';
import { showTemplate } from './TemplatePreview';
import { TemplateSearchBar } from './TemplateSearchBar';
import { TemplateStrip } from './TemplateStrip';

interface Props extends TemplateTarget {
  /**
   * Whether this is the tab of the home screen. The tab has no back button, leaves more room below
   * the last strip and starts out unopened.
   */
  isAtIndex?: boolean;
}

/**
 * Adds both routes to the shared `Routes` type by declaration merging, so that their parameters
 * are checked against the same props. It has no effect at run time.
 */
declare module '@/services/navigation/routes' {
  interface Routes {
    templateList: Props;
    IndexExplore: Props;
  }
}

/** The template catalogue, with one section per category. */
export default function TemplateList({ isAtIndex, startFromTemplate, _parent, poemMode }: Props) {
  const navigator = useNavigator();
  // Goes to the tag screen as well as to `applyTemplate`, so a template found there is used in the
  // same way as one chosen here.
  const target = { startFromTemplate, _parent, poemMode };
  const { groups, hasFailed, isLoading, isRefreshing, reload, refresh } = useTemplateGroups(poemMode);
  const recent = useRecentTemplates(poemMode);
  // As a tab of the home screen, the catalogue is mounted long before the user opens it. Until then, it only preloads
  // the first pictures.
  const [isOpened, setOpened] = useState(!isAtIndex);
  // Runs again whenever the groups change, for instance when the service answers, and stops once
  // the tab has been opened and the strips load their own pictures.
  useEffect(() => {
    if (!isOpened) fetchFirstPictures(groups);
  }, [isOpened, groups]);
  // A failed load is tried again when the user comes back, but only if there is nothing to show.
  // Groups that are already there stay as they are.
  useFocus(() => {
    setOpened(true);
    if (groups.length === 0 && hasFailed) reload();
  });

  const showAll = (selectCategory: string) => navigator.push('templateTag', { selectCategory, ...target });
  const show = (template: TemplateRecord, shownCopy: string) =>
    showTemplate({ template, shownCopy, onChoose: (chosen) => applyTemplate(chosen, target, navigator) }, navigator);
  // There are three cases: a failure without groups offers a reload, a tab that hasn't been opened
  // renders no list, and otherwise the strips appear. Groups with a `type` take no strip.
  return (
    <BasePage
      navItems={{
        title: { component: <TemplateSearchBar isAtIndex={isAtIndex} onSearch={showAll} /> },
        leftItem: { hide: isAtIndex },
      }}
      statusBarStyle="default"
      isLoading={isLoading}
      isRefreshing={isRefreshing}
    >
      {groups.length === 0 && hasFailed ? (
        <Reload onReload={reload} />
      ) : (
        isOpened && (
          <RefreshableView
            data={groups}
            style={styles.list}
            onRefresh={refresh}
            isRefreshing={isRefreshing}
            footerHeight={isAtIndex ? 100 : 40}
            ListHeaderComponent={() =>
              recent.length > 0 ? <TemplateStrip title="最近使用" templates={recent} onPress={show} /> : null
            }
            renderItem={({ item: { category, total, templates, type } }) =>
              type ? null : (
                <TemplateStrip
                  title={category}
                  total={total}
                  templates={templates}
                  onPress={show}
                  onMore={() => showAll(category)}
                />
              )
            }
          />
        )
      )}
    </BasePage>
  );
}

/** Preloads the pictures that are visible without scrolling. */
function fetchFirstPictures(groups: TemplateGroup[]) {
  // At most 4 groups with 3 pictures each, so 12 requests. `withPicture` comes before the cut, so
  // that the three are counted among its results.
  const templates = groups.slice(0, 4).flatMap((group) => withPicture(group.templates).slice(0, 3));
  // Prefetching only warms the cache, so a failure is ignored. It helps where a strip later asks
  // for the same address.
  for (const { imageThumb } of templates) Image.prefetch(copyOf(imageThumb, { height: 400 })).catch(() => undefined);
}

/** Loads the templates that the user has used most recently. */
function useRecentTemplates(poemMode?: boolean): TemplateRecord[] {
  const [templates, setTemplates] = useState<TemplateRecord[]>([]);
  // Reads the ids on focus rather than once on mounting, so a template that was used in the
  // meantime appears when the user returns.
  useFocus(() => {
    const load = async () => {
      const ids = await recentTemplates.read();
      // Without ids there is nothing to look up, so no request is sent and the strip stays hidden.
      if (ids.length === 0) return;
      const { templates: found = [] } = await ask(API.templates.search, { template_ids: ids, poemMode });
      setTemplates(found);
    };
    // The strip is an extra: if storage or the service fails, the previous templates stay and no
    // error is shown.
    load().catch(() => undefined);
  });
  return templates;
}

const styles = StyleSheet.create({ list: { flex: 1, backgroundColor: Theme.background } });
