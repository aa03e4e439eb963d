/** A reload in a browser brings back the screens that stood over the home page. */
import { tabs } from '@/platform/tabs';
import type { RouteParams } from '@/services/navigation/NavigationHandle';
import type { RouteName } from '@/services/navigation/routes';

export interface OpenScreen {
  name: string;
  params?: RouteParams;
}

/** They only show something, and find it again by its id. */
// prettier-ignore
const returning = new Set<string>([
  'worksDetail', 'fullScreenWorks', 'worksComment', 'worksLikes', 'worksSearch', 'search', 'userIndex', 'userHome', 'userFollows',
  'messagesIndex', 'messages', 'chat', 'worksEvents', 'eventTopicsIndex', 'vellumoraIndex', 'vellumoraDetail', 'vellumoraComments',
  'moodWallIndex', 'moodWallDetail', 'moodWallMy', 'moodWallMyLikes', 'moodWallStatistics', 'worksEventLikes',
  'walletIndex', 'walletLog', 'donateList', 'userSettings', 'favorites', 'blacklist', 'feedback',
] satisfies RouteName[]);

const isPlain = (value: unknown) => ['string', 'number', 'boolean'].includes(typeof value);

/** Ids and names, also those of a record; what else a screen was given it asks for again. */
function idsOf(params: object, isRecord = false): RouteParams {
  const entries = Object.entries(params).flatMap(([name, value]) => {
    if (isPlain(value)) return [[name, value]];
    if (isRecord || !value || typeof value !== 'object' || Array.isArray(value)) return [];
    const ids = idsOf(value, true);
    return Object.keys(ids).length > 0 ? [[name, ids]] : [];
  });
  return Object.fromEntries(entries);
}

/** `screens`: those over the home page, the first one first. */
export function keepScreens(screens: OpenScreen[]): void {
  const end = screens.findIndex(({ name }) => !returning.has(name));
  const kept = screens
    .slice(0, end < 0 ? undefined : end)
    .map(({ name, params = {} }) => ({ name, params: idsOf(params) }));
  tabs.keep('screens', JSON.stringify({ userId: User.isLogin ? User.user_id : 0, screens: kept }));
}

/** None for another person than the one who had them open. */
export function keptScreens(): OpenScreen[] {
  const kept = tabs.kept('screens');
  if (!kept) return [];
  const { userId, screens } = JSON.parse(kept);
  return userId === (User.isLogin ? User.user_id : 0) ? screens : [];
}
