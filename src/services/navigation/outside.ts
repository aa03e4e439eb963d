/** The one way in for routes that somebody outside the app names: push notices, banners, web pages, the service. */
import type { RouteParams } from './NavigationHandle';
import { Navigator } from './Navigator';
import type { RouteName } from './routes';

/** The home screen and the navigation root add theirs; the first is another name of the home tab. */
export const registeredRoutes = new Set<string>(['IndexDiscover']);

const controls = ['force', 'component', 'navBarRightItem'];
/** Also callbacks and what draws: only the app's own code can give those. `_user` only says whose page it is. */
const steers = (key: string) =>
  (key.startsWith('_') && key !== '_user') || controls.includes(key) || /^(on|set|render)[A-Z]/.test(key);

const isRecord = (value: unknown): value is RouteParams =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Whether a flag is set that somebody outside names. Push services and editors also write it as a string. */
export const isSet = (flag: unknown): boolean => Boolean(flag) && !['0', 'false'].includes(String(flag));

/** Editors enter blanks beside an address, a name or an id. */
const trimmed = (value: unknown) => (typeof value === 'string' ? value.trim() : value);

/** Without what would steer the app itself, such as skipping the sign-in or swapping the screen drawn. */
function harmless({ props, ...params }: RouteParams): RouteParams {
  const given = Object.entries(params).filter(([key]) => !steers(key));
  const kept = Object.fromEntries(given.map(([key, value]) => [key, trimmed(value)]));
  return isRecord(props) ? { ...kept, props: harmless(props) } : kept;
}

function read(params: unknown): unknown {
  if (typeof params !== 'string') return params ?? {};
  try {
    return JSON.parse(params || '{}');
  } catch {
    return undefined;
  }
}

const isWebAddress = (url: unknown) => typeof url === 'string' && /^https?:\/\//i.test(url);

/**
 * Opens a screen with params that may be anything, also JSON text. False when there is no such screen, or
 * when it can't be opened with them.
 */
export function openFromOutside(named: unknown, sent?: unknown): boolean {
  const route = trimmed(named);
  const params = read(sent);
  if (typeof route !== 'string' || !registeredRoutes.has(route) || !isRecord(params)) return false;
  const kept = harmless(params);
  if (route === 'webview' && !isWebAddress({ ...kept.props, ...kept }.url)) return false;
  new Navigator().push(route as RouteName, kept as never);
  return true;
}
