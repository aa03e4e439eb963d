/*
 * Lets two sample users meet on the mood wall, each in a separate window but with the same
 * service. What the reader does in one window must show up in the author's window without a
 * reload. The second test is independent of the first and publishes its own mood directly through
 * the service.
 */
import { api } from '../server/endpoints';
import { signInAs } from '../server/testCaller';
import { drag } from './drag';
import { type OpenApp, openApp } from './openApp';
import { untilStill } from './untilStill';

/** The ids of the sample users in this test. */
const [author, reader] = [2, 3];

let app: OpenApp;
beforeAll(async () => {
  app = await openApp({ isPlain: true });
});
afterAll(() => app?.close());

test('a mood is published and found on the wall, and its author is notified of sympathy immediately', async () => {
  const mine = await app.openAs(author, 'moodWallIndex');
  await mine.getByRole('button', { name: '写心情' }).click();
  await mine.getByPlaceholder('写点什么').fill('　把欠了一年的信写完了。\n');
  await mine.getByText('当前心情', { exact: true }).click();
  await mine.getByRole('button', { name: '平静' }).click();
  await mine.getByText('匿名发布', { exact: true }).click();
  await mine.getByText('开启匿名').click();
  await mine.getByText('发布', { exact: true }).click();
  // The mood was typed with a wide space before it and a line break after it. The wall must show
  // it without both.
  await mine.getByRole('button', { name: '把欠了一年的信写完了。' }).waitFor();
  const newest = app.service.db.prepare('SELECT isAnonymous FROM moods ORDER BY id DESC');
  expect(newest.pluck().get()).toBe(1);

  const theirs = await app.openAs(reader, 'moodWallIndex');
  await theirs.getByText('卡片模式').click();
  await theirs.getByText('把欠了一年的信写完了。').first().waitFor();
  await theirs.getByRole('button', { name: '同感 0' }).first().click();
  await theirs.getByRole('button', { name: '同感 1' }).first().waitFor();

  // Nothing was reloaded in this window, so the message can only have come through the live
  // connection.
  await mine.getByText('收到1个同感').waitFor();
  await mine.getByText('苏晚晴对你的心情有同感').click();
  await mine.getByRole('tab', { name: '同感 1' }).waitFor();

  // The author has the mood open and sees new comments immediately.
  await theirs.getByRole('button', { name: '评论 0' }).first().click();
  await theirs.getByPlaceholder('请输入评论内容').fill('寄出去了吗？');
  await theirs.getByText('发送', { exact: true }).click();
  await mine.getByText('寄出去了吗？').last().waitFor();
  await theirs.getByRole('tab', { name: '评论 1' }).waitFor();
});

test("a deleted mood disappears from its author's list", async () => {
  const person = signInAs(app, reader);
  await person.ask(api.moodWall.publish, { content: '写错了', current_mood: 5, bubble: 1, is_anonymous: false });
  const page = await app.openAs(reader, 'moodWallMy');
  await page.getByText('写错了').waitFor();
  await untilStill(page);
  const { x, y } = (await page.getByText('写错了').boundingBox())!;
  // Swipes the mood 160 points to the left, which uncovers the delete button. `drag` keeps the
  // mouse button down until the function it returns is called, here at once.
  await (
    await drag(page, 'mouse', [x + 100, y], [x - 60, y])
  )();
  await page.getByRole('button', { name: '删除' }).first().click();
  await page.getByRole('button', { name: '确定' }).click();
  await page.getByText('写错了').waitFor({ state: 'detached' });
});
