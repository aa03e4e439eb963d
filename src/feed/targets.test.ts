/*
 * Checks the two halves of opening a target: finding a route and its parameters for rows, chips
 * and banners, and then pushing that route. The first test compares plain values, while the second
 * replaces the navigator's push and looks at what reaches it.
 */
import { Navigator } from '@/services/navigation/Navigator';
import { registeredRoutes } from '@/services/navigation/outside';

import type { FlowChip, FlowRow, Target } from './list/feedRows';
import { go, wayOfChip, wayOfRow, wayOfTarget, type Way } from './targets';

/**
 * The three helpers fill in the same basic fields, so a case names only what matters for it.
 */
const row = (fields: object) =>
  wayOfRow({ id: 1, images: {}, title: '春', tags: '花', parameter: '7', ...fields } as FlowRow);
const chip = (fields: Partial<FlowChip>) =>
  wayOfChip({ tag_type: '', title: '春', tags: '花', parameter: '7', ...fields });
const banner = (fields: Target) => wayOfTarget({ url: '7', subject: '春', ...fields });

test.each<[Way | undefined, string | undefined, object?]>([
  [row({ type: 'works' }), 'worksSearch', { tag: { name: '花' }, title: '春' }],
  [row({ type: 'topics' }), 'worksEvents', { topicId: '7', subject: '春' }],
  [row({ type: 'webview', url: 'https://a', showNavBar: false }), 'webview', { url: 'https://a', hideNavBar: true }],
  [row({ type: 'later' }), undefined],
  [chip({ tag_type: 'cultural-relic' }), 'calligraphyCategory', { tag: '7' }],
  [chip({ tag_type: 'cultural-relic', tags: '' }), 'calligraphyIndex'],
  [chip({ tag_type: 'templates', tags: '' }), 'templateList'],
  [chip({ tag_type: 'templates' }), 'templateTag', { selectCategory: '花', subject: '春' }],
  [banner({ type: 'works-topics' }), 'worksEvents', { topicId: '7', subject: '春' }],
  [banner({ type: 'wechat-mini' }), undefined],
])('finds the route for target %#', (way, route, params = {}) => {
  expect(way?.route).toBe(route);
  // Only the listed parameters are compared, and a way may have more. For a route without
  // parameters the spread of undefined gives an empty object.
  if (way) expect({ ...(way.params as object) }).toMatchObject(params);
});

test('opens only registered screens with valid parameters', () => {
  const push = jest.spyOn(Navigator.prototype, 'push').mockImplementation(() => undefined);
  globalThis.User = { isLogin: false } as typeof User;
  // "nowhere" is deliberately not registered here, so that go() has an unknown screen to refuse.
  registeredRoutes.add('userRank').add('webview');
  for (const way of [
    { route: 'userRank', params: '{"requireLogin": true}' },
    { route: 'userRank', params: '{"a": 1, "force": true}' },
    { route: 'userRank', params: '{"requireLogin": "false"}' },
    { route: 'userRank', params: '{' },
    { route: 'nowhere' },
    { route: 'webview', params: { url: 'javascript:alert(1)' } },
  ])
    go(way);
  // Six ways lead to three pushes. The first requires a login, so the signed-out user gets
  // "preLogin" instead. The second loses "force" and keeps "a". In the third, "false" is a string
  // and not the value true, so it is passed on like any other parameter. Broken JSON, an
  // unregistered route and a "javascript:" address push nothing.
  expect(push.mock.calls).toEqual([['preLogin'], ['userRank', { a: 1 }], ['userRank', { requireLogin: 'false' }]]);
});
