/**
 * Maps the targets of banners, promotions and covers, which the service identifies by type, to screens of the app and
 * their parameters.
 */
import { Works } from '@/models/Works';
import { wechat } from '@/platform/wechat';
import { Navigator } from '@/services/navigation/Navigator';
import { isSet, openFromOutside } from '@/services/navigation/outside';
import { Screen } from '@/theme/Screen';

import type { FlowChip, FlowRow, Target } from './list/feedRows';

/**
 * A route name and the parameters to open it with. The three `wayOf…` functions return it without
 * navigating, so `leadsOn` can check for a destination without opening it. `params` is unknown
 * because 'app-page' entries pass on whatever the service sent, which may be a JSON string.
 */
export interface Way {
  route: string;
  params?: unknown;
}

/**
 * There is no fallback between the two pictures: on a notched screen, a missing `notched` gives
 * undefined even if `plain` is set.
 */
const headerOf = (plain?: string, notched?: string) => (Screen.isNotch ? notched : plain);
/**
 * Both fields get the same text: '春日' becomes { display_name: '春日', name: '春日' }, and a missing
 * name gives two empty strings.
 */
const tagOf = (name = '') => ({ display_name: name, name });
const templates = (params: object) => ({ route: 'templateTag', params: { startFromTemplate: true, ...params } });

export function wayOfTarget(target: Target): Way | undefined {
  const { url = '', subject, hide_nav_bar: hideNavBar, params } = target;
  const backgroundImage = headerOf(target.image1, target.image2);
  switch (target.type) {
    case 'template':
      return templates({ selectCategory: url, subject, backgroundImage });
    case 'works-features':
      return { route: 'fullScreenWorks' };
    case 'works-topics':
      return { route: 'worksEvents', params: { topicId: url, subject, backgroundImage } };
    case 'webview':
      return { route: 'webview', params: { title: subject, url, hideNavBar: isSet(hideNavBar) } };
    case 'app-page':
      // The service names the route itself here, so any string can arrive. `go` passes it to
      // `openFromOutside`, which may refuse it.
      return { route: url, params };
    default:
      return undefined;
  }
}

/**
 * Does for feed rows what `wayOfTarget` does for banners, but equal type names can lead elsewhere:
 * 'works-features' opens `worksFeatures` here and `fullScreenWorks` there. Rows carry a topic's id
 * in `parameter`, chips in `tags`.
 */
export function wayOfRow(row: FlowRow): Way | undefined {
  const { title, tags, parameter, url = '' } = row;
  const backgroundImage = headerOf(row.headImage, row.headImageNotch);
  switch (row.type) {
    case 'works':
      return { route: 'worksSearch', params: { tag: tagOf(tags), title } };
    case 'templates':
      return templates({ selectCategory: tags, subject: title, backgroundImage });
    case 'works-features':
      return { route: 'worksFeatures', params: { backgroundImage } };
    case 'topics':
      return { route: 'worksEvents', params: { topicId: parameter, subject: title } };
    case 'webview':
      // A row's flag has the opposite sense to a target's `hide_nav_bar`: if `showNavBar` is
      // missing, the bar is hidden.
      return { route: 'webview', params: { title, url, hideNavBar: !row.showNavBar } };
    case 'app-page':
      return { route: url, params: parameter };
    case 'photos':
      return { route: 'photoTags', params: { tags, subject: title, describe: row.describe } };
    default:
      return undefined;
  }
}

export function wayOfChip({ tag_type: type, tags, title, parameter }: FlowChip): Way | undefined {
  switch (type) {
    case 'photos':
      return { route: 'photoTags', params: { tags, subject: tags } };
    case 'cultural-relic':
      // `tags` only decides between category and index. The category itself is found by
      // `parameter`.
      return tags
        ? { route: 'calligraphyCategory', params: { tag: parameter, mode: 'search' } }
        : { route: 'calligraphyIndex' };
    case 'works':
      return { route: 'worksSearch', params: { tag: tagOf(tags), title } };
    case 'templates':
      return tags
        ? templates({ selectCategory: tags, subject: title })
        : {
            route: 'templateList',
            params: { showStatusBar: true, statusBarStyle: 'default', startFromTemplate: true },
          };
    case 'topics':
      return { route: 'worksEvents', params: { topicId: tags, subject: title } };
    case 'search':
      return { route: 'search', params: { keywords: tags } };
    default:
      return undefined;
  }
}

/** Whether a cover has at least one link that this version of the app can open. */
export const leadsOn = (row: FlowRow) =>
  row.tagsGroup?.length ? row.tagsGroup.some((chip) => wayOfChip(chip)) : wayOfRow(row) !== undefined;

/**
 * Accepts an object or JSON text such as '{"requireLogin":true}'. Text that can't be parsed counts
 * as not needing a sign-in, so the target still goes on to `openFromOutside`.
 */
function needsSignIn(params: unknown): boolean {
  try {
    const read = typeof params === 'string' ? JSON.parse(params) : params;
    return isSet(read?.requireLogin);
  } catch {
    return false;
  }
}

/**
 * Opens the screen that the service names. `openFromOutside` refuses those that must not be opened from outside the
 * app.
 */
export function go({ route, params }: Way): void {
  // The sign-in screen gets no parameters, so it isn't told which target was tapped.
  if (needsSignIn(params) && !User.isLogin) new Navigator().push('preLogin');
  else openFromOutside(route, params);
}

/**
 * Opens the full-screen viewer with the featured works. It needs a first work, so they are requested before it opens.
 */
async function showPicks() {
  const navigator = new Navigator();
  const search = { type: 'system', tags: '精选' };
  const { works } = await Works.search({ ...search, page: 1 });
  if (works.length === 0) return;
  navigator.push('fullScreenWorks', { item: works[0], works, ...search, subject: '每周精选' });
}

/**
 * Two types need more than a route and are handled before the mapping. An unknown type, or a
 * failed request for the featured works, leaves the tap without effect.
 */
export function openTarget(target: Target): void {
  if (target.type === 'wechat-mini') wechat.openMiniProgram(target.url?.trim() ?? '');
  else if (target.type === 'works-features') showPicks().catch(() => undefined);
  else {
    const way = wayOfTarget(target);
    if (way) go(way);
  }
}
