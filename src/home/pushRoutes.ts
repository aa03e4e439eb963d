/** Which screen a tapped push notification asks for. It may be none that there is. */
import type { RouteParams } from '@/services/navigation/NavigationHandle';
import { isSet } from '@/services/navigation/outside';

interface Notice {
  params: RouteParams;
  /** From outside, so it may be anything. */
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

/** The others have nothing to show without their params. */
const needNoParams = ['works-features', 'app-page'];

/** Push services hand records on as text, at any depth. */
const opened = (value: any) => (typeof value === 'string' ? JSON.parse(value) : value);

/** Null for a notification that opens nothing. Throws for a garbled one. */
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
