/** Which screen a tapped push notification opens. */
import type { RouteParams } from '@/services/navigation/NavigationHandle';
import { outsideParams } from '@/services/navigation/outsideParams';

interface Notice {
  type: string;
  params: RouteParams;
  page: string;
}

export type Target = [route: string, params: RouteParams];

/**
 * Maps a notice's `type` to a route and its parameters. A type without an entry opens nothing.
 */
const targets = new Map<string, (notice: Notice) => Target>([
  ['webview', ({ params }) => ['webview', params]],
  ['works', ({ params }) => ['worksDetail', params]],
  ['works-topics', ({ params }) => ['worksEvents', params]],
  ['template', ({ params }) => ['templateTag', { ...params, startFromTemplate: true }]],
  ['works-features', () => ['worksSearch', { tags: '精选作品', type: 'system', subject: '每周精选' }]],
  ['works-tags', ({ params }) => ['worksSearch', { tags: `#${params.tags}#`, mode: 'search', newView: true }]],
  ['conversation', ({ params }) => ['chat', params]],
  ['app-page', ({ page, params }) => [page, params]],
]);

/**
 * Accepts extras as JSON text or as an object that is already parsed.
 */
const opened = (value: any) => (typeof value === 'string' ? JSON.parse(value) : value);

/** Null for a notification that opens nothing. Throws for a garbled one. */
export function targetOf(notification: any): Target | null {
  if (!notification?.extras || notification.isForground === true) return null;
  const extras = opened(notification.extras);
  // The notice can be nested one level deeper, and that inner level can be JSON text too.
  const notice = extras.extras ? opened(extras.extras) : extras;
  const target = targets.get(notice.type);
  if (!target) return null;
  // The entry for `works-features` has fixed parameters, so the notice's own are not converted.
  const params = notice.type === 'works-features' ? {} : outsideParams(notice.params);
  // Reads the flag from the original parameters, not from the converted ones. Only the boolean
  // `true` counts, and a user who isn't logged in then stays where they are.
  if (notice.params?.requireLogin === true && !User.isLogin) return null;
  return target({ ...notice, params });
}
