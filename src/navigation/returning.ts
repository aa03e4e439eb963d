/** After a reload of the browser, restores the screens that were open above the home page. */
import { tabs } from '@/platform/tabs';
import type { RouteParams } from '@/services/navigation/NavigationHandle';
import type { RouteName } from '@/services/navigation/routes';

export interface OpenScreen {
  name: string;
  params?: RouteParams;
}

/** Only screens that just show something, and can load it again by its id, are restored after a reload. */
// prettier-ignore
const returning = new Set<string>([
  'worksDetail', 'fullScreenWorks', 'worksComment', 'worksLikes', 'worksSearch', 'search', 'userIndex', 'userHome', 'userFollows',
  'messagesIndex', 'messages', 'chat', 'worksEvents', 'eventTopicsIndex', 'vellumoraIndex', 'vellumoraDetail', 'vellumoraComments',
  'moodWallIndex', 'moodWallDetail', 'moodWallMy', 'moodWallMyLikes', 'moodWallStatistics', 'worksEventLikes',
  'walletIndex', 'walletLog', 'donateList', 'userSettings', 'favorites', 'blacklist', 'feedback',
] satisfies RouteName[]);

const isPlain = (value: unknown) => ['string', 'number', 'boolean'].includes(typeof value);

/**
 * Returns the ids, names and other plain values among the params of a screen, and in the records that the params
 * contain. A restored screen requests everything else again.
 */
function idsOf(params: object, isRecord = false): RouteParams {
  const entries = Object.entries(params).flatMap(([name, value]) => {
    if (isPlain(value)) return [[name, value]];
    if (isRecord || !value || typeof value !== 'object' || Array.isArray(value)) return [];
    const ids = idsOf(value, true);
    return Object.keys(ids).length > 0 ? [[name, ids]] : [];
  });
  return Object.fromEntries(entries);
}

/**
 * Stores which screens are open above the home page, so that a reload can restore them. `screens` begins with the
 * lowest one.
 */
export function keepScreens(screens: OpenScreen[]): void {
  const end = screens.findIndex(({ name }) => !returning.has(name));
  const kept = screens
    .slice(0, end < 0 ? undefined : end)
    .map(({ name, params = {} }) => ({ name, params: idsOf(params) }));
  tabs.keep('screens', JSON.stringify({ userId: User.isLogin ? User.user_id : 0, screens: kept }));
}

/** Returns the screens that were open before the reload. The list is empty if another user has signed in since. */
export function keptScreens(): OpenScreen[] {
  const kept = tabs.kept('screens');
  if (!kept) return [];
  const { userId, screens } = JSON.parse(kept);
  return userId === (User.isLogin ? User.user_id : 0) ? screens : [];
}
