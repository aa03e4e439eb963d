import { targetOf } from './pushRoutes';

const notification = (notice: object) => ({ extras: notice });
beforeEach(() => {
  globalThis.User = { isLogin: false } as typeof User;
});

it.each([
  [{ type: 'works', params: { id: 7 } }, ['worksDetail', { id: 7 }]],
  [{ type: 'template', params: { id: 7 } }, ['templateTag', { id: 7, startFromTemplate: true }]],
  [{ type: 'works-features' }, ['worksSearch', { tags: '精选作品', type: 'system', subject: '每周精选' }]],
  [{ type: 'works-tags', params: { tags: '山水' } }, ['worksSearch', { tags: '#山水#', mode: 'search' }]],
  [{ type: 'works-tags', params: {} }, null],
  [{ type: 'works-tags', params: '{"tags":"山水"}' }, ['worksSearch', { tags: '#山水#', mode: 'search' }]],
  [{ type: 'template', params: '{"id":7}' }, ['templateTag', { id: 7, startFromTemplate: true }]],
  [{ type: 'works', params: '{"id":7,"requireLogin":1}' }, null],
  [{ type: 'works', params: { id: 7, requireLogin: '1' } }, null],
  [{ type: 'works', params: { id: 7, requireLogin: '0' } }, ['worksDetail', { id: 7, requireLogin: '0' }]],
  [{ type: 'app-page', page: 'about' }, ['about', {}]],
  // React Navigation accepts an object in place of a route name, which would bypass the checks of the route's params.
  [{ type: 'app-page', page: { name: 'userIndex', params: { component: 'Lab' } }, params: {} }, null],
  [{ type: 'works' }, null],
  [{ type: 'works', params: { id: 7, requireLogin: true } }, null],
  [{ type: 'constructor', params: {} }, null],
])('%j opens %j', (notice, target) => {
  expect(targetOf(notification(notice))).toEqual(target);
});

it('parses extras that are JSON strings within JSON strings', () => {
  const inner = JSON.stringify({ type: 'conversation', params: { toUser: { chatId: '7-a' } } });
  const outer = { extras: JSON.stringify({ extras: inner }) };
  expect(targetOf(outer)).toEqual(['chat', { toUser: { chatId: '7-a' } }]);
  expect(targetOf({ ...outer, isForground: true })).toBeNull();
});
