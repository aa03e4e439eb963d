import { api } from '../server/endpoints';
import { signInAs } from '../server/testCaller';
import { type OpenApp, openApp } from './openApp';

let app: OpenApp;
beforeAll(async () => void (app = await openApp()));
afterAll(() => app?.close());

it('makes a code of a text and keeps it under its name', async () => {
  const page = await app.openAs(2, 'qrUploader');
  await page.getByLabel('在线生成').fill('https://example.com');
  await page.getByText('生成', { exact: true }).click();
  await page.getByLabel('名称').fill('我的主页');
  await page.getByText('提交', { exact: true }).click();
  await page.getByText('二维码已经保存').waitFor();
  const { user } = await signInAs(app, 2).ask(api.getUserInfo);
  expect(user.qrs).toMatchObject([{ subject: '我的主页' }]);
});
