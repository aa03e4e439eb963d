/** Tests of changing account data, and of what other users can see of it. */
import type { PersonalDetails } from '@/api/people';

import { api } from '../../endpoints';
import type { RunningService } from '../../service';
import { askAs, publishAs, signInAs, startFresh } from '../../testCaller';

const sent: { mobile: string; text: string }[] = [];
let time = 1_780_000_000;
let running: RunningService;

beforeAll(async () => {
  running = await startFresh({ now: () => time, sendSms: (mobile, text) => void sent.push({ mobile, text }) });
});
afterAll(() => running.close());

const lastCode = () => /\d{6}/.exec(sent.at(-1)!.text)![0];
const mobileOf = (userId: number) => String(Number(running.service.settings.testMobile) + userId - 1);
const signedOut = (path: string, data: object) => askAs(running)(path, data);

test("a user can sign in with the new mobile number, and can't take one that has an account", async () => {
  const person = signInAs(running, 2);
  // Only the owner of a number learns whether it has an account, because the code is checked first.
  await person.ask(api.changeMobileSendVerify, { mobile: mobileOf(3) });
  await expect(person.ask(api.changeMobile, { mobile: mobileOf(3), code: lastCode() })).rejects.toThrow('已经注册过');
  const mobile = '13911112222';
  await person.ask(api.changeMobileSendVerify, { mobile });
  const code = lastCode();
  await expect(
    signInAs(running, 4).ask(api.changeMobile, { mobile, code: '000000' === code ? '111111' : '000000' }),
  ).rejects.toThrow('不正确');
  await person.ask(api.changeMobile, { mobile, code });

  await signedOut(api.sendVerify, { mobile });
  expect((await signedOut(api.checkVerify, { mobile, code: lastCode() })).user.user_id).toBe(2);
});

test('changing the password requires the old one and ends all other sessions', async () => {
  const { testMobile, testPassword } = running.service.settings;
  const [here, elsewhere] = [signInAs(running, 1), signInAs(running, 1)];
  const change = (oldPassword: string) => here.ask(api.changePassword, { oldPassword, newPassword: 'quite new' });
  await expect(change('wrong')).rejects.toThrow('旧密码不正确');
  const { user } = await change(testPassword);
  await expect(elsewhere.ask(api.profile)).rejects.toThrow('请先登录');
  expect((await askAs(running, 1, user.token)(api.profile)).user.user_id).toBe(1);
  await signedOut(api.login, { mobile: testMobile, password: 'quite new' });
});

test('closing an account deletes it with its works; only its owner can close it', async () => {
  const [owner, other] = [signInAs(running, 5), signInAs(running, 6)];
  const mobile = mobileOf(5);
  const [works] = (await other.ask(api.userHome, { user_id: 5 })).works;
  await owner.ask(api.worksDigg, { works_id: works.id });
  const works_id = publishAs(running, other);
  const { comment } = await owner.ask(api.worksCommentPost, { works_id, content: '好' });
  await other.ask(api.worksCommentPost, { works_id, content: '谢谢', reply_id: comment.id });
  const base64Str = (await owner.ask(api.qrImage, { url: 'mine' })).image;
  const [code] = (await owner.ask(api.uploadQR, { base64Str })).user.qrs;
  await owner.ask(api.sendVerify, { mobile });
  const proof = { mobile, code: lastCode() };
  await expect(other.ask(api.users.cancelAccount, { ...proof, reason: '' })).rejects.toThrow('不一致');
  await owner.ask(api.checkVerify, { ...proof, type: 'cancel-account' });
  const { db } = running.service;
  db.exec("INSERT INTO walletEntries (userId, cents, kind, createdAt) VALUES (5, 2000, 'tip', 0)");
  await expect(owner.ask(api.users.cancelAccount, { ...proof, reason: '换号了' })).rejects.toThrow('请先提现');
  const { balance } = await owner.ask(api.users.walletInfo);
  await owner.ask(api.users.walletWithdraw, { amount: balance.toFixed(2), account: 'a@b.example' });
  await owner.ask(api.users.cancelAccount, { ...proof, reason: '换号了' });
  // The wallet entry outlives the account, because the withdrawal hasn't been paid out yet.
  expect(db.prepare("SELECT cents FROM walletEntries WHERE account = 'a@b.example'").pluck().get()).toBe(
    -100 * balance,
  );

  await expect(other.ask(api.users.info, { user_id: 5 })).rejects.toThrow('没有找到');
  expect((await other.ask(api.worksDetail, { works_id: works.id })).works).toBeUndefined();
  expect((await other.ask(api.users.search, { keywords: owner.username })).users).toEqual([]);
  expect((await other.ask(api.worksDetail, { works_id })).works.comments.total).toBe(0);
  const { notifications } = await other.ask(api.messages.getNotifications);
  expect(notifications.filter(({ message }: any) => message.works?.id === works_id)).toEqual([]);
  expect((await fetch(code.url)).status).toBe(404);
});

test('others only see the profile data that the owner has made visible', async () => {
  const [owner, other] = [signInAs(running, 7), signInAs(running, 8)];
  const see = async (person: typeof owner): Promise<PersonalDetails> =>
    (await person.ask(api.commonData.socialContactInfo, { userId: 7 })).data;
  const show = (type: string, is_show: boolean) => owner.ask(api.commonData.tagSetting, { type, is_show });

  await owner.ask(api.commonData.editSocialAccount, { type: 'wechat', account: '云中', digital_id: 'yun' });
  await owner.ask(api.commonData.editLocation, { locations_id: 330106 });
  await show('social-contact', false);
  await show('location', true);
  expect((await see(owner)).social_contact_list).toMatchObject([{ account: '云中', is_show: false }]);
  expect(await see(other)).toMatchObject({
    location_info: { location: '浙江省 杭州市 西湖区' },
    social_contact_list: [],
  });

  const [{ id }] = (await see(owner)).social_contact_list!;
  await expect(other.ask(api.commonData.deleteSocialAccount, { id })).rejects.toThrow('没有找到');
  await owner.ask(api.setUserConfigs, { public: false });
  expect((await other.ask(api.userHome, { user_id: 7 })).works).toEqual([]);
  expect((await owner.ask(api.userHome, { user_id: 7 })).works).not.toEqual([]);
});

test('the first social account stays hidden until the user makes it visible, and later ones are visible, too', async () => {
  const [owner, other] = [signInAs(running, 9), signInAs(running, 8)];
  const add = (type: string) => owner.ask(api.commonData.editSocialAccount, { type, account: '听雨' });
  const see = async () => (await other.ask(api.commonData.socialContactInfo, { userId: 9 })).data.social_contact_list;
  await add('wechat');
  expect(await see()).toEqual([]);
  await owner.ask(api.commonData.tagSetting, { type: 'social-contact', is_show: true });
  await add('sina');
  expect(await see()).toHaveLength(2);
});

test.each([
  ['北大', '北京大学'],
  ['浙大', '浙江大学'],
  ['哈工大', '哈尔滨工业大学'],
  ['清華', '清华大学'],
  ['河北大学', '河北大学'],
])('a search for %s finds %s first', async (search, name) => {
  const { list } = await signedOut(api.commonData.universities, { search });
  expect(list[0].school_name).toBe(name);
});

test('the date of admission is removed when the university changes', async () => {
  const owner = signInAs(running, 7);
  const choose = async (universitie_id: number, admission_time?: string) => {
    await owner.ask(api.commonData.editUniversity, { universitie_id, universitie_name: '', admission_time });
    const { data } = await owner.ask(api.commonData.socialContactInfo, { userId: 7 });
    return data.universitie_info.admission_time;
  };
  expect(await choose(1, '2010-09-01')).toBe('2010-09-01');
  expect(await choose(1)).toBe('2010-09-01');
  expect(await choose(2)).toBe('');
});
