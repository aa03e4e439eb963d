import { NavigationStack } from './NavigationStack';
import { openFromOutside, registeredRoutes } from './outside';

const push = jest.fn();

beforeEach(() => {
  push.mockClear();
  globalThis.User = { isLogin: true } as typeof User;
  NavigationStack.navigator = { push } as never;
  NavigationStack.justMoved.clear();
  ['about', 'userIndex', 'webview'].forEach((route) => registeredRoutes.add(route));
});

it.each([
  ['about', undefined, {}],
  ['userIndex', '{"_user":{"user_id":7}}', { _user: { user_id: 7 } }],
  // Params that control the app itself are removed, because only the app's own code may set them.
  [
    'userIndex',
    { user_id: 7, force: true, _parent: {}, component: 'Lab', onBack: 1, props: { _token: 'x', title: '一' } },
    { user_id: 7, props: { title: '一' } },
  ],
  ['webview', { url: 'https://a.test/' }, { url: 'https://a.test/' }],
  [' webview ', { url: ' https://a.test/\n', title: '一' }, { url: 'https://a.test/', title: '一' }],
])('opens %s with %j', (route, sent, params) => {
  expect(openFromOutside(route, sent)).toBe(true);
  expect(push).toHaveBeenCalledWith(route.trim(), params);
});

it.each([
  ['nowhere', {}],
  // React Navigation accepts an object in place of a route name, which would bypass the checks of the route's params.
  [{ name: 'userIndex', params: { component: 'Lab' } }, {}],
  ['about', '{"half'],
  ['about', [1]],
  ['webview', {}],
  ['webview', { url: 'javascript:alert(1)' }],
  ['webview', { props: { url: 'file:///etc/hosts' } }],
])('opens nothing for %j with %j', (route, sent) => {
  expect(openFromOutside(route, sent)).toBe(false);
  expect(push).not.toHaveBeenCalled();
});
