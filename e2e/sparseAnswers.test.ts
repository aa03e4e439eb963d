/*
 * Opens a series of screens while the service's responses are stripped of much of their content.
 * `changeAnswers` passes the responses through `sparse`, except for two addresses: the templates
 * get a fixed answer of their own, and the user's information stays complete. Each screen has to
 * show a known text, and closing the app reports errors thrown meanwhile.
 */
import type { ReplyData } from '../server/contracts';
import { api } from '../server/endpoints';
import { type OpenApp, openApp, openScreen } from './openApp';
import { changeAnswers } from './plainAnswers';

let app: OpenApp;
beforeAll(async () => {
  app = await openApp();
});
// `close` also fails if one of the screens has thrown an error.
afterAll(() => app?.close());

const people = ['user', 'from_user', 'from', 'image_user'];
const texts = ['area', 'address'];
const lists = ['templates', 'images', 'tags', 'replyList', 'latestComments', 'attachments'];

/**
 * Converts a response to that of a server whose columns are empty: without users, lists and some texts, and with 1 and 0
 * instead of booleans.
 */
function sparse(value: unknown): unknown {
  // This comes before the check for objects, which would return booleans unchanged.
  if (typeof value === 'boolean') return Number(value);
  if (typeof value !== 'object' || value === null) return value;
  if (Array.isArray(value)) return value.map(sparse);
  const lacking = [...people, ...lists, ...texts];
  // The two nulls come first, so they only fill in fields that the object lacks. For example, `{
  // isOn: true, user: {} }` becomes `{ forwardWorks: null, reply: null, isOn: 1, user: null }`.
  const fields = Object.entries({ forwardWorks: null, reply: null, ...value });
  return Object.fromEntries(fields.map(([name, one]) => [name, lacking.includes(name) ? null : sparse(one)]));
}

test("screens don't crash when responses lack users, lists and texts", async () => {
  const page = await app.openAs(2);
  const spared: string[] = [api.templates.index, api.getUserInfo];
  await changeAnswers(
    page.context(),
    app.service,
    (path) => path.startsWith('/api/') && !spared.includes(path),
    ({ fields }) => sparse(fields) as ReplyData,
  );
  await changeAnswers(
    page.context(),
    app.service,
    (path) => path === api.templates.index,
    () => ({
      templates: [
        { id: 1, type: 'empty' },
        { id: 2, category: '春日', total: null, templates: null },
      ],
    }),
  );
  // The last value is a text that appears once the screen has rendered, so a blank screen fails
  // the test.
  const screens: [route: string, params: object, seen: string][] = [
    ['worksComment', { item: { id: 1 } }, '已注销用户'],
    ['messages', { filter: 'comment' }, '已注销用户'],
    ['templateList', {}, '春日'],
    ['calligraphyIndex', {}, '查看全部'],
    ['userIndex', { _user: { user_id: 3, username: '听雨' } }, '听雨'],
    ['vellumoraIndex', {}, '一图一句'],
    ['worksDetail', { worksId: 1 }, '已注销用户'],
    ['moodWallMy', {}, '月'],
    ['moodWallDetail', { moodId: 1 }, '同感'],
    ['profileSocial', { socialContactList: [{ id: 1, type: 'wechat' }] }, '微信账号'],
    ['profileModal', { user: { user_id: 2, token: '' } }, '请完善您的信息'],
  ];
  for (const [route, params, seen] of screens) {
    await openScreen(page, route, params);
    await page.getByText(seen).filter({ visible: true }).first().waitFor();
    // Missing values that are put into a text unchecked would appear as these words.
    expect(await page.getByText(/undefined|NaN/).allTextContents()).toEqual([]);
  }
});
