import { failures } from './failures';
import { openPhone, until } from './openPhone';

let phone: Awaited<ReturnType<typeof openPhone>>;
beforeAll(async () => void (phone = await openPhone()));
afterEach(() => expect(failures.splice(0)).toEqual([]));
afterAll(() => phone?.close());

it('leads a newcomer past the introduction, signs in and shows the tabs', async () => {
  await phone.press('跳过');
  await phone.press('同意');
  await phone.open('login');
  await phone.write('请输入手机号', phone.mobile);
  await phone.write('请输入密码', phone.password);
  await phone.press('登录');
  await until('the sign-in', () => User.isLogin);
  for (const tab of ['模板', '消息', '我的', '首页']) await phone.press(tab);
});

it('opens every screen', async () => {
  const { allScreens } = await import('@/navigation/Screens');
  const { routeName } = await import('@/navigation/registry');
  const { screenParams } = await import('./screenParams');
  const params: Record<string, object | undefined> = await screenParams();
  for (const route of Object.keys(allScreens).map(routeName)) {
    // Only developers of templates may open this one.
    if (route !== 'templateDevPC') await phone.open(route, params[route]);
  }
}, 300_000);
