/**
 * Opens screens whose route comes from outside the app: from push notifications, banners, web pages or the service.
 * `openFromOutside` is the only safe way to do so.
 */
import type { RouteParams } from './NavigationHandle';
import { Navigator } from './Navigator';
import type { RouteName } from './routes';

/**
 * All routes that can be opened. The home screen and `AppNavigator` add theirs. "IndexDiscover" is another name of the
 * home tab.
 */
export const registeredRoutes = new Set<string>(['IndexDiscover']);

const controls = ['force', 'component', 'navBarRightItem'];
/**
 * Returns whether a param controls the app itself, which only the app's own code may do. This includes callbacks and
 * render functions. `_user` is harmless, because it only says whose page to open.
 */
const steers = (key: string) =>
  (key.startsWith('_') && key !== '_user') || controls.includes(key) || /^(on|set|render)[A-Z]/.test(key);

const isRecord = (value: unknown): value is RouteParams =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/**
 * Returns whether a flag from outside the app is set. Push services and the staff who write notices may send flags as
 * strings.
 */
export const isSet = (flag: unknown): boolean => Boolean(flag) && !['0', 'false'].includes(String(flag));

/** Removes white space around URLs, names and ids, which the staff who write notices may enter by mistake. */
const trimmed = (value: unknown) => (typeof value === 'string' ? value.trim() : value);

/** Removes params that control the app itself, for example to skip the sign-in or to render another screen. */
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
 * Opens a screen with unchecked params, which may also be a JSON string. Returns false if the screen doesn't exist or
 * can't be opened with these params.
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
