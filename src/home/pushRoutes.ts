/** Determines which screen a tapped push notification opens. The screen may not exist in this version of the app. */
import type { RouteParams } from '@/services/navigation/NavigationHandle';
import { isSet } from '@/services/navigation/outside';

interface Notice {
  params: RouteParams;
  /** The name of the screen to open. The push service may send a value of any type. */
  page: unknown;
}

export type Target = [route: string, params: RouteParams];

const targets = new Map<string, (notice: Notice) => Target | null>([
  ['webview', ({ params }) => ['webview', params]],
  ['works', ({ params }) => ['worksDetail', params]],
  ['works-topics', ({ params }) => ['worksEvents', params]],
  ['template', ({ params }) => ['templateTag', { ...params, startFromTemplate: true }]],
  ['works-features', () => ['worksSearch', { tags: '精选作品', type: 'system', subject: '每周精选' }]],
  ['works-tags', ({ params: { tags } }) => (tags ? ['worksSearch', { tags: `#${tags}#`, mode: 'search' }] : null)],
  ['conversation', ({ params }) => ['chat', params]],
  ['app-page', ({ page, params }) => (typeof page === 'string' ? [page, params] : null)],
]);

/** The types of notifications that work without params. All other types need params to find their content. */
const needNoParams = ['works-features', 'app-page'];

/** Parses a value if it is a JSON string. Push services convert objects to JSON strings, at any depth. */
const opened = (value: any) => (typeof value === 'string' ? JSON.parse(value) : value);

/**
 * Returns the route and the params of a notification, or null if it opens no screen. Throws if the notification is
 * malformed.
 */
export function targetOf(notification: any): Target | null {
  if (!notification?.extras || notification.isForground === true) return null;
  const extras = opened(notification.extras);
  const { type, page, params: sent } = extras.extras ? opened(extras.extras) : extras;
  const target = targets.get(type);
  if (!target || !(sent || needNoParams.includes(type))) return null;
  const params = opened(sent || {});
  if (isSet(params.requireLogin) && !User.isLogin) return null;
  return target({ page, params });
}
