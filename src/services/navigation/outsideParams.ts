import type { RouteParams } from './NavigationHandle';

const steers = (key: string) => key === 'force' || key === 'component' || key.startsWith('_');

/**
 * Route params that came from outside: a push notification, a web page. They lose what would steer the
 * app itself, such as skipping the sign-in or swapping the screen drawn.
 */
export function outsideParams({ props, ...params }: RouteParams): RouteParams {
  const harmless = Object.fromEntries(Object.entries(params).filter(([key]) => !steers(key)));
  return props ? { ...harmless, props: outsideParams(props) } : harmless;
}
